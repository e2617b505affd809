/*
 * Turns a click into a message to a window further up. Several independent flags decide whether
 * the button reacts, and Refresh combines them, so a changed flag shows only after the next
 * Refresh. A click clears _active, and a timer sets it again.
 */
#include "ui/ui_button.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/ui_consts.h"
#include "engine/files/named_fields.h"
#include "engine/scene/object.h"

void UIButton::Fields(FieldVisitor& field) {
  FIELDS(ClickSound, CascadeLevel, _disableAfterClick);
}

void UIButton::Created() {
  _btn = Get<Button>();
  if (_btn) {
    _btn->OnClick([this] { OnClick(); });
    _usable = _btn->Interactable();
  }
  On("Disable", [this] { _locked = true, Refresh(); });
  On("Enable", [this] { _locked = false, Refresh(); });
  if (Object* label = GetObject().Find("Label")) _txt = label->Get<Label>();
  _off = GetObject().Child("Off");
}

void UIButton::Enabled() {
  // Disabled clears the listeners, so the end of an advert may have gone unheard meanwhile; the
  // flag starts anew.
  _behindAdvert = false;
  Refresh();
  _events.On(EventManager::OnSetPauseAmbientSoundsEvent, [this](const EventData& data) {
    if (!data.Has("AD")) return;
    _behindAdvert = data.Get<bool>("state");
    Refresh();
  });
}

std::string UIButton::GetLabel() const {
  return _txt ? _txt->Text() : std::string();
}
void UIButton::SetLabel(std::string_view text) {
  if (_txt) _txt->SetText(text);
}

void UIButton::SetUsable(bool usable) {
  _usable = usable;
  Refresh();
}

void UIButton::Refresh() {
  const bool isGreyedByTouch = !_active && UIConsts::ENABLED_INTERACTABLE;
  if (_btn) _btn->SetInteractable(_usable && !_locked && !isGreyedByTouch && !_behindAdvert);
  if (!_off) return;
  // The cover follows _usable alone: a lock, an advert or the pause after a click blocks touches
  // without it.
  _off->SetActive(!_usable);
  if (_txt) _txt->SetStateTint(_usable ? Color{} : Color{1, 1, 1, 0.6f});
}

bool UIButton::IsReady() const {
  return _active && _btn && _btn->Interactable();
}

void UIButton::OnClick() {
  if (!_active || _locked || !GameManager::Flow().IsClickAllowed(Name())) return;
  // A window that is sliding couldn't respond, as it can't hide now.
  const auto* around = GetObject().GetInParents<Overlay>();
  if (around && around->IsSliding()) return;

  if (ClickSound) MusicManager::PlaySound("button_click");
  _active = false;
  Refresh();
  GameClock().AfterUnscaled(
      UIConsts::ANTI_MULTI_CKLICK_TIMEOUT, [this] { EndAntiMultiClick(); }, this);

  Object* window = GetObject().Parent();
  // Level 1 is the direct parent, and level 3 climbs two more. If the parents run out first,
  // nothing is sent.
  for (int level = 1; level < CascadeLevel && window; ++level) window = window->Parent();
  if (window) SendMessageOnClick(*window);
}

void UIButton::EndAntiMultiClick() {
  _active = true;
  // Either flag makes the button work once: it stays greyed out after the pause until its window
  // calls Enable.
  if (!AllowInteractableAfterAntiClick || _disableAfterClick) _usable = false;
  Refresh();
}

void UIButton::SendMessageOnClick(Object& window) {
  window.Send(Name() + "OnClick", &GetObject(), Object::Receiver::Wanted);
}
