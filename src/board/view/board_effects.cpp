#include "board/view/board_effects.h"

Object* BoardEffects::Show(std::string_view name, Vec2 at, float seconds, float rotation) {
  Object* effect = _pool.Take(name, at);
  if (!effect) return nullptr;
  effect->SetRotation(rotation);
  _effects.push_back({effect, seconds});
  return effect;
}

void BoardEffects::ShowLater(float delay, std::string name, Vec2 at, float seconds) {
  _later.push_back({delay, std::move(name), at, seconds});
}

void BoardEffects::End(const Object* effect) {
  for (Effect& shown : _effects) {
    if (effect && shown.object.Get() == effect) shown.timeLeft = 0;
  }
}

void BoardEffects::Step(float seconds) {
  std::erase_if(_later, [&](LaterEffect& effect) {
    effect.delay -= seconds;
    if (effect.delay > 0) return false;
    Show(effect.name, effect.at, effect.seconds);
    return true;
  });
  std::erase_if(_effects, [&](Effect& effect) {
    effect.timeLeft -= seconds;
    if (effect.timeLeft > 0) return false;
    _pool.Release(effect.object.Get());
    return true;
  });
}
