#include "ui/components/logo_screen.h"

#include <numeric>

#include "app/consts.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"

void LogoParticlesRandomizer::Fields(FieldVisitor& field) {
  FIELDS(_particles, _minDelay, _maxDelay, _minStarsAtOnce, _maxStarsAtOnce);
}

std::vector<int> PickDifferent(int count, int size, Random& random) {
  std::vector<int> all(static_cast<std::size_t>(size));
  std::iota(all.begin(), all.end(), 0);
  random.Shuffle(all);
  all.resize(static_cast<std::size_t>(std::clamp(count, 0, size)));
  return all;
}

void LogoParticlesRandomizer::PlayNextParticle() {
  const int count = GameRandom().Range(_minStarsAtOnce, _maxStarsAtOnce + 1);
  for (const int index : PickDifferent(count, static_cast<int>(_particles.size()), GameRandom())) {
    ParticleSystem* particles = _particles[static_cast<std::size_t>(index)].Get();
    if (!particles) continue;
    particles->Clear();
    particles->Play();
  }
  After(GameRandom().Range(_minDelay, _maxDelay), [this] { PlayNextParticle(); });
}

void PellomarLogoUIController::Created() {
  const auto open = [](std::string_view page) { TheDevice().openPage(std::string(page)); };
  On("FacebookButtonOnClick", [open] { open(Consts::FACEBOOK_URL); });
  On("InstagramButtonOnClick", [open] { open(Consts::INSTAGRAM_URL); });
}
