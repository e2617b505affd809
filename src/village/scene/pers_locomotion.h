#pragma once

#include <string>
#include <vector>

#include "app/events/event.h"
#include "engine/scene/component.h"

class Animator;
class NavigationCheckPoint;
class SpriteRenderer;
class VillageNavigation;

// A villager who walks between the check points of the VillageNavigation that contains them.
class PersLocomotion : public Component {
 public:
  void Created() override;
  void Started() override;
  void Step(float seconds) override;
  void LateStep(float seconds) override;
  void Fields(FieldVisitor& field) override;

  void SetActivePers(bool state);  // fades in and walks on, or fades out and stops

 private:
  void GoToNextPoint();
  Routine Act();
  void Face(int& facing, float moved, std::string_view parameter);

  std::string _animations;  // the animator's set
  float _speed = 0.6f, _minChangeDirectionTimer = 0.3f;

  Ref<VillageNavigation> _navigation;
  Ref<Animator> _animator;
  Ref<SpriteRenderer> _avatarSprite, _avatarShadow;

  Ref<NavigationCheckPoint> _navDestination;
  std::vector<Vec2> _walk;  // the remaining corners
  RoutineHandle _action;
  bool _isShown = true;
  Vec2 _prevPosition;
  double _lastRotateTime = 0;
  int _valueX = 0, _valueY = 0;
  EventListener _events;
};
