#pragma once

#include "engine/basics/random.h"
#include "engine/drawing/drawable.h"

// Small pictures that fly out and fade: in a burst, at a steady rate, or both. Lengths are in
// units of the object's own space, so that they suit a canvas too.
class ParticleSystem : public Drawable {
 public:
  void Enabled() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;
  Rect Bounds() const override { return {}; }

  void Play();
  void StopEmitting();  // particles in flight live on
  void Clear();
  bool IsAlive() const { return _emitting || !_particles.empty(); }
  void Emit(int count);
  void Emit(Vec2 position, Vec2 velocity);  // one, in world units
  void SetLoop(bool loop) { _loop = loop; }
  Vec2 Speed() const { return _speed; }  // smallest and largest, like `Life`
  Vec2 Life() const { return _life; }
  Vec2 Area() const { return _area; }
  void SetArea(Vec2 area) { _area = area; }
  void SetRate(float perSecond) { _rate = perSecond; }
  void SetSpeed(Vec2 range) { _speed = range; }
  void SetColors(std::vector<Color> overLife) { _colors = std::move(overLife); }
  void SetEdgeOf(SpriteRef sprite);  // from now on emits along its edge
  void OnEnd(std::function<void()> call) { _onEnd = std::move(call); }

  enum class Shape { Point, Circle, Box, Edge };  // Edge: along the border of the object's sprite

 private:
  struct Particle {
    Vec2 position, velocity;  // in the world, or in the object's space
    float age = 0, life = 1, size = 1, rotation = 0, spin = 0;
    int sprite = 0;
  };
  Vec2 PlaceInShape() const;
  Vec2 PlaceOnEdge() const;
  void Add(Vec2 position, Vec2 velocity, float scale);
  void Stream(float seconds);
  void Fly(float seconds);
  Color ColorAt(float share) const;  // of a particle's life

  std::vector<SpriteRef> _sprites;  // each particle gets one of them
  SpriteRef _edge;
  Blend _blend = Blend::Normal;
  Shape _shape = Shape::Point;
  Vec2 _area;  // radius or half size of the shape
  int _burst = 0;
  float _rate = 0, _duration = 1;     // particles per second; seconds
  Vec2 _life{0.5f, 1}, _speed{1, 2};  // smallest and largest
  Vec2 _direction{0, 360};            // degrees, from and to
  Vec2 _size{0.2f, 0.4f}, _rotation{0, 360}, _spin{0, 0};
  float _gravity = 0, _drag = 0;  // downward; fraction of the speed lost per second
  float _endSize = 0;             // as a fraction of the size
  std::vector<Color> _colors{Color{}, Color{1, 1, 1, 0}};  // over the life, evenly spaced
  bool _loop = false, _playOnEnable = true, _inWorld = true, _destroyAtEnd = false;

  std::vector<Particle> _particles;
  std::function<void()> _onEnd;
  float _time = 0, _owed = 0;  // seconds since the start; fraction of a particle
  bool _emitting = false;
};
std::span<const EnumName> NamesOf(ParticleSystem::Shape);

// A ribbon behind a moving object.
class Trail : public Drawable {
 public:
  void Enabled() override;
  void LateStep(float seconds) override;
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;
  Rect Bounds() const override { return {}; }
  void Clear() { _points.clear(); }

 private:
  struct Point {
    Vec2 position;
    float age = 0;
  };
  SpriteRef _sprite;
  float _life = 0.5f, _width = 0.3f, _endWidth = 0;
  Color _endColor{1, 1, 1, 0};
  Blend _blend = Blend::Normal;
  std::vector<Point> _points;  // the oldest first
  std::vector<Vertex> _vertices;
  std::vector<int> _indices;
};

// A line through points of the object's own space.
class LineRenderer : public Drawable {
 public:
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;
  Rect Bounds() const override { return {}; }
  void SetPoints(std::vector<Vec2> points) { _points = std::move(points); }
  const std::vector<Vec2>& Points() const { return _points; }
  void SetWidth(float start, float end) { _width = start, _endWidth = end; }

 private:
  SpriteRef _sprite;
  std::vector<Vec2> _points;
  float _width = 0.1f, _endWidth = 0.1f;
  Blend _blend = Blend::Normal;
  std::vector<Vertex> _vertices;
  std::vector<int> _indices;
};
