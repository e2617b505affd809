#pragma once

#include <vector>

#include "engine/basics/random.h"
#include "engine/drawing/particles.h"
#include "engine/scene/object.h"

// Lets some of a logo's sparkles flash up now and then.
class LogoParticlesRandomizer : public Component {
 public:
  void Started() override { PlayNextParticle(); }
  void Fields(FieldVisitor& field) override;

 private:
  void PlayNextParticle();

  std::vector<Ref<ParticleSystem>> _particles;
  float _minDelay = 5, _maxDelay = 10;  // seconds
  int _minStarsAtOnce = 1, _maxStarsAtOnce = 1;
};

// `count` different numbers below `size`; all of them when there are no more.
std::vector<int> PickDifferent(int count, int size, Random& random);

// The publisher's screen: its buttons lead to the publisher's pages.
class PellomarLogoUIController : public Component {
 public:
  void Created() override;
};
