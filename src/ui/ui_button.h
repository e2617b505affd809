#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/ui/controls.h"

// Notifies a window that its button was clicked: the button "ButtonYes" sends
// "ButtonYesOnClick". A second click right afterwards is ignored.
class UIButton : public Component {
 public:
  void Created() override;
  void Enabled() override;
  void Disabled() override { _events.Clear(); }
  void Fields(FieldVisitor& field) override;

  std::string GetLabel() const;  // "" for a button without text
  void SetLabel(std::string_view text);

  // `Disable` greys the button out. The short pause after a click doesn't.
  void Enable() { SetUsable(true); }
  void Disable() { SetUsable(false); }
  bool IsReady() const;  // would respond to a touch now

  void OnClick();  // as if the player had touched it

  bool ClickSound = true;
  int CascadeLevel = 1;  // how many parents up the window is
  bool AllowInteractableAfterAntiClick = true;

 protected:
  virtual void SendMessageOnClick(Object& window);

 private:
  void EndAntiMultiClick();
  void SetUsable(bool usable);
  void Refresh();

  Ref<Button> _btn;
  Ref<Label> _txt;
  Ref<Object> _off;            // covers it while it can't be used; small buttons have none
  bool _active = true;         // false for a moment after a touch
  bool _usable = true;         // set by its window
  bool _locked = false;        // by the message "Disable", until "Enable"
  bool _behindAdvert = false;  // a full-screen one
  bool _disableAfterClick = false;
  EventListener _events;
};
