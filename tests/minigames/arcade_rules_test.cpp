// The rules of the slot machine and of the building game.
#include <gmock/gmock.h>

#include <set>

#include "engine/basics/random.h"
#include "minigames/arcade/slots/slot_reel.h"
#include "minigames/arcade/vezuveder/vezuveder_game.h"

namespace {

using enum DailyRewardType;
using testing::AnyOf;
using testing::ElementsAre;

// Turns any resource into gold, as the choice is random.
Rewards Plain(Rewards rewards) {
  for (Reward& reward : rewards) {
    if (reward.type == DRT_Wood || reward.type == DRT_Stone) reward.type = DRT_Gold;
  }
  return rewards;
}

TEST(SlotRules, PayByTheIconThatRepeats) {
  using enum SlotIcon;
  const std::pair<SlotLine, Rewards> cases[] = {
      {{Seven, Seven, Seven}, {{DRT_Gem, 20}, {DRT_Refill_Timer, 1}, {DRT_Refill_PowerUp, 1}}},
      {{Gem, Gem, Gem}, {{DRT_Gem, 18}}},
      {{PowerupRefill, PowerupRefill, PowerupRefill}, {{DRT_Refill_PowerUp, 3}}},
      {{Resources, Resources, Resources}, {{DRT_Gold, 500}}},
      {{Gem, Seven, Seven}, {{DRT_Gem, 5}, {DRT_Refill_PowerUp, 1}}},
      {{TimeRefill, Seven, TimeRefill}, {{DRT_Refill_Timer, 1}}},
      {{Resources, Resources, Gem}, {{DRT_Gold, 150}}},
      {{Seven, Gem, Resources}, {{DRT_Gold, 25}}}};
  Random random;
  for (const auto& [line, rewards] : cases) {
    EXPECT_EQ(Plain(PrizeOf(line, random).rewards), rewards);
  }
  EXPECT_EQ(PrizeOf({SlotToken, Gem, SlotToken}, random).tokens, 2);
}

TEST(SlotRules, DrawEveryLineWithoutATokenAfterTheFirstSpin) {
  Random random;
  std::set<SlotLine> lines;
  for (int spin = 1; spin < 2000; ++spin) lines.insert(DrawSlotLine(spin, random));
  EXPECT_EQ(lines.size(), 125u);
  for (const SlotLine& line : lines) EXPECT_EQ(std::ranges::count(line, SlotIcon::SlotToken), 0);
}

TEST(SlotReel, StopsOnItsWinnerInGoodTimeHoweverLongTheFramesAre) {
  Random random;
  const SlotReel::Drive drive;
  SlotReel reel(drive, 2);
  for (int spin = 0; spin < 1000; ++spin) {
    const auto winner = static_cast<SlotIcon>(random.Range(0, kSlotIcons));
    const float longestFrame = spin % 2 == 0 ? 0.02f : 0.33f;
    reel.Start(winner);
    for (float time = 0; reel.IsSpinning();) {
      const float frame = random.Range(0.004f, longestFrame);
      reel.Advance(frame);
      ASSERT_LT(time += frame, 6);
    }
    ASSERT_EQ(reel.HeightOf(winner), 0);
    const auto below = static_cast<SlotIcon>((static_cast<int>(winner) + 1) % kSlotIcons);
    ASSERT_NEAR(reel.HeightOf(below), -drive.itemHeight, 1);
  }
}

TEST(Swipes, AreLongAndStraight) {
  const std::pair<Vec2, Swipe> cases[] = {{{60, 200}, Swipe::Up},     {{120, 180}, Swipe::None},
                                          {{-210, 100}, Swipe::Left}, {{-190, 0}, Swipe::None},
                                          {{0, -200}, Swipe::Down},   {{300, -9}, Swipe::Right}};
  for (const auto& [way, swipe] : cases) EXPECT_EQ(RecogniseSwipe(way, 200), swipe) << way.x;
}

// One line of the field, from the edge that a swipe goes to. A digit is a level.
BoardPos CellOfLine(Swipe swipe, int i) {
  const int along = swipe == Swipe::Up || swipe == Swipe::Left ? i : 3 - i;
  return swipe == Swipe::Up || swipe == Swipe::Down ? BoardPos{1, along} : BoardPos{along, 2};
}

std::string LineOf(const VezuvederGame& game, Swipe swipe) {
  std::string line;
  for (int i = 0; i < 4; ++i) {
    const int level = game.Levels()[CellOfLine(swipe, i)];
    line += level == VezuvederGame::kEmpty ? '.' : static_cast<char>('0' + level);
  }
  return line;
}

TEST(VezuvederGame, MergesOnceFromTheLeadingEdgeAndTakesItBack) {
  const std::pair<std::string, std::string> cases[] = {
      {"1122", "23.."}, {"111.", "21.."}, {"112.", "22.."}, {"1111", "22.."},
      {"0..0", "1..."}, {"211.", "22.."}, {".1.2", "12.."}, {"121.", "121."}};
  for (const Swipe swipe : {Swipe::Up, Swipe::Down, Swipe::Left, Swipe::Right}) {
    for (const auto& [before, after] : cases) {
      VezuvederGame::Field field(4, 4, VezuvederGame::kEmpty);
      for (int i = 0; const char level : before) {
        field[CellOfLine(swipe, i++)] = level == '.' ? VezuvederGame::kEmpty : level - '0';
      }
      VezuvederGame game(field);
      EXPECT_EQ(game.Move(swipe).empty(), before == after) << before;
      EXPECT_EQ(LineOf(game, swipe), after) << before;
      EXPECT_EQ(game.UndoStep(), before != after);
      EXPECT_EQ(LineOf(game, swipe), before);
    }
  }
}

TEST(VezuvederGame, IsOverExactlyWhenNoSwipeMovesAnything) {
  Random random;
  for (int run = 0; run < 1000; ++run) {
    VezuvederGame game;
    game.AddTile(random);
    for (bool hasMoved = true; hasMoved;) {
      game.AddTile(random);
      const bool isOver = game.IsOver();
      const int first = random.Range(0, 4);
      hasMoved = false;
      for (int i = 0; i < 4 && !hasMoved; ++i) {
        hasMoved = !game.Move(static_cast<Swipe>((first + i) % 4)).empty();
      }
      ASSERT_NE(hasMoved, isOver) << "run " << run;
    }
  }
}

TEST(VezuvederGame, RewardsGrowWithTheBuildings) {
  Random random;
  Rewards first;
  for (int building = 3; building <= 7; ++building) {
    first.push_back(DrawBuildingReward(building, random));
  }
  EXPECT_THAT(Plain(first),
              ElementsAre(Reward{DRT_Gold, 150}, Reward{DRT_Gold, 200}, Reward{DRT_Gem, 1},
                          Reward{DRT_Refill_PowerUp, 1}, Reward{DRT_Refill_Timer, 1}));
  std::set<DailyRewardType> kinds;
  for (int draw = 0; draw < 200; ++draw) {
    const Reward reward = DrawBuildingReward(12, random);
    kinds.insert(reward.type);
    EXPECT_THAT(Plain({reward})[0],
                AnyOf(Reward{DRT_Gold, 600}, Reward{DRT_Gem, 3}, Reward{DRT_Refill_PowerUp, 1},
                      Reward{DRT_Refill_Timer, 1}));
  }
  EXPECT_EQ(kinds.size(), 6u);
}

}  // namespace
