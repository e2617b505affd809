#include "ui/ui_button.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/ui_consts.h"
#include "engine/object.h"
#include "ui/base_ui_controller.h"

void UIButton::Fields(FieldVisitor& field) {
  field("ClickSound", ClickSound);
  field("CascadeLevel", CascadeLevel);
  field("DisableAfterClick", _disableAfterClick);
}

void UIButton::Created() {
  _btn = Get<Button>();
  if (_btn) _btn->OnClick([this] { OnClick(); });
  if (Object* label = GetObject().Find("Label")) _txt = label->Get<Label>();
}

void UIButton::Enabled() {
  // Nothing reacts below a full-screen advert.
  _events.On(EventManager::OnSetPauseAmbientSoundsEvent, [this](const EventData& data) {
    if (!data.Has("AD")) return;
    data.Get<bool>("state") ? Disable() : Enable();
  });
}

std::string UIButton::GetLabel() const {
  return _txt ? _txt->Text() : std::string();
}
void UIButton::SetLabel(std::string_view text) {
  if (_txt) _txt->SetText(text);
}

void UIButton::Enable() {
  if (_active && _btn) _btn->SetInteractable(true);
}
void UIButton::Disable() {
  if (_btn) _btn->SetInteractable(false);
}
bool UIButton::IsReady() const {
  return _active && _btn && _btn->Interactable();
}

void UIButton::OnClick() {
  if (!_active || !GameManager::Flow().IsClickAllowed(Name())) return;
  // A window that is on its way in or out could not answer: it can't hide now.
  const auto* around = GetObject().GetInParents<BaseUIController>();
  if (around && around->IsSliding()) return;

  if (ClickSound) MusicManager::PlaySound("button_click");
  _active = false;
  if (UIConsts::ENABLED_INTERACTABLE) Disable();
  After(UIConsts::ANTI_MULTI_CKLICK_TIMEOUT, [this] { EndAntiMultiClick(); });

  Object* window = GetObject().Parent();
  for (int level = 1; level < CascadeLevel && window; ++level) window = window->Parent();
  if (window) SendMessageOnClick(*window);
}

void UIButton::EndAntiMultiClick() {
  _active = true;
  if (UIConsts::ENABLED_INTERACTABLE && AllowInteractableAfterAntiClick && !_disableAfterClick) {
    Enable();
  }
}

void UIButton::SendMessageOnClick(Object& window) {
  window.Send(Name() + "OnClick", &GetObject(), Object::Receiver::Wanted);
}
