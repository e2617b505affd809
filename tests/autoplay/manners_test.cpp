// Players who don't do what the game asks of them. PLAY_SEED=7 plays differently.
#include "tests/autoplay/manners.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <optional>

#include "autoplay/finger.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "tests/autoplay/playthrough.h"

namespace {

constexpr float kFrame = 0.05f;
constexpr int kObeysFor = 12;  // one action in so many is a whim

struct HeadstrongPlayer {
  Playthrough& play;
  Random random;

  Engine& engine() { return play.engine(); }
  Vec2 Anywhere() {
    const Vec2 screen = TheDevice().ScreenSize();
    return {random.Range(0.f, screen.x), random.Range(0.f, screen.y)};
  }
  void Drag(Vec2 from, Vec2 way) {
    engine().Drag(from.x, from.y, from.x + way.x, from.y + way.y, random.Range(0.02f, 0.4f));
  }
  // A random point on the object that a tip points at
  std::optional<Vec2> WhatIsMeant() {
    for (const auto& tip : TipsOnScreen()) {
      const Object* object = tip->PointsAt();
      if (!object || !object->Rect()) continue;
      const Rect area = object->Rect()->Local();
      const Vec2 at = ObjectToScreen(
          {area.x + area.w * random.Range(0.f, 1.f), area.y + area.h * random.Range(0.f, 1.f)},
          *object);
      return Vec2{at.x, TheDevice().ScreenSize().y - at.y};
    }
    return std::nullopt;
  }
  void PressSomethingElse() {
    std::vector<Button*> buttons = Scenes().FindComponents<Button>();
    random.Shuffle(buttons);
    std::ranges::any_of(buttons, [this](Button* it) { return Press(engine(), &it->GetObject()); });
  }
};

struct Whim {
  std::string_view name;
  void (*follow)(HeadstrongPlayer&);
};

const Whim kWhims[] = {
    {"says no", [](HeadstrongPlayer& he) { SayNo(he.engine()); }},
    {"makes random moves",
     [](HeadstrongPlayer& he) {
       for (int i = 0; i < 6; ++i) he.Drag(he.Anywhere(), {i % 2 ? 70.f : 0.f, i % 2 ? 0.f : 70.f});
     }},
    {"drags instead of tapping",
     [](HeadstrongPlayer& he) {
       if (const auto at = he.WhatIsMeant()) he.Drag(*at, {0, -150});
     }},
    {"taps the right object",
     [](HeadstrongPlayer& he) {
       if (const auto at = he.WhatIsMeant()) he.engine().Touch(at->x, at->y);
     }},
    {"presses something else", [](HeadstrongPlayer& he) { he.PressSomethingElse(); }},
    {"taps anywhere",
     [](HeadstrongPlayer& he) {
       const Vec2 at = he.Anywhere();
       he.engine().Touch(at.x, at.y);
     }},
    {"waits",
     [](HeadstrongPlayer& he) { he.engine().Advance(he.random.Range(2.f, 12.f), kFrame); }},
    {"presses the back key", [](HeadstrongPlayer& he) { TypeKey(he.engine(), "Escape"); }},
};

void PlayHeadstrong(int levels) {
  const int seed = NumberFromEnvironment("PLAY_SEED", 1);
  Playthrough play(static_cast<std::uint64_t>(seed));
  HeadstrongPlayer he{play, Random(static_cast<std::uint64_t>(seed))};
  play.mayEndOnce = true;
  const auto isThere = [&] {
    if (he.random.Range(0, kObeysFor) == 0) {
      const Whim& whim = kWhims[he.random.Range(0, int(std::size(kWhims)))];
      LogInfo("The player {}", whim.name);
      whim.follow(he);
    }
    return Player().CurrentLevelNumber > levels;
  };
  play.PlayUntil(isThere);
}

TEST(HeadstrongPlayer, GetsResponsesInTheFirstLevels) {
  PlayHeadstrong(6);
}

TEST(LongPlay, RespondsToAHeadstrongPlayer) {
  PlayHeadstrong(20);
}

}  // namespace
