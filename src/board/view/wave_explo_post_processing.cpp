#include "board/view/wave_explo_post_processing.h"

#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

WaveExploPostProcessing& WaveExploPostProcessing::Get(Camera& camera) {
  return *camera.GetObject().AddComponent<WaveExploPostProcessing>();
}

void WaveExploPostProcessing::StartIt(Vec2 center, float strength) {
  constexpr float kTime = 1, kOutOfSight = 1.34f;
  Camera* camera = GetObject().Get<Camera>();
  const Vec2 screen = camera->WorldToScreen(center);
  _wave.center = {screen.x / static_cast<float>(TheDevice().screenWidth),
                  screen.y / static_cast<float>(TheDevice().screenHeight)};
  camera->AddEffect(this, [this](Painter& painter, const TextureRef& picture) {
    DrawRingWave(painter, picture, _wave);
  });
  ChangeValue(&GetObject(), 0, kOutOfSight, kTime, [this, strength](float radius) {
    const float left = 1 - radius / kOutOfSight;
    _wave.radius = radius;
    const float grown = std::min(1.0f, radius * 20);   // no larger than its ring
    _wave.amplitude = strength * grown * left * left;  // it dies away
  }).Then([this] { Scenes().Destroy(this); });
}
