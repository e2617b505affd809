/*
 * Shows the lock as a grid of coloured pieces with a spring for each tumbler. A press becomes an
 * event that carries the piece, and Tap answers it by asking the rules whether it completes a
 * pair. A pair is removed at once, and a short routine then settles the rows, opens the lock or
 * draws the next target. The grid of objects mirrors the colours in the rules, so each change
 * there must be repeated here in the same order.
 */
#include "minigames/puzzles/lockpicking/lockpicking_board.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "minigames/mini_game_ui_controller.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {
namespace {

constexpr int kColumns = LockpickingRules::kColumns, kRows = LockpickingRules::kRows;
constexpr float kPitch = 82;
constexpr Vec2 kFirstCell{-188, 250};
constexpr float kSpringX = 225, kSpringWay = 60;
constexpr float kMoveTime = 0.2f;

}  // namespace

void LockpickingBoard::Created() {
  PuzzleBoard::Created();
  _events.On(EventManager::OnMatchMinigameLockpickingEvent,
             [this](const EventData& data) { Tap(data.Get<Object*>("matchedSlot")); });
}

bool LockpickingBoard::LoadLevel(int level) {
  _level = MiniGamesLevelsContainer::Load<LockpickingLevelData>(EMinigameType::LockPicking, level);
  return _level != nullptr;
}

Vec2 LockpickingBoard::PlaceOf(BoardPos cell) {
  // Row 0 is at the top, so y falls as the row grows: cell {4, 6} lies at (140, -242).
  return kFirstCell + cell.ToVec2() * Vec2{kPitch, -kPitch};
}

void LockpickingBoard::Build() {
  _rules = LockpickingRules(*_level, GameRandom());
  Clear(Field());
  _springs.assign(kRows, nullptr);
  for (int row = 0; row < kRows; ++row) {
    // Rows without a tumbler keep their null entry, which MoveSpring relies on.
    if (!_rules.HasTumbler(row)) continue;
    const float y = PlaceOf({0, row}).y;
    Object* groove = MakePiece("LockpickingRow", Field(), {0, y});
    groove->Child("Spring")->SetPosition({kSpringX, 0});
    _springs[static_cast<std::size_t>(row)] = groove;
  }
  _pieces = {kColumns, kRows};
  for (const BoardPos cell : _pieces.Places()) AddPiece(cell, PlaceOf(cell));
  ShowTarget();
}

void LockpickingBoard::AddPiece(BoardPos cell, Vec2 position) {
  _pieces[cell] = MakePiece("LockpickingFieldSlot", Field(), position);
  _pieces[cell]->Get<Image>()->SetSprite(Picture(fmt::format("piece_{}", _rules.Pieces()[cell])));
}

void LockpickingBoard::ShowTarget() {
  const auto [first, second] = _rules.GetTarget();
  EventManager::OnRightMatchMinigameLockpickingEvent.Call(
      {{"element1", first}, {"element2", second}});
}

// ---- Matching

void LockpickingBoard::Press(Vec2 at) {
  // The inverse of PlaceOf: (-100, 90) is (88, 160) from the first cell, with y turned downwards,
  // or about (1.07, 1.95) cells, which rounds to {1, 2}.
  const BoardPos cell = Rounded((at - kFirstCell) * Vec2{1, -1} / kPitch);
  // A removed piece leaves a null cell until its row is empty or other pieces fall into it, so
  // gaps ripple like a press outside the grid.
  if (!_pieces.Contains(cell) || !_pieces[cell]) return Ripple(at);
  EventManager::OnMatchMinigameLockpickingEvent.Call({{"matchedSlot", _pieces[cell].Get()}});
}

void LockpickingBoard::Tap(const Object* piece) {
  const std::vector<BoardPos> cells = _pieces.Places();
  const auto cell = std::ranges::find_if(cells, [&](BoardPos at) { return _pieces[at] == piece; });
  // Removed cells hold null and would equal a null piece, so that case is refused separately.
  if (!piece || cell == cells.end() || _completed) return;

  // Must come before the rules' Tap, which replaces or clears the selection.
  if (const auto selected = _rules.Selected()) {
    _pieces[*selected]->Child("Selector")->SetActive(false);
  }
  const std::optional<BoardPos> partner = _rules.Tap(*cell);
  if (!partner) {
    MusicManager::PlaySound("button_click");
    return piece->Child("Selector")->SetActive(true);
  }
  RemovePiece(*cell);
  RemovePiece(*partner);
  _settling.Stop();  // the new routine settles both matches
  _settling = Run(CorrectMatch());
}

void LockpickingBoard::RemovePiece(BoardPos cell) {
  // The cell is emptied at once, so the shrinking object can no longer be pressed or moved with
  // the falling rows; it is destroyed when the tween ends.
  Object* piece = std::exchange(_pieces[cell], nullptr).Get();
  ScaleTo(piece, {0.3f, 0.3f}, 0.1f).Then([piece] { Scenes().Destroy(piece); });
  Sparkle(PlaceOf(cell));
}

// Runs after each match. The old target stays in force during the first wait, so a second pair can
// still be taken; that restarts the routine.
Routine LockpickingBoard::CorrectMatch() {
  co_await Seconds(0.35f);
  MusicManager::PlaySound("lockpicking_match_made");
  const std::vector<int> emptied = _rules.Settle(GameRandom());
  for (const int row : emptied) MoveSpring(row);
  // Comes before the check for a win, so the last row is also seen to clear.
  LetRowsFall(emptied);
  if (_rules.IsOpen()) {
    OnWinMinigame(kMoveTime);
    co_return;
  }
  // The next target appears only once the rows have landed.
  if (!emptied.empty()) co_await Seconds(kMoveTime);

  _rules.DrawTarget(GameRandom());
  ShowTarget();
  if (_rules.IsMovesExists()) co_return;
  Host().OutOfMoves();
  co_await Seconds(1.4f);
  // Without a move the whole lock starts over: new pieces, and the tripped tumblers are set again
  // from the level.
  Build();
}

void LockpickingBoard::MoveSpring(int row) {
  // The spring is taken out of the list, so a row emptied a second time, or one without a tumbler,
  // does nothing here.
  const Ref<Object> groove = std::exchange(_springs[static_cast<std::size_t>(row)], nullptr);
  if (!groove) return;
  MusicManager::PlaySound("lockpicking_tumbler_tripped");
  MoveXTo(groove->Child("Spring"), kSpringX + kSpringWay, kMoveTime);
  FadeGroupTo(groove.Get(), 0, kMoveTime).Delay(kMoveTime);
  Sparkle({kSpringX, groove->Position().y});
}

// Repeats on the objects what Settle did to the colours, which must already have run because new
// pieces read their colour from the rules. With rows 2 and 4 emptied, the piece of row 0 moves to
// 1 and then to 2, and rows 0 and 1 get new pieces that start two rows higher, above the grid.
void LockpickingBoard::LetRowsFall(const std::vector<int>& emptied) {
  if (emptied.empty()) return;
  MusicManager::PlaySound("lockpicking_clear_row");
  const int newRows = static_cast<int>(emptied.size());
  for (int x = 0; x < kColumns; ++x) {
    for (const int row : emptied) {
      for (int y = row; y > 0; --y) _pieces[{x, y}] = _pieces[{x, y - 1}];
    }
    for (int y = 0; y < newRows; ++y) AddPiece({x, y}, PlaceOf({x, y - newRows}));
  }
  for (const BoardPos cell : _pieces.Places()) {
    if (_pieces[cell]) MoveTo(_pieces[cell].Get(), PlaceOf(cell), kMoveTime).Curve(Ease::InQuad);
  }
}

}  // namespace minigames
