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

// The dial of a level: it shows the moves that are left, or it is the level's clock and ends the
// level when the time is up. It is made once the board stands.
class TimerController : public Component {
 public:
  static constexpr int MIN_MOVES_TO_START_SHAKE = 15;

  void Created() override;
  void Step(float seconds) override;

  bool IsTimed() const { return _timedMode; }
  float SecondsLeft() const { return _clock.Left(); }
  int MovesLeft() const;  // as shown

  // From the place that its template gives it, clear of a notch.
  Tween SlideToPosition(Vec2 offset);
  void SetPointsForce(float share) { UpdateMeter(share); }
  void ShowMeterTutorial();

 private:
  void FindParts();
  void Listen();
  void InitClock();
  void UpdateMeter(float share);
  void AskForMeterTip(std::string_view timed, std::string_view moves);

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
  bool _hasBegun = false;  // the banner has gone
  bool _checksEnd = true;  // until the end has come, and again when more was bought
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
