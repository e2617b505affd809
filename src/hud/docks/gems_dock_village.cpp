// The offers that hang below the gems in the village.

#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/bundles_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/basics/random.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "hud/docks/gems_dock.h"
#include "hud/docks/sale_button.h"
#include "hud/finds_display.h"
#include "services/vostrel_ads_manager.h"
#include "shop/rewards/reward.h"
#include "shop/sales/sales.h"
#include "story/tips/tips.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/counting_label.h"
#include "ui/pieces/fly_picture.h"

using FORM_ID = UIConsts::FORM_ID;
using Tips = TutorialConsts;

namespace {

constexpr std::string_view kColumn[] = {"SlotMachineButton",       "WatchAdButton",
                                        "RewardedSurveyButton",    "MinigameButton",
                                        "VezuvederMinigameButton", "RovivAraziMinigameButton",
                                        "FlashSaleButton"};
constexpr float kColumnX = -92, kColumnTop = -236, kColumnStep = 144;

void TellVillage(std::string_view message) {
  if (Object* village = Scenes().FindByTag("VillageScript")) village->Send(message);
}

void ShowSlotMachineIntroduceWindow() {
  TellVillage("ShowSlotMachineIntroductionWindow");
}

bool IsSurveyDue(const UserData& player) {
  const GameData& catalogue = Catalogue();
  if (!AreGemSurveysOffered(player)) return false;
  return GameRandom().Range(0, 100) < (player.FirstGemSurveyShowed
                                           ? catalogue.SurveyGemsRewardFrequency2nd
                                           : catalogue.SurveyGemsRewardFrequency1st);
}

void PreloadDifferenceIfNeeded(UserData& player) {
  if (player.CurrentVillageMinigame < EMinigameType::Pipes) {
    player.CurrentVillageMinigame = EMinigameType::Difference;
  }
  BundlesManager::GetBundle("differenceminigame");
}

}  // namespace

bool AreGemSurveysOffered(const UserData& player) {
  const int level = player.CurrentLevelNumber, first = Catalogue().SurveyGemsRewardStartLvl;
  return player.ShowBonusOffers && first != 0 && level > first && level != 2 && level != 3;
}

void GemsDock::CreateOffers() {
  _watchAdBtn = Find("WatchAdButton");
  _surveyBtn = Find("RewardedSurveyButton");
  _minigameButton = Find("MinigameButton");
  _vezuvederButton = Find("VezuvederMinigameButton");
  _flashSale = Find<SaleButton>("FlashSaleButton");
  On("WatchAdButtonOnClick", [this] { WatchAdButtonOnClick(); });
  On("RewardedSurveyButtonOnClick", [this] { RewardedSurveyButtonOnClick(); });
  On("SlotMachineButtonOnClick", [this] { SlotMachineButtonOnClick(); });
  On("FlashSaleButtonOnClick", [this] { _flashSale->Open(); });
  _events.On(EventManager::OnShowFlashSale, [this](const EventData& data) {
    ReInit();
    _count->Set(Player().Gem);
    if (data.Has("open")) After(1, [this] { _flashSale->Open(); });
  });
  _events.On(EventManager::OnNeedGemsSurveyTutorEvent, [this] { ShowSurveyTip(); });
  _events.On(EventManager::OnGemsSurveyButtonHideNeeded, [this] {
    _surveyBtn->SetActive(false);
    Player().GemsSurveyNeglectCounter = 0;
  });
  _events.On(EventManager::OnMinigameCompleted, [this] { _minigameButton->SetActive(false); });
}

void GemsDock::StartOffers() {
  _isActiveGemsSurvey = IsSurveyDue(Player());
  _surveyBtn->SetActive(_isActiveGemsSurvey);
  slotMachineButton->SetActive(false);
  if (Player().IsTutorialShowed(Tips::TUTORIAL_SLOTMACHINE_UNLOCK)) ShowSlotMachineButton();
  ReInit();
  Run(KeepOffersArranged());
}

void GemsDock::ReInit() {
  using Tuning = QRemoteTuningVariables;
  UserData& player = Player();
  if (FlashSaleTicksLeft() <= 0) player.FlashSaleEndTime = 0;
  if (!HasOffers()) return;
  const int level = player.CurrentLevelNumber;
  const bool hasMinigames = level > Tuning::VillageMinigamesLevel;
  const bool offersMinigame = hasMinigames && !player.VillageMinigameCompleted;
  if (offersMinigame) PreloadDifferenceIfNeeded(player);
  _minigameButton->SetActive(offersMinigame && !_isActiveGemsSurvey);
  _watchAdBtn->SetActive(!hasMinigames && player.FreeGemsBonus && level > 7 &&
                         !_isActiveGemsSurvey && VostrelAdsManager::Instance()->IsRewardedReady());
  _vezuvederButton->SetActive(level > Tuning::VezuvederAppearingLevel);
  Find("RovivAraziMinigameButton")->SetActive(level > Tuning::RovivAraziAppearingLevel);
  _flashSale->ChooseSale();
  ArrangeOffers();
}

// Closes gaps in the column, whatever has shown or hidden a button.
Routine GemsDock::KeepOffersArranged() {
  for (;;) {
    co_await NextFrame();
    ArrangeOffers();
  }
}

void GemsDock::ArrangeOffers() {
  constexpr int kRows = 5;  // a sixth would cover the button that starts the level
  constexpr float kColumnWidth = 176, kShelfEdge = 38;
  int index = 0;
  for (const std::string_view name : kColumn) {
    const Object* button = GetObject().Child(name);
    if (!button || !button->IsActive()) continue;
    RectLayout& rect = *button->Rect();
    const float x = kColumnX - kColumnWidth * static_cast<float>(index / kRows);
    const float y = kColumnTop - kColumnStep * static_cast<float>(index % kRows);
    const Vec2 place{button == slotMachineButton.Get() ? rect.AnchoredPosition().x : x,
                     y};  // it slides in
    if (place != rect.AnchoredPosition()) rect.SetAnchoredPosition(place);
    ++index;
  }
  Object& shelf = *GetObject().Child("Shelf");
  shelf.SetActive(index > 0);
  const Vec2 size{kColumnWidth * static_cast<float>((index + kRows - 1) / kRows),
                  kColumnStep * static_cast<float>(std::min(index, kRows)) + kShelfEdge};
  if (size != shelf.Rect()->Size()) shelf.Rect()->SetSize(size);
}

// ---- Free gems for an advert

void GemsDock::WatchAdButtonOnClick() {
  if (Player().CurrentLevelNumber == 8) Player().AddAnalyticsEvent("zz_007_035_rv_freegems");
  const auto onEnd = [dock = Ref(this)](bool granted) {
    if (!granted) return;
    Player().FreeGemsBonus = false;
    Award({{DailyRewardType::DRT_Gem, Consts::GEMS_FOR_ADD_REWARD}});
    if (dock) dock->ShowFreeGems();
  };
  const auto watch = [onEnd] {
    VostrelAdsManager::Instance()->ShowRewardedAd(onEnd, AdOrigin::FreeGems);
  };
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "watch_AD"},
                                       {"parameter", Localer::GetText("WatchAdForFiveGems")},
                                       {"callbackYes", watch},
                                       {"callbackNo", &ShowSlotMachineIntroduceWindow}});
  EventManager::OnTutorialCloseNeededEvent.Call(
      {{"id", Tips::TUTORIAL_44}, {"ignoreCallback", true}});
}

void GemsDock::ShowFreeGems() {
  _watchAdBtn->SetActive(false);
  MusicManager::PlaySound("use_boots_power-up");
  const Ref<Object> floating =
      ShowFloatingIcon(GetObject().Parent(), {}, "Gem", Consts::GEMS_FOR_ADD_REWARD);
  After(kFloatingTime, [this, floating] {
    FlyPicture(*floating->Find("_iconTreasure"), Find("GemIcon").Get(), {.arrived = TellCounters});
    Scenes().Destroy(floating.Get());
  });
  ShowSlotMachineIntroduceWindow();
}

// ---- The survey

void GemsDock::RewardedSurveyButtonOnClick() {
  if (!Player().IsTutorialShowed(Tips::TUTORIAL_88)) {
    CloseTip(Tips::TUTORIAL_88);
    MarkTipSeenForGood(Tips::TUTORIAL_88);
  }
  OpenWindow(FORM_ID::REWARDED_SURVEY_WINDOW);
}

void GemsDock::ShowSurveyTip() {
  UserData& player = Player();
  if (!player.Tutorials || !_surveyBtn->IsActive()) return;
  TipOptions options{.at = _surveyBtn.Get()};
  if (player.FirstGemSurveyShowed) {
    player.RemoveTutorialFromShowed(Tips::TUTORIAL_89);
  } else {
    options.onlyClickable = std::vector{_surveyBtn->Name()};
  }
  ShowTip(player.FirstGemSurveyShowed ? Tips::TUTORIAL_89 : Tips::TUTORIAL_88, options);
}

// ---- The slot machine

void GemsDock::ShowSlotMachineButton() {
  constexpr float kAside = 350;
  if (!HasOffers() || slotMachineButton->IsActive()) return;
  slotMachineButton->SetActive(true);
  slotMachineButton->Rect()->SetAnchoredPosition({kColumnX + kAside, kColumnTop});
  MoveAnchoredXTo(slotMachineButton.Get(), kColumnX, UIConsts::SHOW_TWEEN_TIME);
}

void GemsDock::SlotMachineButtonOnClick() {
  if (!Player().IsTutorialShowed(Tips::TUTORIAL_54)) {
    MarkTipSeenForGood(Tips::TUTORIAL_54);
    CloseTip(Tips::TUTORIAL_54);
    Player().AddAnalyticsEvent("zz_002_090_tap_slots");
  }
  OpenWindow(FORM_ID::SLOT_MACHINE);
  if (Player().IsTutorialShowed(Tips::TUTORIAL_58)) return;
  After(1, [] {
    Object* knob = FindDock("slot_machine/knobeUp");
    if (!knob || !GameManager::Flow().IsWindowOpened(FORM_ID::SLOT_MACHINE)) return;
    if (!knob->Get<Button>()->Interactable()) return;  // the tip locks the screen until a pull
    // "knobeDown" can't be clicked, but keeps the lever lit while it is pulled.
    ShowTip(Tips::TUTORIAL_58,
            {.at = knob,
             .onlyClickable = {{knob->Name(), "knobeDown", "LeverCaption", "ButtonClose"}}});
  });
}
