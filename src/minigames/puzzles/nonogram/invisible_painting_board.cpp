/*
 * Shows a nonogram as pooled cells and clue digits and turns touches into marks. Press, Move and
 * Release pass cells to the rules, and each changed cell refreshes its mark and the clues of its
 * row and column. A win is looked for only when the finger lifts; the solution then fades out
 * everything but the picture. Since objects return from pools, building a level also has to undo
 * what the last solution left on them.
 */
#include "minigames/puzzles/nonogram/invisible_painting_board.h"

#include "app/audio/music_manager.h"
#include "engine/files/named_fields.h"
#include "engine/time/tween.h"
#include "engine/ui/label.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {
namespace {

using LineState = NonogramRules::LineState;

constexpr float kPitch = 60;
constexpr float kMarkTime = 0.2f, kRevealTime = 0.3f;

// Running tweens go first, or an unfinished fade would overwrite the new colour.
void Recolor(Object* picture, Color color) {
  CancelTweens(picture);
  SetShownColor(*picture, color);
}

}  // namespace

void InvisiblePaintingBoard::Fields(FieldVisitor& field) {
  PuzzleBoard::Fields(field);
  FIELDS(_kind, _room, _markColor, _digitColors);
  field("LineSounds", _hasLineSounds);
}

bool InvisiblePaintingBoard::LoadLevel(int level) {
  _level = MiniGamesLevelsContainer::Load<InvisiblePaintingLevelData>(_kind, level);
  return _level != nullptr;
}

// Field and clues together are centred.
Vec2 InvisiblePaintingBoard::PlaceOf(BoardPos cell) const {
  // Clues take cells from -depth to -1. With 5 cells and a depth of 2, x runs from -2 to 4, so the
  // middle is (4 - 2) / 2 = 1 and cell 1 lies at zero. Rows count downwards while y grows upwards,
  // hence the negative pitch.
  const BoardPos last{_rules.Size() - 1, _rules.Size() - 1};
  return (cell.ToVec2() - (last - _depth).ToVec2() / 2) * Vec2{kPitch, -kPitch};
}

void InvisiblePaintingBoard::Build() {
  _rules = NonogramRules(*_level);
  // PlaceOf() depends on the rules and on this depth, so both are set before anything is placed.
  _depth = _rules.ClueDepth();
  FitField((_depth + BoardPos{_rules.Size(), _rules.Size()}).ToVec2() * kPitch, _room, 1.6f);

  FreeAll("Cells");
  FreeAll("Digits");
  // ShowSolution() slides this object to the middle. The slide is stopped and undone here, or the
  // new cells would be off their places.
  CancelTweens(Find("Cells").Get());
  Find("Cells")->SetPosition({});
  _cells = {_rules.Size(), _rules.Size()};
  for (const BoardPos cell : _cells.Places()) AddCell(cell);
  _digits.assign(_rules.Lines().size(), {});
  for (std::size_t line = 0; line < _digits.size(); ++line) AddClues(line);
}

void InvisiblePaintingBoard::AddCell(BoardPos cell) {
  _cells[cell] = Take("Cells", PlaceOf(cell));
  Recolor(_cells[cell].Get(), {});
  Recolor(_cells[cell]->Child("Checkmark"), _markColor);
  // An unmarked cell still has its checkmark, at scale zero; ShowMark() grows it.
  _cells[cell]->Child("Checkmark")->SetScale(0);
}

void InvisiblePaintingBoard::AddClues(std::size_t line) {
  const NonogramRules::Line& cells = _rules.Lines()[line];
  const BoardPos along = line < _level->Rows.size() ? BoardPos{1, 0} : BoardPos{0, 1};
  const std::vector<int> clues = _rules.Clues(cells);
  // The clues end right beside the field. For row 1 with clues 2 and 1 they start at {-2, 1}, and
  // the last is at {-1, 1}.
  BoardPos place = cells.front() - along * static_cast<int>(clues.size());
  for (const int clue : clues) {
    Object* digit = Take("Digits", PlaceOf(place));
    digit->Get<CanvasGroup>()->SetAlpha(1);
    digit->GetInChildren<Label>()->SetText(std::to_string(clue));
    _digits[line].emplace_back(digit);
    place = place + along;
  }
  UpdateDigits(line);
}

// ---- Marking

std::optional<BoardPos> InvisiblePaintingBoard::CellAt(Vec2 at) const {
  // The inverse of PlaceOf(). Clue cells are negative and thus not in the grid, so touching a
  // digit yields nothing.
  const BoardPos cell = Rounded((at - PlaceOf({})) * Vec2{1, -1} / kPitch);
  return _cells.Contains(cell) ? std::optional(cell) : std::nullopt;
}

void InvisiblePaintingBoard::Press(Vec2 at) {
  _lastTouch = at;
  const std::optional<BoardPos> cell = CellAt(at);
  if (!cell) return Ripple(at);
  MusicManager::PlaySingleSound("glyphs_fill_in_cell");
  _rules.Press(*cell);
  ShowChange(*cell);
}

// A quick finger may pass several cells in a frame.
void InvisiblePaintingBoard::Move(Vec2 at) {
  const Vec2 from = std::exchange(_lastTouch, at);
  // Samples the way at most half a cell apart: 100 units give 4 steps of 25. A finger at rest
  // gives no steps, so nothing is divided by zero.
  const float steps = std::ceil(Distance(from, at) / (kPitch / 2));
  for (float step = 1; step <= steps; ++step) {
    const std::optional<BoardPos> cell = CellAt(Lerp(from, at, step / steps));
    if (cell && _rules.DragOver(*cell)) ShowChange(*cell);
  }
}

void InvisiblePaintingBoard::Release(Vec2 /*at*/) {
  _rules.EndDrag();
  if (!_rules.IsSolved()) return;
  ShowSolution();
  OnWinMinigame();
}

void InvisiblePaintingBoard::ShowChange(BoardPos cell) {
  ShowMark(cell, _rules.IsMarked(cell));
  UpdateDigits(static_cast<std::size_t>(cell.y));
  // Lines() has the rows first, so column x is line size + x.
  UpdateDigits(static_cast<std::size_t>(_rules.Size() + cell.x));
}

void InvisiblePaintingBoard::ShowMark(BoardPos cell, bool isMarked) {
  Object* mark = _cells[cell]->Child("Checkmark");
  // A mark that is toggled again while still growing must not be pulled both ways.
  CancelTweens(mark);
  ScaleTo(mark, isMarked ? Vec2{1, 1} : Vec2{}, kMarkTime).Curve(Ease::OutCubic);
}

void InvisiblePaintingBoard::UpdateDigits(std::size_t line) {
  const LineState state = _rules.StateOf(_rules.Lines()[line]);
  if (_hasLineSounds && state != LineState::NotEnough) {
    MusicManager::PlaySingleSound(state == LineState::Correct ? "glyphs_complete_row"
                                                              : "glyphs_mess_up");
  }
  for (const Ref<Object>& digit : _digits[line]) {
    // _digitColors needs a colour for each LineState, in the order of the enum.
    digit->GetInChildren<Label>()->SetTint(_digitColors[static_cast<std::size_t>(state)]);
    if (state != LineState::Correct) continue;
    // A flash on each clue of a completed line, starting at 0.7 and fading out.
    Recolor(digit->Child("Highlight"), Color{}.WithAlpha(0.7f));
    FadeTo(digit->Child("Highlight"), 0, kMarkTime);
  }
}

// Only the picture stays, in its colours, and moves to the middle.
void InvisiblePaintingBoard::ShowSolution() {
  for (const auto& line : _digits) {
    for (const Ref<Object>& digit : line) FadeGroupTo(digit.Get(), 0, kRevealTime);
  }
  for (const BoardPos cell : _cells.Places()) {
    const std::optional<Color> color = _level->ColorAt(cell);
    // After a skip the marks can be anything, so missing ones grow and wrong ones shrink here.
    // This also cancels the mark's tweens, so it has to come before ColorTo().
    ShowMark(cell, color.has_value());
    FadeTo(_cells[cell].Get(), 0, kRevealTime);
    if (color) ColorTo(_cells[cell]->Child("Checkmark"), *color, kRevealTime);
  }
  // The centre of the cells without the clues. With 5 cells and a depth of 2 it is (60, -60), so
  // the cells move by (-60, 60).
  const Vec2 middle = (PlaceOf({}) + PlaceOf(BoardPos{1, 1} * (_rules.Size() - 1))) / 2;
  MoveTo(Find("Cells").Get(), -middle, 2 * kRevealTime).Curve(Ease::InOutQuad);
}

}  // namespace minigames
