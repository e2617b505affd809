#pragma once

#include <string>
#include <vector>

#include "app/events/event.h"
#include "engine/ui/label.h"

// A tooltip's box. It fades in and out, takes the size of its text, and follows the pointer without
// leaving the screen.
class AutosizedPopup : public Component {
 public:
  static constexpr float SHOW_HIDE_SPEED = 0.2f;  // seconds from clear to full

  void Created() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

  void SetText(std::string_view key);
  void SetPhrase(std::string_view item, std::string_view category);  // texts' keys
  void SetFinishedText(std::string_view text);  // already in the player's language

  void ShowPopup();  // only with a text
  void HidePopup();
  void ShowPopupForce();
  void HidePopupForce();

  // Offset from the pointer: in world units, plus in halves of the box.
  float ExtraDX = 0, ExtraDY = 0.1f;
  int DirectionX = 0, DirectionY = 1;
  bool UpdatePos = true;  // follows the pointer
  bool IsLocked = false;  // never follows it

 private:
  void RefreshText();
  void Resize();
  void Position();

  Ref<Label> _text;
  float _additionalWidth = 0, _additionalHeight = 0;  // around the text
  bool _needResizing = true;
  std::vector<std::string> _keys;  // of the lines; none for a finished text
  EventListener _events;
};
