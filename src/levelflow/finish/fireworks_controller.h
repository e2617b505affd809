#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

class ParticleSystem;

// A rocket that rises from its place with a tail of "Sparkles", and ends in a "Burst".
class Firework : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;

  void PlayParticleEffect(std::string soundName);  // of its bang
  bool IsPlaying() const;

 private:
  struct Gradient {
    std::vector<Color> colors;
    void Fields(FieldVisitor& field) { field("Colors", colors); }
  };
  Routine Fly(std::string soundName);

  std::vector<Gradient> _gradients;
  std::vector<int> _distances;  // how high it may rise
  Ref<ParticleSystem> _rocket, _sparkles;
  std::vector<Ref<ParticleSystem>> _burst;
  RoutineHandle _flight;
};

// Fires the fireworks below it, one after the other and without end.
class FireworksController : public Component {
 public:
  void Fields(FieldVisitor& field) override { field("explodeSounds", _explodeSounds); }
  void ActivateFireworks() { Run(Fire()); }

 private:
  Routine Fire();

  std::vector<std::string> _explodeSounds;
};
