#include "engine/drawing/drawing_components.h"

#include "engine/drawing/animator.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particles.h"

void AddDrawingComponents(ComponentTypeTable& types) {
  types.Add<Camera>("Camera");
  types.Add<SpriteRenderer>("SpriteRenderer");
  types.Add<ParticleSystem>("ParticleSystem");
  types.Add<Trail>("Trail");
  types.Add<LineRenderer>("LineRenderer");
  types.Add<Animator>("Animator");
}
