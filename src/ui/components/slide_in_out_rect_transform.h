#pragma once

#include <span>
#include <vector>

#include "app/events/event.h"
#include "engine/basics/math.h"
#include "engine/scene/component.h"
#include "engine/time/tween.h"

// A panel that gets out of the way while something else needs the screen, and comes back.
class SlideInOutRectTransform : public Component {
 public:
  enum class SlideType { None = -1, Slide, Fade, SlideAndFade };

  void Created() override;
  void Fields(FieldVisitor& field) override;

  void SlideOut();
  void SlideOutAtOnce();
  void SlideIn();
  bool SlidedOut() const { return _slidedOut; }

 private:
  bool Slides() const { return _slideType != SlideType::None && _slideType != SlideType::Fade; }
  bool Fades() const;
  void RememberPlace();

  SlideType _slideType = SlideType::Slide;
  Vec2 _slideOutPosition;
  bool _needToCorrectPosBeforeSliding = false;  // it came before the panel moved off a notch
  bool _slidedOut = false;
  Vec2 _beforeSlideOutPosition;
  float _beforeSlideInOutAlpha = 1;
  std::vector<Tween> _comingIn;  // its way back, and its alpha's
  EventListener _events;
};
std::span<const EnumName> NamesOf(SlideInOutRectTransform::SlideType);
