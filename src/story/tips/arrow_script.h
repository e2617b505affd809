#pragma once

#include <string_view>

#include "app/events/event.h"
#include "engine/scene/component.h"
#include "engine/time/tween.h"

// The golden arrow that bounces towards what the player should touch. Unrotated, it points down.
//
//   ArrowScript* arrow = ArrowScript::Make("YellowArrowPrefabTutorial");
//   arrow->AttachToObject(button, {}, 3);
class ArrowScript : public Component {
 public:
  // From the template `name`, under the parent or the canvas. "YellowArrowPrefabTutorial"
  // shows at once; "FreePowerupArrowNew" and the arrows of CreateArrow wait for ShowArrow.
  static ArrowScript* Make(std::string_view name, Object* parent = nullptr);
  static ArrowScript* CreateArrow(bool isUI, Object* parent);

  void Created() override;
  void Started() override { Bounce(); }
  void Fields(FieldVisitor& field) override;

  void ShowArrow();
  void ShowArrowForce() { SetAlphaAtOnce(1); }
  void HideArrow(bool destroyOnComplete);
  void HideArrowForce() { SetAlphaAtOnce(0); }
  void HideArrowTemp() { FadeArrowTo(0); }
  bool IsHiding() const { return _hiding.IsRunning(); }
  float Alpha() const;

  void SetFromTopToBottom() { Turn(0); }
  void SetFromBottomToTop() { Turn(180); }
  void SetFromLeftToRight() { Turn(90); }
  void SetFromRightToLeft() { Turn(-90); }

  // `rotation`: 1 above, 2 left of, 3 below the object; otherwise where there is room.
  void AttachToObject(const Object* obj, Vec2 offset, int rotation);

 private:
  void Bounce();
  void Turn(float degrees);
  void SetAlpha(float alpha);
  void SetAlphaAtOnce(float alpha);
  Tween FadeArrowTo(float alpha);

  Ref<Object> _arrowObj, _arrowContainer;
  float _bounceDistance = 20;
  bool _isUI = true, _hideAtStart = true;
  Tween _hiding;
  EventListener _events;
};

// An ornament that sways to the right and back.
class BouncingArrow : public Component {
 public:
  void Started() override;

 private:
  void Swing(float from);
};
