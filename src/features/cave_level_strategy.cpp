#include "features/cave_level_strategy.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/user_data.h"

void CaveLevelStrategy::OnInit(MatchBoard& board) {
  _cameraStartLine = board.StartingPoint().y;
  bool hasEarth = false;
  for (const Cell& cell : board.Cells()) {  // row by row
    if (!cell.IsBlocker()) continue;
    if (!std::exchange(hasEarth, true)) _groundStartLine = cell.BoardPos.y;
    _groundEndLine = cell.BoardPos.y;
  }
  _lastBlowingLine = _groundStartLine - 1;
}

void CaveLevelStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float value,
                                   BoardPos at) {
  MatchBoardSaveData& saved = board.Player().SavedActiveLevelData.BoardData;
  const auto tileBefore = static_cast<TileType>(value);
  switch (type) {
    case BoardValueType::BVT_RestoreLevel:
      return Restore(board);
    case BoardValueType::BVT_SaveLevel:
      saved.CaveLastBlowingLine = _lastBlowingLine;
      saved.CaveGroundStartLine = _groundStartLine;
      return;
    case BoardValueType::BVT_TileGet:
      if (tileBefore >= TileType::TT_Crate && tileBefore <= TileType::TT_TopDirt) {
        DigTo(board, at.y);
      }
      return;
    default:
      return;
  }
}

void CaveLevelStrategy::Restore(MatchBoard& board) {
  constexpr float kDelay = 0.1f;  // until the gauge exists
  const MatchBoardSaveData& saved = board.Player().SavedActiveLevelData.BoardData;
  _lastBlowingLine = saved.CaveLastBlowingLine;
  _groundStartLine = saved.CaveGroundStartLine;
  After(kDelay, [this] { UpdateMeter(false); });
  // The player had left while the plant was being picked.
  if (_lastBlowingLine >= _groundEndLine) ReachBottom(board);
}

void CaveLevelStrategy::DigTo(MatchBoard& board, int row) {
  constexpr float kMoveTime = 1;
  if (row <= _lastBlowingLine) return;
  _lastBlowingLine = row;
  board.MatchBoardData().AreaData[0].Center.y = row + _cameraStartLine - _groundStartLine;
  board.MoveCameraToArea(0, kMoveTime);
  if (row < _groundEndLine) {
    UpdateMeter(true);
  } else {
    ReachBottom(board);
  }
}

void CaveLevelStrategy::UpdateMeter(bool animated) const {
  const int rows = std::max(1, _groundEndLine - _groundStartLine);
  const int dug = std::clamp(_lastBlowingLine - _groundStartLine, 0, rows);
  EventManager::OnCaveMarkerPositionChangedEvent.Call(
      {{"Position", static_cast<float>(dug) / static_cast<float>(rows)}, {"Animated", animated}});
}

// ---- The end

void CaveLevelStrategy::ReachBottom(MatchBoard& board) {
  constexpr float kPause = 1;
  board.MatchCore.SetCheckNoMoreMove(false);
  board.PauseType = BoardPauseType::BPT_Input;
  int& moves = board.MatchBoardData().MoveCount;
  moves = std::max(moves, 1);  // so that the last move wins, too
  After(kPause, [this, &board] { MoveCameraToCaveBottom(board); });
}

void CaveLevelStrategy::MoveCameraToCaveBottom(MatchBoard& board) {
  constexpr float kMoveTime = 4, kEndTime = 8;
  constexpr Vec2 kBelow{0, -2};
  EventManager::OnCaveMarkerPositionChangedEvent.Call({{"MoveToBotoom", true}});
  EventManager::OnPlayFinalCaveAnimation.Call({{"plantName", "hemlock_dew"}});
  BoardPos& center = board.MatchBoardData().AreaData[0].Center;
  center.y = board.Cells().Height() - 1;
  board.MoveCameraToPos(center, kMoveTime, kBelow);
  After(kMoveTime, [&board] { board.View().PlaySound("plant_break"); });
  After(kEndTime, [&board] { FinishCaveLevel(board); });
}

void CaveLevelStrategy::FinishCaveLevel(MatchBoard& board) {
  board.BoardState = GameBoardState::GBS_Win;
  board.SetBoardValue(BoardValueType::BVT_CaveLevelFinished);
}
