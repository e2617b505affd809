#pragma once

#include <array>

#include "minigames/arcade/slots/slot_rules.h"

// How a reel moves. It slows down, runs on until its winning icon appears at the top, and brakes
// until that icon is on the pay line, at height 0.
class SlotReel {
 public:
  struct Drive {
    float maxSpeed = 2600, minSpeed = 720;  // units per second
    float spinTime = 1.5f;                  // from the highest speed to the lowest
    float itemHeight = 170;
  };

  SlotReel() = default;
  SlotReel(const Drive& drive, int iconOnTop);

  void Start(SlotIcon winner);
  void Advance(float seconds);

  bool IsSpinning() const { return _phase != Phase::Resting; }
  bool IsBlurred() const { return _phase == Phase::Running && _speed > kBlurredFrom; }
  SlotIcon Winner() const { return _winner; }
  float HeightOf(SlotIcon icon) const { return _heights[static_cast<std::size_t>(icon)]; }

 private:
  enum class Phase { Resting, Running, Stopping };
  static constexpr float kBlurredFrom = 1100;  // faster than the eye can follow

  void MoveDown(float way);

  Drive _drive;
  std::array<float, kSlotIcons> _heights{};
  Phase _phase = Phase::Resting;
  SlotIcon _winner = SlotIcon::Seven;
  float _speed = 0, _time = 0;
};
