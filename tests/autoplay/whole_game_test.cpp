// A new player who only knows what is on the screen. Tests called Long run with `./test --long`;
// PLAY_SEED=7 plays differently.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <map>
#include <set>
#include <vector>

#include "app/consts.h"
#include "autoplay/finger.h"
#include "board/level_board.h"
#include "board/match_board_data.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/machine/audio.h"
#include "story/tips/tips.h"
#include "tests/autoplay/frame_figures.h"
#include "tests/autoplay/playthrough.h"

namespace {

constexpr int kLevels = 112, kBuildings = 30;

// Processor time for loading the program and its libraries.
const double kSecondsBeforeMain = static_cast<double>(std::clock()) / CLOCKS_PER_SEC;

// Sounds only take up memory when played, even if nobody can hear them.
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

constexpr int kRestartedLevel = 20;

// Costs a life, which comes back over time.
void RestartLevel(Playthrough& play) {
  ASSERT_TRUE(play.PlayUntil([] { return LevelHands::BoardOnScreen() && LevelData().MovesUsed; }));
  for (const char* button : {"ButtonMenu", "ButtonRestart"}) {
    ASSERT_TRUE(play.PlayUntil([&] { return PressNamed(play.engine(), button); })) << button;
  }
  play.PlayUntil(
      [] { return Player().Lives < Consts::MAX_LIVES_COUNT || HasWon(kRestartedLevel)(); });
  EXPECT_EQ(Player().Lives, Consts::MAX_LIVES_COUNT - 1);
}

std::vector<Quest> StoryQuests() {
  std::vector<Quest> quests = Catalogue().QuestsData.Quests;
  std::erase_if(quests, [](const Quest& quest) {
    return quest.QuestType != QuestType::Regular && quest.QuestType != QuestType::Fixed;
  });
  return quests;
}

bool IsCompleted(const Quest& quest) {
  return std::ranges::count(Player().CompletedQuests, quest.QuestId) > 0;
}

// Dialogues that a player who has done these quests should have heard, but hasn't. Those of
// puzzles and arcade games don't count, as only their players hear them.
std::set<std::string> UnheardStory(const Memories& seen) {
  std::set<std::string> story{"IntroDialogue",   "StoryDialogue-1", "StoryDialogue-2",
                              "StoryDialogue-3", "StoryDialogue-4", "Side-quest-1"};
  for (const Quest& quest : StoryQuests()) {
    if (IsCompleted(quest)) story.insert({quest.DialogName, quest.DialogName + "-After"});
  }
  for (const auto& [dialogue, times] : seen.dialogues) story.erase(dialogue);
  return story;
}

TEST(NewPlayer, WalksTheFirstLevels) {
  Playthrough play(Seed());
  ASSERT_TRUE(play.PlayUntil(HasWon(5)));
  EXPECT_GE(Settings().GetUpgradeProgressCount(), 1);
  EXPECT_GE(Player().TributesCount, 5);
}

// Lessons of the first levels and visits: the tip, and the one that is marked as seen once the
// player has done what the lesson asks.
const std::map<std::string, std::string> kLessons{{"Tutorial_2", "Tutorial_65"},
                                                  {"Tutorial_40", "Tutorial_69"},
                                                  {"Tutorial_61", "Tutorial_68"},
                                                  {"Tutorial_63", "Tutorial_67"},
                                                  {"Tutorial_28", "Tutorial_66"},
                                                  {"Tutorial_45", "Tutorial_70"},
                                                  {"Tutorial_74", "Tutorial_71"},
                                                  {"Tutorial_78", "Tutorial_80"},
                                                  {"Tutorial_8", ""},
                                                  {"Tutorial_54", ""},
                                                  {"Tutorial_14", ""},
                                                  {"Tutorial_15", ""},
                                                  {"Tutorial_35", ""},
                                                  {"Tutorial_21", ""}};

std::string LessonOnScreen(const std::set<std::string>& met) {
  for (const auto& [tip, deed] : kLessons) {
    if (!met.contains(tip) && IsTipShowing(tip)) return tip;
  }
  return {};
}

TEST(NewPlayer, FindsEachLessonAgainAfterEndingTheProgramDuringIt) {
  Playthrough play(Seed());
  std::set<std::string> met;
  while (met.size() < kLessons.size()) {
    ASSERT_TRUE(play.PlayUntil([&] { return HasWon(6)() || !LessonOnScreen(met).empty(); }));
    const std::string lesson = LessonOnScreen(met);
    if (lesson.empty()) break;
    const bool wasDark = HasTutorialFader();
    play.StartAgain(met.size() % 2 ? Playthrough::End::Kill : Playthrough::End::Quit);
    met.insert(lesson);
    const auto isOver = HasWon(Player().CurrentLevelNumber);
    const auto isDone = [&] { return WasTipSeen(kLessons.at(lesson)); };  // by a quick player
    ASSERT_TRUE(play.PlayUntil([&] { return IsTipShowing(lesson) || isDone() || isOver(); }));
    if (isDone()) continue;
    EXPECT_TRUE(IsTipShowing(lesson)) << lesson;
    EXPECT_EQ(HasTutorialFader(), wasDark) << lesson;
  }
  EXPECT_GE(met.size(), kLessons.size() - 3) << "a quick player opens an obstacle before its tip";
}

TEST(LongPlay, GoesFromTheFirstStartToTheOutro) {
  const auto start = std::chrono::steady_clock::now();
  const Loudspeaker loudspeaker;
  Playthrough play(Seed());
  OpenSound();
  Resources().SetReadsAhead(true);
  for (int frame = 0; frame < 2; ++frame) play.engine().Frame(0.05f);  // only the 2nd has pictures
  play.engine().PixelAt(0, 0);                                         // waits for the driver
  const std::chrono::duration<double> toScreen = std::chrono::steady_clock::now() - start;

  FrameFigures figures;
  play.engine().WrapFrames([&](const auto& frame) {
    figures.Measure(frame);
    // The driver needs memory too, and keeps the pictures of the last frames. A player sees
    // some frames before new pictures arrive; here all arrive before the next frame.
    const int drawings = Resources().IsLoading() ? 3 : figures.Frames() % 2048 == 0;
    for (int i = 0; i < drawings; ++i) play.engine().PixelAt(0, 0);
  });
  fmt::print(
      "level  hours buildings tributes   gold   wood  stone  gems adverts MB home MB most\n");
  std::vector<int> most;  // by level, with the visit to the village before it
  for (int level = 1; level <= kLevels; ++level) {
    const auto isHome = [level] {
      return HasWon(level)() && FindShown("ButtonPlayNextLevel") && !IsScreenCovered();
    };
    if (level == kRestartedLevel) RestartLevel(play);
    if (!play.PlayUntil(isHome, MoveChooser::Aim::WholeMap)) break;
    most.push_back(TakeMostMegabytes());
    PrintStock(play.Seconds(), most.back());
  }
  play.complaint = LogLevel::Error;  // repeated levels have no codes for analytics
  const auto isStoryOver = [] { return std::ranges::all_of(StoryQuests(), IsCompleted); };
  play.PlayUntil([&] { return isStoryOver() || HasWon(2 * kLevels)(); },
                 MoveChooser::Aim::WholeMap);
  most.push_back(TakeMostMegabytes());
  play.engine().WrapFrames([](const auto& frame) { frame(); });
  fmt::print("The first screen appeared after {:.2f} s.\n", kSecondsBeforeMain + toScreen.count());
  fmt::print("Memory was {} MB at most.\n", std::ranges::max(most));
  figures.Print();
  EXPECT_EQ(Settings().GetUpgradeProgressCount(), kBuildings);
  EXPECT_TRUE(play.Seen().sawOutro);
  EXPECT_THAT(play.Seen().afterOutro, testing::ElementsAre("Side-quest-28-After"));
  EXPECT_TRUE(isStoryOver());
  EXPECT_THAT(UnheardStory(play.Seen()), testing::IsEmpty());
  for (const auto& [dialogue, times] : play.Seen().dialogues) EXPECT_EQ(times, 1) << dialogue;
  EXPECT_THAT(play.Seen().LostTips(), testing::IsEmpty());
  EXPECT_EQ(Player().Lives, Consts::MAX_LIVES_COUNT) << "the restart's life came back";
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

// The lessons of the first levels have the most steps, so the program ends more often there.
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
    EXPECT_THAT(play.Seen().LostTips(), testing::IsEmpty()) << "at level " << level;
  }
  EXPECT_THAT(UnheardStory(play.Seen()), testing::IsEmpty());
}

// Plays a level a day, and ends the program in between: the player must not miss anything.
TEST(LongPlay, TeachesEachThingInTurnToADailyPlayer) {
  constexpr int kEvenings = 15;
  // Each before the one that refers to it. Tips that only need reading may come later.
  constexpr std::pair<const char*, const char*> kOrder[] = {{"StoryDialogue-1", "Tutorial_8"},
                                                            {"StoryDialogue-2", "Tutorial_14"},
                                                            {"Tutorial_14", "Side-quest-1"},
                                                            {"Side-quest-1", "Tutorial_15"},
                                                            {"Side-quest-1-2", "Tutorial_21"}};
  Playthrough play(Seed());
  for (int level = 1; level <= kEvenings; ++level) {
    ASSERT_TRUE(play.PlayUntil(HasWon(level)));
    play.StartAgain(Playthrough::End::Quit, 25);
    EXPECT_THAT(play.Seen().LostTips(), testing::IsEmpty()) << "at level " << level;
  }
  EXPECT_THAT(UnheardStory(play.Seen()), testing::IsEmpty());
  for (const auto& [dialogue, times] : play.Seen().dialogues) EXPECT_EQ(times, 1) << dialogue;
  const std::vector<std::string>& course = play.Seen().course;
  EXPECT_THAT(course, testing::IsSupersetOf({"Tutorial_8", "Tutorial_14", "Tutorial_51",
                                             "Tutorial_54", "Tutorial_87"}));
  for (const auto& [first, then] : kOrder) {
    EXPECT_LT(std::ranges::find(course, first), std::ranges::find(course, then)) << then;
  }
  EXPECT_TRUE(Player().IsTutorialShowed("Tutorial_82")) << "the ignored gift keeps its bubble";
}

}  // namespace
