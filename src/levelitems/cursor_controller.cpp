#include "levelitems/cursor_controller.h"

#include "app/events/event_manager.h"
#include "board/board_types.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"

void CursorController::Created() {
  _events.On(EventManager::OnSetVazur3Cursor, [this](const EventData& data) { Show(data); });
  _events.On(EventManager::OnUpdateVazur3Cursor, [this](const EventData& data) { Update(data); });
  _events.On(EventManager::OnRemoveVazur3Cursor, [this] { Remove(); });
  _events.On(EventManager::OnPlaySmashAnim, [this] { Swing(); });
}

void CursorController::Destroyed() {
  Remove();
  _events.Clear();
}

void CursorController::Remove() {
  if (_cursor) Scenes().Destroy(_cursor.Get());
  _cursor = nullptr;
  TheDevice().showPointer(true);
}

void CursorController::Show(const EventData& data) {
  Remove();
  TheDevice().showPointer(!data.Has("hide_original"));
  _cursor =
      Scenes().Make("Prefabs/UI/match_3_cursors/" + data.Get<std::string>("cursor"), &GetObject());
  _cursorStucked = data.Get<bool>("stucked");
  LateStep(0);
}

void CursorController::Update(const EventData& data) {
  _cursorStucked = data.Get("stucked", _cursorStucked);
  if (!data.Has("posX")) return;
  GetObject().MakeRect().SetAnchoredPosition({data.Get<float>("posX"), data.Get<float>("posY")});
}

void CursorController::LateStep(float) {
  const Canvas* canvas = GetObject().GetInParents<Canvas>();
  if (!_cursor || _cursorStucked || !canvas) return;
  const Vec2 above = GameInput().Position() + Vec2{0, MatchConsts::CELL_SIZE};
  GetObject().MakeRect().SetAnchoredPosition(canvas->ScreenToCanvas(above));
}

// Down in no time, and up again slowly: the board shakes when it hits.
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
