#include "shop/connect_shop.h"

#include "app/events/event_manager.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/scene/add_components.h"
#include "shop/daily/daily_quest_page.h"
#include "shop/daily/daily_reward7_window_ui_controller.h"
#include "shop/daily/daily_reward_window_ui_controller.h"
#include "shop/daily/daily_rewards_slot.h"
#include "shop/daily/reward_popups.h"
#include "shop/medallions/medallion_book.h"
#include "shop/medallions/medallion_gift.h"
#include "shop/medallions/medallion_strip.h"
#include "shop/offers/rewarded_surveys_ui_controller.h"
#include "shop/offers/watch_ad_offer_popup_script.h"
#include "shop/rewards/gift_box.h"
#include "shop/rewards/reward_list.h"
#include "shop/sales/sale_windows.h"
#include "shop/shelf/item_slot_ui_controller.h"
#include "shop/shelf/shop_ui_controller.h"
#include "shop/store/local_store.h"
#include "shop/store/purchase_windows.h"
#include "shop/store/vostrel_iap_manager.h"
#include "ui/debug_list.h"

namespace {

// A new week begins even without the daily window.
void KeepMedallions() {
  static EventListener events;
  events.Clear();
  events.On(EventManager::OnManageMedallions, [](const EventData& data) {
    const auto action = data.Get<std::string>("action");
    if (action == "unlock") MedallionBook(Player()).UnlockMedallion();
    if (action == "check") MedallionBook(Player()).CheckCurrentMedallionsSet();
  });
}

}  // namespace

void ConnectShop() {
  ADD_COMPONENTS(ComponentTypes(), AdOfferRewardScript, ClaimRewardPopup, DailyQuestPage,
                 DailyReward7WindowUIController, DailyRewardDoublePopupScript, DailyRewardsSlot,
                 DailyRewardWindowUIController, FlashSaleWindowUIController, FlyingRewardItem,
                 GiftBox, ItemSlotUIController, LocalStoreDialog, MedallionContainer,
                 MedallionsRewardsWindowUIController, MedallionStrip, PurchaseFaderUIController,
                 RemoveAdsWindowUIController, RewardedSurveysUIController, RewardList,
                 ShopRewardScript, ShopTab, ShopUIController, SimpleMedallionsController,
                 TimedSaleWindowUIController, WatchAdOfferPopupScript);
  KeepMedallions();
  VostrelIAPManager::Instance()->SetStore(nullptr);
  ThePlayerServices().prepareStore = [] { VostrelIAPManager::Instance()->Init(); };

  AddToDebugList("ThirtyDays", DailyRewardWindowUIController::Open);
  AddToDebugList("Medallions", [] {
    if (auto* window = MedallionsRewardsWindowUIController::Open()) window->ActivateRewardActions();
  });
  AddToDebugList("Survey", [] { OpenWindow(UIConsts::FORM_ID::REWARDED_SURVEY_WINDOW); });
}
