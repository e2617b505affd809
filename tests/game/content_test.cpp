// All content can be read, and everything that one file names in another exists.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

#include "app/audio/music_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/match_prefabs_cache.h"
#include "app/ui_consts.h"
#include "data/game_data.h"
#include "engine/basics/log.h"
#include "engine/drawing/animator.h"
#include "engine/engine.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "engine/scene/template_reader.h"
#include "game/start_game.h"

using testing::IsEmpty;

namespace {

// The paths, without their endings, of all files with this ending, at any depth.
std::vector<std::string> FilesBelow(const std::string& folder, const char* ending) {
  std::vector<std::string> paths;
  const std::filesystem::path root = CONTENT_FOLDER;
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder, none)) {
    if (entry.path().extension() != ending) continue;
    paths.push_back(
        std::filesystem::relative(entry.path(), root).replace_extension().generic_string());
  }
  return paths;
}

TEST(ContentTest, TemplatesAndScenesNameOnlyWhatExists) {
  Engine engine({.content = CONTENT_FOLDER, .built = BUILT_FOLDER, .headless = true, .seed = 1});
  ASSERT_TRUE(engine.Ok()) << engine.Problem();
  std::vector<std::string> errors;
  ListenToLog([&errors](LogLevel level, std::string_view text) {
    if (level == LogLevel::Error) errors.emplace_back(text);
  });
  StartGame();
  engine.Advance(1);  // the data files are read by now
  for (const std::string& scene : FilesBelow("Scenes", ".xml")) Resources().Template(scene);
  for (const std::string& file : FilesBelow("Prefabs", ".xml")) {
    const std::vector<std::string> names =
        TemplateFile(file, Resources().Text(file).value_or("")).Names();
    if (names.empty()) Resources().Template(file);
    for (const std::string& name : names) Resources().Template(file + "/" + name);
  }
  for (const std::string& file : FilesBelow("Data", ".json")) {
    const bool isAnimation = Resources().Text(file)->find("\"clips\"") != std::string::npos;
    if (isAnimation) Resources().Data<AnimationSet>(file);
  }
  ListenToLog(nullptr);
  EXPECT_THAT(errors, IsEmpty());
}

TEST(ContentTest, EveryWindowHasItsController) {
  Engine engine({.content = CONTENT_FOLDER, .built = BUILT_FOLDER, .headless = true, .seed = 1});
  StartGame();
  const auto checkAll = []<class Id>(Id first) {
    for (const EnumName& window : NamesOf(first)) {
      const std::string_view controller = UIConsts::Find(static_cast<Id>(window.value))->controller;
      EXPECT_TRUE(ComponentTypes().Find(controller)) << controller;
    }
  };
  checkAll(UIConsts::FORM_ID{});
  checkAll(UIConsts::POP_UP_ID{});
}

TEST(ContentTest, DataFilesNameOnlyPicturesThatExist) {
  Engine engine({.content = CONTENT_FOLDER, .built = BUILT_FOLDER, .headless = true, .seed = 1});
  ASSERT_TRUE(engine.Ok()) << engine.Problem();
  const std::regex picture("\"(art/[^\"]+)\"");
  for (const std::string& file : FilesBelow("Data", ".json")) {
    const std::string text = Resources().Text(file).value_or("");
    for (std::sregex_iterator found(text.begin(), text.end(), picture), end; found != end;
         ++found) {
      const std::string path = (*found)[1];  // of a picture, or of a folder of them
      EXPECT_TRUE(Resources().Exists(path) || !Resources().SpritesIn(path).empty())
          << file << " names " << path;
    }
  }
}

TEST(ContentTest, TheCatalogueNamesOnlySoundsAndBackgroundsThatExist) {
  Engine engine({.content = CONTENT_FOLDER, .built = BUILT_FOLDER, .headless = true, .seed = 1});
  StartGame();
  engine.Advance(1);
  const GameData& data = Catalogue();
  ASSERT_FALSE(data.XMLObstaclesData.empty() || data.XMLmapData.BacksData.empty());
  for (const auto& [type, obstacle] : data.XMLObstaclesData) {
    EXPECT_TRUE(MusicManager::GetSoundClip(obstacle.UnlockSound)) << obstacle.UnlockSound;
  }
  for (const MapLevelsBackData& zone : data.XMLmapData.BacksData) {
    EXPECT_TRUE(MatchPrefabsCache::GetPrefab(zone.BackId)) << zone.BackId;
  }
}

TEST(ContentTest, BackgroundsCoverScreensOfAnyShape) {
  Engine engine({.content = CONTENT_FOLDER, .built = BUILT_FOLDER, .headless = true, .seed = 1});
  StartGame();
  const auto isCovered = [&engine](int width, int height) {
    engine.Resize(width, height);
    engine.Advance(0.05f);
    const Color corner = engine.PixelAt(1, height / 2), top = engine.PixelAt(width / 2, 1);
    return corner.r + corner.g + corner.b > 0 && top.r + top.g + top.b > 0;
  };
  for (const float time : {0.4f, 1.0f, 5.0f}) {  // the start, a card to read, the menu
    engine.Advance(time);
    EXPECT_TRUE(isCovered(2560, 1080)) << time;
    EXPECT_TRUE(isCovered(1080, 1920)) << time;
  }
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VAZUR3);
  engine.Advance(8);
  EXPECT_TRUE(isCovered(3840, 1080));
}

}  // namespace
