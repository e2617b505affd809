#include "board/strategies/start_end_sequence_strategy.h"

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "board/steps/chip_steps.h"
#include "data/user_data.h"

namespace {

constexpr float kPause = 1.5f;    // before the chips fall in
constexpr float kFallInTime = 1;  // until play begins
constexpr float kFadeTime = 0.25f;

void HideChips(MatchBoard& board, float seconds) {
  for (const Cell& cell : board.Cells()) {
    if (cell.IsChip() && !cell.Locked) board.View().ChipFades(cell, 0, seconds);
  }
}

// Chips that are in play fall in from above. The others appear at once.
void ShowChips(MatchBoard& board) {
  for (Cell& cell : board.Cells()) {
    if (!cell.IsChip() || cell.Locked) continue;
    if (board.IsCellInActiveRect(cell)) {
      board.AddParalelAction(std::make_shared<NewCellAction>(board, cell.ChipType, cell,
                                                             MatchConsts::NewCellOffset, true));
    } else {
      board.View().ChipFades(cell, 1, 0);
    }
  }
}

void BeginPlay(MatchBoard& board) {
  board.BoardState = GameBoardState::GBS_Normal;
  board.MatchCore.SetCheckNoMoreMove(true);
  board.RemovedChipsCount = 0;
}

}  // namespace

void StartEndSequenceStrategy::OnInit(MatchBoard& board) {
  if (board.Player().IsCurrentLevelSaved()) return BeginPlay(board);
  HideChips(board, 0);
  const auto show =
      std::make_shared<ExecuteAction>([&board] { ShowChips(board); }, _reloaded ? 0.0f : kPause);
  show->AddAction(std::make_shared<ExecuteAction>([&board] { BeginPlay(board); }, kFallInTime));
  _worker.AddParalelAction(show);
}

void StartEndSequenceStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float,
                                          BoardPos) {
  if (type == BoardValueType::BVT_QuickReloadLevel) HideChips(board, kFadeTime);
  if (type == BoardValueType::BVT_AllLevelTilesCleared) {
    EventManager::OnShowGoalAchievedPopup.Call();
  }
}
