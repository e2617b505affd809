#include "story/dialogs/character.h"

#include <cmath>

#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "story/dialogs/dialog_bubble.h"
#include "story/dialogs/fade.h"

namespace {

constexpr float kGoneAfter = 0.4f;
constexpr float kFallTime = 0.7f, kFallDepth = 1000;
constexpr float kListenerShade = 0.62f, kListenerSize = 0.92f;

}  // namespace

void Character::Created() {
  _portraits = Find("Portraits");
  SetPortraitForce("Main", true);
}

void Character::ShowCharacter(bool isOnTheLeft) {
  GetObject().SetPosition(isOnTheLeft ? _offset * -1.0f : _offset);
  if (isOnTheLeft != (GetObject().Scale().x < 0)) Flip();
  FadeIn(GetObject(), CHANGE_SPEED);
}

void Character::HideCharacter() {
  HideBubble();
  FadeOut(GetObject(), CHANGE_SPEED);
  Scenes().Destroy(&GetObject(), kGoneAfter);
}

void Character::HideCharacterForce() {
  if (_bubble) _bubble->HideBubbleForce();
  HideAtOnce(GetObject());
}

void Character::Flip() {
  Mirror(GetObject());
  if (_bubble) _bubble->Flip();
}

void Character::FallDownCharacter() {
  HideBubble();
  for (const auto& mood : _portraits->Children()) {
    MoveYTo(mood.get(), -kFallDepth, kFallTime).Curve(Ease::InQuad);
  }
}

void Character::SetPortraitForce(std::string_view mood, bool hide) {
  _portrait = _portraits->Child(mood);
  for (const auto& portrait : _portraits->Children()) {
    CancelTweens(portrait.get());
    portrait->Get<Image>()->SetAlpha(_portrait == portrait.get() ? 1 : 0);
  }
  if (hide) HideCharacterForce();
}

// The curves overlap, so that the character never looks transparent in between.
void Character::ChangePortrait(std::string_view mood) {
  Object* next = _portraits->Child(mood);
  if (!next || _portrait == next) return;
  FadeTo(_portrait.Get(), 0, CHANGE_SPEED).Curve(Ease::InExpo);
  FadeTo(next, 1, CHANGE_SPEED).Curve(Ease::OutExpo);
  next->MoveToFront();
  _portrait = next;
}

void Character::SetSpeaking(bool isSpeaking) {
  if (isSpeaking) GetObject().Parent()->MoveToFront();
  CancelTweens(_portraits.Get());
  ChangeValue(_portraits.Get(), _light, isSpeaking ? 1 : 0, CHANGE_SPEED, [this](float light) {
    ShowLight(light);
  }).Curve(Ease::OutSine);
}

void Character::ShowLight(float light) {
  _light = light;
  _portraits->SetScale(std::lerp(kListenerSize, 1.0f, light));
  const float shade = std::lerp(kListenerShade, 1.0f, light);
  for (Image* image : _portraits->GetAllInChildren<Image>()) {
    image->SetStateTint({shade, shade, shade, 1});
  }
}

void Character::ShowText(std::string text) {
  if (!_bubble) {
    Object* bubble = Scenes().Make("Prefabs/Story/dialogs/BigBubble", Find("BubblePlace").Get());
    _bubble = bubble->Get<DialogBubble>();
    if (GetObject().Scale().x < 0) _bubble->Flip();
  }
  Run(_bubble->ShowText(std::move(text)));
}

bool Character::HideBubble() {
  if (!IsBubbleShowing()) return false;
  _bubble->HideBubble();
  return true;
}

bool Character::IsBubbleShowing() const {
  return _bubble && _bubble->IsShowing();
}
