#include "levelitems/offers/buy_freezer_window_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/localization/count_of.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "ui/pieces/price.h"

using Tuning = QRemoteTuningVariables;

void BuyFreezerWindowUIController::Created() {
  BaseUIController::Created();
  On("SingleItemGetButtonOnClick", [this] { BuyFreezer(1, Tuning::FreezePrice1); });
  On("MultiItemGetButtonOnClick", [this] { BuyFreezer(FREEZERS_COUNT, Tuning::FreezePrice4); });
  On("ButtonCloseOnClick", [this] { Hide(); });
  On("RaycastBlockerOnClick", [this] { Hide(); });
  OnBack([this] { Hide(); });
}

void BuyFreezerWindowUIController::ReInit() {
  const int oneByOne = std::max(FREEZERS_COUNT * Tuning::FreezePrice1, 1);
  const int saving = (oneByOne - Tuning::FreezePrice4) * 100 / oneByOne;
  Part<Label>("Description")->SetText(Localer::GetText("FreezerDescr", Tuning::FreezePowerupTime));
  Part<Label>("FreezerFon/MultiItem/Count")->SetText(std::to_string(FREEZERS_COUNT));
  Part<Label>("FreezerFon/MultiItem/Name")->SetText(CountOf(FREEZERS_COUNT, "Freezer"));
  Part<Label>("Saving")->SetText(Localer::GetText("Save", saving));
  Part("Saving")->SetActive(saving > 0);
  ShowPrice(*Part<Label>("SingleItemGetButton"), Tuning::FreezePrice1, Player().Gem);
  ShowPrice(*Part<Label>("MultiItemGetButton"), Tuning::FreezePrice4, Player().Gem);
}

void BuyFreezerWindowUIController::BuyFreezer(int count, int price) {
  Hide();
  if (Player().Gem < price) {
    return OpenWindow(FORM_ID::SHOP, {{"tab", "gold"}, {"fromScreen", "buyFreezerWindow"}});
  }
  MusicManager::PlaySound("buy_item_from_shop");
  Player().FreezePowerupCount += count;
  Player().RemoveGems(price);
  EventManager::OnFreezePowerupCountUpdateNeeded.Call();
}
