#include "shop/store/purchase_windows.h"

#include <utility>

#include "app/events/event_manager.h"
#include "data/game_data.h"
#include "engine/ui/image.h"
#include "shop/rewards/reward_list.h"
#include "shop/sales/sales.h"
#include "ui/pieces/pulse.h"
#include "ui/ui_button.h"

// ---- What was bought

Object* ShopRewardScript::ShowReward(const ShopItemData& bought, std::function<void()> dismissed) {
  auto* window = MakeWindow<ShopRewardScript>("Prefabs/UI/shop/ShopReward");
  if (!window) return nullptr;
  window->_callback = std::move(dismissed);
  window->Part<Image>("Picture")->SetSprite(PictureOf(bought.Id));
  const Rewards onlyGems{{DailyRewardType::DRT_Gem, bought.Gem}};
  window->Part<RewardList>("Rewards")->Show(bought.Wood > 0 ? RewardsOf(bought) : onlyGems);
  window->Show();
  return &window->GetObject();
}

void ShopRewardScript::Created() {
  ShopWindow::Created();
  StartPulse(&OnButton("ButtonGetReward", [this] { Hide(); })->GetObject(), 1.2f);
  OnBack([this] { Hide(); });
}

void ShopRewardScript::OnHided() {
  ShopWindow::OnHided();
  if (_callback) _callback();
}

// ---- The fader

void PurchaseFaderUIController::Created() {
  BaseUIController::Created();
  _fader = Part("UIFader");
  _events.On(EventManager::OnHidePurchaseFaderEvent, [this] { Hide(); });
}

Tween PurchaseFaderUIController::Fade(float from, float to) {
  SetSliding(true);
  CancelTweens(_fader.Get());
  SetShownColor(*_fader, {0, 0, 0, from});
  return FadeTo(_fader.Get(), to, UIConsts::SHOW_TWEEN_TIME);
}

void PurchaseFaderUIController::Show() {
  ShowAtOnce();
  Fade(0, 0.9f).Then([this] { SetSliding(false); });
}

void PurchaseFaderUIController::Hide() {
  EventManager::OnHideWindowEvent.Call({{"form", FormID}});
  Fade(0.9f, 0).Then([this] {
    SetActive(false);
    SetSliding(Active = false);
    OnHided();
  });
}

// ---- Adverts

void RemoveAdsWindowUIController::Created() {
  ShopWindow::Created();
  OnClose([this] { Hide(); });
  OnButton("ButtonOk", [this] { Hide(); });
}

bool RemoveAdsWindowUIController::OpenForm(const EventData& request) {
  _callback = request.Get<std::function<void()>>("callback");
  return ShopWindow::OpenForm(request);
}

void RemoveAdsWindowUIController::OnHided() {
  ShopWindow::OnHided();
  if (_callback) std::exchange(_callback, nullptr)();
}
