#pragma once

#include <optional>

#include "app/events/event.h"
#include "app/ui_consts.h"
#include "board/camera/panels.h"
#include "engine/scene/component.h"

class ArrowScript;

bool IsMapWindow(const EventData& request);  // whether it asks for an overview map
// Whether a place on the board is on the screen, clear of its edges.
bool IsInSight(Vec2 world, const Margins& free = {100, 50, 100, 100});

// Base of the arrows that turn towards a cell, wherever it is on the map.
class EdgeArrow : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  bool IsVisible() const { return _visible; }

 protected:
  using FORM_ID = UIConsts::FORM_ID;

  Vec2 TargetOnCanvas() const;
  Vec2 Place() const;
  float DegreesToTarget() const;  // 0: straight up
  void TurnTowards(float degrees);
  Vec2 Clamped(Vec2 place, Vec2 multipliers = {1, 1}) const;  // for the left and lower margins
  bool IsReminderDue();                                       // on the first level, now and then
  void Show();

  std::optional<BoardPos> _target;
  Ref<ArrowScript> _arrow;
  double _nextReminder = 0;
  bool _visible = false;
  EventListener _events;

 private:
  Ref<Object> _arrowContainer;
};

// Appears in a fixed place for some seconds, when nothing else has the player's attention, and
// shows which way to move the board.
class WayPointArrow : public EdgeArrow {
 public:
  void Fields(FieldVisitor& field) override;
  void Step(float seconds) override;

  void InitTutorial();
  void ChangeTarget(BoardPos cell, float alarm);  // `alarm`: seconds that it may stay
  void ForgetTarget();
  void HideArrow(bool destroyOnComplete);

 private:
  void Remind();

  Ref<Object> _thisWayText;
  Vec2 _startPos;
  float _secondsLeft = 0;  // until it hides
};

// Glides along the screen's edge towards a rune, and on the first level hovers over it.
class ScrollingBoardTutorial : public EdgeArrow {
 public:
  void Step(float seconds) override;
  void InitTutorial(BoardPos rune);
  void HideArrow(bool destroyOnComplete);

 private:
  void Listen();
  void HideForAWhile();
  void Remind();
  void Steer();
  float Degrees();

  Vec2 _desiredPosition, _multipliers{1, 4};
  float _startDistance = -1;
  bool _tempHidden = false;
};
