/*
 * Runs one survey offer from opening to payout. OpenForm derives the kind of offer from the scene
 * and the board, and that kind then selects the text, the agreement flag and the refusal counter
 * for the later steps. Yes asks the ads manager for a survey, whose answer comes back through
 * OnSurveyAnswered; that pays at once and shows the claim pop-up. No counts a refusal and then
 * leads on to another window or event, depending on the kind.
 */
#include "shop/offers/rewarded_surveys_ui_controller.h"

#include <utility>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "services/vostrel_ads_manager.h"
#include "services/vostrel_analytics_wrapper.h"
#include "shop/offers/endless_moves.h"
#include "ui/pieces/pulse.h"
#include "ui/ui_button.h"

using Kind = RewardedSurveysUIController::Kind;

namespace {

constexpr int GEMS_SURVEY_DEFAULT_VALUE = 100;
constexpr int kRefusalsToSwitchOff = 3, kWinsAfterRefusal = 3;
constexpr int kFirstLevelWithBonusOffer = 5;

struct Survey {
  std::string_view textEnding;
  // Pointers to members, so that a row of a constant table can select fields of whichever player
  // is current.
  bool UserData::*agreement;
  int UserData::*refusals;
};
// In the order of Kind
constexpr Survey kSurveys[] = {
    {"", &UserData::ScreenerAgreement, &UserData::SurwayNoCounter},
    {"Gems", &UserData::FirstGemSurveyShowed, &UserData::GemsSurveyNeglectCounter},
    {"GemsMoves", &UserData::OutOfMovesScreenerAgreement,
     &UserData::OutOfMovesSurveyNeglectCounter},
};

// The enum value is the row number, so a new kind needs its row at the same position.
const Survey& SurveyOf(Kind kind) {
  return kSurveys[static_cast<std::size_t>(kind)];
}

// Null outside the level scene, and also inside it when the player holds no board.
MatchBoardData* Level() {
  const bool isPlaying = GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VAZUR3;
  return isPlaying ? Player().MatchBoardData().get() : nullptr;
}

// OutOfMoves is returned only if Level() is not null, which is why OpenForm can dereference the
// level for that kind without a test.
Kind KindOfThisMoment() {
  if (GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VILLAGE) return Kind::Gems;
  return Level() && Level()->MoveCount == 0 ? Kind::OutOfMoves : Kind::Normal;
}

void OfferBonusInstead(const UserData& player) {
  if (!Level() || !player.ShowBonusOffers) return;
  DoubleResouceTimer& bonus = Level()->doubleResouceTimerData;
  if (bonus.timeFreezed || bonus.isPowerUpRefillTimer) return;
  if (player.CurrentLevelNumber < kFirstLevelWithBonusOffer) return;
  OpenWindow(UIConsts::FORM_ID::POWER_UP_REFILL_WINDOW);
  bonus.WindowShowed = true;
}

}  // namespace

void RewardedSurveysUIController::Created() {
  ShopWindow::Created();
  _claimPopUp = Part("ClaimRewardWindow");
  OnButton("ButtonScreenerYes", [this] { ButtonScreenerYesOnClick(); });
  OnButton("ButtonScreenerNo", [this] { ButtonScreenerNoOnClick(); });
  OnButton("ButtonClaim", [this] { ButtonClaimOnClick(); });
  // Back follows the panel that is showing. Once the reward is up it claims, and so doesn't count
  // as a refusal.
  OnBack([this] { _claimPopUp->IsActive() ? ButtonClaimOnClick() : ButtonScreenerNoOnClick(); });
  Part<Toggle>("ToogleShow")->OnChange([this](bool isTicked) {
    // A tick means no more offers, so the stored flag is its inverse.
    Player().ShowBonusOffers = !isTicked;
    if (isTicked && _kind == Kind::Gems) EventManager::OnGemsSurveyButtonHideNeeded.Call();
  });
}

// Returns a reference, so that the No button can raise the player's own counter through it.
int& RewardedSurveysUIController::Refusals() const {
  return Player().*SurveyOf(_kind).refusals;
}

// Depends on the refusals so far: 1 gives screener02, 2 gives screener03, and both 0 and 3 or more
// give the first name.
std::string RewardedSurveysUIController::FunnelStep() const {
  if (Refusals() == 1) return "survey_020_screener02";
  return Refusals() == 2 ? "survey_030_screener03" : "survey_010_screener";
}

bool RewardedSurveysUIController::OpenForm(const EventData& request) {
  UserData& player = Player();
  _kind = KindOfThisMoment();
  // Has to be read before the flags below are set. For Gems the agreement flag is
  // FirstGemSurveyShowed itself, so a later read would be true even on the first opening and would
  // choose the second text.
  _hadAgreed = player.*SurveyOf(_kind).agreement;
  _tryIndex = 0;
  if (_kind == Kind::Gems) player.FirstGemSurveyShowed = true;
  if (_kind == Kind::OutOfMoves) {
    player.FirstOutOfMovesSurveyShowed = Level()->OutOfMovesSurveyShowed = true;
  }

  const Ref<UIButton> yes = Part<UIButton>("ButtonScreenerYes");
  VostrelAdsManager::Instance()->IsAdSurveyReady() ? yes->Enable() : yes->Disable();
  // Reset silently, because the toggle's handler would take the cleared tick as a wish to see
  // bonus offers and set ShowBonusOffers again.
  Part<Toggle>("ToogleShow")->SetOn(false, Notify::No);
  Part("NoMoreOffers")->SetActive(Refusals() > 1);
  Part("SurveyWindow")->SetActive(true);
  _claimPopUp->SetActive(false);
  SetText("ScreenerText", Localer::GetText(fmt::format("SurveyOffer{}{}", _hadAgreed ? 2 : 1,
                                                       SurveyOf(_kind).textEnding)));
  VostrelAnalyticsWrapper::SimpleProgression(_hadAgreed ? "survey_040_normal" : FunnelStep());
  return ShopWindow::OpenForm(request);
}

void RewardedSurveysUIController::Hide() {
  if (IsSliding()) return;
  ShopWindow::Hide();
  _popUpEntry.Release();
}

void RewardedSurveysUIController::ButtonScreenerNoOnClick() {
  UserData& player = Player();
  if (_hadAgreed) VostrelAnalyticsWrapper::SimpleProgression("survey_042_normal_no");
  // The increment stands first in the condition, so it happens for Normal too, though that kind
  // never switches the offers off. For the others, a player with 2 earlier refusals reaches 3 here
  // and does.
  const bool isFedUp = ++Refusals() >= kRefusalsToSwitchOff && _kind != Kind::Normal;
  if (isFedUp) player.ShowBonusOffers = false;
  Hide();
  switch (_kind) {
    case Kind::Gems:
      if (isFedUp) EventManager::OnGemsSurveyButtonHideNeeded.Call();
      return;
    case Kind::OutOfMoves:
      return OpenWindow(FORM_ID::OUT_OF_TIME_WINDOW);
    case Kind::Normal:
      if (!player.ScreenerAgreement) player.NextSurvwayPopup = -kWinsAfterRefusal;
      return OfferBonusInstead(player);
  }
}

void RewardedSurveysUIController::ButtonScreenerYesOnClick() {
  VostrelAnalyticsWrapper::SimpleProgression(_hadAgreed ? "survey_041_normal_yes"
                                                        : FunnelStep() + "_yes");
  // _hadAgreed keeps its value from the opening, so a second try in the same window is still
  // reported as a step of the first-time funnel.
  Player().*SurveyOf(_kind).agreement = true;
  const auto answer = [window = Ref(this)](int amount) {
    if (window) window->OnSurveyAnswered(amount);
  };
  VostrelAdsManager::Instance()->ShowAdSurvey(answer, _tryIndex++);
}

void RewardedSurveysUIController::OnSurveyAnswered(int amount) {
  if (amount <= 0) return LogInfo("Integer result is not proper!:{}", amount);
  if (_claimPopUp->IsActive()) return;  // it is paid already
  if (_kind == Kind::Normal) Player().FirstDaySurveyTime = LocalTicks();
  LogInfo("EnhanceShowShowAdSurveyPopUp:{}", amount);
  // Small gem payouts are raised by 100: an answer of 40 pays 140, while 100 or more is paid as it
  // is.
  if (_kind == Kind::Gems && amount < GEMS_SURVEY_DEFAULT_VALUE)
    amount += GEMS_SURVEY_DEFAULT_VALUE;
  if (_kind == Kind::OutOfMoves) {
    Level()->InfiniteMoves = true;
    GoOnWithEndlessMoves(*Level());
  }
  if (_kind != Kind::Normal) {
    Player().AddGems(amount, false);
  } else if (Level()) {
    Level()->MovesLimit += amount;
  }
  VostrelAnalyticsWrapper::SimpleProgression("survey_200_return");
  ShowRewardPopUp(amount);
  EventManager::OnGemsSurveyButtonHideNeeded.Call();
}

void RewardedSurveysUIController::ShowRewardPopUp(int amount) {
  SetText("ClaimRewardWindowText",
          Localer::GetText(fmt::format("SurveyReward{}", SurveyOf(_kind).textEnding), amount));
  Part("SurveyWindow")->SetActive(false);
  _claimPopUp->SetActive(true);
  _popUpEntry.Take(_claimPopUp->Name());
  // Set for the length of the tween, so that Hide does nothing until the pop-up has come to rest.
  SetSliding(true);
  MusicManager::PlaySound("menu_slide_in");
  _claimPopUp->Rect()->SetAnchoredPosition(PlaceOutside(*_claimPopUp));
  MoveAnchoredTo(_claimPopUp.Get(), UIConsts::STOP_POSITION, UIConsts::SHOW_TWEEN_TIME)
      .Curve(UIConsts::SHOW_EASE)
      .Then([this] { SetSliding(false); });
  StartPulse(Part("ButtonClaim").Get(), 1.15f);
}

void RewardedSurveysUIController::ButtonClaimOnClick() {
  // The reward was granted in OnSurveyAnswered, so claiming only tells the listeners for gems and
  // moves and closes the window.
  EventManager::OnGemsCountChangedEvent.Call();
  EventManager::OnChangeMovesEvent.Call();
  StopPulse(Part("ButtonClaim").Get());
  Hide();
}
