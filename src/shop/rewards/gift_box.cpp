/*
 * Animates the box in two stages: Open sets the closed pose, which lets it be replayed, and shakes
 * the body; Burst then springs the body back, throws the lid and turns on the light. Lid positions
 * are offsets from the one recorded in Created, and the throw ends in the pose that SetOpen(true)
 * sets at once.
 */
#include "shop/rewards/gift_box.h"

#include <cmath>
#include <numbers>

#include "app/audio/music_manager.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

namespace {

constexpr float kShakeDegrees = 3.5f;
constexpr int kShakes = 10;
constexpr Vec2 kLidLeap{70, 190}, kLidAside{178, -62};  // from its closed position
constexpr float kLidTilt = -58;

}  // namespace

void GiftBox::Created() {
  _body = Find("Body");
  _lid = Find("top");
  _light = Find("Light");
  _lidClosed = _lid->Position();
}

void GiftBox::SetOpen(bool isOpen) {
  _lid->SetPosition(isOpen ? _lidClosed + kLidAside : _lidClosed);
  _lid->SetRotation(isOpen ? kLidTilt : 0);
  _light->SetActive(isOpen);
}

void GiftBox::Open() {
  SetOpen(false);
  MusicManager::PlaySingleSound("gift_open");
  ChangeValue(_body.Get(), 0, 1, kShakeTime, [this](float share) {
    // Ten half-waves, and the sine is 0 at share 1, so the body ends upright.
    _body->SetRotation(kShakeDegrees * std::sin(share * kShakes * std::numbers::pi_v<float>));
    _body->SetScale({1 + 0.08f * share, 1 - 0.08f * share});  // crouches before the lid leaps
  }).Then([this] { Burst(); });
}

void GiftBox::Burst() {
  ScaleTo(_body.Get(), {1, 1}, 0.5f).Curve(Ease::OutElastic);
  RotateTo(_lid.Get(), kLidTilt, 0.7f);
  MoveTo(_lid.Get(), _lidClosed + kLidLeap, 0.3f).Curve(Ease::OutQuad).Then([this] {
    MoveTo(_lid.Get(), _lidClosed + kLidAside, 0.4f).Curve(Ease::InQuad);
  });
  _light->SetActive(true);
  _light->SetScale(0.2f);
  ScaleTo(_light.Get(), {1, 1}, 0.4f).Curve(Ease::OutBack);
  Scenes().Make("Prefabs/UI/gifts/Confetti", &GetObject());
}
