#include "board/strategies/statistic_strategy.h"

#include "app/events/event_manager.h"
#include "app/ui_consts.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/remote_tuning.h"
#include "data/user_data.h"

using FORM_ID = UIConsts::FORM_ID;

namespace {

constexpr float kReshuffleDelay = 1;

void CountGoals(const Cell& cell, MatchBoardData& data) {
  BadgeStatistic& goals = data.BadgeStatistic;
  const TileType ground = cell.ContainsUnderBlockerTile ? cell.UnderBlockerTileType : cell.TileType;
  if (ground == TileType::TT_LevelTile) {
    ++goals.TotalLevelTiles;
    ++data.AreaData[cell.AreaIndex].BadgeStatistic.TotalLevelTiles;
  }
  const bool isSand = ground == TileType::TT_Sand;
  const bool isGrass = ground == TileType::TT_Grass;
  const bool isDirt = ground == TileType::TT_Ground;
  goals.GroundTilesTotal += isSand || isGrass || isDirt;
  goals.TotalSand += isSand;
  goals.TotalGrass += isGrass;
  goals.TotalDirt += isDirt;
  const bool hasCrateArt = cell.Parts.Has(CellPart::Blocker) &&
                           cell.BlockerType >= TileType::TT_Crate &&
                           cell.BlockerType <= TileType::TT_TopDirt;
  goals.TotalCrates += (cell.IsBlocker() && cell.CellType == CellType::CT_Crate) || hasCrateArt;
}

bool IsSurveyOffered(MatchBoard& board) {
  const UserData& player = board.Player();
  const GameData& catalogue = Catalogue();
  if (!player.ShowBonusOffers || player.TimedMode || HasAllRunes(player) ||
      board.LevelNumber() < catalogue.SurveyOutOfMovesStartLvl ||
      board.MatchBoardData().OutOfMovesSurveyShowed) {
    return false;
  }
  return board.Chance().Range(0, 100) < (player.FirstOutOfMovesSurveyShowed
                                             ? catalogue.SurveyOutOfMovesFrequency2nd
                                             : catalogue.SurveyOutOfMovesFrequency1st);
}

void OpenForm(FORM_ID form) {
  EventManager::OnOpenFormNeededEvent.Call({{"form", form}});
}

void DropPowerUp(MatchBoard& board) {
  if (board.ActivePowerUp == PowerUpType::None) return;
  for (const auto& step : QActionWorker::ActionList(board.PowerUpWorker.RunningActions())) {
    step->Break();
  }
  board.SetBoardValue(BoardValueType::BVT_ReturnPowerUp);
}

// Now and then a sale replaces the offer, but never a win.
bool IsSuperSaleDue(const UserData& player, const MatchBoardData& data) {
  using Tuning = QRemoteTuningVariables;
  const int level = player.CurrentLevelNumber, first = Tuning::SuperSaleStartLevel;
  if (HasAllRunes(player)) return false;
  if (Tuning::SuperSaleOutOfMoves != data.OutOfMovesCount + 1 || first < 1) return false;
  const bool isLongAgo = Tuning::SuperSaleInterval >= 1 &&
                         level - player.LastSuperSaleLevel >= Tuning::SuperSaleInterval;
  return level == first || (level > first && isLongAgo);
}

}  // namespace

void StatisticStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) {
  switch (type) {
    case BoardValueType::BVT_CheckLevel:  // all features are in place: rocks may cover ground
      for (const Cell& cell : board.Cells()) CountGoals(cell, board.MatchBoardData());
      return;
    case BoardValueType::BVT_AllLevelStuffCleared:
    case BoardValueType::BVT_CaveLevelFinished:
    case BoardValueType::BVT_AllChipsCleared:
      return Win(board);
    case BoardValueType::BVT_OutOfMoves:
      return RunOutOfMoves(board);
    case BoardValueType::BVT_NoMoreMove:
      return RunOutOfMatches(board);
    default:
      return;
  }
}

void StatisticStrategy::Win(MatchBoard& board) {
  if (std::exchange(_isWon, true)) return;
  UserData& player = board.Player();
  DropPowerUp(board);
  BindStatisticToServerStats(player, board.MatchBoardData());
  board.MatchBoardData().SessionData["iswin"] = "1";
  player.LastLevelWinTrigger = true;
  if (player.RestoreLevelNumberAfterLevelList == 0) ++player.LevelsCompleted;
  board.BoardState = GameBoardState::GBS_Win;
  board.DoNotUpdate = true;  // the windows take over
}

void StatisticStrategy::RunOutOfMoves(MatchBoard& board) {
  UserData& player = board.Player();
  MatchBoardData& data = board.MatchBoardData();
  DropPowerUp(board);
  player.LastLevelWinTrigger = false;
  data.SessionData["iswin"] = "-1";
  BindStatisticToServerStats(player, data);
  board.BoardState = GameBoardState::GBS_Failed;

  if (IsSurveyOffered(board)) return OpenForm(FORM_ID::REWARDED_SURVEY_WINDOW);
  OfferToGoOn(player, data);
}

void StatisticStrategy::RunOutOfMatches(MatchBoard& board) {
  DropPowerUp(board);
  if (board.MatchBoardData().LevelType == LevelType::Challenge) {
    board.BoardState = GameBoardState::GBS_Failed;
    return OpenForm(FORM_ID::NOMOVE_WINDOW);
  }
  board.PauseType = BoardPauseType::BPT_Input;
  OpenForm(FORM_ID::RESHUFFLE_ANIMATION);
  _worker.AddParalelAction(
      std::make_shared<ExecuteAction>([&board] { board.Reshuffle(); }, kReshuffleDelay));
}

bool HasAllRunes(const UserData& player) {
  return std::ssize(player.ChronicleRunesOnlvl) == player.TotalRunesOnLevel;
}

void OfferToGoOn(UserData& player, const MatchBoardData& data) {
  const TimedSaleItem sale = Catalogue().GetItemForSuperSale();
  if (!IsSuperSaleDue(player, data) || sale.MarketItemName.empty()) {
    return OpenForm(FORM_ID::OUT_OF_TIME_WINDOW);
  }
  player.LastSuperSaleLevel = player.CurrentLevelNumber;
  EventManager::OnOpenFormNeededEvent.Call({{"form", FORM_ID::TIMED_SALE_WINDOW}, {"item", sale}});
}

void BindStatisticToServerStats(const UserData& player, MatchBoardData& data) {
  const BadgeStatistic& goals = data.BadgeStatistic;
  const auto tell = [&data](std::string_view name, std::size_t value) {
    data.SessionData[std::string(name)] = std::to_string(value);
  };
  const auto tellPair = [&](std::string_view what, int total, int done) {
    tell("tt" + std::string(what), total);
    tell("ct" + std::string(what), done);
  };
  data.SessionData["user"] = player.Name;
  tellPair("Leveltiles",
           goals.TotalCrates + goals.TotalDirt + goals.TotalGrass + goals.TotalSand +
               goals.GroundTilesTotal,
           goals.ClearedCrates + goals.ClearedDirt + goals.ClearedGrass + goals.ClearedSand +
               goals.GroundTilesCollected);
  tellPair("Tiles", goals.GroundTilesTotal, goals.GroundTilesCollected);
  tellPair("Items", goals.TotalItems, goals.CollectedItems);
  tellPair("StoneItems", goals.ItemsInStonesTotal, goals.ItemsInStonesCollected);
  tell("movesUsed", data.MovesUsed);
  tell("scores", data.Scores.StarPoints);
  tellPair("RV", static_cast<int>(data.ResourceVeinsData.size()), goals.ResourceVeinsDepleted);
  tellPair("TC", goals.TrasureChestsTotal, goals.TrasureChestsOpened);
  tell("vazur3", data.Vazur3);
  tell("match4", data.Match4);
  tell("match5", data.Match5);
  tell("match6", data.Match6);
  tell("match7", data.Match7);
  tell("usedPowerup", data.UsedPowerupsHistory.size());
  tell("time", player.StartLevelTime);
  tell("mapExplored", goals.MapExplored);
  tell("jumpUsed", data.JumpUsed);
}
