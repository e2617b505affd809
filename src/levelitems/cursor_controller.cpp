#include "levelitems/cursor_controller.h"

#include "app/events/event_manager.h"
#include "board/board_types.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"
#include "levelitems/hud_effects.h"

void CursorController::Created() {
  GetObject().MakeRect();
  _dowsonRod = Scenes().Make("Prefabs/Effects/Sunburst/SunburstCursor", &GetObject());
  PlaceRod(false);
  _events.On(EventManager::OnSetVazur3Cursor, [this](const EventData& data) { Show(data); });
  _events.On(EventManager::OnUpdateVazur3Cursor, [this](const EventData& data) { Update(data); });
  _events.On(EventManager::OnRemoveVazur3Cursor, [this](const EventData& data) {
    if (_cursor && data.Get("cursor", _cursor->Name()) == _cursor->Name()) Remove();
  });
  _events.On(EventManager::OnPlaySmashAnim, [this] { Swing(); });
  _events.On(EventManager::OnDownsonRodEvent, [this](const EventData& data) { ShowRod(data); });
  _events.On(EventManager::OnChangeCursorSystemCustom,
             [this](const EventData& data) { PlaceRod(data.Get<bool>("custom")); });
}

void CursorController::Destroyed() {
  Remove();
  _events.Clear();
}

// ---- The power-up in the hand

void CursorController::Remove() {
  if (_cursor) Scenes().Destroy(_cursor.Get());
  _cursor = nullptr;
  _cursorDelta = {};
  _cursorStucked = _hidesPointer = false;
  TheDevice().showPointer(true);
}

void CursorController::Show(const EventData& data) {
  Remove();
  const std::string name = data.Get<std::string>("cursor");
  _cursor = Scenes().Make("Prefabs/UI/match_3_cursors/" + name, &GetObject());
  if (!_cursor) return;
  _cursor->SetName(name);
  GetObject().MoveToFront();
  _hidesPointer = data.Has("hide_original");
  if (data.Has("powerup")) {
    _cursorDelta = {0, MatchConsts::CELL_SIZE};
    _cursor->SetScale(BoardPictureScale() + 0.1f);
  }
  LateStep(0);
}

void CursorController::Update(const EventData& data) {
  _cursorStucked = data.Get("stucked", _cursorStucked);
  if (!data.Has("posX")) return;
  const Vec2 place{data.Get<float>("posX"), data.Get<float>("posY")};
  GetObject().SetWorldPosition(UICanvas()->ToWorld().Apply(place));
}

// Shows the pointer where it is needed to press buttons.
void CursorController::TakeTurnsWithPointer() {
  const bool isStanding = Player().TimeStop;
  _cursor->SetActive(!isStanding);
  if (_hidesPointer) TheDevice().showPointer(isStanding || GameInput().IsOverUI());
}

void CursorController::LateStep(float) {
  if (_cursor) TakeTurnsWithPointer();
  if (!_cursorStucked) SetCursorPosition(GameInput().Position());
}

void CursorController::SetCursorPosition(Vec2 pointer) {
  GetObject().SetPosition(ScreenToObject(pointer + _cursorDelta, *GetObject().Parent()));
}

void CursorController::AttachToCursor(Object& object) {
  object.SetParent(&GetObject());
}

// Swings down fast, to hit when the board shakes, and up again slowly.
void CursorController::Swing() {
  constexpr float kHit = -8, kDownTime = 0.08f, kUpTime = 0.35f;
  Object* picture = _cursor ? _cursor->Child("Picture") : nullptr;
  if (!picture) return;
  CancelTweens(picture, Tween::Ending::Complete);
  const float raised = picture->Rotation();
  RotateTo(picture, kHit, kDownTime)
      .Curve(Ease::InQuad)
      .Then([picture = Ref<Object>(picture), raised] {
        if (picture) RotateTo(picture.Get(), raised, kUpTime).Delay(0.06f).Curve(Ease::OutBack);
      });
}

// ---- The dowsing rod

void CursorController::ShowRod(const EventData& data) {
  if (data.Has("alpha")) {
    CancelTweens(_dowsonRod.Get());
    FadeGroupTo(_dowsonRod.Get(), data.Get<float>("alpha"), 0.1f);
  }
  if (data.Has("enable") || data.Has("disable")) _dowsonRod->SetActive(data.Has("enable"));
}

// Puts the glow behind the middle of the pointer's picture.
void CursorController::PlaceRod(bool custom) {
  _dowsonRod->SetScale(custom ? 1 : 0.6f);
  _dowsonRod->SetPosition(custom ? Vec2{23, -38} : Vec2{7, -15});
}
