/*
 * Moves the icons of one reel down a closed loop and stops it on a given icon. Start sets the
 * winner and the highest speed, and Advance, called with the time of a frame, lowers the speed and
 * passes the distance to MoveDown. MoveDown wraps the icons round and decides when braking begins.
 */
#include "minigames/arcade/slots/slot_reel.h"

#include <algorithm>

SlotReel::SlotReel(const Drive& drive, int iconOnTop) : _drive(drive) {
  for (int i = 0; i < kSlotIcons; ++i) {
    // With items 170 high, the heights run from 680 for iconOnTop down to -170, and the fifth icon
    // lies on the pay line.
    _heights[static_cast<std::size_t>((iconOnTop + i) % kSlotIcons)] =
        drive.itemHeight * static_cast<float>(kSlotIcons - i - 2);
  }
}

void SlotReel::Start(SlotIcon winner) {
  _winner = winner;
  _phase = Phase::Running;
  _speed = _drive.maxSpeed;
  _time = 0;
}

void SlotReel::Advance(float seconds) {
  constexpr float kBraking = 210, kCrawl = 20;
  if (_phase == Phase::Running) {
    // One below minSpeed, as MoveDown starts the braking only under minSpeed. A speed that
    // levelled out at exactly 720 would keep the reel running forever.
    const float slowest = _drive.minSpeed - 1;
    _speed = slowest + (_drive.maxSpeed - slowest) * std::max(1 - _time / _drive.spinTime, 0.0f);
    _time += seconds;
    MoveDown(std::min(seconds * _speed, _drive.itemHeight));
  } else if (_phase == Phase::Stopping) {
    _speed = std::max(_speed - kBraking * seconds, kCrawl);
    // The icon must not pass the pay line, however long the frame was.
    const float way = std::min(seconds * _speed, HeightOf(_winner));
    if (way == HeightOf(_winner)) _phase = Phase::Resting;
    MoveDown(way);
  }
}

void SlotReel::MoveDown(float way) {
  const float winnerBefore = HeightOf(_winner), round = _drive.itemHeight * kSlotIcons;
  for (float& height : _heights) {
    height -= way;
    if (height <= -round / 2) height += round;
  }
  // Heights otherwise only fall, so a greater one means that the winner has just wrapped from the
  // bottom to the top.
  if (HeightOf(_winner) > winnerBefore && _speed < _drive.minSpeed) _phase = Phase::Stopping;
}
