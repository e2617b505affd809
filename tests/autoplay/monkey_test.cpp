// Random input must never leave a negative stock, or a game that can't be played on.
// MONKEY_ROUNDS=50 takes longer, PLAY_SEED=7 acts differently.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <map>

#include "autoplay/finger.h"
#include "board/level_board.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "tests/autoplay/playthrough.h"
#include "tests/game/waits.h"

namespace {

constexpr float kFrame = 0.05f;
constexpr int kDeedsInARound = 250;

struct Monkey {
  Playthrough& play;
  Random random;
  std::map<std::string, int> touched = {};  // how often, by the button's name

  Engine& engine() { return play.engine(); }
  Vec2 Anywhere() {
    const Vec2 screen = TheDevice().ScreenSize();
    return {random.Range(0.f, screen.x), random.Range(0.f, screen.y)};
  }
  // Even one that slides or was just pressed. Half the time it is the one touched least.
  Vec2 AnyButton() {
    std::vector<Button*> buttons = Scenes().FindComponents<Button>();
    random.Shuffle(buttons);
    if (random.Range(0, 2) == 0) {
      std::ranges::stable_sort(buttons, {},
                               [this](const Button* it) { return touched[it->Name()]; });
    }
    for (const Button* button : buttons) {
      const auto at = PlaceToTouch(button->GetObject());
      if (!at) continue;
      LogInfo("touches {}", button->Name());
      ++touched[button->Name()];
      return *at;
    }
    return Anywhere();
  }
  void Touch(Vec2 at, int times = 1) {
    for (; times > 0; --times) engine().Touch(at.x, at.y, 0.02f);
  }
  void Drag(Vec2 from) {
    const Vec2 to = Lerp(from, Anywhere(), 0.3f);
    engine().Drag(from.x, from.y, to.x, to.y, 0.1f);
  }
  void LookAway() {
    Scenes().FocusChanged(false);
    engine().Advance(kFrame, kFrame);
    Scenes().FocusChanged(true);
  }
  void PlaySensibly() {
    ScreenPlayer player(engine(), static_cast<std::uint64_t>(random.Range(1, 1 << 30)));
    for (int touches = random.Range(1, 30); touches > 0; --touches) player.Act();
  }
  // For events that `PlaySensibly` is too short to reach, such as the end of a level.
  void PlayUntilItShows(std::string_view object) {
    ScreenPlayer player(engine(), static_cast<std::uint64_t>(random.Range(1, 1 << 30)));
    for (int touches = 0; touches < 800 && !FindShown(object) && !engine().IsEnding(); ++touches) {
      player.Act();
    }
  }
  void RunShort() {
    if (!LevelHands::BoardOnScreen() || Player().TimedMode) return;
    LevelData().MoveCount = std::min(LevelData().MoveCount, 1);
    PlayUntilItShows("out_of_time_window");
  }
  void TravelInTime() {
    constexpr double kHours[] = {1, 24, 24 * 365};
    MoveCalendar(kHours[random.Range(0, 3)] * random.Range(-20.0f, 20.0f));
  }
  void Resize() {
    const int width = kScreenWidths[random.Range(0, 3)];
    engine().Resize(width, 1080);
  }
};

struct Deed {
  int weight;
  std::string_view name;
  void (*run)(Monkey&);
};

const Deed kDeeds[] = {
    {70, "a button", [](Monkey& m) { m.Touch(m.AnyButton()); }},
    {20, "a button twice", [](Monkey& m) { m.Touch(m.AnyButton(), 2); }},
    {20, "anywhere", [](Monkey& m) { m.Touch(m.Anywhere()); }},
    {20, "drags", [](Monkey& m) { m.Drag(m.Anywhere()); }},
    {10, "drags a button", [](Monkey& m) { m.Drag(m.AnyButton()); }},
    {14, "back key", [](Monkey& m) { TypeKey(m.engine(), "Escape"); }},
    {4, "types", [](Monkey&) { GameInput().FeedText("Ö{0}<b"); }},
    {6, "looks away", [](Monkey& m) { m.LookAway(); }},
    {10, "moves the calendar", [](Monkey& m) { m.TravelInTime(); }},
    {20, "plays sensibly", [](Monkey& m) { m.PlaySensibly(); }},
    {1, "plays to the end", [](Monkey& m) { m.PlayUntilItShows("pre_finishlevel_window"); }},
    {2, "runs out of moves", [](Monkey& m) { m.RunShort(); }},
    {2, "spends its gems", [](Monkey&) { Player().RemoveGems(Player().Gem); }},
    {2, "changes the screen", [](Monkey& m) { m.Resize(); }},
    {1, "ends the program", [](Monkey& m) { m.play.StartAgain(Playthrough::End::Quit); }},
    {1, "kills the program", [](Monkey& m) { m.play.StartAgain(Playthrough::End::Kill); }},
};

void DoSomething(Monkey& monkey) {
  int weights = 0;
  for (const Deed& deed : kDeeds) weights += deed.weight;
  const Deed* deed = kDeeds;
  for (int lot = monkey.random.Range(0, weights); (lot -= deed->weight) >= 0;) ++deed;
  LogInfo("The monkey: {}", deed->name);
  deed->run(monkey);
  monkey.engine().Advance(monkey.random.Range(0.f, 0.8f), kFrame);
  if (monkey.engine().IsEnding()) monkey.play.StartAgain(Playthrough::End::Quit);
}

std::vector<std::string> Debts() {
  const UserData& player = Player();
  std::vector<std::string> debts;
  const auto check = [&debts](std::string_view name, double amount) {
    if (amount < 0) debts.push_back(fmt::format("{} {}", amount, name));
  };
  check("gems", player.Gem);
  check("lives", player.Lives);
  check("tokens", player.SlotTokens);
  check("freezers", player.FreezePowerupCount);
  for (const auto& [type, amount] : player.Resources) check(NameOf(type), amount);
  for (const auto& [type, amount] : player.InventoryItems) check(NameOf(type), amount);
  return debts;
}

// This profile has learnt everything, so it can play any later map: another one each round.
void GoFurther(Random& random) {
  Player().CurrentLevelNumber = random.Range(Player().CurrentLevelNumber, 120);
  Settings().SetTimedMode(random.Range(0, 3) == 0);
  Settings().SetTutorials(random.Range(0, 4) != 0);
}

// Even if the calendar was moved, no wait takes longer than its length from the first `isOver`
// on.
void ExpectNoWaitBeyondItsLength() {
  constexpr double kSecond = 1.0 / 3600;
  for (const PlayerWait& wait : kPlayerWaits) wait.isOver();
  double passed = 0;
  for (const PlayerWait& wait : kPlayerWaits) {
    MoveCalendar(wait.hours + kSecond - passed);
    passed = wait.hours + kSecond;
    EXPECT_TRUE(wait.isOver()) << wait.name;
  }
}

void LetLoose(std::string_view stage, int seed) {
  SCOPED_TRACE(fmt::format("PLAY_SEED={}", seed));
  const std::filesystem::path profiles = CONTENT_FOLDER "/../tests/autoplay/profiles";
  Playthrough play(static_cast<std::uint64_t>(seed), stage == "new" ? "" : profiles / stage);
  play.complaint = LogLevel::Error;  // the game rightly warns of a calendar that runs backward
  Monkey monkey{play, Random(static_cast<std::uint64_t>(seed))};
  if (stage == "level_40") GoFurther(monkey.random);
  for (int deeds = 0; deeds < kDeedsInARound; ++deeds) {
    DoSomething(monkey);
    ASSERT_THAT(Debts(), testing::IsEmpty());
  }
  // Without a restart, which would hide a screen that no longer responds.
  const int level = Player().CurrentLevelNumber;
  play.mayEndOnce = true;
  play.PlayUntil([level] { return Player().CurrentLevelNumber > level; });
  ExpectNoWaitBeyondItsLength();
}

class Monkeys : public testing::TestWithParam<const char*> {};

TEST_P(Monkeys, LeaveAGameThatCanBePlayedOn) {
  const int first = NumberFromEnvironment("PLAY_SEED", 1);
  for (int round = 0; round < NumberFromEnvironment("MONKEY_ROUNDS", 1); ++round) {
    LetLoose(GetParam(), first + round);
  }
}

INSTANTIATE_TEST_SUITE_P(, Monkeys,
                         testing::Values("new", "level_2", "level_5", "level_22", "level_40"),
                         [](const auto& stage) { return stage.param; });

}  // namespace
