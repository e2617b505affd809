#include "board/view/board_effects.h"

Object* BoardEffects::Show(std::string_view name, Vec2 at, float seconds, float rotation) {
  Object* effect = _pool.Take(name, at);
  if (!effect) return nullptr;
  effect->SetRotation(rotation);
  _effects.push_back({effect, seconds});
  return effect;
}

void BoardEffects::Step(float seconds) {
  std::erase_if(_effects, [&](Effect& effect) {
    effect.timeLeft -= seconds;
    if (effect.timeLeft > 0) return false;
    _pool.Release(effect.object.Get());
    return true;
  });
}
