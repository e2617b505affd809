#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"
#include "engine/time/tween.h"
#include "hud/docks/level_clock.h"

class AudioSource;
class CountingLabel;
class Image;
class Label;
class ParticleSystem;

// The dial of a level: shows the remaining moves or the clock, and ends the level when they run
// out. Created once the board is ready.
class TimerController : public Component {
 public:
  static constexpr int MIN_MOVES_TO_START_SHAKE = 15;

  void Created() override;
  void Step(float seconds) override;

  bool ShowsClock() const;  // and not the moves
  float SecondsLeft() const { return _clock.Left(); }
  std::string MovesText() const;

  // `offset` is from the place in its template, moved clear of a notch.
  Tween SlideToPosition(Vec2 offset);
  void SetPointsForce(float share) { UpdateMeter(share); }
  void ShowMeterTutorial();

 private:
  void FindParts();
  void Listen();
  void InitClock();
  void UpdateMeter(float share);
  void AskForMeterTip(std::string_view timed, std::string_view moves);

  int MovesLeft() const;  // as shown
  void OnChangeMovesEvent(bool force);
  void UpdateMovesCounter(int count);
  void BlinkAndShake(float seconds);

  void RunClock(float seconds);
  void AddTimerSec(const EventData& data);
  void CheckEnd();

  void OnDoubleResourceEvent(const EventData& data);
  void FreezeTime(bool on);
  void FreezeTimeAndMoves(bool on);
  bool IsStanding() const;

  LevelClock _clock;
  bool _timedMode = false;
  bool _hasBegun = false;  // the start banner has closed
  bool _checksEnd = true;  // false from the end until more is bought
  bool _timerFreezed = false, _timerAndMovesFreezed = false;
  bool _isHalfWayTipDue = false;
  float _blinkTimer = 0;
  Vec2 _home, _startShakePos;

  Ref<Object> _clockFace, _movesFace, _hand, _handShadow, _rider, _frozenImage, _frozenImage2;
  Ref<CountingLabel> _movesCounter;
  Ref<Label> _timeText;
  Ref<Image> _filler;
  Ref<ParticleSystem> _smoke, _sparks, _frozenEffect;
  Ref<AudioSource> _ticking;
  Tween _slide;
  EventListener _events;
};
