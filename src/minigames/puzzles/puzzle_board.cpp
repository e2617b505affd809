/*
 * The common ground of the puzzles: it loads and rebuilds levels, follows one finger, and makes or
 * recycles pieces. Pointer events are converted to the field's coordinates and reach the puzzle as
 * Press(), then Move() in each step, then Release(). _finger holds the stage of that gesture and
 * tells a tap from a drag. A puzzle supplies LoadLevel(), Build() and its reactions, while
 * Created() must have found the field before any of this runs.
 */
#include "minigames/puzzles/puzzle_board.h"

#include "app/objects_pool.h"
#include "engine/machine/input.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"

namespace minigames {

void PuzzleBoard::Fields(FieldVisitor& field) {
  field("Art", _art);
  field("Pieces", _pieces);
}

void PuzzleBoard::Created() {
  _field = Find("Field");
  Resources().LoadAhead(_art);
}

// ---- A game

bool PuzzleBoard::ReloadFromData(int level) {
  // A failed load returns before the level number or the pieces are touched.
  if (!LoadLevel(level)) return false;
  _levelNumber = level;
  Rebuild();
  return true;
}

void PuzzleBoard::RestartMinigame() {
  if (!_completed) Rebuild();
}

void PuzzleBoard::Rebuild() {
  // Routines and the gesture end before Build() replaces the pieces they may refer to.
  StopRoutines();
  _finger = Finger::Away;
  Build();
}

void PuzzleBoard::SkipMinigame() {
  _skipped = true;
  ShowSolution();
  OnWinMinigame();
}

// ---- The finger

Vec2 PuzzleBoard::PointerPlace() const {
  return ScreenToObject(GameInput().Position(), *_field);
}

std::optional<std::size_t> PuzzleBoard::Nearest(Vec2 at, std::size_t count, float reach,
                                                const std::function<Vec2(std::size_t)>& placeOf) {
  std::optional<std::size_t> nearest;
  for (std::size_t i = 0; i < count; ++i) {
    const float distance = Distance(at, placeOf(i));
    // The reach shrinks to the best distance so far. With a reach of 50 and distances of 40, 30
    // and 30, the second wins, since a tie keeps the earlier one. Nothing within reach gives no
    // result.
    if (distance < reach) reach = distance, nearest = i;
  }
  return nearest;
}

void PuzzleBoard::PointerDown(const PointerEvent& event) {
  if (!CanPlay()) return;
  _finger = Finger::Down;
  _pressedAt = ScreenToObject(event.position, *_field);
  Press(_pressedAt);
}

void PuzzleBoard::Step(float) {
  if (_finger != Finger::Away && CanPlay()) Follow(PointerPlace());
}

void PuzzleBoard::Follow(Vec2 at) {
  constexpr float kDragThreshold = 14;  // no finger rests quite still
  // The distance is in field units. Once dragging, the finger stays so until the next press, even
  // if it comes back to where it started.
  if (Distance(at, _pressedAt) > kDragThreshold) _finger = Finger::Dragging;
  Move(at);
}

// Works even if a question has covered the board, so that no piece is left in mid-air.
void PuzzleBoard::PointerUp(const PointerEvent& event) {
  if (_finger != Finger::Away && !_completed) {
    const Vec2 at = ScreenToObject(event.position, *_field);
    // A quick flick may end before any step has seen it move. Following it to its last place first
    // lets it count as a drag and pass over what lies between.
    Follow(at);
    Release(at);
  }
  _finger = Finger::Away;
}

// ---- Pieces

SpriteRef PuzzleBoard::Picture(std::string_view name) const {
  return Resources().GetSprite(_art + "/" + std::string(name));
}

Object* PuzzleBoard::MakePiece(std::string_view name, Object& parent, Vec2 position) const {
  Object* piece = Scenes().Make(_pieces + "/" + std::string(name), &parent);
  piece->SetPosition(position);
  return piece;
}

// The loop ends only because DestroyNow() takes the child away at once; a delayed removal would
// leave the count as it is.
void PuzzleBoard::Clear(Object& parent) {
  while (parent.ChildCount() > 0) Scenes().DestroyNow(parent.Child(parent.ChildCount() - 1));
}

Object* PuzzleBoard::Take(std::string_view pool, Vec2 position) const {
  Object* piece = _field->Child(pool)->Get<ObjectsPool>()->GetPooledObject();
  // A recycled piece may still be moving or scaled from its last use. Colours and children are
  // left to the caller.
  CancelTweens(piece);
  piece->SetPosition(position);
  piece->SetScale(1);
  piece->SetActive(true);
  return piece;
}

void PuzzleBoard::FreeAll(std::string_view pool) const {
  _field->Child(pool)->Get<ObjectsPool>()->Reinit();
}

void PuzzleBoard::LayBetween(Object& bar, Vec2 from, Vec2 to) {
  bar.SetPosition((from + to) / 2);
  // From {0, 0} to {0, 10} the bar is turned by 90 degrees and is 10 long; its thickness stays.
  bar.SetRotation(std::atan2(to.y - from.y, to.x - from.x) * 180 / kPi);
  bar.Rect()->SetSize({Distance(from, to), bar.Rect()->Size().y});
}

void PuzzleBoard::FitField(Vec2 size, Vec2 room, float largestScale) {
  // The tightest limit wins: 760 by 380 in a room of 910 by 650 allows 1.2 across and 1.7 down, so
  // the scale is about 1.2.
  _field->SetScale(std::min({room.x / size.x, room.y / size.y, largestScale}));
}

void PuzzleBoard::Sparkle(Vec2 at) {
  PlayEffect("PuzzleSparkle", at);
}
void PuzzleBoard::Ripple(Vec2 at) {
  PlayEffect("PuzzleRipple", at);
}

void PuzzleBoard::PlayEffect(std::string_view name, Vec2 at) {
  constexpr float kLife = 3;
  Object* effect = Scenes().Make("Prefabs/Minigames/puzzle/" + std::string(name), &GetObject());
  // The effect belongs to the board's own object, not to the field, so its place has to go through
  // world coordinates.
  effect->SetWorldPosition(_field->ToWorld().Apply(at));
  Scenes().Destroy(effect, kLife);
}

}  // namespace minigames
