#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/ui/controls.h"

// Tells a window that its button was touched: the button "ButtonYes" sends "ButtonYesOnClick". A
// second touch that follows at once is ignored.
class UIButton : public Component {
 public:
  void Created() override;
  void Enabled() override;
  void Disabled() override { _events.Clear(); }
  void Fields(FieldVisitor& field) override;

  std::string GetLabel() const;  // "" for a button without text
  void SetLabel(std::string_view text);

  // Greyed, or not. One that was just touched only rests for its moment.
  void Enable() { SetUsable(true); }
  void Disable() { SetUsable(false); }
  bool IsReady() const;  // answers a touch now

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
  Ref<Object> _off;            // what lies over it while it can't be used; small buttons have none
  bool _active = true;         // false for a moment after a touch
  bool _usable = true;         // as its window wants it
  bool _locked = false;        // by the message "Disable", until "Enable"
  bool _behindAdvert = false;  // a full-screen one
  bool _disableAfterClick = false;
  EventListener _events;
};
