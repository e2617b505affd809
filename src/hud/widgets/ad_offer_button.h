#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"
#include "hud/widgets/ad_offer_schedule.h"

// Comes up during a level to offer a gift for watching an advert.
class AdOfferButton : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;

 private:
  void PlayAppearAnim();
  void Disappear();
  void AdOfferButtonOnClick();

  AdOfferSchedule _schedule;
  bool _isShown = false;
  Ref<Object> _content, _goldenArrow;
  EventListener _events;
};
