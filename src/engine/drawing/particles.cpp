/*
 * Simulates and draws particles, and draws ribbons through lists of points. A particle system's
 * `Step` moves the living particles, then emits new ones, then handles the end; `Draw` derives
 * size and colour from age without changing anything. `_inWorld` decides which space particles are
 * stored in, so emitting, flying and drawing must agree on it. Trails and lines share `DrawStrip`,
 * which builds its triangles in buffers that the component keeps, so that their memory is reused.
 */
#include "engine/drawing/particles.h"

#include <array>

#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"

namespace {

float Pick(Vec2 range) {
  return GameRandom().Range(range.x, range.y);
}

Vec2 Direction(float degrees) {
  const float angle = degrees * kPi / 180;
  return {std::cos(angle), std::sin(angle)};
}

// The object's scale in the world.
float ScaleOf(const Matrix& toWorld) {
  // Taken as a length, so turning the object doesn't change it and mirroring doesn't make it
  // negative.
  return std::hypot(toWorld.a, toWorld.b);
}

}  // namespace

std::span<const EnumName> NamesOf(ParticleSystem::Shape) {
  // The numbers are those of the enumerators in `Shape`; both must change together.
  static constexpr EnumName names[] = {{"Point", 0}, {"Circle", 1}, {"Box", 2}, {"Edge", 3}};
  return names;
}

void ParticleSystem::Fields(FieldVisitor& field) {
  Drawable::Fields(field);
  FIELDS(_sprites, _blend, _shape, _area, _burst, _rate, _duration, _life, _speed, _direction,
         _size, _endSize, _rotation, _spin, _gravity, _drag, _colors, _loop, _playOnEnable,
         _inWorld, _destroyAtEnd);
}

// ---- Emitting

void ParticleSystem::Enabled() {
  Drawable::Enabled();
  if (_playOnEnable) Play();
}

void ParticleSystem::Play() {
  // A time of 0 makes the next `Stream` fire the burst. Particles still in flight stay.
  _time = _owed = 0;
  _emitting = true;
}

void ParticleSystem::StopEmitting() {
  _emitting = false;
}

void ParticleSystem::Clear() {
  // With nothing left alive, the next `Step` returns at once, so `_onEnd` isn't called for a
  // cleared system.
  _emitting = false;
  _particles.clear();
}

void ParticleSystem::SetEdgeOf(SpriteRef sprite) {
  _edge = std::move(sprite);
  _shape = Shape::Edge;
}

void ParticleSystem::Emit(int count) {
  // World particles take on the object's place, turn and scale at birth and then fly free of its
  // movement. The others stay in its space and follow it when drawn.
  const Matrix toWorld = _inWorld ? GetObject().ToWorld() : Matrix{};
  for (int i = 0; i < count; ++i) {
    const Vec2 velocity = Direction(Pick(_direction)) * Pick(_speed);
    Add(toWorld.Apply(PlaceInShape()), toWorld.ApplyDirection(velocity), ScaleOf(toWorld));
  }
}

void ParticleSystem::Emit(Vec2 position, Vec2 velocity) {
  const Matrix& toWorld = GetObject().ToWorld();
  if (_inWorld) return Add(position, velocity, ScaleOf(toWorld));
  const Matrix toObject = toWorld.Inverse();
  Add(toObject.Apply(position), toObject.ApplyDirection(velocity), 1);
}

void ParticleSystem::Add(Vec2 position, Vec2 velocity, float scale) {
  // The least life keeps `Draw` from dividing by zero.
  _particles.push_back({.position = position,
                        .velocity = velocity,
                        .life = std::max(Pick(_life), 0.001f),
                        .size = Pick(_size) * scale,
                        .rotation = Pick(_rotation),
                        .spin = Pick(_spin),
                        .sprite = GameRandom().Range(0, static_cast<int>(_sprites.size()))});
}

Vec2 ParticleSystem::PlaceInShape() const {
  switch (_shape) {
    case Shape::Point:
      return {};
    case Shape::Circle:
      // The root spreads points evenly over the disc: the inner half of the radius has a quarter
      // of the area and gets a quarter of the points.
      return Direction(Pick({0, 360})) * (_area.x * std::sqrt(Pick({0, 1})));
    case Shape::Box:
      return {Pick({-_area.x, _area.x}), Pick({-_area.y, _area.y})};
    case Shape::Edge:
      return PlaceOnEdge();
  }
  return {};
}

// Steps from outside toward the middle until the picture begins.
Vec2 ParticleSystem::PlaceOnEdge() const {
  const SpriteRenderer* shown = Get<SpriteRenderer>();
  // A sprite given to `SetEdgeOf` goes before the one that the object shows; with neither,
  // particles start at the origin.
  const SpriteRef& sprite = _edge || !shown ? _edge : shown->GetSprite();
  if (!sprite) return {};
  const Vec2 out = Direction(Pick({0, 360}));
  // The distance from the middle to the frame of the picture, in fractions of it: 0.5 straight to
  // the side, about 0.71 toward a corner.
  const float toBorder = 0.5f / std::max(std::abs(out.x), std::abs(out.y));
  Vec2 share{0.5f, 0.5f};
  constexpr int kSteps = 24;
  for (int step = kSteps; step > 0; --step) {
    share = Vec2{0.5f, 0.5f} + out * (toBorder * static_cast<float>(step) / kSteps);
    if (Resources().AlphaAt(*sprite, share) > 0.5f) break;
  }
  const Vec2 size = sprite->size / 100;
  // The same 100 pixels per unit and pivot as in `DrawSprite`, so the place fits a sprite drawn in
  // its own size.
  return (share - sprite->pivot) * size;
}

// ---- Flying

void ParticleSystem::Step(float seconds) {
  if (!IsAlive() || seconds <= 0) return;  // or the burst would repeat in each frozen frame
  // Before `Stream`, so that new particles are first drawn where they were emitted.
  Fly(seconds);
  if (_emitting) Stream(seconds);
  if (IsAlive()) return;
  if (const auto onEnd = _onEnd) onEnd();  // a copy: it may set another one
  if (_destroyAtEnd) Scenes().Destroy(&GetObject());
}

void ParticleSystem::Stream(float seconds) {
  if (_time == 0) Emit(_burst);  // not in `Play`: a new object isn't in place yet
  const float before = _time;
  _time += seconds;
  // The fraction is carried over: at 25 per second, steps of 0.1 owe 2.5 and emit 2, then owe 3
  // and emit 3. Time past the duration isn't paid for.
  _owed += _rate * (std::min(_time, _duration) - before);
  const int count = static_cast<int>(_owed + 0.001f);
  _owed -= static_cast<float>(count);
  Emit(count);
  if (_time < _duration - kTimeTolerance) return;
  // Back at 0, a looping system fires its burst again in the next step.
  _time = 0;
  _emitting = _loop;
}

void ParticleSystem::Fly(float seconds) {
  const Matrix& toWorld = GetObject().ToWorld();
  // Gravity is given in the object's units, so world particles need it scaled.
  const float pull = _gravity * seconds * (_inWorld ? ScaleOf(toWorld) : 1);
  // Without the lower limit a long step would turn particles round: a drag of 5 over 0.3 seconds
  // gives -0.5.
  const float kept = std::max(0.0f, 1 - _drag * seconds);
  for (Particle& particle : _particles) {
    particle.age += seconds;
    particle.velocity = particle.velocity * kept + Vec2{0, -pull};
    particle.position += particle.velocity * seconds;
    particle.rotation += particle.spin * seconds;
  }
  std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

Color ParticleSystem::ColorAt(float share) const {
  if (_colors.empty()) return {};
  // With three colours a share of 0.75 gives 1.5, halfway between the second and the third.
  const float at = share * static_cast<float>(_colors.size() - 1);
  const std::size_t index = std::min(static_cast<std::size_t>(at), _colors.size() - 1);
  const std::size_t next = std::min(index + 1, _colors.size() - 1);
  return Lerp(_colors[index], _colors[next], at - static_cast<float>(index));
}

void ParticleSystem::Draw(Painter& painter) {
  const Matrix toWorld = _inWorld ? Matrix{} : GetObject().ToWorld();
  const Color tint = ShownTint();
  for (const Particle& particle : _particles) {
    const auto index = static_cast<std::size_t>(particle.sprite);
    // A particle without a picture isn't drawn but still lives out its time.
    if (index >= _sprites.size() || !_sprites[index]) continue;
    const Sprite& sprite = *_sprites[index];
    const float share = particle.age / particle.life;
    // The size is that of the picture's longer side.
    const float size =
        particle.size * Lerp(1.0f, _endSize, share) / std::max(sprite.size.x, sprite.size.y) * 100;
    // A size of 0.4 with a picture of 200 by 100 scales by 0.2, and `DrawSprite` makes the longer
    // side 2 units, so 0.4 is shown.
    DrawSprite(painter, sprite,
               toWorld * Matrix::From(particle.position, particle.rotation, {size, size}),
               tint * ColorAt(share), _blend);
  }
}

// ---- Ribbons

namespace {

// The point of the atlas page at these fractions of a strip's length and width.
Vec2 PlaceOnPage(const SpriteRef& sprite, float along, float across) {
  if (!sprite) return {};
  return {sprite->uv.x + along * sprite->uv.w, sprite->uv.y + across * sprite->uv.h};
}

// A strip through `count` points: `point(i)` is a place, `look(i)` its half width and colour.
template <class Point, class Look>
void DrawStrip(Painter& painter, const SpriteRef& sprite, std::size_t count, Blend blend,
               std::vector<Vertex>& vertices, std::vector<int>& indices, Point point, Look look) {
  // Also keeps `count - 1`, a divisor here and in the line's `look`, above zero.
  if (count < 2) return;
  vertices.clear();
  indices.clear();
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 before = (point(i) - point(i > 0 ? i - 1 : 0)).Normalized();
    const Vec2 after = (point(std::min(i + 1, count - 1)) - point(i)).Normalized();
    const Vec2 way = (before + after).Normalized();
    // Around a corner a strip keeps its width, unless it turns back sharply.
    const float straight =
        std::max({way.x * before.x + way.y * before.y, way.x * after.x + way.y * after.y, 0.4f});
    const auto [half, color] = look(i);
    // At a right angle `straight` is 0.71, so the side reaches 1.41 half widths; the limit of 0.4
    // stops it at 2.5.
    const Vec2 side = Vec2{-way.y, way.x} * (half / straight);
    // Counted by points, not by length, so unevenly spaced points stretch the picture unevenly.
    const float along = static_cast<float>(i) / static_cast<float>(count - 1);
    vertices.push_back({point(i) + side, color, PlaceOnPage(sprite, along, 0)});
    vertices.push_back({point(i) - side, color, PlaceOnPage(sprite, along, 1)});
    if (i == 0) continue;
    const int corner = static_cast<int>(i) * 2;
    // Joins this pair of points to the one before: for the second pair, triangles 0, 1, 2 and 2,
    // 1, 3.
    for (const int step : {-2, -1, 0, 0, -1, 1}) indices.push_back(corner + step);
  }
  painter.Triangles(sprite ? Resources().Page(*sprite) : nullptr, vertices, indices, blend);
}

struct StripLook {
  float half;
  Color color;
};

}  // namespace

void Trail::Fields(FieldVisitor& field) {
  Drawable::Fields(field);
  FIELDS(_sprite, _life, _width, _endColor, _blend);
}

void Trail::Enabled() {
  // Old points would draw a ribbon from where the object was when it was last enabled.
  Drawable::Enabled();
  Clear();
}

void Trail::LateStep(float seconds) {
  for (Point& point : _points) point.age += seconds;
  std::erase_if(_points, [this](const Point& point) { return point.age > _life; });
  const Vec2 place = GetObject().WorldPosition();
  // At rest no points are added, so the ribbon shortens as the old ones expire.
  if (_points.empty() || _points.back().position != place) _points.push_back({place, 0});
}

void Trail::Draw(Painter& painter) {
  const float scale = ScaleOf(GetObject().ToWorld()) / 2;
  const Color tint = ShownTint();
  DrawStrip(
      painter, _sprite, _points.size(), _blend, _vertices, _indices,
      [this](std::size_t i) { return _points[i].position; },
      [&](std::size_t i) {
        // By age, not index: the ribbon narrows toward its oldest end even if the points are
        // unevenly spaced. Expired points are gone by now, so this stays within 1.
        const float share = _points[i].age / _life;
        return StripLook{Lerp(_width, _endWidth, share) * scale,
                         tint * Lerp(Color{}, _endColor, share)};
      });
}

void LineRenderer::Fields(FieldVisitor& field) {
  Drawable::Fields(field);
  FIELDS(_sprite, _points, _width, _blend);
}

void LineRenderer::Draw(Painter& painter) {
  const Matrix& toWorld = GetObject().ToWorld();
  const float scale = ScaleOf(toWorld) / 2;
  const Color tint = ShownTint();
  DrawStrip(
      painter, _sprite, _points.size(), _blend, _vertices, _indices,
      [&](std::size_t i) { return toWorld.Apply(_points[i]); },
      [&](std::size_t i) {
        // Three points with widths from 0.2 to 0.4 give the middle one 0.3, a half width of 0.15
        // at scale 1.
        const float share = static_cast<float>(i) / static_cast<float>(_points.size() - 1);
        return StripLook{Lerp(_width, _endWidth, share) * scale, tint};
      });
}
