#pragma once

#include <string>
#include <string_view>

#include "engine/basics/math.h"
#include "engine/scene/component.h"

class DialogBubble;

// A speaker on the stage of a dialogue. The children of "Portraits" are named after moods.
class Character : public Component {
 public:
  static constexpr float CHANGE_SPEED = 0.3f;

  void Created() override;
  void Fields(FieldVisitor& field) override { field("Offset", _offset); }

  void ShowCharacter(bool isOnTheLeft);  // fades in, facing the middle
  void HideCharacter();                  // fades out and is destroyed
  void HideCharacterForce();             // at once, but can be shown again
  void FallDownCharacter();
  void Flip();
  void ChangePortrait(std::string_view mood);
  void SetPortraitForce(std::string_view mood, bool hide);
  void SetSpeaking(bool isSpeaking);  // listeners are darker and smaller

  void ShowText(std::string text);  // in a bubble of its own
  bool HideBubble();                // returns whether it was showing
  bool IsBubbleShowing() const;

 private:
  void ShowLight(float light);

  Vec2 _offset;  // from its place on the stage
  Ref<Object> _portraits, _portrait;
  Ref<DialogBubble> _bubble;
  float _light = 1;
};
