#include "ui/components/avatar_picker.h"

#include <fmt/format.h>

#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"

void ShowFace(Object& plate, int avatarId) {
  Object* face = plate.Find("Face");
  Image* image = face ? face->Get<Image>() : nullptr;
  if (image) image->SetSprite(Resources().GetSprite(fmt::format("art/ui/avatars/{}", avatarId)));
}

void AvatarPicker::Fields(FieldVisitor& field) {
  FIELDS(_sprites, _imageA, _imageB, _avatarSize);
}

void AvatarPicker::Created() {
  On("ToLeftOnClick", [this] { Slide(-1); });
  On("ToRightOnClick", [this] { Slide(1); });
}

void AvatarPicker::SetAvatarForce(int id) {
  if (!_imageA || !_imageB || id >= static_cast<int>(_sprites.size())) return;
  _avatarId = id;
  CancelTweens(&_imageA->GetObject());
  CancelTweens(&_imageB->GetObject());
  _imageA->SetSprite(_sprites[static_cast<std::size_t>(id)]);
  _imageA->GetObject().SetPosition({0, 0});
  _imageB->GetObject().SetPosition({-_avatarSize, -_avatarSize});
  _canSlide = true;
}

void AvatarPicker::Slide(int step) {
  if (!_canSlide || _sprites.empty()) return;
  _canSlide = false;
  const int count = static_cast<int>(_sprites.size());
  _avatarId = (_avatarId + step + count) % count;
  const float out = static_cast<float>(step) * _avatarSize;
  _imageB->SetSprite(_imageA->GetSprite());
  _imageB->GetObject().SetPosition({0, 0});
  _imageA->SetSprite(_sprites[static_cast<std::size_t>(_avatarId)]);
  _imageA->GetObject().SetPosition({-out, 0});
  MoveXTo(&_imageA->GetObject(), 0, SLIDE_SPEED);
  MoveXTo(&_imageB->GetObject(), out, SLIDE_SPEED).Then([this] { _canSlide = true; });
}
