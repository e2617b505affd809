#include "board/steps/line_steps.h"

#include "board/match_board.h"
#include "board/steps/take_steps.h"

namespace {

constexpr int kReach = 20;  // cells each way
constexpr float kCellsPerSecond = 20;

bool EndsLine(const Cell* cell) {
  if (!cell || cell->IsInClosedArea()) return true;
  const bool isBlocked = cell->IsBorder() || (!cell->IsChip() && !cell->WillHaveChip());
  return isBlocked && !cell->HasClearableTile();
}

class GetLineAction : public QAction {
 public:
  GetLineAction(MatchBoard& board, Cell& start, BlowLineType type, bool isLoud)
      : _board(board), _start(start), _type(type), _isLoud(isLoud) {}

  void Start() override {
    Blast(_start, 0);
    _board.View().LineBlast(_start, _type);
    Walk(1);
    Walk(-1);
  }

  void Update(float seconds) override {
    _worker.UpdateActions(seconds);
    if (_worker.RunningActions().empty()) SetComplete();
  }

 private:
  void Walk(int direction) {
    const BoardPos step =
        _type == BlowLineType::Horizontal ? BoardPos{direction, 0} : BoardPos{0, direction};
    for (int i = 1; i <= kReach; ++i) {
      Cell* cell = _board.GetCell(_start.BoardPos + step * i);
      if (EndsLine(cell)) return;
      if (cell->CellType == CellType::CT_Rune) continue;
      const float delay = static_cast<float>(i) / kCellsPerSecond;
      _worker.AddParalelAction(std::make_shared<ExecuteAction>(
          [this, cell, distance = i * direction] { Blast(*cell, distance); }, delay));
    }
  }

  void Blast(Cell& cell, int distance) {
    if (cell.IsGlowingChip()) return SetOff(cell, distance);
    cell.ChipAttributes.Add(CellAttribute::CA_SpecialChecked);
    cell.DestroyedWithBombOrPowerup = Cell::BombBlast;
    if (cell.IsIce()) cell.RemoveIceWithBomb = true;
    const bool isOpen = !cell.IsHeld();
    const auto take = std::make_shared<GetCellAction>(_board, CellList{&cell});
    take->AddAction(std::make_shared<ExecuteAction>(
        [&board = _board, &cell] {
          cell.DestroyedWithBombOrPowerup = Cell::BombBlast;
          board.OnMatch(RefreshType::RT_None, BoardPos::Zero, {&cell});
          cell.DestroyedWithBombOrPowerup = Cell::NoBlast;
        },
        0.0f));
    _board.AddParalelAction(take);
    _board.AddScorePoints(cell, MatchConsts::POINTS_FOR_BOMBAMPHORA_PER_PIECE);
    if (cell.TileType > TileType::TT_Normal_2 && isOpen) {
      _board.AddParalelAction(std::make_shared<GetTileAction>(_board, cell));
    }
    if (cell.IsGem()) {
      _board.SetBoardValue(BoardValueType::BVT_CollectPortalGem, 0, 0, cell.BoardPos);
    }
    if (_isLoud) _board.View().LineBlastHit(cell, distance);
  }

  // Doesn't count a line's first cell: it is a swapped chip, or beside one whose own blast
  // counts it.
  void SetOff(Cell& special, int distance) {
    if (special.ChipAttributes.Has(CellAttribute::CA_SpecialChecked)) return;
    if (distance != 0) {
      _board.CountForDailyQuest(DailyQuestType::Destroy_X_ExplosivesViaOtherCreatedExplosives);
    }
    _board.BlowSpecialChip(special);
  }

  MatchBoard& _board;
  Cell& _start;
  BlowLineType _type;
  bool _isLoud;
  QActionWorker _worker;
};

}  // namespace

void BlastLine(MatchBoard& board, Cell& start, BlowLineType type, bool isLoud) {
  board.AddParalelAction(std::make_shared<GetLineAction>(board, start, type, isLoud));
}

void BlastTripleLine(MatchBoard& board, Cell& start, BlowLineType type) {
  BlastLine(board, start, type);
  const BoardPos across = type == BlowLineType::Vertical ? BoardPos{1, 0} : BoardPos{0, 1};
  for (const BoardPos at : {start.BoardPos - across, start.BoardPos + across}) {
    Cell* neighbour = board.GetCell(at);
    if (neighbour && !neighbour->IsBorder()) BlastLine(board, *neighbour, type, false);
  }
}
