/*
 * Command line tool that turns level sources into maps, or draws pictures of them. main picks one
 * of Builder's three jobs by the words given, and each job goes through ForEachLevel, which reads
 * the sources and hands them on one by one. A LevelError from reading or from the job costs only
 * its own level: it goes to Report, which clears isOk, and the next level follows. main turns isOk
 * into the exit code, 0 or 1, while 2 means that the words fit no job.
 */
#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "board/level/cell_builder.h"
#include "board/level/map_reader.h"
#include "engine/basics/log.h"
#include "level_checks.h"
#include "map_maker.h"
#include "pictures.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* kUsage = R"(Makes the maps of the levels from their sources, and checks them.

  level_builder CONTENT           writes the maps that have changed
  level_builder CONTENT --check   writes nothing; reports maps that don't fit their sources
  level_builder CONTENT --pictures FOLDER [SCALE] [LEVEL...]
                                  draws pictures of the levels
  level_builder CONTENT --tilesets FOLDER
                                  draws the pictures that the map editor shows

CONTENT/levels/NAME.txt becomes CONTENT/Data/Levels/NAME.tmx.
)";

// The path from the maps to the pictures of their tilesets
constexpr const char* kTileSetFolder = "../../../build/tilesets";

// A missing file reads as an empty text, so Build sees a map that was never made as out of date.
// Binary mode keeps line ends as they are for that comparison.
std::string ReadFile(const fs::path& file) {
  std::ostringstream text;
  text << std::ifstream(file, std::ios::binary).rdbuf();
  return text.str();
}

struct Builder {
  fs::path content;
  bool isOk = true;

  template <class F>
  void ForEachLevel(F visit) {
    // A directory lists its files in no fixed order; the set sorts them, so reports come in the
    // same order on each run.
    std::set<fs::path> files;
    for (const auto& entry : fs::directory_iterator(content / "levels")) {
      if (entry.path().extension() == ".txt" && entry.path().stem() != "README")
        files.insert(entry.path());
    }
    for (const fs::path& file : files) {
      try {
        visit(ReadLevelSource(file.string()));
      } catch (const LevelError& error) {
        Report(error.reason);
      }
    }
  }

  void Report(std::string_view problem) {
    isOk = false;
    fmt::print(stderr, "{}\n", problem);
  }

  void Build(bool isCheck) {
    const ObstacleTools tools = ReadObstacleTools((content / "Data/Obstacles.xml").string());
    const std::string played = ReadFile(content / "Data/Levels/LevelFiles.json");
    ForEachLevel([&](const LevelSource& level) {
      // The quotes keep level_1 from being found inside "level_12". A missing line is reported,
      // but the map is still made.
      if (played.find('"' + level.name + '"') == played.npos) {
        Report(level.name + ": has no line in Data/Levels/LevelFiles.json");
      }
      const std::string text = MakeMap(level).Text(kTileSetFolder);
      const fs::path file = content / "Data/Levels" / (level.name + ".tmx");
      // Comparing texts works because MakeMap's random choices depend only on the cell and the
      // level's number.
      const bool isUpToDate = ReadFile(file) == text;
      if (isUpToDate && !isCheck) return;  // it was checked when it was written
      const std::vector<std::string> problems = CheckLevel(level, text, tools);
      for (const std::string& problem : problems) Report(problem);
      // A map with problems isn't written, so it stays out of date and the next run checks the
      // level again.
      if (isUpToDate || !problems.empty()) return;
      if (isCheck)
        return Report(level.name + ": its map is older than its source; run tools/levels");
      fs::create_directories(file.parent_path());
      std::ofstream(file, std::ios::binary) << text;
    });
  }

  void DrawLevels(const fs::path& folder, double scale, const std::set<std::string>& names) {
    fs::create_directories(folder);
    Pictures pictures(content.string());
    ForEachLevel([&](const LevelSource& level) {
      if (!names.empty() && !names.contains(level.name)) return;
      const auto map = ReadMap(level.name, MakeMap(level).Text(""));
      if (!map) throw LevelError{level.name + ": the game can't read its map"};
      CellGrid cells = BuildCells(*map);
      pictures.SaveLevel(*map, cells, (folder / (level.name + ".png")).string(), scale);
    });
  }

  void DrawTileSets(const fs::path& folder) {
    fs::create_directories(folder);
    Pictures pictures(content.string());
    std::set<std::string> drawn;
    ForEachLevel([&](const LevelSource& level) {
      for (const TmxTileSet& set : MakeMap(level).tileSets) {
        // A sheet that several levels share is drawn once, with the tile properties of the first
        // level that uses it.
        if (drawn.insert(set.image).second) {
          pictures.SaveTileSet(set, (folder / (set.image + ".png")).string());
        }
      }
    });
  }
};

}  // namespace

int main(int count, char** arguments) {
  const std::vector<std::string> words(arguments + 1, arguments + count);
  Builder builder;
  if (!words.empty()) builder.content = words[0];
  if (words.size() == 1 || (words.size() == 2 && words[1] == "--check")) {
    builder.Build(words.size() == 2);
  } else if (words.size() >= 3 && words[1] == "--pictures") {
    // The fourth word is read as the scale, so levels can be named only after a scale.
    const double scale = words.size() > 3 ? std::stod(words[3]) : 0.5;
    // Names start at the fifth word. With fewer words the range is empty, which DrawLevels takes
    // as all levels.
    builder.DrawLevels(
        words[2], scale,
        {words.begin() + std::min<std::ptrdiff_t>(4, std::ssize(words)), words.end()});
  } else if (words.size() == 3 && words[1] == "--tilesets") {
    builder.DrawTileSets(words[2]);
  } else {
    fmt::print("{}", kUsage);
    return 2;
  }
  return builder.isOk ? 0 : 1;
}
