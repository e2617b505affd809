/*
 * Shows the pipes and their slots and turns a finger's gesture into a turn or a move. A press
 * grips a pipe, a drag carries it if its cell belongs to the pool, and the release drops or turns
 * it. The rules change first and the pictures then catch up with tweens. _pieces mirrors the grid
 * of the rules, so each change of place must be made in both.
 */
#include "minigames/puzzles/pipes/pipes_board.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "engine/ui/image.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {
namespace {

constexpr float kPitch = 76;
constexpr Vec2 kRoom{910, 650};
constexpr float kGlideSpeed = 1000, kTurnTime = 0.2f;

float AngleOf(const PipesRules::Slot& slot) {
  // Turns count clockwise but rotations counter-clockwise, so one turn is -90 degrees.
  return -90.0f * static_cast<float>(slot.turns);
}

}  // namespace

bool PipesBoard::LoadLevel(int level) {
  _level = MiniGamesLevelsContainer::Load<PipesLevelData>(EMinigameType::Pipes, level);
  return _level != nullptr;
}

Vec2 PipesBoard::PlaceOf(BoardPos cell) const {
  // Uses the size of _pieces, which Build() therefore sets before it places anything. With 5
  // columns the middle is 2, and column 0 lies at -152.
  const Vec2 middle = BoardPos{_pieces.Columns() - 1, _pieces.Rows() - 1}.ToVec2() / 2;
  return (cell.ToVec2() - middle) * Vec2{kPitch, -kPitch};
}

Vec2 PipesBoard::InCells(Vec2 at) const {
  // Left unrounded, because a drop looks for the free cell nearest to the exact place.
  return (at - PlaceOf({})) * Vec2{1, -1} / kPitch;
}

void PipesBoard::Build() {
  _rules = PipesRules(*_level);
  _rules.Scramble(GameRandom());
  _grip.reset();
  const Grid<PipesRules::Slot>& slots = _rules.Slots();
  _pieces = {slots.Columns(), slots.Rows()};
  FitField(BoardPos{slots.Columns(), slots.Rows()}.ToVec2() * kPitch, kRoom, 2.2f);

  Clear(Field());
  // Asked after the scramble, when the loose pipes already lie on pool cells. Without loose pipes,
  // empty cells get the plain slot too.
  const bool hasLoosePieces = std::ranges::any_of(
      slots.Places(), [&](BoardPos cell) { return slots[cell].isPool && slots[cell].HasPiece(); });
  for (const BoardPos cell : slots.Places()) {
    const bool takesPieces = hasLoosePieces && slots[cell].isPool;
    // Pieces of earlier cells already exist, so each slot goes behind them.
    MakePiece(takesPieces ? "PipeFreeSlot" : "PipeSlot", Field(), PlaceOf(cell))->MoveToBack();
    if (slots[cell].HasPiece()) AddPiece(cell);
  }
  // A scramble can happen to come out solved, and no release would then be needed to win.
  CheckWinCondition();
}

void PipesBoard::AddPiece(BoardPos cell) {
  const PipesRules::Slot& slot = _rules.Slots()[cell];
  const std::string name(NameOf(slot.type));
  Object* piece = MakePiece("Pipe", Field(), PlaceOf(cell));
  piece->SetRotation(AngleOf(slot));
  piece->Get<Image>()->SetSprite(Picture(name));
  piece->Child("Water")->Get<Image>()->SetSprite(Picture(name + "_water"));
  _pieces[cell].object = piece;
}

void PipesBoard::Press(Vec2 at) {
  const BoardPos cell = Rounded(InCells(at));
  if (!_pieces.Contains(cell) || !_rules.Slots()[cell].CanTurn()) return Ripple(at);
  _grip = cell;
}

void PipesBoard::Move(Vec2 at) {
  if (!_grip || !IsDragging() || !_rules.Slots()[*_grip].isPool) return;
  if (_pieces[*_grip].turn.IsRunning()) return;  // it can't be dragged until it has turned
  Object* piece = _pieces[*_grip].object.Get();
  // Stops the glide of an earlier drop, which would pull the piece away from the finger.
  CancelTweens(piece);
  piece->MoveToFront();
  piece->SetPosition(at);
}

void PipesBoard::Release(Vec2 at) {
  const std::optional<BoardPos> cell = std::exchange(_grip, std::nullopt);
  if (!cell) return;
  if (IsDragging() && _rules.Slots()[*cell].isPool) {
    Drop(*cell, at);
  } else if (Rounded(InCells(at)) == *cell && !_pieces[*cell].turn.IsRunning()) {
    Turn(*cell);
  }
  CheckWinCondition();
}

void PipesBoard::Turn(BoardPos cell) {
  MusicManager::PlaySound("pipes_rotate");
  _rules.Turn(cell);
  Piece& piece = _pieces[cell];
  const float angle = AngleOf(_rules.Slots()[cell]);
  // Starts a quarter back from the new angle, so that the pipe goes on clockwise. From 3 turns to
  // 0 it runs from 90 to 0, instead of spinning back from -270.
  piece.object->SetRotation(angle + 90);
  piece.turn = RotateTo(piece.object.Get(), angle, kTurnTime).Curve(Ease::OutQuad);
}

void PipesBoard::Drop(BoardPos from, Vec2 at) {
  MusicManager::PlaySound("move_water_putdown");
  const BoardPos to = _rules.Drop(from, InCells(at));
  // The target was free, so its empty entry goes to the old cell. When the piece stays in its own
  // cell, the swap changes nothing and it glides home.
  std::swap(_pieces[from], _pieces[to]);
  MoveTo(_pieces[to].object.Get(), PlaceOf(to), Distance(at, PlaceOf(to)) / kGlideSpeed);
}

void PipesBoard::CheckWinCondition() {
  if (!_rules.IsSolved()) return;
  OnWinMinigame(kTurnTime + 2);
  Run(RunWater());
}

Routine PipesBoard::RunWater() {
  // Lets the last turn finish before the water shows.
  co_await Seconds(kTurnTime);
  MusicManager::PlaySound("pipes_water");
  for (const BoardPos cell : _pieces.Places()) {
    if (const Ref<Object>& piece = _pieces[cell].object) FadeTo(piece->Child("Water"), 1, 0.5f);
    if (_rules.Slots()[cell].type == PipeSlotType::End) Sparkle(PlaceOf(cell));
  }
}

}  // namespace minigames
