#include "services/account/connect_facebook_window_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/label.h"
#include "services/account/vostrel_play_fab.h"
#include "services/vostrel_analytics_wrapper.h"
#include "ui/pieces/fly_picture.h"
#include "ui/ui_button.h"

namespace {

struct Offer {
  Provider provider;
  const char *button, *name;
};
constexpr Offer kOffers[] = {{Provider::Google, "ConnectGoogle", "ConnectGoogle"},
                             {Provider::Facebook, "PlayFacebook", "ConnectFacebook"}};

// What an account promises, unless it is a made-up one that never leaves the device.
std::string Promise(std::string_view text) {
  return Localer::GetText(Online().keepsAccountsHere ? "Connect.Practice" : text);
}

std::string HowTheAccountStands(const CloudSave& account) {
  using enum CloudSave::Standing;
  const std::optional<SaveFigures>& held = account.Held();
  const auto lastTime = [&held] {
    const bool isKnown = held && held->savedAt > 0;
    return isKnown ? "\n" + Localer::GetText("OutOfSync.LastSave") + " " +
                         OutOfSyncWindowController::TimeDiff(held->savedAt)
                   : "";
  };
  switch (account.Now()) {
    case Saved:
      return Promise("Connect.SignedIn") + lastTime();
    case OtherProgress:
      return Localer::GetText("Connect.OtherProgress", held->name, held->level);
    case Damaged:
      return Localer::GetText("Connect.Damaged");
    case GameIsTooOld:
      return Localer::GetText("OutOfSync.Update");
    case NotTried:  // signing in happens in the village
      return Promise("Connect.Why");
    case NotReached:
      break;
  }
  return Localer::GetText("Connect.NotReached") + lastTime();
}

}  // namespace

void ConnectFacebookWindowUIController::Created() {
  BaseUIController::Created();
  for (const Offer& offer : kOffers) {
    On(std::string(offer.button) + "OnClick", [this, offer] { ProviderOnClick(offer.provider); });
  }
  On("PlayGuestOnClick", [this] { PlayGuestOnClick(); });
  OnBack([this] { PlayGuestOnClick(); });
  Part<Label>("LoginBonusAmount")->SetText(std::to_string(GEMS_REWARD));
  _events.On(EventManager::OnFacebookLoginClosed, [this](const EventData& data) {
    Part("ErrorText")->SetActive(data.Get<std::string>("Result") == "Fail");
  });
}

bool ConnectFacebookWindowUIController::OpenForm(const EventData& request) {
  SetBusy(false);
  Refresh();
  return BaseUIController::OpenForm(request);
}

// The account may become reachable, or a sign-out finish, while the window is open.
void ConnectFacebookWindowUIController::Step(float) {
  if (!Part("LoadingCircle")->IsActive()) Refresh();
}

// A player who is signed in sees only that provider. The panel fits itself to what is shown.
void ConnectFacebookWindowUIController::Refresh() {
  const Provider current = TheAccount().SignedInWith();
  const bool isGuest = current == Provider::None;
  for (const Offer& offer : kOffers) {
    const Ref<UIButton> button = Part<UIButton>(offer.button);
    button->SetActive(isGuest || current == offer.provider);
    button->SetLabel(Localer::GetText(isGuest ? "ConnectText" : "SignOutOfText") + " " +
                     Localer::GetText(offer.name));
  }
  const bool hasGift = isGuest && !Player().LinkRewardWasGiven;
  Part("RewardGroup")->SetActive(hasGift);
  Part<Label>("Why")->SetText(isGuest ? Promise("Connect.Why")
                                      : HowTheAccountStands(VostrelPlayFab::Instance().Cloud()));
  Part<UIButton>("PlayGuest")
      ->SetLabel(Localer::GetText(hasGift ? "ConnectAsGuest" : "MiniGamesClose"));
}

void ConnectFacebookWindowUIController::SetBusy(bool busy) {
  for (const Offer& offer : kOffers) {
    const Ref<UIButton> button = Part<UIButton>(offer.button);
    busy ? button->Disable() : button->Enable();
  }
  Part("LoadingCircle")->SetActive(busy);
  Part("ErrorText")->SetActive(false);
}

void ConnectFacebookWindowUIController::ProviderOnClick(Provider provider) {
  if (Online().NeedsNetworkForAccounts() && !TheDevice().isOnline()) {
    return OpenWindow(
        FORM_ID::CONFIRM_WINDOW,
        {{"type", "information_dialog"}, {"parameter", Localer::GetText("FB_NoConnection")}});
  }
  SetBusy(true);
  const Window window = this;
  if (TheAccount().SignedInWith() == provider) return SignOut(window);
  VostrelPlayFab::Instance().SignIn(provider, [window, provider](SignInEnd end) {
    if (end == SignInEnd::SignedIn) return OnSignedIn(window, provider);
    if (window) window->SetBusy(false);
    if (end == SignInEnd::Failed) EventManager::OnFacebookLoginClosed.Call({{"Result", "Fail"}});
  });
}

void ConnectFacebookWindowUIController::OnSignedIn(const Window& window, Provider provider) {
  VostrelAnalyticsWrapper::SimpleProgression(provider == Provider::Google ? "login_GP"
                                                                          : "login_FB");
  if (window) window->Hide();
  if (std::exchange(Player().LinkRewardWasGiven, true)) return;
  Player().AddGems(GEMS_REWARD);
  const UIConsts::SCENE_ID scene = GameManager::Flow().GetCurrentScene();
  const bool isVillage = scene == UIConsts::SCENE_ID::VILLAGE;
  if (isVillage) EventManager::OnSignInButtonHideNeeded.Call();
  if (window && (isVillage || scene == UIConsts::SCENE_ID::VAZUR3)) {
    FlyPicture(*window->Part("RewardGemIcon"), FindDock("GemsPanel/GemIcon"));
  }
}

// Uploads the latest progress before signing out.
void ConnectFacebookWindowUIController::SignOut(const Window& window) {
  Settings().Save(SaveTo::Account, {}, [window, player = Player().Name] {
    VostrelPlayFab::Instance().SignOut(player);
    Settings().OnLogoutSaveUpdate();
    if (window) window->SetBusy(false);
  });
}

void ConnectFacebookWindowUIController::PlayGuestOnClick() {
  VostrelAnalyticsWrapper::SimpleProgression("login_guest");
  Hide();
}
