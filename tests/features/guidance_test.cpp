#include <gmock/gmock.h>

#include "data/level_resources.h"
#include "features/bonus_goal_strategy.h"
#include "features/challenge_strategies.h"
#include "features/resources_strategy.h"
#include "features/way_point_graph.h"
#include "tests/features/feature_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<int> Ids(const WayPoints& path) {
  std::vector<int> ids;
  for (const WayPointData& point : path) ids.push_back(point.id);
  return ids;
}

}  // namespace

TEST(WayPoints, LeadOneWayAndByTheShortestPath) {
  LevelText level;
  level.Layer("Node Arrows-1", {"1.2..", ".....", "3...r"},
              {{'1', {{"Node", "1"}}},
               {'2', {{"Node", "2"}}},
               {'3', {{"Node", "3"}}},
               {'r', {{"Rune", "1"}}}},
              {{"n1", "2,3"}, {"n2", "r-1"}, {"n3", "r-1,9"}, {"r-1", ""}});
  const WayPoints points = ReadWayPoints(level.Take());
  ASSERT_EQ(points.size(), 4u);
  EXPECT_EQ(points[3].PointPos, (BoardPos{4, 2}));
  EXPECT_THAT(Ids(FindPath(points, points[0], points[3])), ElementsAre(0, 1, 3));
  EXPECT_THAT(Ids(FindPath(points, points[2], points[2])), ElementsAre(2));
  EXPECT_THAT(Ids(FindPath(points, points[3], points[0])), IsEmpty());
}

// Leads around the gap between the player and the rune straight below, and cuts no corner.
TEST(WayPoints, TheArrowLeadsOverTheLand) {
  LevelText level;
  level.Ground("Main",
               {"________________________", "________________________", "......................__",
                "......................__", "......................__", "......................__",
                "......................__", "......................__", "......................__",
                "......................__", "......................__", "________________________",
                "________________________", "________________________"});
  const std::string none(24, '.'), rune = "..R" + std::string(21, '.');
  LevelText::Rows runes(14, none), nodes(14, none);
  runes[12] = rune;
  nodes[1] = rune;
  level.Layer("Runes", runes, {{'R', {{"isRune", ""}}}});
  level.Layer("Node Arrows-1", nodes, {{'R', {{"Node", "1"}}}}, {{"n1", ""}});
  UserData player;
  player.DirectionArrow = true;
  FeatureBoard game(std::move(level), 7, player);
  const auto wayFrom = [&](BoardPos at) {
    game.board.Camera().MoveTo(WorldPosOf(at), 0, {});
    game.Seconds(21);
    return game.view.way ? game.view.way->BoardPos : BoardPos{-1, -1};
  };
  EXPECT_EQ(wayFrom({2, 0}), (BoardPos{14, 1}));
  EXPECT_EQ(game.board.FindtheClosestWaypoint(), &game.At(2, 1));
  EXPECT_EQ(wayFrom({22, 4}), (BoardPos{22, 12}));
  EXPECT_EQ(wayFrom({9, 12}), (BoardPos{-1, -1})) << "the rune is in sight";
}

TEST(BonusGoals, AreReadFromTheMap) {
  struct Case {
    std::string_view text;
    BonusGoalNames goal;
    int value;
  };
  for (const Case& test : std::vector<Case>{{"cleargrass", BonusGoalNames::ClearGrass, 0},
                                            {"jump_3", BonusGoalNames::Jump_X, 3},
                                            {"sequences_4", BonusGoalNames::Sequences_X, 4},
                                            {"sequencesinrow_2", BonusGoalNames::SequencesInRow, 2},
                                            {"jump_many", BonusGoalNames::Empty, 0},
                                            {"fly", BonusGoalNames::Empty, 0}}) {
    EXPECT_EQ(ParseBonusGoal(test.text).goal, test.goal) << test.text;
    EXPECT_EQ(ParseBonusGoal(test.text).value, test.value) << test.text;
  }
}

TEST(BonusGoals, AreAchievedOnce) {
  const auto levelWith = [](std::string_view goal) {
    LevelText level;
    level.Ground("Main", {"____"});
    level.Set("BonusGoal", goal);
    return level;
  };
  FeatureBoard jumps(levelWith("jump_3"));
  HeardEvents shown(EventManager::OnBonusGoalShowAnim);
  for (int jump = 1; jump <= 5; ++jump) {
    EXPECT_EQ(jumps.Goals().BonusGoal, jump > 3);
    jumps.board.SetBoardValue(BoardValueType::BVT_MovingToNewBoard);
  }
  EXPECT_EQ(shown.calls.size(), 1u);

  // It isn't achieved again in a level that the player returns to.
  jumps.board.SaveCurrentLevel();
  jumps.player.IsLevelSaved = true;
  FeatureBoard again(levelWith("jump_1"), 7, jumps.player);
  again.board.SetBoardValue(BoardValueType::BVT_MovingToNewBoard);
  EXPECT_EQ(shown.calls.size(), 1u);
  EXPECT_TRUE(again.Goals().BonusGoal);

  FeatureBoard hidden(levelWith("findhiddenarea"));
  EventManager::OnBonusGoalAchieved.Call({{"type", "grassCleared"}});
  EventManager::OnBonusGoalAchieved.Call({{"HiddenArea", true}});
  hidden.Seconds(3.9f);
  EXPECT_FALSE(hidden.Goals().BonusGoal);
  hidden.Seconds(0.2f);
  EXPECT_TRUE(hidden.Goals().BonusGoal);
}

TEST(BonusGoals, CountEverythingCollectedEvenIfSpent) {
  const auto level = [] {
    LevelText text;
    text.Ground("Main", {"____"});
    text.Set("BonusGoal", "resources_60");
    return text;
  };
  using enum ResourceType;
  FeatureBoard first(level());
  for (const ResourceType kind : {Gold, Wood, Stone}) PayPlayer(first.board, kind, 59);
  first.board.SaveCurrentLevel();
  CreditLevelResources(first.player);
  first.player.Resources[Wood] = 0;  // spent in the village
  first.player.IsLevelSaved = true;
  for (const bool isOlderSave : {false, true}) {
    UserData player = first.player;
    if (isOlderSave) player.SavedActiveLevelData.BoardData.GainedResources.clear();
    FeatureBoard again(level(), 7, player);
    for (const ResourceType kind : {Gold, Wood, Stone}) {
      EXPECT_FALSE(again.Goals().BonusGoal);
      PayPlayer(again.board, kind, 1);
    }
    EXPECT_TRUE(again.Goals().BonusGoal) << "without another match";
  }
}

TEST(BonusGoals, GoOnInALevelThatWasLeft) {
  using enum PowerUpType;
  const auto jump = [](MatchBoard& board) {
    board.SetBoardValue(BoardValueType::BVT_MovingToNewBoard);
  };
  const auto use = [](PowerUpType type) {
    return [type](MatchBoard&) { EventManager::OnPowerUpClickedEvent.Call({{"type", type}}); };
  };
  const struct {
    int level;
    std::vector<std::function<void(MatchBoard&)>> steps;
  } cases[] = {{65, {jump, jump}}, {69, {use(Zoom), use(Zoom), use(Wind)}}};
  for (const auto& [number, steps] : cases) {
    SCOPED_TRACE(number);
    UserData player;
    player.PowerUpsState = {{Wind, 0}, {Zoom, 1}, {Tornado, -1}};
    for (const auto& step : steps) {
      ShippedLevel level(number, player);
      EXPECT_FALSE(level.board.MatchBoardData().BadgeStatistic.BonusGoal);
      step(level.board);
      level.board.Update(0.1f);
      level.board.SaveCurrentLevel();
      player = level.player;
      player.IsLevelSaved = true;
    }
    EXPECT_TRUE(player.SavedActiveLevelData.BoardData.BadgeStatistic.BonusGoal);
  }
}

TEST(Challenge, ItsBubbleFollowsTheGreetingAndEachMatch) {
  LevelText level;
  level.Ground("Main", {"____"});
  FeatureBoard game(std::move(level), 7, {}, 1, std::make_unique<ChallengeLevelStrategy>());
  auto dialogs = std::make_unique<ChallengeDialogsStrategy>();
  HeardEvents bubble(EventManager::OnEventToZarurozDialog);
  dialogs->OndEndDialogs(game.board);
  game.board.AddBoardStrategy(std::move(dialogs));
  game.Match({&game.At(0, 0)});
  std::vector<std::string> commands;
  for (const EventData& call : bubble.calls) commands.push_back(call.Get<std::string>("command"));
  EXPECT_THAT(commands, ElementsAre("show", "update", "update"));
  EXPECT_TRUE(game.player.IsTutorialShowed(ChallengeDialogsStrategy::ZARUROZ_DIALOG_ID));
}
