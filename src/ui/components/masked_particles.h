#pragma once

#include <vector>

#include "engine/drawing/particles.h"

// Emits particles over the solid parts of a picture only, so that they take its shape. The
// particle system on the same object defines how they look.
class MaskedParticles : public Component {
 public:
  void Created() override;
  void Started() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

  void Play();
  void Stop();

 private:
  void EmitBurst();

  SpriteRef _mask;
  Ref<Object> _parentObject;  // the picture that sparkles; its scale is applied
  int _gridSize = 5;          // pixels of the mask in a cell
  bool _quickWay = true;      // only checks the middle of each cell
  float _opacityLimit = 0.5f;
  float _emissionRate = 10;         // bursts a second
  float _particlesPerGrid = 0.25f;  // in a burst, for each solid cell
  int _particleEmissionCount = 1;   // that start together at each place
  float _playTime = -1;             // seconds; negative: until it is stopped
  bool _autoplay = false, _destroyOnComplete = false;

  Ref<ParticleSystem> _particleSystem;
  std::vector<Vec2> _filledCells;  // lower left corners, world units from the mask's middle
  float _timeToEmission = 0;
  bool _playing = false;
};

// Where the mask is solid: the lower left corners of its cells, in pixels.
std::vector<Vec2> FindFilledCells(const SpriteRef& mask, int gridSize, float opacityLimit,
                                  bool quickWay);
