#include <algorithm>
#include <cmath>

#include "app/events/event_manager.h"
#include "app/services.h"
#include "board/match_board.h"
#include "board/rules/matches.h"
#include "board/steps/chip_steps.h"
#include "board/steps/take_steps.h"
#include "data/level_resources.h"
#include "data/user_data.h"

// The player's moves, the level's end, and the messages about its goals.

namespace {

constexpr int kReshufflePasses = 5;
constexpr int kMovesBetweenReminders = 10;
constexpr int kLastTilesWithHint = 3;

}  // namespace

// ---- Swaps

bool MatchBoard::SwapCell(Cell* cell1, Cell* cell2) {
  if (PauseType != BoardPauseType::BPT_None || !HasMoves()) return false;
  if (!MatchStrategy::CanSwap(cell1, cell2)) return false;
  _lastSelCel = cell1->BoardPos;

  std::swap(cell1->ChipType, cell2->ChipType);
  const CellList matches = MatchCore.GetMachedCells();
  std::swap(cell1->ChipType, cell2->ChipType);

  bool isMove = false;
  const auto remember = [&](Cell* cell, bool takesPart) {
    if (takesPart) JustSwapedCells.push_back(cell);
    isMove = isMove || takesPart;
  };
  const auto isMatched = [&](Cell* cell) {
    return std::ranges::find(matches, cell) != matches.end();
  };
  remember(cell1, cell1->IsGlowingChip());
  remember(cell2, cell2->IsGlowingChip());
  remember(cell1, isMatched(cell1));
  remember(cell2, isMatched(cell2));

  if (isMove) {
    MatchHandled = false;
    UseMove();
  }
  AddParalelAction(std::make_shared<CCellSwapAction>(*this, *cell1, *cell2, !isMove));
  ClearSelection();
  return true;
}

bool MatchBoard::SetSelectCell(Cell* cell) {
  if (PauseType != BoardPauseType::BPT_None) return false;
  ClearSelection();
  if (!MatchStrategy::CanSelect(cell)) return false;
  _selCell = cell;
  _view->ChipSelected(*cell, true);
  return true;
}

void MatchBoard::ClearSelection() {
  if (const Cell* cell = std::exchange(_selCell, nullptr)) _view->ChipSelected(*cell, false);
}

void MatchBoard::BlowSpecialChip(Cell& cell) {
  cell.ChipAttributes.Remove(CellAttribute::CA_SpecialChecked);
  AddUniqueCell(JustSwapedCells, cell);
  SetSelectCell(nullptr);
  SetMustRefresh(RefreshType::RT_Normal);
}

void MatchBoard::MatchOnCheat() {
  const CellList moves = MatchCore.GetCanMatch(ActiveRect);
  if (!moves.empty()) SwapCell(moves[0], moves[1]);
}

bool MatchBoard::HasMoves() const {
  if (_data->LevelType == LevelType::Challenge) return true;
  return _player.TimedMode ? !_player.TimeEnded : _data->MoveCount > 0;
}

void MatchBoard::UseMove() {
  const bool isFree = _data->LevelType == LevelType::Challenge || _player.TimedMode ||
                      _data->InfiniteMoves || _data->SuperSaleInfiniteMoves ||
                      _data->doubleResouceTimerData.timeAndMovesFreezed;
  if (!isFree) {
    if (--_data->MoveCount <= 0) TheServices().analytics->Report("ab_outofmoves");
    EventManager::OnChangeMovesEvent.Call();
  }
  ++_data->MovesUsed;
  if (LevelNumber() == 1) EventManager::OnMoveUsedEvent.Call();
  if (LevelNumber() >= 7) {
    EventManager::OnAdOfferTimerUpdateNeeded.Call({{"movesCount", _data->MovesUsed}});
  }
  if (_remindsOfGoals) RemindOfGoals();
}

void MatchBoard::AddScorePoints(const Cell& cell, int points, bool useOffset) {
  const Vec2 at = _camera->WorldToCanvas(WorldPosOf(cell.BoardPos));
  EventManager::OnAddScorePoints.Call({{"x", static_cast<int>(at.x)},
                                       {"y", static_cast<int>(at.y)},
                                       {"points", points},
                                       {"useOffset", useOffset}});
}

void MatchBoard::CountForDailyQuest(DailyQuestType type, int count) {
  _player.CurrentDailyQuest.Count(type, count);
}

// ---- No move is left: new chips are dealt.

void MatchBoard::Reshuffle() {
  int passes = 0;
  do ReshuffleChips();
  while (++passes < kReshufflePasses && MatchCore.FindMoveInReach().empty());
  for (Cell* cell : WindowCells()) {
    if (!CanReshuffle(*cell)) continue;
    AddParalelAction(
        std::make_shared<NewCellAction>(*this, cell->ChipType, *cell, MatchConsts::NewCellOffset));
  }
  PauseType = BoardPauseType::BPT_None;
}

void MatchBoard::ReshuffleChips() {
  const auto deal = [this](Cell& cell) {
    if (CanReshuffle(cell)) SetChip(cell, MatchCore.GetNextChipId(cell.BoardPos));
  };
  if (_data->LevelType == LevelType::Normal) {
    for (Cell* cell : WindowCells()) deal(*cell);
  } else {
    for (Cell& cell : _cells) deal(cell);
  }
}

bool MatchBoard::CanReshuffle(const Cell& cell) const {
  return cell.IsChip() && !cell.IsGem() && !cell.Locked &&
         (cell.CellType == CellType::CT_Normal || cell.CellType == CellType::CT_Obstacle);
}

// ---- The level's end

// Cancels whatever the player was about to do with a chip or a power-up, and closes open cards.
void MatchBoard::DropWhatIsHeld() {
  ClearSelection();
  SetBoardValue(BoardValueType::BVT_OnMouseDownOnCell, 0, 0, {-1, -1});  // beside the map
  EventManager::OnFreePowerUpClickedEvent.Call({{"FinishLevel", true}});
}

void MatchBoard::FinishLevel(BoardValueType finishCommand) {
  DropWhatIsHeld();
  _finishBoardCommand = finishCommand;
  PauseType = BoardPauseType::BPT_Input;
  _player.IsCurrentLevelTested = false;
  if (finishCommand != BoardValueType::BVT_AllLevelStuffCleared) return;
  // After the last special chips have gone off, the board is already at rest.
  if (BoardState == GameBoardState::GBS_Normal) ComeToRest();
  for (const auto& strategy : _strategies) strategy->Settle(*this);
  _player.CopyItemsToInventory();  // even items that were still in the air
  CreditLevelResources(_player);
  BoardState = GameBoardState::GBS_Win;
  _player.LastLevelWinTrigger = true;
  SetBoardValue(finishCommand);  // at once, so that the next save holds the whole win
}

bool MatchBoard::IsAtRest() const {
  return BoardState == GameBoardState::GBS_Normal && RunningActions().empty() && !MustRefresh() &&
         !IsPowerUpStriking() && std::ranges::all_of(_strategies, &IBoardStrategy::IsSettled);
}

void MatchBoard::SaveCurrentLevel() {
  ComeToRest();
  for (Cell& cell : _cells) FinishTile(*this, cell);
  for (const auto& strategy : _strategies) strategy->Settle(*this);
  _player.SavedLevel = LevelNumber();
  SetBoardValue(BoardValueType::BVT_SaveLevel);
  EventManager::OnSaveProgress.Call();
}

// ---- Goals

void MatchBoard::UpdateBoardStatistic(bool checkLevelTileOnly) {
  FieldAreaData* area = _data->ActiveAreaData();
  const bool isOver = BoardState == GameBoardState::GBS_Unloading;
  if (_data->LevelType != LevelType::Normal || !area || isOver) return;
  area->BadgeStatistic.CheckBadge();

  int tilesLeft = 0;
  bool isAllDone = true;
  for (const auto& [index, any] : _data->AreaData) {
    tilesLeft += any.BadgeStatistic.TotalLevelTiles - any.BadgeStatistic.ClearedLevelTiles;
    isAllDone = isAllDone && any.BadgeStatistic.Badge;
  }
  const bool canNotify = !isAllDone && _data->MoveCount >= 1;
  const auto notify = [](NotifyType type) {
    EventManager::OnShowLevelTilesClearedNotify.Call({{"Type", type}});
  };
  if (canNotify && area->BadgeStatistic.Badge && !MatchCore.IsFieldContainsPortalGems()) {
    notify(NotifyType::BoardCleared);
    PreRefresh();
    if (!std::exchange(area->PlayedBoardClearedSound, true)) _view->PlaySound("board_cleared");
  } else if (canNotify && checkLevelTileOnly && !area->BadgeStatistic.ContainsLevelTile()) {
    notify(NotifyType::LevelTilesCleared);
  }
  if (checkLevelTileOnly && tilesLeft <= kLastTilesWithHint) _data->AddedLastLevelTilesHint = true;
}

// The badge only counts once the cascade is over; until then, only the win is recorded.
void MatchBoard::PreRefresh() {
  BadgeStatistic& goals = _data->BadgeStatistic;
  const bool hadBadge = goals.Badge;
  goals.CheckBadge();
  if (hadBadge || !goals.Badge) return;
  goals.Badge = false;
  _player.LastLevelWinTrigger = true;
}

void MatchBoard::CheckCollectedRunesAmount() {
  const BadgeStatistic& goals = _data->BadgeStatistic;
  if (goals.ItemsInStonesCollected != goals.ItemsInStonesTotal) return;
  if (LevelNumber() >= 2 && LevelNumber() <= 5) {
    _remindsOfGoals = true;
    EventManager::OnCalculateMap.Call();
    _lastBadgePoints = _player.GetBadgePoints();
  }
  EventManager::OnShowLevelCompletionBar.Call();
}

void MatchBoard::RemindOfGoals() {
  if (_movesSinceReminder >= kMovesBetweenReminders) {
    if (!LevelGoalsProgressChanged()) {
      _player.RemoveTutorialFromShowed("Tutorial_52");
      EventManager::OnShowLevelCompletionBar.Call();
    }
    _movesSinceReminder = 0;
  }
  ++_movesSinceReminder;
}

bool MatchBoard::LevelGoalsProgressChanged() {
  const float points = _player.GetBadgePoints();
  return std::exchange(_lastBadgePoints, points) != points;
}
