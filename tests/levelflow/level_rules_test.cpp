#include "app/events/event_manager.h"
#include "board/match_board_data.h"
#include "levelflow/launch/pre_level_offer.h"
#include "levelflow/results/result_rules.h"
#include "levelflow/stuck/level_extension.h"
#include "services/ranking/ranking.h"
#include "tests/game/whole_game.h"
#include "tests/services/heard_events.h"

using testing::ElementsAre;

namespace {

// For the catalogue, the texts and the analytics.
using LevelRulesTest = WholeGameTest;

TEST_F(LevelRulesTest, ALevelBeginsWithOneOfferAtMost) {
  using enum PreLevelOffer;
  const struct {
    int level;
    DoubleResouceTimer bonuses;
    bool isSurveyReady;
    PreLevelOffer offer;
  } cases[] = {
      {4, {}, false, None},
      {5, {}, false, PowerUps},
      {5, {.WindowShowed = true}, false, None},
      {5, {.timeFreezed = true}, false, None},
      {7, {}, false, PowerUps},
      {9, {}, true, PowerUps},
      {10, {}, true, Survey},
      {10, {.WindowShowed = true}, true, None},
      {19, {}, true, FreezerIntroduction},
  };
  const int firstSurvey = std::exchange(Catalogue().SurveyRewardStartLvl, 10);
  for (const auto& [level, bonuses, isSurveyReady, offer] : cases) {
    Player().CurrentLevelNumber = level;
    EXPECT_EQ(ChoosePreLevelOffer(Player(), bonuses, isSurveyReady, GameRandom()), offer) << level;
  }
  Catalogue().SurveyRewardStartLvl = firstSurvey;
}

TEST_F(LevelRulesTest, GemsExtendALevelAsLongAsTheyLast) {
  const auto& events = HeardEvents(Online().firebase);
  UserData& player = Player();
  MatchBoardData level;
  player.Gem = 30;
  EXPECT_TRUE(ExtendLevel(player, level, PaidWith::Gems));
  EXPECT_TRUE(ExtendLevel(player, level, PaidWith::Gems));
  player.Gem += 14;
  EXPECT_FALSE(ExtendLevel(player, level, PaidWith::Gems));
  EXPECT_FALSE(ExtendLevel(player, level, PaidWith::Refill));

  EXPECT_EQ(player.Gem, 14);
  EXPECT_EQ(level.MoveCount, 240);
  EXPECT_EQ(player.Resurrections, 2);
  EXPECT_EQ(player.Attempts, 0);
  EXPECT_THAT(events, ElementsAre("gems_extend_level_time", "gems_extend_level_time_again"));
}

TEST_F(LevelRulesTest, EachAdvertBringsLessTimeAndARefillAsMuchAsGems) {
  UserData& player = Player();
  MatchBoardData level;
  std::vector<float> seconds;
  EventListener listener;
  listener.On(EventManager::OnModeSelect,
              [&](const EventData& data) { seconds.push_back(data.Get<float>("sec")); });
  player.TimedMode = true;
  player.AddItem(ItemType::refill_timer, 1);
  for (int i = 0; i < 4; ++i) ExtendLevel(player, level, PaidWith::Advert);
  ExtendLevel(player, level, PaidWith::Refill);

  EXPECT_THAT(seconds, ElementsAre(180, 120, 90, 90, 360));
  EXPECT_EQ(AmountText(player, PaidWith::Advert), "+1.5 min");
  EXPECT_EQ(level.MoveCount, 0);
  EXPECT_EQ(player.Attempts, 4);
  EXPECT_EQ(player.GetItemsCount(ItemType::refill_timer), 0);
}

TEST_F(LevelRulesTest, APlayerFarDownTheRankingSeesTheTopAndTheNextToBeat) {
  const auto addPlayer = [](const std::string& name, int best) {
    Settings().AddUser(name, false);
    Settings().Users[name]->MapPointsData["1"].MaxPoints = best;
  };
  for (const int best : {0, 10, 2000, 2001, 2002}) addPlayer(std::to_string(best), best);
  Player().AvatarId = 2;
  Ranking ranking;
  const auto shown = [&](int LeaderboardData::*field) {
    std::vector<int> values;
    for (const LeaderboardData& row : ranking.Rows()) values.push_back(row.*field);
    return values;
  };

  ranking.Fill(1, 1000, Ranking::Profiles::All, 20);
  EXPECT_EQ(ranking.Entries().size(), 10u);  // not the one who never scored
  EXPECT_THAT(shown(&LeaderboardData::Place), ElementsAre(1, 2, 3, 4, 8, 9));

  ranking.Fill(1, 1000, Ranking::Profiles::Current);
  EXPECT_THAT(shown(&LeaderboardData::AvatarId), ElementsAre(4, 3, 6, 1, 0, 2));
  ranking.RaisePlayerTo(ranking.Entries()[1].Points);
  EXPECT_EQ(ranking.PlayersIndex(), 1);  // a tie goes to the player

  ranking.Fill(0, 1000, Ranking::Profiles::Current);  // no level, no rivals
  EXPECT_EQ(ranking.Rows().size(), 1u);
}

TEST(ResultRulesTest, StarsNeedTheirPointsAndMoreThanTheStarBefore) {
  const std::vector<int> needed{1300, 1600, 2000}, flat{1300, 1300, 1300};
  EXPECT_EQ(StarsFor(1299, needed), 0);
  EXPECT_EQ(StarsFor(1600, needed), 2);
  EXPECT_EQ(StarsFor(9000, needed), 3);
  EXPECT_EQ(StarsFor(9000, flat), 1);
  EXPECT_EQ(StarsFor(9000, {}), 0);
}

TEST(ResultRulesTest, ManyMovesRunDownFaster) {
  const struct {
    int moves;
    float seconds;
    int movesPerPopUp;
  } cases[] = {{0, 1, 7}, {8, 1, 7}, {24, 1, 7}, {25, 1, 5}, {50, 2, 5}};
  for (const auto& [moves, seconds, movesPerPopUp] : cases) {
    EXPECT_FLOAT_EQ(CountdownOf(moves).seconds, seconds) << moves;
    EXPECT_EQ(CountdownOf(moves).movesPerPopUp, movesPerPopUp) << moves;
  }
}

TEST(ResultRulesTest, BadgesPayOneStageAtATimeAndEachOnce) {
  const BadgeStage stages[] = {{3, 5}, {7, 8}};
  UserData player;
  player.Badges = 2;
  EXPECT_EQ(PayBadgeStage(player, stages), std::nullopt);
  player.Badges = 7;
  EXPECT_EQ(PayBadgeStage(player, stages), 5);
  EXPECT_EQ(PayBadgeStage(player, stages), 8);
  EXPECT_EQ(PayBadgeStage(player, stages), std::nullopt);
  EXPECT_EQ(player.Gem, 13);
}

}  // namespace
