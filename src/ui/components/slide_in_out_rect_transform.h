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

  bool SlidedOut() const { return _slidedOut; }

 private:
  void SlideOut(bool isForced);
  void SlideIn();
  void GoTo(Vec2 place, float alpha, float seconds);
  bool Slides() const { return _slideType != SlideType::None && _slideType != SlideType::Fade; }
  bool Fades() const;

  SlideType _slideType = SlideType::Slide;
  Vec2 _slideOutPosition;
  bool _needToCorrectPosBeforeSliding = false;  // forced out before it moved off a notch
  bool _slidedOut = false;                      // or on its way there
  Vec2 _beforeSlideOutPosition;
  float _beforeSlideInOutAlpha = 1;
  std::vector<Tween> _ways;  // of its place and its alpha
  EventListener _events;
};
std::span<const EnumName> NamesOf(SlideInOutRectTransform::SlideType);
