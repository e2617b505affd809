/*
 * Registers the component types for drawing, each under its class name as text, in the table that
 * the caller passes.
 */
#include "engine/drawing_components.h"

#include "engine/animator.h"
#include "engine/camera.h"
#include "engine/particles.h"

void AddDrawingComponents(ComponentTypeTable& types) {
  types.Add<Camera>("Camera");
  types.Add<SpriteRenderer>("SpriteRenderer");
  types.Add<ParticleSystem>("ParticleSystem");
  types.Add<Trail>("Trail");
  types.Add<LineRenderer>("LineRenderer");
  types.Add<Animator>("Animator");
}
