#include "levelitems/popups/unlock_obstacle_anim_controller.h"

#include "app/ui_consts.h"
#include "engine/drawing/animator.h"
#include "engine/drawing/particles.h"
#include "engine/files/named_fields.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

void UnlockObstacleAnimController::Fields(FieldVisitor& field) {
  FIELDS(EmitCount, Count, Delay, PlayOnStart);
}

void UnlockObstacleAnimController::Created() {
  On("OnEndAnimation", [this] { OnEndAnimation(); });
}

void UnlockObstacleAnimController::Started() {
  if (!PlayOnStart) return;
  Play();
  EmitParticle();
}

void UnlockObstacleAnimController::Play() {
  _count = Count;
  PlayAnim();
}

void UnlockObstacleAnimController::PlayAnim() {
  Get<Animator>()->Play("clip1");
}

void UnlockObstacleAnimController::EmitParticle() {
  for (ParticleSystem* particles : GetObject().GetAllInChildren<ParticleSystem>()) {
    particles->Emit(EmitCount);
  }
}

void UnlockObstacleAnimController::OnEndAnimation() {
  if (--_count > 0) {
    After(Delay, [this] { PlayAnim(); });
    return;
  }
  GetObject().Visit([](Object& part) { FadeTo(&part, 0, UIConsts::HIDE_TWEEN_TIME); });
  Scenes().Destroy(GetObject().Parent(), UIConsts::HIDE_TWEEN_TIME);
}
