#include "app/flow/game_flow.h"

#include <gmock/gmock.h>

#include "app/events/event_manager.h"
#include "tests/app/game_fixture.h"

using testing::ElementsAre;
using FORM_ID = UIConsts::FORM_ID;
using SCENE_ID = UIConsts::SCENE_ID;

namespace {

// Creates empty windows.
class TestWindows : public WindowCreator {
 public:
  void Started() override { GameManager::Flow().InitInNewScene(*this); }
  void CreateUIs(const SceneData& scene) override {
    for (const FormData& form : scene.Forms) {
      if (!form.Dynamic) CreateWindow(form);
    }
  }
  void CreatePopUps(std::span<const UIConsts::POP_UP_ID>) override {}
  void CreateWindow(const FormData& form) override {
    Scenes().Add(std::string(NameOf(form.Id)), &GetObject())->SetActive(false);
  }
  Object* FindWindow(FORM_ID id) const override { return GetObject().Child(NameOf(id)); }
  void ForgetWindow(FORM_ID) override {}
  bool OpenForm(Object&, const EventData& request) override { return !request.Has("refused"); }
  void ReInitWindows() override {}
};

class GameFlowTest : public GameTest {
 protected:
  GameFlowTest() {
    Start();
    Enter(SCENE_ID::VILLAGE);
  }
  void Enter(SCENE_ID scene) {
    Flow().SetCurrentScene(scene);
    Scenes().Add("Windows")->AddComponent<TestWindows>();
    Advance(0.01f);
  }
  GameFlow& Flow() { return GameManager::Flow(); }
  bool Opens(FORM_ID id, EventData request = {}) {
    const int before = Flow().GetOpenedWindowsCount();
    request.Set("form", id);
    EventManager::OnOpenFormNeededEvent.Call(request);
    return Flow().GetOpenedWindowsCount() > before;
  }
  void Hide(FORM_ID id) { EventManager::OnHideWindowEvent.Call({{"form", id}}); }
};

}  // namespace

TEST_F(GameFlowTest, KeepsOneWindowOpenAndLetsSomeOpenOverIt) {
  EXPECT_TRUE(Opens(FORM_ID::PLAY_WINDOW));
  EXPECT_FALSE(Opens(FORM_ID::OPTIONS_WINDOW));
  EXPECT_TRUE(Opens(FORM_ID::SHOP)) << "is built when first opened, and may open over others";
  Hide(FORM_ID::SHOP);
  EXPECT_EQ(Flow().CurrentActiveWindow, Flow().GetFormFromID(FORM_ID::PLAY_WINDOW));
  EXPECT_FALSE(Opens(FORM_ID::OPTIONS_WINDOW));
  Hide(FORM_ID::PLAY_WINDOW);
  EXPECT_TRUE(Opens(FORM_ID::OPTIONS_WINDOW));
  EXPECT_FALSE(Opens(FORM_ID::EYEBALL_MAP_WINDOW)) << "belongs to another scene";
}

TEST_F(GameFlowTest, AQuestionThatReplacesAnotherIsHiddenOnce) {
  for (int i = 0; i < 2; ++i) Opens(FORM_ID::CONFIRM_WINDOW);
  Hide(FORM_ID::CONFIRM_WINDOW);
  EXPECT_TRUE(Opens(FORM_ID::OPTIONS_WINDOW));
}

TEST_F(GameFlowTest, ARefusedWindowChangesNothing) {
  EXPECT_TRUE(Opens(FORM_ID::PLAY_WINDOW));
  EXPECT_FALSE(Opens(FORM_ID::CONFIRM_WINDOW, {{"refused", true}}));
  EXPECT_EQ(Flow().CurrentActiveWindowId, FORM_ID::PLAY_WINDOW);
  EXPECT_FALSE(Opens(FORM_ID::OPTIONS_WINDOW));
}

TEST_F(GameFlowTest, TutorialsOpenOverThemselvesAndThroughTheirLock) {
  Flow().LockForTutorial();
  EXPECT_FALSE(Opens(FORM_ID::SHOP));
  EXPECT_TRUE(Opens(FORM_ID::TUTOR));
  EXPECT_TRUE(Opens(FORM_ID::TUTOR));
  Hide(FORM_ID::TUTOR);
  EXPECT_TRUE(Flow().IsSomeWindow());
  Hide(FORM_ID::TUTOR);
  EXPECT_TRUE(Opens(FORM_ID::SHOP));
}

TEST_F(GameFlowTest, AButtonWorksIfEveryClickHoldNamesIt) {
  ClickHold tip;
  tip.Take({"Mill", "Shop"});
  {
    ClickHold tribute;
    tribute.Take({"Mill"});
    EXPECT_TRUE(Flow().IsClickAllowed("Mill"));
    EXPECT_FALSE(Flow().IsClickAllowed("Shop"));
  }
  EXPECT_TRUE(Flow().IsClickAllowed("Shop"));
  EXPECT_FALSE(Flow().IsClickAllowed("Home"));
}

TEST_F(GameFlowTest, ChangesTheSceneBehindTheFade) {
  std::vector<std::string> loads;
  EventListener listener;
  listener.On(EventManager::OnSceneLoadEvent, [&](const EventData& data) {
    loads.push_back(data.Get<std::shared_ptr<SceneLoad>>("loadAsync")->scene);
  });
  Flow().TransitToScene(SCENE_ID::VAZUR3);
  Advance(0.49f);
  EXPECT_EQ(Flow().GetCurrentScene(), SCENE_ID::VILLAGE);
  EXPECT_TRUE(loads.empty());
  EXPECT_FALSE(Flow().IsClickAllowed("ButtonPlayNextLevel"));
  Advance(0.01f);
  EXPECT_EQ(Flow().GetCurrentScene(), SCENE_ID::VAZUR3);
  EXPECT_EQ(Flow().PreviousScene(), SCENE_ID::VILLAGE);
  EXPECT_FALSE(Flow().IsUICreatorReady());
  EXPECT_THAT(loads, ElementsAre("GameBoardScene"));
}

TEST_F(GameFlowTest, EntersAPreloadedSceneAtOnce) {
  Enter(SCENE_ID::MAINMENU);
  EventListener listener;
  listener.On(EventManager::OnSceneLoadEvent, [] { FAIL(); });
  Advance(1);
  EXPECT_NE(Scenes().CurrentScene(), "VillageScene");
  Flow().TransitToScene(SCENE_ID::VILLAGE);
  Advance(0.52f);
  EXPECT_EQ(Scenes().CurrentScene(), "VillageScene");
}

TEST_F(GameFlowTest, GoesThroughTheEmptyScene) {
  Flow().SceneToTransit = SCENE_ID::CREDITS_SCENE;
  Flow().TransitToScene(SCENE_ID::EMPTY_SCENE);
  Advance(1.1f);
  EXPECT_EQ(Flow().PreviousScene(), SCENE_ID::EMPTY_SCENE);
  Advance(3);
  EXPECT_EQ(Scenes().CurrentScene(), "CreditsScene");
}

TEST_F(GameFlowTest, QuitsEvenIfTheSaveIsNeverConfirmed) {
  struct SilentStore : PlayerStore {
    void Save(std::function<void()>) override {}
  };
  TheServices().player = std::make_unique<SilentStore>();
  bool left = false;
  TheDevice().quit = [&] { left = true; };
  Flow().ExitGame();
  Advance(2.9f);
  EXPECT_FALSE(left);
  Advance(0.2f);
  EXPECT_TRUE(left);
}
