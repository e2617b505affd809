// Components that templates set up, read from a small store on disk.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "app/aspect_ratio.h"
#include "app/bundles_manager.h"
#include "app/objects_pool.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"

class TemplatesTest : public testing::Test {
 protected:
  void SetUp() override {
    ComponentTypes().Add<AspectratioScript>("AspectratioScript");
    ComponentTypes().Add<ObjectsPool>("ObjectsPool");
    Write("Prefabs/Bundles/differenceminigame", R"(<object name="Board"/>)");
    Write("Prefabs/Spark", R"(<object name="Spark"/>)");
    Write("Prefabs/Pool", R"(<object name="Pool">
      <ObjectsPool ObjectPrefab="Prefabs/Spark" PrewarmAmount="2"/></object>)");
    Write("Prefabs/SmallPool", R"(<object name="SmallPool">
      <ObjectsPool ObjectPrefab="Prefabs/Spark" PrewarmAmount="1" WillGrow="false"/></object>)");
    Write("Prefabs/Title", R"(<object name="Title" position="4 0">
      <AspectratioScript AndroidPos="1 0" IpadPos="2 0" DoublePos="3 0" Logo="Logo"/>
      <object name="Logo"/></object>)");
    Resources().Open(_content, "");
  }
  void TearDown() override {
    Scenes().Clear();
    BundlesManager::Dispose();
    TheDevice() = {};
    Resources().Open("", "");
    std::filesystem::remove_all(_content);
  }
  static ObjectsPool& MakePool(const char* path) {
    Object* object = Scenes().Make(path);
    Scenes().Start();
    return *object->Get<ObjectsPool>();
  }

 private:
  void Write(const std::string& path, const std::string& text) {
    const std::filesystem::path file = _content + "/" + path + ".xml";
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
  }
  const std::string _content = testing::TempDir() + "templates_" + std::to_string(getpid());
};

TEST_F(TemplatesTest, APoolReturnsFreeObjectsAndGrowsOnlyIfAllowed) {
  ObjectsPool& pool = MakePool("Prefabs/Pool");
  Object* first = pool.GetPooledObject();
  first->SetActive(true);
  pool.GetPooledObject()->SetActive(true);
  Object* third = pool.GetPooledObject();
  ASSERT_TRUE(third);
  EXPECT_FALSE(third->IsActive());
  EXPECT_EQ(pool.GetObject().ChildCount(), 3u);
  first->SetActive(false);
  EXPECT_EQ(pool.GetPooledObject(), first);

  ObjectsPool& small = MakePool("Prefabs/SmallPool");
  small.GetPooledObject()->SetActive(true);
  EXPECT_FALSE(small.GetPooledObject());
  small.Reinit();
  EXPECT_TRUE(small.GetPooledObject());
}

TEST_F(TemplatesTest, ABundleIsFoundHoweverItsNameIsWritten) {
  const Object* board = BundlesManager::LoadAsset("Differenceminigame");
  ASSERT_TRUE(board);
  EXPECT_EQ(board->Name(), "Board");
  EXPECT_EQ(BundlesManager::LoadAsset("differenceminigame"), board);
  EXPECT_TRUE(BundlesManager::GetBundle("DIFFERENCEMINIGAME"));
  EXPECT_FALSE(BundlesManager::GetBundle("../Spark")) << "isn't a bundle";
}

TEST_F(TemplatesTest, ABundleIsFreedWhenUnloadedAndItsCopiesStay) {
  const auto load = [] {
    return Ref(const_cast<Object*>(BundlesManager::LoadAsset("DifferenceMinigame")));
  };
  const Ref<Object> first = load(), copy = Scenes().Copy(*first);
  BundlesManager::UnloadBundle("DifferenceMinigame");
  EXPECT_TRUE(first) << "is kept under its name in lower case";
  BundlesManager::UnloadBundle("differenceminigame");
  EXPECT_FALSE(first);
  const Ref<Object> second = load();
  ASSERT_TRUE(second);
  BundlesManager::Dispose();
  EXPECT_FALSE(second);
  EXPECT_TRUE(copy);
}

TEST_F(TemplatesTest, TitlesAndCanvasesSuitTheShapeOfTheScreen) {
  const struct {
    int width;
    float x, scale, canvasScale;
  } kCases[] = {{1920, 4, 1, 1}, {1728, 1, 1, 0.9f}, {1440, 2, 1, 0.75f}, {2160, 3, 1.125f, 1}};
  for (const auto& test : kCases) {
    TheDevice().screenWidth = test.width;
    const Object* title = Scenes().Make("Prefabs/Title");
    Object* sheet = Scenes().Add("Sheet");
    Canvas* canvas = sheet->AddComponent<Canvas>();
    canvas->SetReference({1920, 1080}, 0);
    sheet->AddComponent<CorrectCanvasAspectRatio>();
    Scenes().Start();
    EXPECT_FLOAT_EQ(title->Position().x, test.x) << test.width;
    EXPECT_FLOAT_EQ(title->Scale().x, test.scale) << test.width;
    EXPECT_FLOAT_EQ(title->Child("Logo")->Scale().x * test.scale, 1) << test.width;
    EXPECT_FLOAT_EQ(canvas->ScaleFactor(), test.canvasScale) << test.width;
  }
}
