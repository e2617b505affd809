#include "ui/components/masked_particles.h"

#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"

namespace {

constexpr float kPixelsPerUnit = 100;

// The mean alpha of `samples` evenly spread points along each side.
float AlphaOfCell(const Sprite& mask, Vec2 corner, float size, int samples) {
  const float step = size / static_cast<float>(samples);
  float sum = 0;
  for (float y = step / 2; y < size; y += step) {
    for (float x = step / 2; x < size; x += step) {
      sum +=
          Resources().AlphaAt(mask, {(corner.x + x) / mask.size.x, (corner.y + y) / mask.size.y});
    }
  }
  return sum / static_cast<float>(samples * samples);
}

}  // namespace

std::vector<Vec2> FindFilledCells(const SpriteRef& mask, int gridSize, float opacityLimit,
                                  bool quickWay) {
  std::vector<Vec2> cells;
  if (!mask || gridSize <= 0) return cells;
  const auto size = static_cast<float>(gridSize);
  for (float y = 0; y + size <= mask->size.y; y += size) {
    for (float x = 0; x + size <= mask->size.x; x += size) {
      const float alpha = AlphaOfCell(*mask, {x, y}, size, quickWay ? 1 : gridSize);
      if (alpha >= opacityLimit) cells.push_back({x, y});
    }
  }
  return cells;
}

void MaskedParticles::Fields(FieldVisitor& field) {
  FIELDS(_mask, _parentObject, _gridSize, _opacityLimit, _emissionRate, _particlesPerGrid,
         _particleEmissionCount, _quickWay, _playTime, _autoplay, _destroyOnComplete);
}

void MaskedParticles::Created() {
  _particleSystem = Get<ParticleSystem>();
  if (_particleSystem) _particleSystem->SetRate(0);
}

void MaskedParticles::Started() {
  for (const Vec2 cell : FindFilledCells(_mask, _gridSize, _opacityLimit, _quickWay)) {
    _filledCells.push_back((cell - _mask->size / 2) / kPixelsPerUnit);
  }
  if (_autoplay) Play();
}

void MaskedParticles::Play() {
  _playing = true;
  if (_playTime > 0) After(_playTime, [this] { Stop(); });
}

void MaskedParticles::Stop() {
  if (!std::exchange(_playing, false)) return;
  if (!_destroyOnComplete) return;
  Scenes().Destroy(&GetObject(), _particleSystem ? _particleSystem->Life().y : 0);
}

void MaskedParticles::Step(float seconds) {
  if (!_playing || _emissionRate <= 0) return;
  _timeToEmission -= seconds;
  if (_timeToEmission > 0) return;
  _timeToEmission = 1 / _emissionRate - _timeToEmission;
  EmitBurst();
}

void MaskedParticles::EmitBurst() {
  if (_filledCells.empty() || !_particleSystem) return;
  const int cells = static_cast<int>(_filledCells.size());
  const int count = std::max(1, static_cast<int>(_particlesPerGrid * static_cast<float>(cells)));
  const float cellSize = static_cast<float>(_gridSize) / kPixelsPerUnit;
  const Vec2 scale = _parentObject ? _parentObject->Scale() : Vec2{1, 1};
  const Matrix& toWorld = GetObject().ToWorld();
  const float fastest = _particleSystem->Speed().y;
  Random& random = GameRandom();
  for (int i = 0; i < count; ++i) {
    const Vec2 cell = _filledCells[static_cast<std::size_t>(random.Range(0, cells))];
    const Vec2 inCell{random.Range(0.0f, cellSize), random.Range(0.0f, cellSize)};
    const Vec2 speed{random.Range(-fastest, fastest), random.Range(-fastest, fastest)};
    for (int same = 0; same < _particleEmissionCount; ++same) {
      _particleSystem->Emit(toWorld.Apply((cell + inCell) * scale), speed);
    }
  }
}
