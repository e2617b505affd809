/*
 * Makes one step in a level, trying the most specific first: a lesson's demand, the finish button,
 * obstacles and chests, a power-up, and last a plain move. Cells become screen points through
 * PlaceOf, which refuses those that a finger couldn't reach. A step that touches something returns
 * true at once, so the board isn't read again after the game has moved on. A false result means
 * that nothing was possible and the caller should let time pass.
 */
#include "autoplay/level_hands.h"

#include <algorithm>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "autoplay/finger.h"
#include "board/match_manager.h"
#include "data/level_in_play.h"
#include "data/user_data.h"
#include "engine/engine.h"
#include "engine/machine/platform.h"
#include "engine/ui/controls.h"
#include "engine/ui/pointer.h"
#include "features/obstacle_popups.h"
#include "features/powerups/power_ups_base.h"
#include "hud/overview/map_picture.h"
#include "levelitems/powerups/power_ups_dock.h"
#include "story/tips/tips.h"

namespace {

// Where to touch a cell, from the upper left corner. Nullopt if a dock or a shade is over it.
std::optional<Vec2> PlaceOf(MatchBoard& board, BoardPos cell, Vec2 beside = {}) {
  const Vec2 screen = board.Camera().ScreenSize();
  // `beside` is added while y still points up, so a negative y there puts the finger lower on the
  // screen.
  const Vec2 at = board.Camera().WorldToScreen(WorldPosOf(cell)) + beside;
  if (!Rect{0, 0, screen.x, screen.y}.Contains(at) || FindUnderPointer(at).onCanvas) return {};
  return Vec2{at.x, screen.y - at.y};
}

// The camera has to be still as well, since a point worked out while it moves or zooms would
// belong to another cell by the time of the touch.
bool TakesTouches(MatchBoard& board) {
  const bool isAtRest = board.FallCount == 0 && board.RefreshType == RefreshType::RT_None;
  return isAtRest && board.BoardState == GameBoardState::GBS_Normal && !board.DoNotUpdate &&
         board.PauseType == BoardPauseType::BPT_None && !board.Player().TimeStop &&
         !board.Camera().IsZooming() && !board.Camera().IsMoving() &&
         !board.MatchBoardData().IsChestWorks && !GameManager::Flow().IsSomeWindow();
}

}  // namespace

MatchBoard* LevelHands::BoardOnScreen() {
  // A controller object is looked up only while a level runs, so otherwise the result is null
  // whatever the scene contains.
  const Object* controller =
      TheLevelInPlay().IsRunning() ? Scenes().Find("/LevelController") : nullptr;
  return controller ? controller->Get<MatchManager>()->GetGameBoard() : nullptr;
}

// Handles lessons that wait for something other than a button press.
bool LevelHands::FollowLesson(MatchBoard& board) {
  // Comes before the window check, so this tip is followed even while a window is open. The
  // lessons below need the screen free of windows.
  if (IsTipShowing(TutorialConsts::TUTORIAL_19LEVEL_3) && !board.itemsInRock.empty())
    return TouchOnMap(board.itemsInRock.front()->BoardPos);
  if (GameManager::Flow().IsSomeWindow()) return false;
  // If no power-up can be dragged, the checks go on to the other lessons.
  if (Scenes().Find("/UICanvas/match_3_main_menu/BombUsageTutorialWindow(Clone)") &&
      UsePowerUp(board, board.itemsInRock)) {
    return true;
  }
  if (IsTipShowing(TutorialConsts::TUTORIAL_61)) {
    CellList crates;
    for (Cell& cell : board.Cells()) {
      if (cell.IsBlocker()) crates.push_back(&cell);
    }
    // If this fails, false lets Act go on with its ordinary steps.
    return UsePowerUp(board, crates);
  }
  const bool isMapMeant =
      IsTipShowing(TutorialConsts::TUTORIAL_35) || IsTipShowing(TutorialConsts::TUTORIAL_19LEVEL_2);
  return isMapMeant && TouchNamed(_engine, "match_3_main_menu/Map");
}

// Touches the overview map. A window then asks whether to jump there.
bool LevelHands::TouchOnMap(BoardPos place) {
  // Plays a second first, to give the map time to appear before it is looked for.
  _engine.Advance(1, 0.05f);
  const Object* overview = FindShown("super_map_window");
  const MapPicture* map = overview ? overview->GetInChildren<MapPicture>() : nullptr;
  if (!map) return false;
  const Vec2 at = ObjectToScreen(map->PlaceOf(place), map->GetObject());
  _engine.Touch(at.x, TheDevice().ScreenSize().y - at.y);
  return true;
}

bool LevelHands::Act(MatchBoard& board) {
  if (FollowLesson(board)) return true;
  if (!TakesTouches(board) || Scenes().Find("StartLevelAnim(Clone)")) return false;
  // Built anew for each action, as the board may have changed since the last one.
  MoveChooser chooser(board, _random, _aim);
  // If the button can't be pressed, play simply goes on.
  if (chooser.IsDone() && PressNamed(_engine, "ButtonFinishLvl")) return true;
  if (OpenSomething(board)) return true;

  const auto canTouch = [&board](const Cell& cell) {
    return PlaceOf(board, cell.BoardPos).has_value();
  };
  // Choose is given the test for reachable cells. The move below relies on it: both places are
  // dereferenced without a check, so both cells must have passed canTouch.
  const MoveChooser::Choice move = chooser.Choose(canTouch);
  // Comes before the check of the remaining moves, so power-ups are still used when there are none
  // left.
  if (UsePowerUp(board, move.outOfReach)) return true;
  if (!move.from || board.MatchBoardData().MoveCount <= 0) return false;
  const Vec2 from = *PlaceOf(board, move.from->BoardPos), to = *PlaceOf(board, move.to->BoardPos);
  _engine.Drag(from.x, from.y, to.x, to.y, 0.05f);
  return true;
}

bool LevelHands::OpenSomething(MatchBoard& board) {
  for (const auto& [id, obstacle] : board.MatchBoardData().ObstaclesData) {
    // A lesson may leave only an obstacle lit.
    const bool isTaught = HasTutorialFader() && !obstacle.Unlocked;
    if (!isTaught && !CanOpen(board, obstacle)) continue;
    for (const Cell* cell : obstacle.Cells) {
      // An obstacle may span several cells. The first that shows its geometry, holds no chip and
      // can be reached is enough.
      const bool takesTouches = cell->ShowsPart(CellPart::Geometry) && !cell->IsChip();
      if (takesTouches && Touch(board, cell->BoardPos)) return true;
    }
  }
  for (const TreasureChest& chest : board.MatchBoardData().TreasureChestsData) {
    if (CanOpen(board, chest) && board.GetCell(chest.Pos)->Visible && Touch(board, chest.Pos))
      return true;
  }
  return false;
}

bool LevelHands::Touch(MatchBoard& board, BoardPos at) {
  const auto place = PlaceOf(board, at);
  // A cell may be on the screen and still lie outside the active part of the board, so both are
  // checked.
  if (!place || !board.IsCellInActiveRect(*board.GetCell(at))) return false;
  _engine.Touch(place->x, place->y, 0.3f);
  _engine.Advance(0.6f, 0.05f);  // its pop-up appears
  return true;
}

// Drags a power-up from the bar. It is a cell above the finger, except over a rune.
bool LevelHands::UsePowerUp(MatchBoard& board, const CellList& goals) {
  const PowerUpsDock* bar = goals.empty() ? nullptr : Scenes().FindComponent<PowerUpsDock>();
  if (!bar) return false;
  // This order is the preference: a bomb is dragged only if neither a tornado nor a lightning
  // found a goal.
  for (const PowerUpType type : {PowerUpType::Tornado, PowerUpType::Lightning, PowerUpType::Bomb}) {
    // The bomb's lesson has a lit copy of it. Other lessons may want only one type.
    const Object* copy = type == PowerUpType::Bomb ? FindShown("BombButtonCopy") : nullptr;
    const Button* button = bar->getPowerupButton(type);
    // The lit copy only has to be reachable. The real button must also accept presses, which a
    // lesson may prevent.
    const auto from = copy ? PlaceToTouch(*copy) : PlaceToPress(ObjectOf(button));
    const bool isWanted = copy || GameManager::Flow().IsClickAllowed(button->Name());
    // The meter counts uses, and less than one whole use is not enough.
    if (!from || !isWanted || board.Player().PowerUpMeter.Get(type) < 1) continue;
    for (Cell* goal : goals) {
      // To aim at a goal, the finger ends one CELL_SIZE below it, and on the goal itself for a
      // rune. A goal in the lowest rows is skipped if that lower point is off the screen or under
      // a dock.
      const float lift = goal->CellType == CellType::CT_Rune ? 0 : MatchConsts::CELL_SIZE;
      const auto to = PlaceOf(board, goal->BoardPos, {0, -lift});
      if (!to || !PowerUpsBase::CanAimAt(type, board, goal)) continue;
      _engine.Drag(from->x, from->y, to->x, to->y, 0.5f);
      return true;
    }
  }
  return false;
}
