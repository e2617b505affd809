#include "village/village_script.h"

#include <utility>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/daily_quest_manager.h"
#include "data/game_data.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "services/account/vostrel_play_fab.h"
#include "services/vostrel_analytics_wrapper.h"
#include "shop/daily/daily_reward7_window_ui_controller.h"
#include "shop/sales/sales.h"
#include "story/attention.h"
#include "story/dialogs/dialogs_viewer.h"
#include "story/quests/season.h"
#include "story/quests/season_window_ui_controller.h"
#include "story/tips/tips.h"
#include "ui/pieces/pulse.h"
#include "village/panels.h"
#include "village/tributes/tribute_rules.h"
#include "village/tributes/tribute_ui_controller.h"
#include "village/upgrades/upgrade_rules.h"
#include "village/upgrades/upgrades_panel_ui_controller.h"
#include "village/village_menu_ui_controller.h"
#include "village/village_root_ui_controller.h"
#include "village/village_tips.h"

using FORM_ID = UIConsts::FORM_ID;
using SCENE_ID = UIConsts::SCENE_ID;

namespace {

constexpr float kPause = 0.5f;
constexpr int kFirstDailyRewardLevel = 2, kFirstSeasonQuestLevel = 6, kFirstTimedSaleLevel = 8;
constexpr int kFirstSignInLevel = 11;

void StartServices() {
  VostrelAnalyticsWrapper::GetFirebaseRemotes();
  VostrelPlayFab::Instance().Init();
  VostrelAnalyticsWrapper::CheckLoginEvents();
}

void LetItSnow() {
  const std::int64_t now = LocalTicks();
  if (QRemoteTuningVariables::StartChristmasEventDate <= now &&
      now < QRemoteTuningVariables::SnowEndTime) {
    Scenes().Make("Prefabs/Village/seasons/Snowfall");
  }
}

void ShowWalkers() {
  for (const char* name : {"pers_d", "pers_p", "pers_w"}) {
    EventManager::OnPersSetActiveEvent.Call({{"persName", name}, {"state", true}});
  }
}

bool TryToShowTimedSale() {
  const std::vector<TimedSaleItem> sales = CurrentTimedSales();
  if (sales.empty() || Player().CurrentLevelNumber < kFirstTimedSaleLevel) return false;
  const std::string key = TimedSaleKey(sales.front());
  if (Player().IsTimedSaleShown(key)) return false;
  OpenWindow(FORM_ID::TIMED_SALE_WINDOW, {{"item", sales.front()}});
  Player().SetTimedSaleShowed(key);
  return true;
}

bool TryToShowFlashSaleWindow() {
  if (Player().FlashSaleShown || !Catalogue().GetActiveTimedSales(24).empty()) return false;
  // The shop's lesson ends with the first sale. Players who left with only the gift get it here.
  if (IsShopLessonDue() && !IsShopGiftWaiting()) {
    StartFlashSale();
    MarkTipSeenForGood(TutorialConsts::TUTORIAL_51);  // or the shop would start another one
  }
  if (FlashSaleTicksLeft() <= 0) return false;
  EventManager::OnShowFlashSale.Call({{"open", true}});
  Player().FlashSaleShown = true;
  Settings().Save();  // or it would start again, should the computer go off
  return true;
}

bool IsPlayerBusy() {
  return WhatIsOnScreen() >= Attention::PopUp || !HasRoomToSpeak();
}

bool IsShopping() {
  const GameFlow& flow = GameManager::Flow();
  return flow.IsWindowOpened(FORM_ID::FLASH_SALE_WINDOW) ||
         flow.IsWindowOpened(FORM_ID::TIMED_SALE_WINDOW) || flow.IsWindowOpened(FORM_ID::SHOP);
}

Routine OfferSale() {
  if (!TryToShowTimedSale() && !TryToShowFlashSaleWindow()) co_return;
  co_await Seconds(2 * kPause);  // the gems dock takes this long to open it
  do {
    co_await Seconds(kPause);
  } while (IsShopping());
}

void CallRequestReviewPrompt() {
  const int level = Player().CurrentLevelNumber;
  if (Player().reviewRequestWindowShowed) return;
  if (IsSlotMachineIntroductionDue()) return;  // its lesson would block the window's buttons
  if (level <= QRemoteTuningVariables::levelNumberToRequestGameReview) return;
  LogInfo("Called review request prompt. Current level number: {}", level);
  OpenWindow(FORM_ID::REVIEW_GAME_WINDOW);
}

}  // namespace

void VillageScript::Created() {
  StartTributeTrack();
}

void VillageScript::Started() {
  ConnectPanels();
  ListenForTips();
  Run(Visit());
}

// All of them are destroyed with the scene, as this is.
void VillageScript::ConnectPanels() {
  _root = Scenes().FindComponent<VillageRootUIController>();
  _menu = Scenes().FindComponent<VillageMenuUIController>();
  _tribute = Scenes().FindComponent<TributeUIController>();
  _upgradesPanel = Scenes().FindComponent<UpgradesPanelUIController>();
  _questsPanel = Scenes().FindComponent<QuestsPanelUIController>();
  _dialogsViewer = Scenes().FindComponent<DialogsViewer>();

  _upgradesPanel->OnUpgradeDeclined = [this] { TryShowTutorial_8(); };
  _dialogsViewer->InitDialogsViewer();
  _dialogsViewer->OnStartDialogs = [this] { _upgradesPanel->HideOnDialogue(); };
  _dialogsViewer->OnEndDialogs = [this](const std::string& name) { OnEndDialogs(name); };
  _events.On(EventManager::OnMinigameDialogueNeeded, [this](const EventData& data) {
    if (data.Has("dialogueName")) ShowDialog(data.Get<std::string>("dialogueName"));
  });
}

// ---- A visit

Routine VillageScript::Visit() {
  while (!GameManager::Flow().IsUICreatorReady()) co_await NextFrame();
  StartServices();
  InitSignInButton();
  LetItSnow();
  Player().RemoveTutorialFromShowed(TutorialConsts::TUTORIAL_59);  // it comes on every visit
  _questsPanel->RefreshQuestPauses();

  if (!Player().IsTutorialShowed("Intro")) co_await PlayIntro();
  ShowWalkers();
  if (TryShowIntro()) co_return;  // it leads into the first level

  EventManager::OnSlideInPanelsEvent.Call();
  _tribute->TryHideTribute();
  _tribute->UpdateTributes();
  _root->TryShowOutro();  // for a player who left before its end
  co_await Until([] { return !IsOutroDue(); });
  co_await ShowDailyWindow();
  co_await CatchUp();
  Run(KeepGoldenArrow());

  co_await Seconds(kPause);
  co_await Until([] { return WhatIsOnScreen() == Attention::Free; });
  CallRequestReviewPrompt();
}

Routine VillageScript::PlayIntro() {
  GameManager::Flow().LoadSceneAdditive(SCENE_ID::INTRO_SCENE);
  _menu->ignoreMouseClick = true;
  EventManager::OnSlideOutPanelsEvent.Call({{"force", true}});
  co_await Until([] { return Player().IsTutorialShowed("Intro"); });
  if (!Player().IntroSkipped) {
    Player().AddAnalyticsEvent("tutorial_intro_complete");
    Player().AddAnalyticsEvent("zz_001_030b_intro_complete");
  }
  GameManager::Flow().UnloadLoadedScene(SCENE_ID::INTRO_SCENE);
}

Routine VillageScript::ShowDailyWindow() {
  Player().RefreshDailyRewardsTable();
  const bool isQuestDone = DailyQuestManager::IsDailyQuestReadyToComplete();
  const bool isRewardDue =
      Player().NeedShowDailyRewards() && Player().CurrentLevelNumber >= kFirstDailyRewardLevel;
  if (!isQuestDone && !isRewardDue) co_return;
  if (isQuestDone) {
    OpenWindow(
        FORM_ID::CONFIRM_WINDOW,
        {{"type", "daily_quest_complete"}, {"parameter", ""}, {"parameter2", "quest_competed"}});
    co_await Until([] { return !GameManager::Flow().IsWindowOpened(FORM_ID::CONFIRM_WINDOW); });
  }
  auto* window = DailyReward7WindowUIController::Make();
  window->ShowTab(1);
  const Ref<Object> shown = &window->GetObject();
  co_await Gone(shown);
  Player().DailyRewardWindowShowed = true;  // the window closes only once the day's gift is claimed
}

// Everything that has happened since the previous visit.
Routine VillageScript::CatchUp() {
  co_await Seconds(0.1f);
  co_await GreetSeason(Season::Of(QuestType::Christmas));
  co_await GreetSeason(Season::Of(QuestType::Halloween));

  _questsPanel->InitActiveQuests();
  if (std::exchange(Player().WinLevel, false)) {
    if (Player().CurrentLevelNumber == 2) TopUpForStove();
    _questsPanel->SpawnQuest();
  } else {
    TryShowStoryDialog();  // for a player who left before its end
  }
  co_await Seconds(kPause);

  co_await Until([this] { return !IsTalking() && !IsPlayerBusy(); });
  _menu->CheckNewDailyTask();
  Settings().CheckNewUpgrade();  // the story has just mentioned it
  // Pressing "Play" closes the list of buildings, but may bring a reminder of the tribute.
  co_await Until([] { return !IsPlayerBusy() && !IsAnyTipShowing(); });
  co_await OfferSale();
  TryShowTutorials();
}

// ---- Seasons

Routine VillageScript::GreetSeason(const Season* season) {
  if (!season->IsOn()) {
    DailyQuestManager::RemoveQuestfromQueue(season->questType == QuestType::Christmas
                                                ? DailyQuestType::Collect_X_Candies
                                                : DailyQuestType::Collect_X_Pumpkins);
    // Each season offers its quest again, even if it was only switched off for a while.
    std::erase(Player().CompletedQuests, season->questId);
    Player().*season->wasIntroduced = false;
    co_return;
  }
  if (Player().*season->wasIntroduced || !(Player().*season->giftWaits)) co_return;
  ShowSeasonGift(*season);
  co_await Until([] { return !SeasonWindowUIController::IsAny(); });
  const bool hasRoom = Player().CurrentQuests.size() <= 2;
  if (hasRoom && Player().CurrentLevelNumber >= kFirstSeasonQuestLevel) CreateSeasonQuest(*season);
  co_await Until([this] { return !IsTalking(); });
}

void VillageScript::ShowSeasonGift(const Season& season) {
  if (!season.IsOn() || !(Player().*season.giftWaits)) return;
  SeasonWindowUIController::Open(season.questType, SeasonWindowType::RewardByUpdateInfo);
}

void VillageScript::CreateSeasonQuest(const Season& season) {
  Player().SetActiveNextQuest();
  Player().*season.wasIntroduced = true;
  const Quest quest = Catalogue().QuestsData.GetGuest(season.questId);
  _questsPanel->ShowQuest(quest);
  if (Player().IsDialogShowed(quest.DialogName)) ShowSeasonQuest(season);  // in an earlier year
}

// Another quest may have come first, and the season may have ended during the dialogue.
void VillageScript::ShowSeasonQuest(const Season& season) {
  if (!Contains(Player().CurrentQuests, std::string(season.questId))) return;
  SeasonWindowUIController::Open(season.questType, SeasonWindowType::QuestInfo);
}

// ---- Signing in

void VillageScript::InitSignInButton() {
  const bool isLinked =
      Player().LinkRewardWasGiven || TheAccount().SignedInWith() == Provider::Facebook;
  if (isLinked || Player().CurrentLevelNumber < kFirstSignInLevel) return;
  const Ref<Object> button =
      Scenes().Make("Prefabs/Village/screen/SignInButton", &_root->GetObject());
  button->SetName("SignInButton");
  button->MoveToBack();
  StartPulse(button->Child("ShakingGem"), 1.3f, 1.5f);
  _root->On("SignInButtonOnClick", [] { OpenWindow(FORM_ID::CONNECTFACEBOOK_WINDOW); });
  _events.On(EventManager::OnSignInButtonHideNeeded, [button] { button->SetActive(false); });
}
