// A new player, with nothing but what is on the screen. What is called Long runs with `./test
// --long`; PLAY_SEED=7 plays it another way.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <vector>

#include "autoplay/finger.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/machine/audio.h"
#include "engine/scene/scene_tree.h"
#include "tests/autoplay/frame_figures.h"
#include "tests/autoplay/playthrough.h"

namespace {

constexpr int kLevels = 112, kBuildings = 30;

// What the system took to load the program and its libraries.
const double kSecondsBeforeMain = static_cast<double>(std::clock()) / CLOCKS_PER_SEC;

// Sounds take their memory only where they are played, if only into nothing.
struct Loudspeaker {
  ~Loudspeaker() { CloseSound(); }
};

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

void PrintStock(double seconds, int mostMegabytes) {
  const UserData& player = Player();
  fmt::print("{:5} {:6.1f} {:9} {:8} {:6} {:6} {:6} {:5} {:7} {:7} {:7}\n",
             player.CurrentLevelNumber - 1, seconds / 3600, Settings().GetUpgradeProgressCount(),
             player.TributesCount, player.GetItemsCount(ItemType::Gold),
             player.GetItemsCount(ItemType::Wood), player.GetItemsCount(ItemType::Stone),
             player.Gem, player.AdsShowed, MegabytesInUse(), mostMegabytes);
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
  const Loudspeaker loudspeaker;
  Playthrough play(Seed());
  OpenSound();
  Resources().SetReadsAhead(true);
  for (int frame = 0; frame < 2; ++frame) play.engine().Frame(0.05f);  // asks, then has pictures
  play.engine().PixelAt(0, 0);                                         // waits for the driver
  const std::chrono::duration<double> toScreen = std::chrono::steady_clock::now() - start;

  FrameFigures figures;
  bool sawOutro = false;
  play.engine().WrapFrames([&](const auto& frame) {
    figures.Measure(frame);
    // The driver needs memory too, and holds on to the pictures of the last frames that it drew. A
    // player sees some frames before new pictures come; here they all come before the next one.
    const int drawings = Resources().IsLoading() ? 3 : figures.Frames() % 2048 == 0;
    for (int i = 0; i < drawings; ++i) play.engine().PixelAt(0, 0);
    sawOutro |= Scenes().Find("/OutroScene") != nullptr;
  });
  fmt::print(
      "level  hours buildings tributes   gold   wood  stone  gems adverts MB home MB most\n");
  std::vector<int> most;  // by level, with the visit to the village before it
  for (int level = 1; level <= kLevels; ++level) {
    const auto isHome = [level] {
      return HasWon(level)() && FindShown("ButtonPlayNextLevel") && !IsScreenCovered();
    };
    if (!play.PlayUntil(isHome, MoveChooser::Aim::WholeMap)) break;
    most.push_back(TakeMostMegabytes());
    PrintStock(play.Seconds(), most.back());
  }
  play.PlayUntil([] { return LevelHands::BoardOnScreen(); });  // through the last village
  most.push_back(TakeMostMegabytes());
  play.engine().WrapFrames([](const auto& frame) { frame(); });
  fmt::print("The first screen stood after {:.2f} s.\n", kSecondsBeforeMain + toScreen.count());
  fmt::print("Memory was {} MB at most.\n", std::ranges::max(most));
  figures.Print();
  EXPECT_EQ(Settings().GetUpgradeProgressCount(), kBuildings);
  EXPECT_TRUE(sawOutro);
  EXPECT_GT(Player().CurrentLevelNumber, kLevels);
  // The last steps of the lessons about the map, the shop and the mill
  for (const char* tip : {"Tutorial_60", "Tutorial_51", "Tutorial_87"}) {
    EXPECT_TRUE(Player().IsTutorialShowed(tip)) << tip;
  }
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
