#include "levelitems/offers/powerup_buy_window_ui_controller.h"

#include <cctype>

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "levelitems/powerups/power_up_charges.h"
#include "services/vostrel_analytics_wrapper.h"
#include "ui/pieces/price.h"
#include "ui/ui_button.h"

void PowerupBuyWindowUIController::Created() {
  BaseUIController::Created();
  On("PowerupBuyButtonOnClick", [this] { Buy(); });
  On("UseRefillButtonOnClick", [this] { UseRefill(); });
  On("ButtonBuyGoldOnClick", [this] {
    GoToShop({{"powerup", PowerUpType::Boots}, {"resurrect_patch", true}});
  });
  On("ButtonCloseOnClick", [this] { Hide(); });
  On("RaycastBlockerOnClick", [this] { Hide(); });
  OnBack([this] { Hide(); });
}

bool PowerupBuyWindowUIController::OpenForm(const EventData& request) {
  if (IsActive()) return false;
  _powerupType = request.Get("powerup", PowerUpType::Bomb);
  ReInit();
  return BaseUIController::OpenForm(request);
}

void PowerupBuyWindowUIController::ReInit() {
  const UserData& player = Player();
  const std::string name = SlotNameOf(_powerupType);
  const int strength = player.PowerUpsUpgradeLevel.Get(_powerupType) + 3;
  Part<Image>("PowerupBuyFon/Icon")->SetSprite(LargeSprite(NameOf(_powerupType)));
  Part<Label>("NameText")->SetText(Localer::GetText("UpgradesBonuses." + name));
  Part<Label>("DescriptionText")->SetText(Localer::GetText("UpgradeBonusDescr." + name, strength));
  ShowPrice(*Part<Label>("CostText"), Cost(), player.Gem);

  const int refills = player.GetItemsCount(ItemType::refill_powerup);
  Part<Label>("PowerUpRefillCounter")->SetText(std::to_string(refills));
  const Ref<UIButton> useRefill = Part<UIButton>("UseRefillButton");
  refills > 0 ? useRefill->Enable() : useRefill->Disable();
}

int PowerupBuyWindowUIController::Cost() const {
  return Catalogue().XMLPowerUpData.Get(_powerupType).GemsCosts;
}

void PowerupBuyWindowUIController::Buy() {
  if (Player().Gem < Cost()) return GoToShop({{"powerup", _powerupType}});
  Player().RemoveGems(Cost());
  std::string name(NameOf(_powerupType));
  name[0] = static_cast<char>(std::tolower(name[0]));
  VostrelAnalyticsWrapper::SimpleProgression("gems_buy_powerup");
  VostrelAnalyticsWrapper::SimpleProgression("gems_buy_powerup_" + name);
  Charge();
}

void PowerupBuyWindowUIController::UseRefill() {
  Player().RemoveItem(ItemType::refill_powerup, 1);
  ReInit();
  Charge();
}

void PowerupBuyWindowUIController::Charge() {
  MusicManager::PlaySound("buy_item_from_shop");
  GiveCharge(_powerupType);
  Hide();
}

// The shop brings this window back.
void PowerupBuyWindowUIController::GoToShop(const EventData& request) {
  Hide();
  OpenWindow(FORM_ID::SHOP, request);
}
