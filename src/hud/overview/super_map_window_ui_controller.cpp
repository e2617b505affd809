/*
 * Runs the overview of a level, from opening it to making the jump. Show puts the map back to its
 * plain place and size and fills in the goals, and Step keeps the buttons in line with the lesson
 * and the zoom. A press that starts on the map sets _holdsMap and _pressedAt; BeginDrag clears the
 * time, which is how PointerUp tells a tap from a drag. With Sunburst, a tap that finds a cell
 * hides the window and asks for consent, and the answer yes leads to MoveToPos.
 */
#include "hud/overview/super_map_window_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "board/cheats/match_cheats.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/daily_quest_manager.h"
#include "data/player_settings.h"
#include "engine/machine/input.h"
#include "engine/scene/rect_layout.h"
#include "hud/overview/map_picture.h"
#include "hud/overview/super_map_fon.h"
#include "story/tips/tips.h"
#include "ui/ui_button.h"

using Tips = TutorialConsts;

namespace {

constexpr int kZoomSteps = 5, kLessonLevel = 5;
constexpr float kZoomStep = 0.2f, kZoomTime = 1;
constexpr float kLongestTap = 0.5f;

// At the first look the map can't be moved, while tips explain the goals and the way out.
bool IsInLesson() {
  return IsTipShowing(Tips::TUTORIAL_36) || IsTipShowing(Tips::TUTORIAL_60);
}

void AskToJump(BoardPos to) {
  // Read before the next line marks the tip, so that the first question can have its own text.
  const bool isFirst = !WasTipSeen(Tips::TUTORIAL_JUMP);
  Player().SetTutorialShowed(Tips::TUTORIAL_JUMP);
  if (Player().CurrentLevelNumber == kLessonLevel && WasTipSeen(Tips::TUTORIAL_19))
    CloseTip(Tips::TUTORIAL_19);
  OpenWindow(UIConsts::FORM_ID::CONFIRM_WINDOW,
             {{"type", "confirmation_dialog"},
              {"parameter", Localer::GetText(isFirst ? "Tutorial_jump" : "Tutorial_jump2")},
              {"callbackYes", [to] { SuperMapWindowUIController::MoveToPos(to); }}});
}

}  // namespace

void SuperMapWindowUIController::Created() {
  MapWindow::Created();
  _inner = Part<SuperMapFon>("SuperMapFon");
  _zoomIn = Part<UIButton>("ButtonZoomIn");
  _zoomOut = Part<UIButton>("ButtonZoomOut");
  On("ButtonCloseOnClick", [this] { ButtonCloseOnClick(); });
  On("ButtonZoomInOnClick", [this] { Zoom(1); });
  On("ButtonZoomOutOnClick", [this] { Zoom(-1); });
  On("ButtonFinishLevelOnClick", [this] {
    Hide();
    GameManager::Flow().ShowFinishWindow();
  });
  OnBack([this] { ButtonCloseOnClick(); });
}

void SuperMapWindowUIController::Show() {
  MapWindow::Show();
  // A zoom still running from the last visit would go on changing the scale after it is reset to 1
  // below.
  _zooming.Cancel();
  _zoom = 0;
  _picture->GetObject().SetPosition({});
  _picture->GetObject().SetScale(1);
  Part("ButtonFinishLevel")->SetActive(MatchCheats::IsCheatEnabled);
  LevelBoard()->Exploration.MapOpened();
  _inner->UpdateStatsList(*LevelBoard());
  if (Player().CurrentLevelNumber == kLessonLevel) TeachOverview();
}

void SuperMapWindowUIController::Hide() {
  _inner->ClearAnims();
  MapWindow::Hide();
}

void SuperMapWindowUIController::ButtonCloseOnClick() {
  if (IsInLesson()) {
    Player().AddAnalyticsEvent("zz_005_040_close_minimap");
    MarkTipSeenForGood(Tips::TUTORIAL_60);
    // TUTORIAL_36 goes first because its onClose asks for TUTORIAL_60; closing that one last also
    // removes a tip opened that way.
    CloseTip(Tips::TUTORIAL_36);
    CloseTip(Tips::TUTORIAL_60);
  }
  Hide();
}

// ---- The lesson

void SuperMapWindowUIController::TeachOverview() {
  // The lesson waits until TUTORIAL_35 was seen. Its two tips form a chain: closing the one at the
  // runes brings up the one at the close button.
  if (!WasTipSeen(Tips::TUTORIAL_35)) return;
  const auto showWayOut = [this] {
    ShowTip(Tips::TUTORIAL_60, {.at = Part("ButtonClose").Get(), .parent = &GetObject()});
  };
  ShowTip(Tips::TUTORIAL_36,
          {.at = Part("Runes").Get(), .parent = &GetObject(), .onClose = showWayOut});
}

// ---- Zooming and dragging

void SuperMapWindowUIController::Step(float) {
  // Checked at every step, so the end of the lesson needs no call of its own. At _zoom 0 only
  // zooming in is possible, at 5 only zooming out, and during the lesson neither.
  const bool isFree = !IsInLesson();
  (isFree && _zoom < kZoomSteps) ? _zoomIn->Enable() : _zoomIn->Disable();
  (isFree && _zoom > 0) ? _zoomOut->Enable() : _zoomOut->Disable();
  Part("Jump")->SetActive(isFree);
}

void SuperMapWindowUIController::Zoom(int steps) {
  // The clamp keeps the scale between 1 and 2. Three steps, for example, give 1 + 0.2 * 3 = 1.6.
  _zoom = std::clamp(_zoom + steps, 0, kZoomSteps);
  const float scale = 1 + kZoomStep * static_cast<float>(_zoom);
  _zooming.Cancel();
  _zooming = ScaleTo(&_picture->GetObject(), {scale, scale}, kZoomTime);
  _zooming.Curve(Ease::OutCubic);
}

void SuperMapWindowUIController::PointerDown(const PointerEvent& event) {
  // This decides for the whole press: Drag and PointerUp do nothing unless it began below the
  // viewport and outside the lesson.
  _holdsMap = event.target && event.target->IsBelow(_viewport.Get()) && !IsInLesson();
  _pressedAt = GameClock().Time();
}

void SuperMapWindowUIController::Drag(const PointerEvent& event) {
  if (!_holdsMap) return;
  Object& map = _picture->GetObject();
  // Both ends of the movement are converted into the space of the map's parent, so the map keeps
  // up with the pointer whatever the scale of that parent.
  const Vec2 from = ScreenToObject(event.position - event.delta, *map.Parent());
  map.SetPosition(map.Position() + ScreenToObject(event.position, *map.Parent()) - from);
}

void SuperMapWindowUIController::PointerUp(const PointerEvent& event) {
  // The exchange ends the hold even when the window is still sliding and the release is otherwise
  // ignored.
  if (!std::exchange(_holdsMap, false) || IsSliding()) return;
  // _pressedAt is empty once a drag has begun. A still press longer than half a second is no tap
  // either, and ends in CorrectTheTextPos too.
  const bool isTap = _pressedAt && GameClock().Time() - *_pressedAt <= kLongestTap;
  isTap ? OnTap(event.position) : CorrectTheTextPos();
}

// Moves a map back a little if it was dragged nearly out of sight.
void SuperMapWindowUIController::CorrectTheTextPos() {
  Object& map = _picture->GetObject();
  // Divided by the parent's scale to be in the same units as the map's position. With a room of
  // 1000, a map at -700 is past the limit of 600 and goes to -500, while one at 550 stays.
  const Vec2 room = _viewport->Rect()->Size() / map.Parent()->Scale().x;
  const auto corrected = [](float place, float size) {
    return std::abs(place) > 0.6f * size ? std::copysign(0.5f * size, place) : place;
  };
  map.SetPosition({corrected(map.Position().x, room.x), corrected(map.Position().y, room.y)});
}

// ---- The jump

void SuperMapWindowUIController::OnTap(Vec2 screen) {
  // Without Sunburst the tap only raises an event, and the window stays open.
  if (!Player().Sunburst) return EventManager::OnCantActivateMapJump.Call();
  MatchBoard& board = *LevelBoard();
  const auto tapped = Geometry().CellAt(ScreenToObject(screen, _picture->GetObject()));
  const Cell* cell =
      tapped ? board.FindTheNearesValidCell(board.GetExistantCells(*tapped)) : nullptr;
  // A tap that leads to no cell leaves the window open as well.
  if (!cell) return;
  Hide();
  AskToJump(cell->BoardPos);
}

void SuperMapWindowUIController::MoveToPos(BoardPos pos) {
  constexpr float kJumpTime = 2.2f, kTipDelay = 2;
  MatchBoard* board = LevelBoard();
  // The call comes from a dialog's callback, so the board is looked up afresh and may be absent by
  // then.
  if (!board) return;
  board->MoveCameraToPosWithZoom(pos, kJumpTime);
  ++board->MatchBoardData().JumpUsed;
  MusicManager::PlaySound("jump");
  board->SetBoardValue(BoardValueType::BVT_MovingToNewBoard);
  EventManager::OnMapMoveEvent.Call();
  if (!WasTipSeen(Tips::TUTORIAL_20)) {
    const auto tip = [board, pos] { board->Tutorials.PlayTutor20(*board->GetCell(pos)); };
    board->AddParalelAction(std::make_shared<ExecuteAction>(tip, kTipDelay));
  }
  DailyQuestManager::OnDailyQuestEvent(DailyQuestType::Jump_X_Times, 1);
}
