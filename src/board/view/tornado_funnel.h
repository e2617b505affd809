#pragma once

#include <vector>

#include "board/view/chip_motion.h"
#include "engine/drawing/drawable.h"

// A tornado: streaks of wind that circle around a funnel, seen from a little above. Its foot is
// at its object's place. It sways, and lifts off when the chips are gone.
class TornadoFunnel : public Drawable {
 public:
  void Enabled() override;
  void LateStep(float seconds) override;
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;
  Rect Bounds() const override { return {}; }

  // The pose of a chip that is carried off. `from` is its place, relative to the foot of the
  // funnel, and `time` the seconds since the wind caught it.
  static ChipPose PoseOfChip(Vec2 from, float time);

 private:
  struct Streak {
    float height, speed, angle, length, width;  // height: 0 to 1; width: world units; rest: radians
    Color color;
  };
  void AddHalf(const Streak& streak, bool isFront);
  Vec2 PlaceAt(float angle, float height) const;

  SpriteRef _sprite;  // of a streak
  std::vector<Streak> _streaks;
  std::vector<Vertex> _vertices;
  std::vector<int> _indices;
  float _time = 0;
};
