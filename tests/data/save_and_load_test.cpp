#include "data/save_and_load.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/debug_gui.h"
#include "tests/data/player_fixture.h"

namespace {

class SaveAndLoadTest : public PlayerTest {
 protected:
  SaveAndLoadTest() : _tool(Scenes().Add("Tool")->AddComponent<SaveAndLoad>()) {
    _tool->fileNameXML = testing::TempDir() + fmt::format("shapes_{}", getpid());
    Frame();
  }
  ~SaveAndLoadTest() override {
    std::filesystem::remove(_tool->fileNameXML);
    _tool->GetObjectsToSave();
    Scenes().Destroy(&_tool->GetObject());
    Scenes().EndFrame();
    TheDebugGui().Clear();
    GameInput().Clear();
  }

  void Frame() {
    NextFrame();
    GameInput().BeginFrame();
    _tool->Step(0);
    Scenes().EndFrame();
  }
  void Hold(const Rect& button, int frames) {
    const float height = static_cast<float>(TheDevice().screenHeight);
    const Vec2 finger{button.Center().x, height - button.Center().y};
    GameInput().FeedTouch(0, Touch::Phase::Began, finger);
    for (int i = 0; i < frames; ++i) Frame();
    GameInput().FeedTouch(0, Touch::Phase::Ended, finger);
    Frame();
  }
  static std::vector<std::string> Shapes() {
    std::vector<std::string> shapes;
    for (const TypeHolder* shape : Scenes().FindComponents<TypeHolder>()) {
      shapes.push_back(ToJsonText(ObjectSaver(*shape)));
    }
    return shapes;
  }

  SaveAndLoad* _tool;
};

TEST_F(SaveAndLoadTest, ShapesLeaveTheSceneWhenSavedAndComeBackAsTheyWere) {
  Hold(_tool->loadXML, 1);
  EXPECT_TRUE(HasLogged("No XML File Found"));

  Hold(_tool->red, 3);
  Hold(_tool->green, 1);
  Hold(_tool->blue, 1);
  const std::vector<std::string> shapes = Shapes();
  ASSERT_EQ(shapes.size(), 5u);
  EXPECT_THAT(shapes[2], testing::HasSubstr("\"Capsule"));
  EXPECT_THAT(shapes[3], testing::HasSubstr("\"Cube"));
  EXPECT_THAT(shapes[4], testing::HasSubstr("\"Cylinder"));

  Hold(_tool->resetXML, 1);
  EXPECT_TRUE(Shapes().empty());
  Hold(_tool->loadXML, 1);
  EXPECT_EQ(Shapes(), shapes);
}

}  // namespace
