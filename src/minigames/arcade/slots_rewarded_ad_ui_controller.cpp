/*
 * Sells an extra spin or game for gems or a watched advert. ShowPopUp fills the window from the
 * row of kOffers that belongs to the caller, and Step then keeps the buttons up to date or hides
 * the offer. Both ways of paying end in Accept, which grants, saves and hides, and OnHided opens
 * the game if one was granted. The _isGranted flag, once set, shuts out further payments and
 * grants.
 */
#include "minigames/arcade/slots_rewarded_ad_ui_controller.h"

#include <utility>

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/machine/platform.h"
#include "engine/ui/image.h"
#include "minigames/arcade/arcade_game.h"
#include "minigames/arcade/slots/slot_rules.h"
#include "minigames/minigame_kinds.h"
#include "services/vostrel_ads_manager.h"
#include "ui/pieces/price.h"
#include "ui/ui_button.h"

namespace {

using CallingWindow = SlotsRewardedAdUIController::CallingWindow;
using Tuning = QRemoteTuningVariables;

struct Offer {
  EMinigameType game;  // `None`: a spin
  // A pointer, so that a tuned price is read when the offer is shown and not when this table is
  // built.
  const int* price;
  std::string_view title, text, picture;
  std::string_view fromScreen;  // as the shop knows it
};
// In the order of CallingWindow
constexpr Offer kOffers[] = {
    {EMinigameType::None, &SlotsRewardedAdUIController::SLOTS_GEMS_COST, "SM_ExtraSpin",
     "SM_ExtraSpinText", "art/arcade/slots/machine", "slotmachine"},
    {EMinigameType::Vezuveder, &Tuning::VezuvederExtraGamePrice, "GameRepeat", "GameRepeatText",
     "art/arcade/buildings/11", "vezuveder"},
    {EMinigameType::RovivArazi, &Tuning::RovivAraziExtraGamePrice, "GameRepeat", "GameRepeatText",
     "art/arcade/dish", "rovivarazi"},
};

const Offer& OfferOf(CallingWindow caller) {
  return kOffers[static_cast<std::size_t>(caller)];
}

bool IsFreeByNow(EMinigameType game) {
  // The slot machine keeps its waiting time with the player, while the other games are asked for
  // theirs.
  return (game == EMinigameType::None ? TicksToFreeSpin(Player())
                                      : ArcadeGameOf(game).TicksToWait()) <= 0;
}

}  // namespace

Ref<Object> SlotsRewardedAdUIController::Open(CallingWindow caller) {
  auto* offer = Make("SlotRewardedAd")->Get<SlotsRewardedAdUIController>();
  offer->ShowPopUp(caller);
  return &offer->GetObject();
}

void SlotsRewardedAdUIController::OfferExtraGame(EMinigameType game) {
  // Every game other than Vezuveder gets the RovivArazi offer, so a further game needs its own
  // case here as well as a row in kOffers.
  Open(game == EMinigameType::Vezuveder ? CallingWindow::Vezuveder : CallingWindow::RovivArazi);
}

void SlotsRewardedAdUIController::Created() {
  MinigamePopup::Created();
  GetObject().SetName("SlotRewardedAd");  // the shop finds an open offer by this name
  On("SpendGemsOnClick", [this] { SpendGemsOnClick(); });
  On("ButtonWatchAdOnClick", [this] { ButtonWatchAdOnClick(); });
  On("OfferVezuveder", [this] { ShowPopUp(CallingWindow::Vezuveder); });
  On("OfferRovivArazi", [this] { ShowPopUp(CallingWindow::RovivArazi); });
  OnBack([this] { Hide(); }, {"NoThanks"});
}

void SlotsRewardedAdUIController::ShowPopUp(CallingWindow caller) {
  const Offer& offer = OfferOf(caller);
  _callingWindow = caller;
  // Copied once, so the player is charged the price that was shown even if the tuned value changes
  // meanwhile.
  _gemsCost = *offer.price;
  Part<Label>("Title")->SetText(Localer::GetText(offer.title));
  Part<Label>("Text")->SetText(Localer::GetText(offer.text));
  Part<Image>("IconImage")->SetSprite(Resources().GetSprite(offer.picture));
  UpdateBuyButton();
  TryRescale();
  Show();
}

// The shop, the adverts and the time change what is offered.
void SlotsRewardedAdUIController::Step(float) {
  // Granting a spin makes it due at once, so without this check the next step would find it free
  // and call Hide again.
  if (_isGranted) return;
  IsFreeByNow(OfferOf(_callingWindow).game) ? Hide() : UpdateBuyButton();
}

void SlotsRewardedAdUIController::UpdateBuyButton() {
  ShowPrice(*Part<Label>("SpendGems"), _gemsCost, Player().Gem);
  const Ref<UIButton> advert = Part<UIButton>("ButtonWatchAd");
  VostrelAdsManager::Instance()->IsRewardedReady() ? advert->Enable() : advert->Disable();
}

void SlotsRewardedAdUIController::SpendGemsOnClick() {
  if (_isGranted) return;
  // At a price of 4, a player with 3 gems is sent to the shop and one with exactly 4 can buy. The
  // offer isn't hidden here, and Step picks up the new balance.
  if (Player().Gem < _gemsCost) {
    return OpenWindow(FORM_ID::SHOP, {{"fromScreen", OfferOf(_callingWindow).fromScreen}});
  }
  MusicManager::PlaySound("buy_item_from_shop");
  Player().RemoveGems(_gemsCost);
  Accept();
}

void SlotsRewardedAdUIController::ButtonWatchAdOnClick() {
  if (_isGranted) return;
  // The answer may come after the window has gone, so the callback holds a Ref and tests it before
  // use.
  const auto answer = [offer = Ref<SlotsRewardedAdUIController>(this)](bool granted) {
    if (granted && offer) offer->Accept();
  };
  // Passes the number of earlier requests from this window, which is 0 for the first.
  VostrelAdsManager::Instance()->ShowRewardedAd(answer, AdOrigin::ExtraGame, _tryIndex++);
}

void SlotsRewardedAdUIController::Accept() {
  // If gems were spent while an advert was pending, the advert's answer ends here and grants
  // nothing more.
  if (std::exchange(_isGranted, true)) return;
  if (const EMinigameType game = OfferOf(_callingWindow).game; game != EMinigameType::None) {
    ArcadeGameOf(game).GrantExtraGame();
  } else {
    Player().RewardedAdSpin = true;
    // A spin that is due now counts as free in NextSpinPayment, so it won't cost a token.
    Player().NextFreeSpinTimeTicks = LocalTicks();
  }
  Settings().Save();
  Hide();
}

void SlotsRewardedAdUIController::OnHided() {
  MinigamePopup::OnHided();
  // A spin opens nothing here, and neither does an offer that was declined or became free.
  const EMinigameType game = OfferOf(_callingWindow).game;
  if (_isGranted && game != EMinigameType::None) OpenMinigame(game, 0);
}
