// A new player, with nothing but what is on the screen. What is called Long runs with `./test
// --long`; PLAY_SEED=7 plays it another way.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <chrono>

#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "tests/autoplay/frame_figures.h"
#include "autoplay/finger.h"
#include "tests/autoplay/playthrough.h"

namespace {

constexpr int kLevels = 112, kBuildings = 30;

std::uint64_t Seed() {
  return static_cast<std::uint64_t>(NumberFromEnvironment("PLAY_SEED", 1));
}

std::function<bool()> HasWon(int level) {
  return [level] { return Player().CurrentLevelNumber > level; };
}

int Achieved() {
  return Player().CurrentLevelNumber + Player().TributesCount +
         Settings().GetUpgradeProgressCount();
}

void PrintStock(double seconds) {
  const UserData& player = Player();
  fmt::print("{:5} {:6.1f} {:9} {:8} {:6} {:6} {:6} {:5} {:7} {:4}\n",
             player.CurrentLevelNumber - 1, seconds / 3600, Settings().GetUpgradeProgressCount(),
             player.TributesCount, player.GetItemsCount(ItemType::Gold),
             player.GetItemsCount(ItemType::Wood), player.GetItemsCount(ItemType::Stone),
             player.Gem, player.AdsShowed, MegabytesInUse());
  std::fflush(stdout);
}

TEST(NewPlayer, WalksTheFirstLevels) {
  Playthrough play(Seed());
  ASSERT_TRUE(play.PlayUntil(HasWon(5)));
  EXPECT_GE(Settings().GetUpgradeProgressCount(), 1);
  EXPECT_GE(Player().TributesCount, 5);
}

TEST(LongPlay, GoesFromTheFirstStartToTheOutro) {
  const auto start = std::chrono::steady_clock::now();
  Playthrough play(Seed());
  Resources().SetReadsAhead(true);
  for (int frame = 0; frame < 2; ++frame) play.engine().Frame(0.05f);  // asks, then has pictures
  const std::chrono::duration<double> toScreen = std::chrono::steady_clock::now() - start;

  FrameFigures figures;
  bool sawOutro = false;
  play.engine().WrapFrames([&](const auto& frame) {
    figures.Measure(frame);
    sawOutro |= Scenes().Find("/OutroScene") != nullptr;
  });
  fmt::print("level  hours buildings tributes   gold   wood  stone  gems adverts   MB\n");
  for (int level = 1; level <= kLevels; ++level) {
    // Memory is compared in the village: in a level it depends on the puzzles that were opened.
    const auto isHome = [level] { return HasWon(level)() && FindShown("ButtonPlayNextLevel"); };
    if (!play.PlayUntil(isHome, MoveChooser::Aim::WholeMap)) break;
    PrintStock(play.Seconds());
  }
  play.PlayUntil([] { return LevelHands::BoardOnScreen(); });  // through the last village
  play.engine().WrapFrames([](const auto& frame) { frame(); });
  fmt::print("The first screen stood after {:.2f} s.\n", toScreen.count());
  fmt::print("Memory was {} MB at most.\n", MostMegabytes());
  figures.Print();
  EXPECT_EQ(Settings().GetUpgradeProgressCount(), kBuildings);
  EXPECT_TRUE(sawOutro);
}

constexpr int kFirstLevels = 25;

TEST(LongPlay, GoesWithoutTips) {
  Playthrough play(Seed() + 1);  // on a phone
  ASSERT_TRUE(play.PlayUntil([] { return LevelHands::BoardOnScreen(); }));
  Settings().SetTutorials(false);
  EXPECT_TRUE(play.PlayUntil(HasWon(kFirstLevels)));
}

TEST(LongPlay, GoesAgainstTheClock) {
  Playthrough play(Seed() + 2);  // on a tablet
  ASSERT_TRUE(play.PlayUntil([] { return LevelHands::BoardOnScreen(); }));
  Settings().SetTimedMode(true);
  EXPECT_TRUE(play.PlayUntil(HasWon(kFirstLevels)));
  EXPECT_TRUE(Player().TimedMode);
}

// The lessons of the first levels have the most steps to break off at, so the ends come thick
// there.
TEST(LongPlay, GoesOnAfterEachEndOfTheProgram) {
  Playthrough play(Seed());
  Random random(Seed());
  for (int level = 1; level <= kFirstLevels; ++level) {
    for (int ends = level <= 6 ? 6 : 2; ends > 0; --ends) {
      const double end = play.Seconds() + random.Range(1, level <= 6 ? 70 : 300);
      ASSERT_TRUE(play.PlayUntil([&] { return play.Seconds() > end; }));
      const auto how = random.Range(0, 3) == 0 ? Playthrough::End::Kill : Playthrough::End::Quit;
      const auto before = Achieved();
      play.StartAgain(how);
      ASSERT_TRUE(how == Playthrough::End::Kill || Achieved() >= before) << "at level " << level;
    }
    ASSERT_TRUE(play.PlayUntil(HasWon(level)));
  }
}

}  // namespace
