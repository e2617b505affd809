#pragma once

#include <vector>

#include "engine/ui/image.h"

// Lets the player go through the faces: one slides out while the next slides in.
class AvatarPicker : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;

  void ResetPicker() { SetAvatarForce(0); }
  void SetAvatarForce(int id);  // without a slide
  int AvatarId() const { return _avatarId; }

 private:
  static constexpr float SLIDE_SPEED = 0.2f;  // seconds
  void Slide(int step);

  int _avatarId = 0;  // index of the face
  std::vector<SpriteRef> _sprites;
  Ref<Image> _imageA, _imageB;  // the shown face, and the one that leaves
  float _avatarSize = 150;      // how far they slide
  bool _canSlide = true;
};

// Shows a player's face on the part "Face" of a button or plate.
void ShowFace(Object& plate, int avatarId);
