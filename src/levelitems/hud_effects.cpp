#include "levelitems/hud_effects.h"

#include <fmt/format.h>

#include "app/events/event_data.h"
#include "app/move_spline_action.h"
#include "data/game_data.h"
#include "engine/basics/random.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particles.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

Vec2 PlaceIn(const EventData& data) {
  return {data.Get<float>("x"), data.Get<float>("y")};
}

float BoardPictureScale() {
  constexpr float DEFAULT_CAMERA_SIZE = 4.9f;
  const Camera* camera = Camera::Main();
  return camera ? DEFAULT_CAMERA_SIZE / camera->Size() : 1;
}

Object* ShowEffect(std::string_view name, Vec2 at, float seconds) {
  Object* effect = Scenes().Make(fmt::format("Prefabs/Effects/{}", name), UICanvas());
  if (!effect) return nullptr;
  effect->SetPosition(at);
  Scenes().Destroy(effect, seconds);
  return effect;
}

void FlyEffect(std::string_view name, Vec2 from, const Object& to, std::string_view curve,
               float seconds) {
  constexpr float kAfterglow = 0.5f;
  Object* effect = ShowEffect(name, from, seconds + kAfterglow);
  const std::vector<Vec2> shape = Catalogue().XMLSplineData.Get(std::string(curve));
  if (!effect || shape.empty()) return;
  ChangeValue(effect, 0, 1, seconds,
              [effect, shape, from, end = PlaceOnCanvas(to)](float share) {
                effect->SetPosition(PointOnWay(shape, from, end, share));
              })
      .Curve(Ease::InSine)
      .Then([effect] {
        FadeTo(effect, 0, kAfterglow / 2);
        for (ParticleSystem* tail : effect->GetAllInChildren<ParticleSystem>()) {
          tail->StopEmitting();
        }
      });
}

void FlyLikeChip(std::string_view name, Vec2 from, const Object& to) {
  FlyEffect(name, from, to, fmt::format("chip_get_{}", GameRandom().Range(1, 4)), 1);
}

void FlyChipEffect(const EventData& chip, int chipType, const Object& meter) {
  if (chip.Get<int>("type") != chipType) return;
  FlyLikeChip(chipType == kJumpChip ? "ResourcesEffect6" : "ResourcesEffect4", PlaceIn(chip),
              meter);
}
