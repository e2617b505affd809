#pragma once

#include <string>

#include "app/events/event.h"
#include "ui/components/popup_trigger.h"

class Label;
class LivesPopup;

// The player's lives and the time until the next one. Nothing else gives lives back over time.
class HeartDock : public Component {
 public:
  void Created() override;
  void Started() override;
  void Step(float) override;
  void Fields(FieldVisitor& field) override;

 private:
  void OnLivesCountChanged(const EventData& data);

  Ref<Label> _countText, _descriptionText;
  Ref<Object> _plusButton;
  Ref<LivesPopup> _popupFeather, _popupAskLives;
  EventListener _events;
};

// Shows another text while lives are missing.
class PopupTriggerHeartDock : public PopupTrigger {
 public:
  void Fields(FieldVisitor& field) override;
  void PointerEnter(const PointerEvent&) override { ShowPopup(); }

 protected:
  void ShowPopup() override;

 private:
  std::string _textIdVertical;
};
