/*
 * Names the concrete component classes in one macro call, which adds them to the caller's table.
 */
#include "engine/drawing/drawing_components.h"

#include "engine/drawing/animator.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particles.h"
#include "engine/scene/add_components.h"

void AddDrawingComponents(ComponentTypeTable& types) {
  ADD_COMPONENTS(types, Camera, SpriteRenderer, ParticleSystem, Trail, LineRenderer, Animator);
}
