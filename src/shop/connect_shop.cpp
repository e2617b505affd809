#include "shop/connect_shop.h"

#include "app/events/event_manager.h"
#include "data/player_services.h"
#include "data/player_settings.h"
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

void AddComponents() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<AdOfferRewardScript>("AdOfferRewardScript");
  types.Add<ClaimRewardPopup>("ClaimRewardPopup");
  types.Add<DailyQuestPage>("DailyQuestPage");
  types.Add<DailyReward7WindowUIController>("DailyReward7WindowUIController");
  types.Add<DailyRewardDoublePopupScript>("DailyRewardDoublePopupScript");
  types.Add<DailyRewardsSlot>("DailyRewardsSlot");
  types.Add<DailyRewardWindowUIController>("DailyRewardWindowUIController");
  types.Add<FlashSaleWindowUIController>("FlashSaleWindowUIController");
  types.Add<FlyingRewardItem>("FlyingRewardItem");
  types.Add<GiftBox>("GiftBox");
  types.Add<ItemSlotUIController>("ItemSlotUIController");
  types.Add<LocalStoreDialog>("LocalStoreDialog");
  types.Add<MedallionContainer>("MedallionContainer");
  types.Add<MedallionsRewardsWindowUIController>("MedallionsRewardsWindowUIController");
  types.Add<MedallionStrip>("MedallionStrip");
  types.Add<PurchaseFaderUIController>("PurchaseFaderUIController");
  types.Add<RemoveAdsWindowUIController>("RemoveAdsWindowUIController");
  types.Add<RewardedSurveysUIController>("RewardedSurveysUIController");
  types.Add<RewardList>("RewardList");
  types.Add<ShopRewardScript>("ShopRewardScript");
  types.Add<ShopTab>("ShopTab");
  types.Add<ShopUIController>("ShopUIController");
  types.Add<SimpleMedallionsController>("SimpleMedallionsController");
  types.Add<TimedSaleWindowUIController>("TimedSaleWindowUIController");
  types.Add<WatchAdOfferPopupScript>("WatchAdOfferPopupScript");
}

// A new week begins whether or not the daily window is there.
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
  AddComponents();
  KeepMedallions();
  VostrelIAPManager::Instance()->SetStore(nullptr);
  ThePlayerServices().prepareStore = [] { VostrelIAPManager::Instance()->Init(); };

  AddToDebugList("ThirtyDays", DailyRewardWindowUIController::Open);
  AddToDebugList("Medallions", [] {
    if (auto* window = MedallionsRewardsWindowUIController::Open()) window->ActivateRewardActions();
  });
  AddToDebugList("Survey", [] { OpenWindow(UIConsts::FORM_ID::REWARDED_SURVEY_WINDOW); });
}
