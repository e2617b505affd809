#include "ui/windows/options_window_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "data/game_data.h"
#include "data/lives.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/machine/audio.h"
#include "ui/components/log_out_icon.h"
#include "ui/pieces/countdown_text.h"

using SCENE_ID = UIConsts::SCENE_ID;

void OptionsWindowUIController::Created() {
  BaseUIController::Created();
  ConnectSlider("ScrollBar_Music", &UserData::MusicVolume,
                [](float volume) { Settings().SetMusicVolume(volume); });
  ConnectSlider("ScrollBar_Sound", &UserData::SoundVolume,
                [](float volume) { Settings().SetSoundVolume(volume); });
  ConnectSlider("ScrollBar_Voice", &UserData::VoiceVolume,
                [](float volume) { Settings().SetVoiceVolume(volume); });
  LetVolumesBeHeard();
  ConnectCheckBox(
      "CheckBox_AutoDialogs", [](const UserData& player) { return player.AutoDialogs; },
      [](bool isOn) { Settings().SetAutoDialogs(isOn); });
  ConnectCheckBox(
      "CheckBox_DirectionArrow", [](const UserData& player) { return player.DirectionArrow; },
      [](bool isOn) { Settings().SetDirectionArrow(isOn); });
  ConnectCheckBox(
      "CheckBox_ModeSelector", [](const UserData& player) { return !player.AlwaysMode; },
      [](bool isOn) { Settings().SetMode(isOn); });
  ConnectCheckBox(
      "CheckBox_BonusOffers", [](const UserData& player) { return player.ShowBonusOffers; },
      [](bool isOn) {
        Settings().SetShowOffers(isOn);
        if (isOn) {
          Player().GemsSurveyNeglectCounter = Player().OutOfMovesSurveyNeglectCounter = 0;
        } else {
          EventManager::OnGemsSurveyButtonHideNeeded.Call();
        }
      });
  _checkboxShowBonusOffers = Part("CheckBox_BonusOffers");
  // Players who got this far find the way without the arrow.
  if (Player().CurrentLevelNumber > MatchConsts::ARROW_LEVELS) {
    Part("CheckBox_DirectionArrow")->SetActive(false);
  }
  Part<Label>("VersionInfoText")->SetText(Consts::VERSION);
  ConnectButtons();
}

void OptionsWindowUIController::ConnectSlider(std::string_view name, float UserData::*value,
                                              std::function<void(float)> change) {
  const Ref<Slider> slider = Part<Slider>(name);
  slider->OnChange(std::move(change));
  _refills.push_back([slider, value] { slider->SetValue(Player().*value); });
}

// Music is playing anyway. The other volumes need a sample.
void OptionsWindowUIController::LetVolumesBeHeard() {
  Part<Slider>("ScrollBar_Sound")->OnLetGo([] { MusicManager::PlaySound("button_click"); });
  const Ref<AudioSource> voice = GetObject().AddComponent<AudioSource>();
  Part<Slider>("ScrollBar_Voice")->OnLetGo([voice] {
    voice->SetClip(LoadStreamedSound("Dialogs/DIALOGS.IntroDialogue_0.ogg"));
    voice->SetVolume(Player().VoiceVolume);
    voice->Play();
  });
}

void OptionsWindowUIController::ConnectCheckBox(std::string_view name,
                                                std::function<bool(const UserData&)> value,
                                                std::function<void(bool)> change) {
  const Ref<Toggle> checkbox = Part<Toggle>(name);
  checkbox->OnChange(std::move(change));
  _refills.push_back([checkbox, value = std::move(value)] { checkbox->SetOn(value(Player())); });
}

void OptionsWindowUIController::ConnectButtons() {
  _buttonQuit = Part("ButtonQuit");
  _buttonCredits = Part("ButtonCredits");
  _buttonRestart = Part<UIButton>("ButtonRestart");
  _languageSelectButton = Part<UIButton>("ButtonLanguage");
  _buttonFBGoogle = Part<UIButton>("SignInButton");
  _promoInputField = Part<InputField>("PromoInputField");
  _promoRaycastBlocker = Part("PromoRaycastBlocker");
  _loadingImage = Part("LoadingImage");
  Part("ButtonProfiles")->SetActive(false);

  const auto ask = [this](const char* type) {
    return [this, type] { LeaveFor(FORM_ID::CONFIRM_WINDOW, {{"type", type}, {"parameter", ""}}); };
  };
  On("ButtonRestartOnClick", ask("confirm_restart"));
  On("ButtonQuitOnClick", ask("confirm_quit"));
  On("ButtonDeleteOnClick", [this] {
    LeaveFor(FORM_ID::CONFIRM_WINDOW,
             {{"type", "delete_account"}, {"parameter", TheAccount().PlayerInAccount()}});
  });
  On("ButtonHelpOnClick", [this] {
    LeaveFor(FORM_ID::HELP, {{"caller", "options"}, {"page", 0}});
  });
  On("SignInButtonOnClick", [this] { LeaveFor(FORM_ID::CONNECTFACEBOOK_WINDOW, {}); });
  On("ButtonLanguageOnClick", [] { OpenWindow(FORM_ID::LANGUAGE_SELECT_WINDOW); });
  On("ButtonCreditsOnClick", [this] {
    Hide();
    GameManager::Flow().TransitToScene(SCENE_ID::CREDITS_SCENE);
  });
  On("ButtonRedeemOnClick", [this] {
    if (!_promoRoutine.IsRunning()) _promoRoutine = Run(GetPromoRedeem());
  });
  _promoInputField->OnEnd([this](const std::string&) {
    if (GameInput().KeyPressed("Return")) GetObject().Send("ButtonRedeemOnClick");
  });
  OnBack([this] { Hide(); }, {"ButtonClose", "RaycastBlocker"});
}

void OptionsWindowUIController::LeaveFor(FORM_ID window, const EventData& request) {
  Hide();
  OpenWindow(window, request);
}

// ---- Showing

bool OptionsWindowUIController::OpenForm(const EventData& request) {
  _currentScene = request.Get<std::string>("scene");
  TryRescale();
  Refill();
  return true;
}

void OptionsWindowUIController::Refill() {
  const bool isLevel = _currentScene == "vazur3";
  const auto& board = Player().MatchBoardData();
  const bool isChallenge = board && board->LevelType == LevelType::Challenge;
  if (isLevel) _languageSelectButton->Disable();
  _buttonQuit->SetActive(isLevel);
  _buttonCredits->SetActive(!isLevel);
  _buttonRestart->GetObject().SetActive(isLevel && !isChallenge);
  for (const auto& refill : _refills) refill();
  ShowLookUp(false);  // the window may have been closed during a look-up

  constexpr int kNever = 9999;
  const GameData& catalogue = Catalogue();
  if (catalogue.SurveyRewardStartLvl == kNever && catalogue.SurveyGemsRewardStartLvl == kNever &&
      catalogue.SurveyOutOfMovesStartLvl == kNever) {
    _checkboxShowBonusOffers->SetActive(false);
  }
  ReInit();
}

// Without lives, the restart button shows the time until the next one.
void OptionsWindowUIController::Step(float) {
  const bool hasLife = Player().Lives > 0;
  hasLife ? _buttonRestart->Enable() : _buttonRestart->Disable();
  _buttonRestart->Find<Image>("Icon")->SetSprite(
      Resources().GetSprite(hasLife ? "art/ui/icons/restart" : "art/ui/icons/heart"));
  const std::string name = Localer::GetText("Restart");
  const std::string wait = CountdownText(TicksToNextLife(Player()), CountdownStyle::Minutes);
  _buttonRestart->SetLabel(hasLife ? name : Localer::GetText("NameAndValue", name, wait));
}

void OptionsWindowUIController::ReInit() {
  _languageSelectButton->SetLabel(
      Localer::GetText("NameAndValue", Localer::GetText("Language"),
                       Localer::GetText("lang." + Localer::GetSystemLanguage())));
  InitLogInOutText();
}

void OptionsWindowUIController::InitLogInOutText() {
  const Provider provider = TheAccount().SignedInWith();
  const bool isSignedIn = provider != Provider::None;
  Part("ButtonDelete")->SetActive(isSignedIn);
  _buttonFBGoogle->SetLabel(Localer::GetText(isSignedIn ? "SignOutText" : "SignInText"));
  if (auto* icon = _buttonFBGoogle->GetObject().GetInChildren<LogOutIconScript>()) {
    icon->ChangeIcon(provider);
  }
}

void OptionsWindowUIController::Show() {
  if (_currentScene != "vazur3") SetFormOrderOverUIEffects(true, 1);
  BaseUIController::Show();
}
