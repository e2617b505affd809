#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/scene/component.h"

class Label;
struct DoubleResouceTimer;

enum class TimedEffect {
  Zoom,
  Wind,
  Morningstar,
  StoppedClock,
  DoubleWood,
  DoubleStone,
  DoubleGold,
  Freezer,
};

DoubleResouceTimer* TimedBonuses();  // of the level being played; null before there is one

// Counts down whole seconds, at most one per step.
struct CountdownSeconds {
  float left = 0;
  float sinceLast = 0;

  bool Advance(float seconds);  // true if it took off a second
  std::string Text() const;     // "04:59"; empty at the end
};

// A badge that counts an effect's time down while the level runs, and then ends the effect.
class PowerUpTimerPrefabScipt : public Component {
 public:
  // Creates a badge, which slides from `from` to `to`.
  static PowerUpTimerPrefabScipt* ShowPopUp(Object& parent, TimedEffect effect, float seconds,
                                            Vec2 from, Vec2 to);

  void Created() override;
  void Destroyed() override { _events.Clear(); }
  void Step(float seconds) override;

  TimedEffect Effect() const { return _effect; }
  float SecondsLeft() const { return _countdown.left; }
  bool IsCompleted() const { return _completed; }
  void Leave();

 private:
  void EndEffect() const;

  TimedEffect _effect{};
  CountdownSeconds _countdown;
  bool _completed = false;
  Vec2 _cameFrom;
  Ref<Label> _counterText;
  EventListener _events;
};
