#include "shop/daily/daily_reward7_window_ui_controller.h"

#include <utility>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/daily_quest_manager.h"
#include "data/player_settings.h"
#include "shop/daily/daily_quest_page.h"
#include "shop/daily/daily_reward_window_ui_controller.h"
#include "shop/daily/daily_rewards_slot.h"
#include "shop/daily/login_track.h"
#include "shop/daily/reward_popups.h"
#include "shop/medallions/medallion_book.h"
#include "shop/medallions/medallion_gift.h"
#include "shop/medallions/medallion_strip.h"
#include "ui/ui_button.h"

namespace {

constexpr int kBubbleMessages = 18;
constexpr float kQuestCeremony = 6;  // seconds

std::string BubbleMessage(UserData& player) {
  const std::string first = "UI.DR_Message1";
  if (player.IsTutorialShowed(first)) {
    const int number = GameRandom().Range(2, kBubbleMessages + 1);
    return Localer::GetText(fmt::format("UI.DR_Message{}", number));
  }
  player.SetTutorialShowed(first);
  return Localer::GetText(first);
}

}  // namespace

void OpenDailyRewards(int tab) {
  if (Player().DailyRewardsTable.size() == DailyRewardWindowUIController::SLOTS_COUNT) {
    DailyRewardWindowUIController::Open();
  } else if (auto* window = DailyReward7WindowUIController::Make()) {
    window->ShowTab(tab);
  }
}

DailyReward7WindowUIController* DailyReward7WindowUIController::Make() {
  return MakeWindow<DailyReward7WindowUIController>("Prefabs/UI/daily/DailyRewards7Window",
                                                    FORM_ID::DAILY_REWARD7_WINDOW);
}

void DailyReward7WindowUIController::Created() {
  ShopWindow::Created();
  _questPage = Part<DailyQuestPage>("DailyQuest");
  for (DailyRewardsSlot* slot : GetObject().GetAllInChildren<DailyRewardsSlot>()) {
    slot->OnClaim = [this, index = _slots.size()] { ClaimLoginDay(index); };
    _slots.emplace_back(slot);
  }
  OnButton("ButtonLogin", [this] { OnClickTabLogin(); });
  OnButton("ButtonQuests", [this] { OnClickQuests(); });
  OnButton("ButtonQuestReward", [this] { CollectQuest(); });
  OnButton("DailyQuestReward", [this] { CollectQuest(); });
  OnButton("ButtonClose", [this] {
    if (CanLeave()) Hide();
  });
  OnBack([this] { OnBackKey(); });
}

// ---- Opening and closing

void DailyReward7WindowUIController::Show() {
  if (_state != State::Unshown) return;
  _state = State::Idle;
  _timeStop.Take();
  UserData& player = Player();
  player.DoubleDailyReward = player.DailyQuestDoubleReward = false;
  player.RefreshDailyRewardsTable();
  SetText("BubbleMessage", BubbleMessage(player));
  ShowPage(kLoginTab);
  ShopWindow::Show();
}

void DailyReward7WindowUIController::ShowTab(int tab) {
  Show();
  tab == kQuestTab ? OnClickQuests() : OnClickTabLogin();
}

void DailyReward7WindowUIController::OnShowed() {
  OfferQuestCollect();
}

void DailyReward7WindowUIController::OnHided() {
  ShopWindow::OnHided();
  _timeStop.Release();
  _state = State::Unshown;
}

bool DailyReward7WindowUIController::CanLeave() const {
  return _state == State::Idle && !HasOpenDay(Player()) &&
         !DailyQuestManager::IsDailyQuestReadyToComplete();
}

void DailyReward7WindowUIController::OnBackKey() {
  if (CanLeave()) {
    Hide();
  } else if (_state != State::LoginChain) {
    GameManager::Instance()->MinimizeApp();
  }
}

// ---- Tabs

void DailyReward7WindowUIController::OnClickTabLogin() {
  if (CanLeave()) ShowPage(kLoginTab);
}

void DailyReward7WindowUIController::OnClickQuests() {
  if (_state != State::Idle || HasOpenDay(Player())) return;
  Player().ShowTextMarkNEW = false;
  EventManager::OnNewDailyQuestGenerated.Call();
  ShowPage(kQuestTab);
}

void DailyReward7WindowUIController::ShowPage(int tab) {
  Part("DailyLoginRewards")->SetActive(tab == kLoginTab);
  _questPage->SetActive(tab == kQuestTab);
  Part("ButtonLogin")->Find("Chosen")->SetActive(tab == kLoginTab);
  Part("ButtonQuests")->Find("Chosen")->SetActive(tab == kQuestTab);
  UpdateContent();
}

void DailyReward7WindowUIController::UpdateContent() {
  UserData& player = Player();
  ValidateDailyRewardTable(player);
  for (std::size_t i = 0; i < _slots.size(); ++i) {
    _slots[i]->SetActive(i < player.DailyRewardsTable.size());
    if (_slots[i]->IsActive()) _slots[i]->FillSlot(player.DailyRewardsTable[i]);
  }
  _questPage->UpdateDailyTaskInfo();
  Part<MedallionStrip>("MedallionStrip")->Show(MedallionBook(player));
  Part("ButtonClose")->SetActive(CanLeave());
  const bool isQuest = _questPage->IsActive();
  Part<UIButton>(isQuest ? "ButtonQuests" : "ButtonLogin")->Enable();
  UIButton& other = *Part<UIButton>(isQuest ? "ButtonLogin" : "ButtonQuests");
  CanLeave() ? other.Enable() : other.Disable();
}

// ---- A day of the week

void DailyReward7WindowUIController::ClaimLoginDay(std::size_t index) {
  if (_state != State::Idle) return;
  std::optional<ClaimedDay> claimed = ClaimDay(index);
  if (!claimed) return;
  _state = State::LoginChain;
  MusicManager::PlaySingleSound("rewarding_chime_50");
  _slots[index]->ShowCollect();
  Run(LoginChain(std::move(*claimed)));
}

Routine DailyReward7WindowUIController::LoginChain(ClaimedDay claimed) {
  const Ref<MedallionStrip> strip = Part<MedallionStrip>("MedallionStrip");
  if (claimed.wonMedallion) strip->ShowLastUnlock(MedallionBook(Player()));
  co_await Seconds(2);
  if (!claimed.setGift.empty()) {
    Part<SimpleMedallionsController>("MedallionGift")->GiveMedallionsReward(claimed.setGift);
    co_await Seconds(SimpleMedallionsController::kSeconds);
    strip->Show(MedallionBook(Player()));
  }
  co_await OfferDouble(claimed.rewards, false);

  // The claim may have finished the quest. A converted table may have more open days, and so
  // may one that has arrived from the account.
  if (HasOpenDay(Player()) || DailyQuestManager::IsDailyQuestReadyToComplete()) {
    _state = State::Idle;
    UpdateContent();
    OfferQuestCollect();
    co_return;
  }
  co_await Seconds(2);
  Hide();
}

Routine DailyReward7WindowUIController::OfferDouble(Rewards rewards, bool forDailyQuest) {
  co_await Gone(DailyRewardDoublePopupScript::ShowPopup(rewards, forDailyQuest));
  bool& isDoubled = forDailyQuest ? Player().DailyQuestDoubleReward : Player().DoubleDailyReward;
  if (!std::exchange(isDoubled, false)) co_return;
  Object* popUp = ClaimRewardPopup::ShowPopup(rewards, [forDailyQuest] {
    if (!forDailyQuest) EventManager::OnDoubleDailyRewardClaimed.Call();
  });
  co_await Gone(popUp);
}

// ---- The quest

void DailyReward7WindowUIController::OfferQuestCollect() {
  if (HasOpenDay(Player()) || !DailyQuestManager::IsDailyQuestReadyToComplete()) return;
  OnClickQuests();
  _questPage->OfferCollect();
  Part("DailyQuestReward")->SetActive(true);  // a touch anywhere will do
}

void DailyReward7WindowUIController::CollectQuest() {
  if (_state != State::Idle) return;
  _state = State::QuestChain;
  Part("DailyQuestReward")->SetActive(false);
  if (Player().CurrentLevelNumber == 4) {
    Player().AddAnalyticsEvent("zz_003_060_dailyquest_checkmark");
    Player().AddAnalyticsEvent("zz_003_070_dailyquest_claim");
  }
  _questPage->ShowCollect();
  Run(QuestChain());
}

Routine DailyReward7WindowUIController::QuestChain() {
  const Rewards rewards = RewardsOf(Player().CurrentDailyQuest.Reward);
  co_await Seconds(kQuestCeremony);
  Object* popUp = ClaimRewardPopup::ShowPopup(rewards, ClaimDailyQuest);
  co_await Gone(popUp);
  co_await OfferDouble(rewards, true);
  co_await Seconds(1);
  Hide();
}
