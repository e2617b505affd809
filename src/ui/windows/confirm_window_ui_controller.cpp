#include "ui/windows/confirm_window_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "engine/files/resources.h"
#include "engine/ui/image.h"

namespace {

void Paint(UIButton& button, bool isRed) {
  constexpr Color kRedEdge{0.43f, 0.05f, 0.13f}, kGreenEdge{0.07f, 0.29f, 0.13f};
  Object& object = button.GetObject();
  if (auto* image = object.Get<Image>()) {
    image->SetSprite(Resources().GetSprite(isRed ? "art/ui/buttons/red" : "art/ui/buttons/green"));
  }
  if (auto* label = object.GetInChildren<Label>())
    label->SetOutline(isRed ? kRedEdge : kGreenEdge, 5);
}

}  // namespace

void ConfirmWindowUIController::Created() {
  BaseUIController::Created();
  On("ButtonYesOnClick", [this] { Answer(&ConfirmType::yes); });
  On("ButtonNoOnClick", [this] { Answer(&ConfirmType::no); });
  On("ButtonByeOnClick", [this] { ButtonByeOnClick(); });
  _buttonYes = Part<UIButton>("ButtonYes");
  _buttonNo = Part<UIButton>("ButtonNo");
  _buttonBye = Part<UIButton>("ButtonBye");
  _caption = Part<Label>("ConfirmWindowFon/CaptionText");
  _freezerIcon = Part("FreezerIcon");
  _buttonYesPos = _buttonYes->GetObject().Position();
  _buttonNoPos = _buttonNo->GetObject().Position();
  OnBack([this] { AnswerBack(); });
}

bool ConfirmWindowUIController::OpenForm(const EventData& request) {
  TryRescale();
  _atype = request.Get<std::string>("type");
  _request = {.parameter = request.Get<std::string>("parameter"),
              .initiator = request.Get<Ref<Object>>("callback"),
              .callbackYes = request.Get<std::function<void()>>("callbackYes"),
              .callbackNo = request.Get<std::function<void()>>("callbackNo")};
  ReInit();
  return true;
}

void ConfirmWindowUIController::Show() {
  BaseUIController::Show();
  // Outside levels the options are above the effects, and questions above the options.
  const UIConsts::SCENE_ID scene = GameManager::Flow().GetCurrentScene();
  const bool isLevel =
      scene == UIConsts::SCENE_ID::VAZUR3 || scene == UIConsts::SCENE_ID::VAZUR3_CHALLANGE;
  if (!isLevel || IsFirstRune()) SetFormOrderOverUIEffects(true, 2);  // coins pass behind the rune
}

void ConfirmWindowUIController::ReInit() {
  const ConfirmType& type = ConfirmTypeOf(_atype);
  const ConfirmLook look = ConfirmLookOf(_atype);
  ShowButtons(type.buttons);
  Paint(*_buttonYes, look.isLeaving);
  Paint(*_buttonNo, !look.isLeaving);
  Part<Image>("Sign")->SetSprite(Resources().GetSprite("art/ui/icons/" + std::string(look.icon)));
  _caption->SetText(Caption());
  if (!type.byeLabel.empty()) _buttonBye->SetLabel(Localer::GetText(type.byeLabel));
  _freezerIcon->SetActive(_atype == "freeze_powerup_claim");
  Part("FirstRune")->SetActive(IsFirstRune());
  Part("Medal")->SetActive(!IsFirstRune());
}

std::string ConfirmWindowUIController::Caption() const {
  const ConfirmType& type = ConfirmTypeOf(_atype);
  if (type.caption.empty()) return _request.parameter;
  if (_atype == "confirm_exitreminder") {
    return Localer::GetText(fmt::format("{}{}", type.caption, GameRandom().Range(1, 6)));
  }
  if (_atype == "freeze_powerup_use") {
    return Localer::GetText(type.caption, Catalogue().FreezePowerupTime);
  }
  return Localer::GetText(type.caption, _request.parameter);
}

void ConfirmWindowUIController::ShowButtons(ConfirmType::Buttons buttons) {
  using Buttons = ConfirmType::Buttons;
  const Vec2 middle = (_buttonYesPos + _buttonNoPos) / 2;
  _buttonYes->SetActive(buttons != Buttons::Bye);
  _buttonNo->SetActive(buttons == Buttons::YesNo);
  _buttonBye->SetActive(buttons == Buttons::Bye);
  // A message is not answered with "yes": its button has a tick.
  Part("ButtonYes/Label")->SetActive(buttons == Buttons::YesNo);
  Part("ButtonYes/Read")->SetActive(buttons == Buttons::Yes);
  _buttonYes->GetObject().SetPosition(buttons == Buttons::Yes ? middle : _buttonYesPos);
  _buttonBye->GetObject().SetPosition(middle);
}

void ConfirmWindowUIController::ShowShadow() {
  MusicManager::PlayTrack("Track_9", 2);
  if (Player().MusicVolume > MapConsts::INTRO_MUSIC_VOLUME) {
    MusicManager::SetMusicVolume(MapConsts::INTRO_MUSIC_VOLUME, 1);
  }
  Object* shadow = Scenes().Make("Prefabs/UI/outro/OutroShadow", GetObject().Parent());
  shadow->SetName("outro_shadow");
  FadeGroupTo(shadow, 1, 0.5f);
}

// ---- Answers

void ConfirmWindowUIController::Answer(ConfirmType::Answer ConfirmType::*which) {
  const ConfirmType::Answer answer = ConfirmTypeOf(_atype).*which;
  const ConfirmRequest request = _request;  // the answer may ask the next question
  Hide();
  answer(request);
}

void ConfirmWindowUIController::ButtonByeOnClick() {
  if (_atype == "confirm_exitreminder") {
    GameManager::Flow().ExitGame();
    return;
  }
  Hide();
  FlyFreezerToItsButton();
}

void ConfirmWindowUIController::AnswerBack() {
  if (_buttonNo->GetObject().IsActive()) {
    Answer(&ConfirmType::no);
  } else {
    GameManager::Instance()->MinimizeApp(true);
  }
}

void ConfirmWindowUIController::FlyFreezerToItsButton() {
  Object* icon = Scenes().Copy(*_freezerIcon, GetObject().Parent());
  icon->SetWorldPosition(_freezerIcon->WorldPosition());
  _freezerIcon->SetActive(false);
  const Object* button = Scenes().Find("FreezePowerUpObject");
  const Vec2 target = button ? button->WorldPosition() : icon->WorldPosition();
  MoveWorldTo(icon, target, UIConsts::EFFECTS_FLY_OBSTACLE_TWEEN_TIME).Then([icon = Ref(icon)] {
    Scenes().Destroy(icon.Get());
    EventManager::OnFreezePowerupCountUpdateNeeded.Call();
  });
}
