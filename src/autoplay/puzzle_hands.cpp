/*
 * Solves the puzzle on the screen with a routine chosen by its kind. Some routines ask for one
 * move at a time from the live board, so they adapt to what has really happened. Others take the
 * full answer from the level's data and replay it, which works only on a board that nobody has
 * touched yet. The routines share a Hands, which turns points of the board's field into drags and
 * taps and counts the moves. Success is read from the board at the end, not from the routine.
 */
#include "autoplay/puzzle_hands.h"

#include "autoplay/puzzle_solvers.h"
#include "engine/engine.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "minigames/mini_game_ui_controller.h"
#include "minigames/puzzles/bridge_builder/bridge_builder_minigame.h"
#include "minigames/puzzles/castle/castle_board.h"
#include "minigames/puzzles/difference/difference_board.h"
#include "minigames/puzzles/light_cave/light_cave_board.h"
#include "minigames/puzzles/lockpicking/lockpicking_board.h"
#include "minigames/puzzles/move_water/move_water_controller.h"
#include "minigames/puzzles/nonogram/invisible_painting_board.h"
#include "minigames/puzzles/pipes/pipes_board.h"
#include "minigames/puzzles/wire/wire_rules.h"

namespace minigames {
namespace {

using Kind = EMinigameType;
// Bounds only the loops that ask GoesOn. The routines that replay an answer end with their list.
constexpr int kMostMoves = 300;

struct Hands {
  Engine& engine;
  Random& random;
  PuzzleBoard& board;
  int moves = 0;

  template <class T>
  const T& Board() const {
    // The cast isn't checked. It holds because kWays pairs each routine with the kind of board
    // that it asks for.
    return static_cast<const T&>(board);
  }
  template <class T>
  std::shared_ptr<const T> Level() const {
    // The type is the current one and not a fixed one, so Paint loads the right level for both of
    // the kinds that it serves.
    return MiniGamesLevelsContainer::Load<T>(MiniGameUIController::CurrentMinigameType,
                                             board.LevelNumber());
  }
  // A completed board isn't counted. The 301st call on an unfinished one returns false.
  bool GoesOn() { return !board.IsCompleted() && ++moves <= kMostMoves; }
  void Wait() { engine.Advance(0.3f, 0.05f); }

  // Both points are in units of the board's field.
  void Drag(Vec2 from, Vec2 to, float seconds = 0.1f) {
    // ObjectToScreen measures y from the bottom and the engine's drag from the top.
    const float height = TheDevice().ScreenSize().y;
    const Vec2 start = ObjectToScreen(from, board.Field()), end = ObjectToScreen(to, board.Field());
    engine.Drag(start.x, height - start.y, end.x, height - end.y, seconds);
    Wait();
  }
  // A drag without distance, so a tap also waits for the board to react.
  void Tap(Vec2 at) { Drag(at, at, 0.02f); }
};

void JoinPipes(Hands& hands) {
  // A second set of rules made from the level's data and solved in memory. It serves as the goal,
  // while the live board's rules say what is still to be done.
  PipesRules joined(*hands.Level<PipesLevelData>());
  TurnPipes(joined);
  const auto& pipes = hands.Board<PipesBoard>();
  // The board is read again after each drag, so a drag that had no effect is simply tried again
  // until the limit.
  while (const auto move = hands.GoesOn() ? NextPipeMove(pipes.Rules(), joined) : std::nullopt) {
    hands.Drag(pipes.PlaceOf(move->first), pipes.PlaceOf(move->second));
  }
}

void FindDifferences(Hands& hands) {
  const auto level = hands.Level<DifferenceLevel>();
  // Spots are relative to their picture, so the place of copy 1 is added to each.
  for (const auto& spot : level->Spots) hands.Tap(DifferenceBoard::PlaceOfCopy(1) + spot.Position);
}

// Paints each run of a row in one stroke.
void Paint(Hands& hands) {
  const auto& canvas = hands.Board<InvisiblePaintingBoard>();
  // Cells that couldn't be deduced stay -1 and are not painted.
  const Grid<int> known = ReasonOut(NonogramRules(*hands.Level<InvisiblePaintingLevelData>()));
  const auto isMarked = [&known](BoardPos at) { return known.Contains(at) && known[at] == 1; };
  for (const BoardPos first : known.Places()) {
    // A stroke starts at a marked cell whose left neighbour isn't marked. A row of 1 1 0 1 gives
    // two strokes, from 0 to 1 and from 3 to 3.
    if (!isMarked(first) || isMarked(first - BoardPos{1, 0})) continue;
    BoardPos last = first;
    while (isMarked(last + BoardPos{1, 0})) ++last.x;
    hands.Drag(canvas.PlaceOf(first), canvas.PlaceOf(last), 0.3f);
  }
}

void LightCave(Hands& hands) {
  const auto level = hands.Level<LightCaveLevelData>();
  std::vector<std::size_t> taps;
  SolveCave(LightCaveRules(*level), taps);
  // A mirror is listed once for each turn that it needs, so one that needs three turns is tapped
  // three times.
  for (const std::size_t tap : taps) {
    hands.Tap(LightCaveBoard::GetPositionOfSlot(level->CaveObjects[tap].Cell()));
  }
}

void LayRope(Hands& hands) {
  const auto level = hands.Level<WireRevudeLevelData>();
  for (const auto& point : level->Points) {
    // Drags from the starting place in the level's data, not from where the point is now.
    if (point.Movable) hands.Drag(point.Start, point.Solution, 0.25f);
  }
}

void LeadWater(Hands& hands) {
  const auto& mill = hands.Board<MoveWaterController>();
  while (const auto swap = hands.GoesOn() ? NextSwap(mill.Rules()) : std::nullopt) {
    hands.Drag(mill.PlaceOf(swap->first), mill.PlaceOf(swap->second), 0.25f);
  }
}

void BuildBridge(Hands& hands) {
  const auto& bridge = hands.Board<BridgeBuilderMinigame>();
  while (hands.GoesOn()) {
    const auto corners = NextRectangle(bridge.Rules(), hands.random);
    if (corners) hands.Drag(bridge.PlaceOf(corners->second), bridge.PlaceOf(corners->first));
    // A pass without a match still waits, so that the board can change, and it counts towards the
    // limit.
    hands.Wait();
  }
}

void FurnishCastle(Hands& hands) {
  const auto level = hands.Level<CastleLevelData>();
  // A private copy of the rooms, swapped in step with the taps. The next swap is worked out from
  // this copy, so a tap that the board ignored would go unnoticed.
  CastleRules rooms(*level);
  while (const auto swap = NextSwap(rooms, *level)) {
    rooms.Swap(swap->first, swap->second);
    for (const BoardPos room : {swap->first, swap->second}) hands.Tap(CastleBoard::PlaceOf(room));
  }
}

void PickLock(Hands& hands) {
  const auto& lock = hands.Board<LockpickingBoard>();
  while (hands.GoesOn()) {
    if (const auto match = NextMatch(lock.Rules())) {  // none: the lock is about to restart
      // The pair is picked piece by piece, so one match takes two taps.
      for (const BoardPos piece : {match->first, match->second}) hands.Tap(lock.PlaceOf(piece));
    }
    hands.Wait();
  }
}

constexpr std::pair<Kind, void (*)(Hands&)> kWays[] = {
    {Kind::Pipes, JoinPipes},      {Kind::Difference, FindDifferences},
    {Kind::Glyphs, Paint},         {Kind::InvisiblePainting, Paint},
    {Kind::LightCave, LightCave},  {Kind::WireRevude, LayRope},
    {Kind::MoveWater, LeadWater},  {Kind::BridgeBuilder, BuildBridge},
    {Kind::Castle, FurnishCastle}, {Kind::LockPicking, PickLock}};

}  // namespace

bool SolvePuzzle(Engine& engine, Random& random) {
  const Ref<PuzzleBoard> board = Scenes().FindComponent<PuzzleBoard>();
  const auto* host = board ? board->GetObject().GetInParents<MiniGameUIController>() : nullptr;
  // A board that is completed beforehand also gives false: there was nothing to solve.
  if (!host || !host->IsBoardFree() || board->IsCompleted()) return false;
  Hands hands{engine, random, *board};
  for (const auto& [kind, solve] : kWays) {
    // A kind without a routine is left untouched, and the result below is then false.
    if (kind == MiniGameUIController::CurrentMinigameType) solve(hands);
  }
  return board->IsCompleted();
}

}  // namespace minigames
