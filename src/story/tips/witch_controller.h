#pragma once

#include "engine/scene/component.h"

class Random;
class Trail;

// From 1 to `count`, and never the same twice in a row if there are several.
int NextClipNumber(int before, int count, Random& random);

// Flies over the village now and then, each time on a different path.
class WitchController : public Component {
 public:
  void Created() override;
  void Started() override;
  void Fields(FieldVisitor& field) override;

 private:
  Routine PlayAnim();

  Ref<Trail> _trail;
  int _clipsCount = 2;
};
