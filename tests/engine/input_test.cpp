#include "engine/machine/input.h"

#include <gmock/gmock.h>

#include "engine/scene/scene_tree.h"

using testing::ElementsAre;
using Phase = Touch::Phase;

TEST(Input, AQuickTapTakesAFrameToBeginAndOneToEnd) {
  Input input;
  input.FeedTouch(0, Phase::Began, {10, 20});
  input.FeedTouch(0, Phase::Held, {50, 20});
  input.FeedTouch(0, Phase::Ended, {60, 20});
  input.BeginFrame();
  EXPECT_TRUE(input.Pressed() && input.Held() && !input.Released());
  EXPECT_EQ(input.Position(), (Vec2{10, 20}));
  input.BeginFrame();
  EXPECT_TRUE(!input.Pressed() && !input.Held() && input.Released());
  EXPECT_EQ(input.Position(), (Vec2{60, 20}));
  EXPECT_EQ(input.Touches().front().delta, (Vec2{50, 0}));
  input.BeginFrame();
  EXPECT_TRUE(input.Touches().empty());
  EXPECT_FALSE(input.Released());
}

TEST(Input, OneFingerCountsWithoutMultiTouch) {
  Input input;
  const auto ids = [&] {
    input.BeginFrame();
    std::vector<int> down;
    for (const Touch& touch : input.Touches()) {
      if (touch.phase != Phase::Ended) down.push_back(touch.id);
    }
    return down;
  };
  input.FeedTouch(0, Phase::Began, {});
  input.FeedTouch(1, Phase::Began, {});
  EXPECT_THAT(ids(), ElementsAre(0, 1));
  input.SetMultiTouch(false);
  EXPECT_THAT(ids(), ElementsAre(0));
  input.FeedTouch(1, Phase::Held, {5, 5});
  input.FeedTouch(2, Phase::Began, {});
  EXPECT_THAT(ids(), ElementsAre(0));
  EXPECT_EQ(input.Touches().size(), 1u);
}

TEST(Input, TheBackKeyGoesToTheLatestWindowThatHandlesIt) {
  Input input;
  std::string asked;
  const auto add = [&](const char* name, bool acts) {
    auto* component = Scenes().Add(name)->AddComponent<Component>();
    input.OnBack(component, [&asked, name, acts] {
      asked += name;
      return acts;
    });
    input.BeginFrame();
    return component;
  };
  const auto press = [&] {
    asked.clear();
    input.FeedKey("Escape", true);
    input.FeedKey("Escape", true);  // repeats while it is down
    input.BeginFrame();
    input.FeedKey("Escape", false);
    input.BeginFrame();
    return asked;
  };
  add("game ", true);
  Component* window = add("window ", true);
  Component* hint = add("hint ", false);
  Component* question = add("question ", true);
  EXPECT_EQ(press(), "question ");
  question->SetActive(false);
  EXPECT_EQ(press(), "hint window ");
  window->SetActive(false);
  EXPECT_EQ(press(), "hint game ");
  window->SetActive(true);  // shown again, over the hint
  EXPECT_EQ(press(), "window ");
  Scenes().DestroyNow(&window->GetObject());
  Scenes().DestroyNow(&hint->GetObject());
  EXPECT_EQ(press(), "game ");
  Scenes().Clear();
}
