#pragma once

// The time of a timed level, and the fraction of it that its meter shows.
class LevelClock {
 public:
  LevelClock() = default;
  // `saved`: seconds left when the level was saved, or 0. `hadEnded`: the time had run out.
  LevelClock(int whole, int saved, bool hadEnded);

  void Run(float seconds);  // one frame
  void SetLeft(float seconds) { _left = seconds; }

  float Left() const { return _left; }
  float Share() const { return _share; }  // follows a jump of the time in small steps
  bool IsShort() const { return _left > 0 && _left < 20; }

 private:
  float ShareOf(float seconds) const;

  float _whole = 1, _left = 1, _share = 1;
};

// The seconds that a saved level stores. Never 0 while time is left, since 0 means a full clock.
int SecondsToSave(float left);
