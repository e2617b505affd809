/*
 * Shows the due tribute's items, reward and send button in a panel that opens and closes. Show and
 * Hide keep _isShown, the tips and the hold in step, while Reinit rebuilds the rows, resizes the
 * frame and refreshes reward and button. Reinit also runs when a resource is collected or a
 * language loads, and does nothing while the panel is closed.
 */
#include "village/tributes/tribute_pop_up_ui_controller.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/next_to_give.h"
#include "data/player_settings.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "story/quests/tribute_required_item_ui_controller.h"
#include "story/tips/tips.h"
#include "ui/pieces/pressed_outside.h"
#include "ui/pieces/pulse.h"
#include "ui/ui_button.h"
#include "village/panels.h"
#include "village/tributes/tribute_rules.h"

namespace {

constexpr int kFirstTributeLevel = 4;
constexpr auto kSendTip = TutorialConsts::TUTORIAL_23;  // only sending the tribute closes it
constexpr float kFrameHeight = 240, kRowHeight = 64, kButtonHeight = 120;

}  // namespace

void TributePopUpUIController::Enabled() {
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] { Reinit(); });
  _events.On(EventManager::OnResourceCollectedEvent, [this] { Reinit(); });
}

void TributePopUpUIController::Started() {
  GameInput().OnBack(this, [this] {
    // While the send tip is up, neither Back nor a press outside closes the panel.
    IsTipShowing(kSendTip) ? GameManager::Instance()->MinimizeApp() : Hide();
    return true;
  });
}

void TributePopUpUIController::Step(float) {
  const Object* itsButton = GetObject().Parent()->Child("TributeButton");
  // The tribute button is exempt, or one press could close the panel here and open it again
  // through Toggle.
  if (!IsTipShowing(kSendTip) && PressedOutside({&GetObject(), itsButton})) Hide();
}

void TributePopUpUIController::Show() {
  // Must be set before Reinit, which otherwise returns at once.
  _isShown = true;
  // Stops a fade-out still running, whose end would switch the panel off again.
  CancelTweens(&GetObject());
  Get<CanvasGroup>()->SetAlpha(1);
  SetActive(true);
  StandIn(0);
  Reinit();
  _hold.Take(Name());
  EventManager::OnShowTributePopup.Call();
  if (!IsTributeReady()) return;
  Object* send = Find("SendButton").Get();
  if (IsWheelBroken()) {
    ShowTip(TutorialConsts::TUTORIAL_37, {.at = send});
  } else if (Player().CurrentLevelNumber == kFirstTributeLevel) {
    ShowTip(kSendTip, {.at = send, .onlyClickable = {{send->Name()}}});
  }
}

void TributePopUpUIController::Hide() {
  // A second call ends here, so the tips, the fade and the hold are settled once per opening.
  if (!std::exchange(_isShown, false)) return;
  for (const auto tip : {TutorialConsts::TUTORIAL_37, kSendTip}) CloseTip(tip);
  FadeGroupTo(&GetObject(), 0, kPanelTime).Then([this] { SetActive(false); });
  StopPulse(Find("SendButton").Get());
  _hold.Release();
}

void TributePopUpUIController::Reinit() {
  if (!_isShown) return;
  // The old rows have to go at once, as the loop waits for the number of children to fall.
  Object* list = Find("RequiredItemsContainer").Get();
  while (list->ChildCount() > 0) Scenes().DestroyNow(list->Child(std::size_t{0}));
  float height = 0;
  for (const TributeItem& item : Settings().DueTribute().RequiredItems) {
    // More than enough counts as enough: 7 to give for 5 asked shows 5.
    const int count = std::min(CountToGive(Player(), item.Name), item.Amount);
    RectLayout& row = *TributeRequiredItemUIController::Add(list, item.Name, item.Amount, count)
                           ->GetObject()
                           .Rect();
    row.SetAnchor({0.5f, 1});
    // Rows hang from the top by their middles: at -32, then -96, then -160.
    row.SetAnchoredPosition({0, -height - kRowHeight / 2});
    height += kRowHeight;
  }
  RectLayout& rect = *GetObject().Rect();
  // Two rows with the button make 240 + 128 + 120 = 488, and without it 368.
  rect.SetSize({rect.Size().x, kFrameHeight + height + (IsTributeReady() ? kButtonHeight : 0)});
  ShowReward();
  RefreshSendButton();
}

void TributePopUpUIController::ShowReward() {
  const bool paysGems = Player().currentTribute.UpgradeName != "empty";
  Find("RewardBuilding")->SetActive(!paysGems);
  Find("RewardGem")->SetActive(paysGems);
  Find<Label>("RewardValue")
      ->SetText(paysGems ? std::to_string(Player().currentTribute.Reward)
                         : Localer::GetText("UI.NewUpgrade"));
  // Lifted by the same height that Reinit adds to the frame for the button.
  Find("Reward")->Rect()->SetAnchoredPosition({0, IsTributeReady() ? kButtonHeight : 0});
}

void TributePopUpUIController::RefreshSendButton() {
  const Ref<UIButton> button = Find<UIButton>("SendButton");
  button->SetActive(IsTributeReady());
  button->SetLabel(
      Localer::GetText(IsWheelBroken() ? "UI.SendTributeAlternate" : "UI.SendTribute"));
  if (CanSendTribute()) StartPulse(&button->GetObject());
}
