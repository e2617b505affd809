#include "story/tips/tutor_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "engine/files/resources.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/components/tutor.h"

void TutorUIController::Created() {
  BaseUIController::Created();
  _tutor = Part<Tutor>("Tutor");
  _greenButton = Part("ButtonOk");
  On("ButtonOkOnClick", [this] { ButtonOkOnClick(); });
  OnBack([this] { ButtonOkOnClick(); });
  // Requests don't reach a window that is still sliding in, so they are repeated afterwards.
  _events.On(EventManager::OnOpenFormNeededEvent, [this](const EventData& request) {
    if (request.Get("form", FORM_ID::NONE) != FormID || !IsSliding()) return;
    if (request.Has("hide") || request.Get<bool>("toqueue")) {
      After(UIConsts::SHOW_DELAY_TIME + UIConsts::SHOW_TWEEN_TIME, [this, request] {
        if (IsActive()) OpenForm(request);
      });
    }
  });
}

bool TutorUIController::OpenForm(const EventData& request) {
  TryRescale();
  const auto id = request.Get<std::string>("id");
  if (request.Has("hide")) {
    if (id.empty() || id == _id) ButtonOkOnClick();
    return false;
  }
  if (request.Get<bool>("exclusive") && (!_queue.empty() || IsActive())) return false;
  if (request.Get<bool>("toqueue")) {
    if (!id.empty()) AddOnce(_queue, id);
    return false;
  }
  if (id.empty()) return ShowNext(true);
  ShowTutorial(id, true);
  return true;
}

void TutorUIController::ShowTutorial(const std::string& id, bool force) {
  _id = id;
  Player().SetTutorialUnread(id);
  _tutor->ShowData(id, force);
  // These close when the player does what they say.
  _greenButton->SetActive(id != "8" && id != "9" && id != "35");
}

bool TutorUIController::ShowNext(bool force) {
  if (_queue.empty()) return false;
  ShowTutorial(_queue.front(), force);
  _queue.erase(_queue.begin());
  return true;
}

void TutorUIController::ButtonOkOnClick() {
  Player().SetTutorialShowed(_id);
  if (!ShowNext(false)) Hide();
}

void TutorTextChanger::Started() {
  constexpr std::string_view kGap = "{ct}";
  const std::string tap = Localer::GetText("tap");
  std::string text = Localer::GetText(_textId);
  for (auto at = text.find(kGap); at != std::string::npos; at = text.find(kGap, at + tap.size())) {
    text.replace(at, kGap.size(), tap);
  }
  Get<Label>()->SetText(text);
}

void Map_tutor_2::Fields(FieldVisitor& field) {
  field("imgForMainMenu", _imgForMainMenu);
}

void Map_tutor_2::Started() {
  if (GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VAZUR3) return;
  Get<Image>()->SetSprite(_imgForMainMenu);
}
