/*
 * Multiplies the particle area once, at the start, by a factor for the screen's aspect and divides
 * it by the camera's size. With the default 3.8, a 1.6 screen and a camera size of 5 give 0.76.
 */
#include "ui/components/ui_particle_shape_scaler.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particles.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"

void UIParticleShapeScaler::Fields(FieldVisitor& field) {
  field("offset3_2", _offset3to2);
  field("offset4_3", _offset4to3);
  field("offset5_4", _offset5to4);
}

void UIParticleShapeScaler::Started() {
  auto* particles = Get<ParticleSystem>();
  if (!particles) return;
  const Camera* camera = GameManager::Flow().GetUICamera();
  const Vec2 screen = TheDevice().ScreenSize();
  const float factor = FactorFor(screen.x / screen.y) / (camera ? camera->Size() : 1);
  particles->SetArea(particles->Area() * factor);
}

float UIParticleShapeScaler::FactorFor(float aspect) const {
  // Checked from wide to narrow. The limit 1.33 lies just under 4/3, so an exact 4:3 screen
  // passes.
  if (aspect >= 1.5f) return _offset3to2;
  if (aspect >= 1.33f) return _offset4to3;
  return aspect >= 1.2f ? _offset5to4 : 1;
}
