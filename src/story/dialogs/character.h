#pragma once

#include <string>
#include <string_view>

#include "engine/basics/math.h"
#include "engine/scene/component.h"

class DialogBubble;

// Somebody on the stage of a dialogue. The children of "Portraits" are the moods, by name.
class Character : public Component {
 public:
  static constexpr float CHANGE_SPEED = 0.3f;

  void Created() override;
  void Fields(FieldVisitor& field) override { field("Offset", _offset); }

  void ShowCharacter(bool isOnTheLeft);  // at its parent's place, turned to the middle
  void HideCharacter();                  // and goes for good
  void HideCharacterForce();             // at once, but stays to be shown again
  void FallDownCharacter();
  void Flip();
  void ChangePortrait(std::string_view mood);
  void SetPortraitForce(std::string_view mood, bool hide);
  void SetSpeaking(bool isSpeaking);  // who listens steps back into the shade

  void ShowText(std::string text);  // in a bubble of its own
  bool HideBubble();                // whether it was showing
  bool IsBubbleShowing() const;

 private:
  void ShowLight(float light);

  Vec2 _offset;  // from its place on the stage
  Ref<Object> _portraits, _portrait;
  Ref<DialogBubble> _bubble;
  float _light = 1;
};
