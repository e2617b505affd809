#include "minigames/arcade/munch/roviv_arazi_slot.h"

#include <utility>

#include "engine/drawing/particles.h"
#include "engine/time/tween.h"

namespace minigames {

void RovivAraziSlot::ShowNapkin(bool lies) {
  Object* napkin = GetObject().Child("Dirt");
  CancelTweens(napkin);
  FadeTo(napkin, lies ? 1 : 0, 0.29f);
  ScaleTo(napkin, lies ? Vec2{1, 1} : Vec2{1.4f, 1.4f}, 0.29f);
}

void RovivAraziSlot::ShowLink(Link link) {
  constexpr Color kNewest{0, 0.678f, 0, 1}, kEarlier{0.96f, 0.92f, 0.25f, 1};
  constexpr float kTime = 0.2f;
  if (std::exchange(_link, link) == link) return;
  Object* frame = GetObject().Child("ChainSelection/Selection");
  const Ref<ParticleSystem> sparkles = Find<ParticleSystem>("ChainSelection/Sparkles");
  CancelTweens(frame);
  if (link == Link::None) {
    FadeTo(frame, 0, kTime);
    sparkles->StopEmitting();
    return Find<ParticleSystem>("ChainSelection/Falling")->Play();
  }
  const Color color = link == Link::Newest ? kNewest : kEarlier;
  ColorTo(frame, color, kTime);
  sparkles->SetColors({color.WithAlpha(0), Color{}, color, color.WithAlpha(0)});
  sparkles->Play();
}

}  // namespace minigames
