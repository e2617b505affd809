#include "levelflow/finish/fireworks_controller.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "engine/drawing/particles.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"
#include "levelflow/finish/any_of.h"

void Firework::Fields(FieldVisitor& field) {
  field("gradients", _gradients);
  field("distances", _distances);
}

void Firework::Created() {
  _rocket = Get<ParticleSystem>();
  _sparkles = GetObject().Child("Sparkles")->Get<ParticleSystem>();
  for (ParticleSystem* part : Find("Burst")->GetAllInChildren<ParticleSystem>()) {
    _burst.emplace_back(part);
  }
}

bool Firework::IsPlaying() const {
  return _flight.IsRunning();
}

void Firework::PlayParticleEffect(std::string soundName) {
  if (const Gradient gradient = AnyOf(_gradients); !gradient.colors.empty()) {
    _sparkles->SetColors(gradient.colors);
    for (const auto& part : _burst) part->SetColors(gradient.colors);
  }
  MusicManager::PlaySound("firework_shoot", GameRandom().Range(0.0f, 0.6f));
  _flight = Run(Fly(std::move(soundName)));
}

Routine Firework::Fly(std::string soundName) {
  constexpr float kRiseTime = 0.7f, kBurstTime = 1.2f, kSway = 90;
  const Vec2 ground = GetObject().Position();
  const float aside = GameRandom().Range(-kSway, kSway);
  const auto height = static_cast<float>(AnyOf(_distances));
  MoveTo(&GetObject(), ground + Vec2{aside, height}, kRiseTime).Curve(Ease::OutQuad);
  _rocket->Play();
  _sparkles->Play();
  co_await Seconds(kRiseTime);
  for (const auto& part : _burst) part->Play();
  if (!soundName.empty()) MusicManager::PlaySound(soundName);
  co_await Seconds(kBurstTime);
  GetObject().SetPosition(ground);
}

Routine FireworksController::Fire() {
  for (;;) {
    const std::vector<Firework*> fireworks = GetObject().GetAllInChildren<Firework>();
    const auto idle = std::ranges::find(fireworks, false, &Firework::IsPlaying);
    if (idle != fireworks.end()) (*idle)->PlayParticleEffect(AnyOf(_explodeSounds));
    co_await Seconds(GameRandom().Range(0.2f, 0.75f));
  }
}
