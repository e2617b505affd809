#pragma once

#include <span>
#include <vector>

#include "data/level_time.h"
#include "engine/ui/canvas.h"

// How dark each part of the screen is: a coarse picture, which gets soft edges when it is
// stretched. Holes are in fractions of the screen, from its lower left corner.
class FaderMask {
 public:
  static constexpr int kWidth = 192, kHeight = 108;

  explicit FaderMask(std::span<const Rect> holes = {});
  float At(int x, int y) const { return _darkness[static_cast<std::size_t>(y * kWidth + x)]; }

 private:
  std::vector<float> _darkness;
};

// Darkens the screen except for some objects, and lets touches through only to them. Pauses the
// level's clocks.
class TutorialFaderCreator : public Veil {
 public:
  void Created() override;
  void ShowFaderOnObjects(const std::vector<Object*>& objects, float alpha);
  void Show();  // until then it is invisible, but catches touches
  bool IsShowed() const { return _isShowed; }
  void Hide();  // it destroys itself

  void LateStep(float seconds) override;
  void Draw(Painter& painter, float alpha) override;
  bool IsHit(Vec2 local) const override;

 private:
  enum class Of { World, All };
  std::vector<Rect> Holes(Of objects) const;
  void Cut(std::vector<Rect> holes);

  std::vector<Rect> _holes;
  TextureRef _texture;
  float _alpha = 0;
  bool _isShowed = false;
  TimeStopHold _lesson{TimeStopHold::Of::Clocks};
};
