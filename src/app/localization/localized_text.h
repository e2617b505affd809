#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

// Shows the text of a key on its object's label, and updates it when the language changes.
class LocalizedText : public Component {
 public:
  void Enabled() override;
  void Disabled() override { _events.Clear(); }
  void Fields(FieldVisitor& field) override { field("TextID", _textId); }

  const std::string& TextID() const { return _textId; }
  void SetTextID(std::string_view key);

 private:
  void RefreshText();

  std::string _textId;
  EventListener _events;
};
