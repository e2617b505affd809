#pragma once

#include "app/events/event.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

// Shows the player's jumps as two rings, one for each stage, and shines while one is ready.
class JumpMeter : public Component {
 public:
  void Created() override;
  void Destroyed() override { _events.Clear(); }
  void Step(float seconds) override;

 private:
  void Initdata();
  void UseBoots();
  void GiveWayBack();
  void FillTo(float seconds, float delay = 0);
  void Show(float charge);

  Ref<Image> _image1, _image2;
  Ref<Object> _x2, _sunburst;
  float _shown = 0;
  float _sinceLook = 0;  // seconds since the last check for an island
  Tween _fill;
  EventListener _events;
};

// The overview's copy of the meter, with a warning for a player who has no jump.
class JumpMeterMap : public Component {
 public:
  void Created() override;
  void Destroyed() override { _events.Clear(); }
  void Init() { ShowJumpMeter(); }
  void ShowJumpMeter();

 private:
  void Flash();

  Ref<Label> _flashingRedText;
  EventListener _events;
};
