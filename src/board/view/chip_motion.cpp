#include "board/view/chip_motion.h"

#include "board/board_types.h"
#include "board/view/tornado_funnel.h"
#include "engine/time/tween.h"

namespace {

constexpr float kAppearTime = 0.35f, kVanishTime = 0.3f, kShoveTime = 0.4f;

float TimeOf(const ChipMotion& motion) {
  switch (motion.kind) {
    case ChipMotion::Rest:
      return 0;
    case ChipMotion::Fall:
    case ChipMotion::DropIn:
      return MatchConsts::FallTime;
    case ChipMotion::Swap:
      return MatchConsts::SwapTime;
    case ChipMotion::SwapAndBack:
      return 2 * MatchConsts::SwapTime;
    case ChipMotion::Land:
      return MatchConsts::SquashTime;
    case ChipMotion::Appear:
      return kAppearTime;
    case ChipMotion::Vanish:
      return kVanishTime;
    case ChipMotion::Shove:
      return kShoveTime;
    case ChipMotion::Beckon:
      return motion.beckonsFor;
    case ChipMotion::Carry:
      return MatchConsts::TornadoTime;
  }
  return 0;
}

// Goes a little too far and comes back: the larger the angle, the farther.
float Overshoot(float share, float angle) {
  return std::sin(share * angle) / std::sin(angle);
}

// Flattens, springs back, and flattens again slightly. The lower edge stays on the floor.
ChipPose Squashed(float share) {
  const float wave = std::cos(std::sin(2 * share) * 1.0997502f * 2 * kPi);
  const float height = ((wave + kPi) * -0.24145299f + 1) / -3 + 1;
  const float sink = (1 - height) * MatchConsts::CELL_SIZE / 2 / 100;
  return {{0, -sink}, {(1 - height) / 2 + 1, height}};
}

// Swells, then shrinks to nothing.
ChipPose Vanishing(float share) {
  const float size = Lerp(1.0f, 1.4f, Eased(Ease::OutQuad, share));
  return {{}, {size, size}, 1 - share};
}

// Leans toward the cell that it would swap with, again and again.
ChipPose Beckoning(Vec2 way, float time) {
  constexpr float kBeatTime = 0.8f, kReach = 0.25f;
  const float wave = std::max(0.0f, std::sin(time / kBeatTime * 2 * kPi));
  return {way * (kReach * wave * wave)};
}

}  // namespace

bool ChipMotion::Advance(float seconds) {
  if (kind == Rest) return false;
  time += seconds;
  return time < TimeOf(*this);
}

ChipPose ChipMotion::Pose() const {
  constexpr float kSwapAngle = 2.2f, kRefusedSwapAngle = 1.9f;
  const float share = kind == Rest ? 1 : std::clamp(time / TimeOf(*this), 0.0f, 1.0f);
  switch (kind) {
    case Rest:
      return {};
    case Fall:
      return {way * std::cos(share * kPi / 2)};
    case DropIn:
      return {way * (1 - share), {1, 1}, fadesIn ? share : 1};
    case Swap:
      return {way * Overshoot(share, kSwapAngle)};
    case SwapAndBack:
      return {way * (share < 0.5f ? Overshoot(2 * share, kRefusedSwapAngle)
                                  : 1 - Overshoot(2 * share - 1, kRefusedSwapAngle))};
    case Land:
      return Squashed(share);
    case Appear: {
      const float size = Lerp(0.4f, 1.0f, Eased(Ease::OutBack, share));
      return {{}, {size, size}};
    }
    case Vanish:
      return Vanishing(share);
    case Shove:  // out, back, and a little too far
      return {way * (std::sin(share * 3 * kPi) * (1 - share) * (1 - share))};
    case Beckon:
      return Beckoning(way, time);
    case Carry:
      return TornadoFunnel::PoseOfChip(-way, time);
  }
  return {};
}
