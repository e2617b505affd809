#pragma once

#include "engine/scene/component.h"

// A tool at work on an obstacle: its clip plays a few times, then it fades out and destroys its
// parent. The clip's end sends "OnEndAnimation".
class UnlockObstacleAnimController : public Component {
 public:
  void Created() override;
  void Started() override;
  void Fields(FieldVisitor& field) override;

  void Play();
  void EmitParticle();

  int EmitCount = 20;  // from each particle system below it
  int Count = 3;
  float Delay = 0.3f;  // before each repeat
  bool PlayOnStart = true;

 private:
  void PlayAnim();
  void OnEndAnimation();

  int _count = 0;  // plays left
};
