#include "village/panels.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localized_text.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "ui/components/slide_in_out_rect_transform.h"
#include "ui/pieces/canvas_places.h"

Object* NextLevelButton() {
  return Scenes().Find("/UICanvas/ButtonPlayNextLevel/ButtonPlayNextLevel");
}

bool HasRoomToSpeak() {
  return GameInput().Touches().empty() &&
         GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VILLAGE &&
         GameFlow::IsClickAllowed("ButtonPlayNextLevel");
}

void ShowHud(bool isShown) {
  constexpr float kTime = 0.3f;
  for (auto* panel : UICanvas()->GetAllInChildren<SlideInOutRectTransform>()) {
    Object& object = panel->GetObject();
    CanvasGroup* group = object.Get<CanvasGroup>();
    if (!group) group = object.AddComponent<CanvasGroup>();
    group->SetBlocksPointer(isShown);
    FadeGroupTo(&object, isShown ? 1 : 0, kTime);
  }
}

void FadeAndDestroy(Object& object, float seconds) {
  object.Get<CanvasGroup>()->SetBlocksPointer(false);
  CancelTweens(&object);
  FadeGroupTo(&object, 0, seconds);
  Scenes().Destroy(&object, seconds);
}

Object* GetTipPanel(Vec2 place, Object* parent, std::string_view textKey) {
  Object* panel = Scenes().Make("Prefabs/UI/tips/TipBodyUI", parent);
  panel->SetPosition(place);
  panel->Child("Text")->AddComponent<LocalizedText>()->SetTextID(textKey);
  FadeGroupTo(panel, 1, UIConsts::SHOW_TWEEN_TIME);
  return panel;
}

void HideTipPanel(Object* panel) {
  if (panel) FadeAndDestroy(*panel, UIConsts::HIDE_TWEEN_TIME);
}
