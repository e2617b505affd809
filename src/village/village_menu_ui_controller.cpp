#include "village/village_menu_ui_controller.h"

#include "app/events/event_manager.h"
#include "data/daily_quest_manager.h"
#include "data/player_settings.h"
#include "engine/machine/input.h"
#include "engine/scene/rect_layout.h"
#include "shop/daily/daily_reward7_window_ui_controller.h"
#include "story/tips/tips.h"
#include "ui/base_ui_controller.h"
#include "ui/components/slide_in_out_rect_transform.h"
#include "village/upgrades/upgrade_rules.h"

using FORM_ID = UIConsts::FORM_ID;

void VillageMenuUIController::Created() {
  _textNew = Find("TextNew");
  _startPosText = _textNew->Rect()->AnchoredPosition();
  On("ButtonMenuOnClick", [] { OpenWindow(FORM_ID::OPTIONS_WINDOW, {{"scene", "mainmenu"}}); });
  On("ButtonInventoryOnClick", [this] { ButtonInventoryOnClick(); });
  On("ButtonEyeBallOnClick", [this] { ButtonEyeBallOnClick(); });
  _events.On(EventManager::OnNewDailyQuestGenerated, [this] { ShowNewMark(); });
}

void VillageMenuUIController::Step(float) {
  const bool isAway = Get<SlideInOutRectTransform>()->SlidedOut();
  if (isAway && !ignoreMouseClick && GameInput().Pressed()) ButtonEyeBallOnClick();
}

void VillageMenuUIController::ButtonInventoryOnClick() {
  if (IsStoveLessonDue()) return;
  OpenWindow(FORM_ID::INVENTORY);
  CloseTip(TutorialConsts::TUTORIAL_16);
}

void VillageMenuUIController::ButtonEyeBallOnClick() {
  if (IsStoveLessonDue() || _drWindow) return;
  CloseTip(TutorialConsts::TUTORIAL_64);
  auto* window = DailyReward7WindowUIController::Make();
  _drWindow = &window->GetObject();
  window->ShowTab(0);
}

void VillageMenuUIController::CheckNewDailyTask() {
  DailyQuestManager::TryGenerateNewQuest();
  ShowNewMark();
}

void VillageMenuUIController::ShowNewMark() {
  constexpr Vec2 kDrop{0, -240};
  if (_textNew->IsActive() == Player().ShowTextMarkNEW) return;
  _textNew->SetActive(Player().ShowTextMarkNEW);
  if (!Player().ShowTextMarkNEW) return;
  _textNew->Rect()->SetAnchoredPosition(_startPosText);
  MoveAnchoredTo(_textNew.Get(), _startPosText + kDrop, UIConsts::SHOW_TWEEN_TIME)
      .Curve(Ease::OutBounce);
}
