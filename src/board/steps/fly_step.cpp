#include "board/steps/fly_step.h"

#include <algorithm>

#include "app/services.h"
#include "board/board_tutorials.h"
#include "board/match_board.h"
#include "board/steps/timed_step.h"
#include "data/user_data.h"

namespace {

constexpr float kUnlockTime = 0.24f;  // new chips may fall in while these are still in the air

class FlyCellToCenterAction : public TimedStep {
 public:
  FlyCellToCenterAction(MatchBoard& board, CellList chips)
      : TimedStep(MatchConsts::FlyTogetherTime), _board(board), _cells(std::move(chips)) {}

  void Start() override {
    ++_board.FallCount;
    _center = FindCenter();
    _size = static_cast<int>(_cells.size());
    BreakLayers();
    if (!_center) return SetComplete();

    _board.OnMatch(RefreshType::RT_Humman, _center->BoardPos, _cells);
    for (Cell* cell : _cells) {
      cell->Locked = true;
      _board.SetBoardValue(BoardValueType::BVT_ChipGet, cell->ChipType, 0, cell->BoardPos);
    }
    _board.View().ChipsFlyTogether(_cells, *_center);
    std::erase(_cells, _center);
    for (Cell* cell : _cells) {
      _board.SetChip(*cell, 0);
      ++_board.RemovedChipsCount;
    }
    _board.SetMustRefresh(RefreshType::RT_Normal);
  }

  void Update(float seconds) override {
    TimedStep::Update(seconds);
    if (_time > kUnlockTime) Unlock();
  }

  void End() override {
    --_board.FallCount;
    Unlock();
    if (!_center) return;
    _center->Locked = false;
    CreateGlowingPiece(_board, *_center, _size);
    _board.SetMustRefresh(RefreshType::RT_Normal);
  }

 private:
  Cell* FindCenter() const {
    const CellList& swapped = _board.JustSwapedCells;
    const auto found = std::ranges::find_if(_cells, [&](const Cell* cell) {
      return std::ranges::find(swapped, cell) != swapped.end();
    });
    return found == _cells.end() ? nullptr : *found;
  }

  void BreakLayers() {
    std::erase_if(_cells, [this](Cell* cell) {
      _board.RemoveFromJustSwaped(*cell);
      if (!cell->IsHeld()) return false;
      cell->IsChain() ? _board.BreakChain(*cell) : _board.BreakIce(*cell);
      _board.SetBoardValue(BoardValueType::BVT_CheckCrate, cell->ChipType, 0, cell->BoardPos);
      return cell->IsHeld();
    });
  }

  void Unlock() {
    for (Cell* cell : _cells) cell->Locked = false;
    _cells.clear();
  }

  MatchBoard& _board;
  CellList _cells;  // whose chips fly to the centre, until they are unlocked
  Cell* _center = nullptr;
  int _size = 0;
};

void CountSpecialChip(MatchBoard& board, int size) {
  MatchBoardData& data = board.MatchBoardData();
  if (size == 4) {
    ++data.Match4;
    return board.CountForDailyQuest(DailyQuestType::Create_X_Match4);
  }
  if (size == 5) ++data.Match5;
  if (size == 6) ++data.Match6;
  if (size == 7) ++data.Match7;
  board.CountForDailyQuest(DailyQuestType::Create_X_Match5);
  if (++board.Player().BombsCreated == 25) TheServices().analytics->Report("bombs_25");
}

}  // namespace

void FlyChipsTogether(MatchBoard& board, CellList chips) {
  board.AddParalelAction(std::make_shared<FlyCellToCenterAction>(board, std::move(chips)));
}

void CreateGlowingPiece(MatchBoard& board, Cell& cell, int size) {
  if (size < 4) return;
  board.SetChip(cell, size == 4 ? MatchConsts::SCT_Amphora : MatchConsts::SCT_Bomb);
  board.View().SpecialChipMade(cell);
  CountSpecialChip(board, size);
  board.Tutorials.SpecialChipMade(cell);
}
