#pragma once

#include <string_view>
#include <vector>

#include "board/view/picture_pool.h"

// Bursts, flashes and debris, each for some seconds.
class BoardEffects {
 public:
  explicit BoardEffects(PicturePool& pool) : _pool(pool) {}

  Object* Show(std::string_view name, Vec2 at, float seconds, float rotation = 0);
  void Step(float seconds);

 private:
  struct Effect {
    Ref<Object> object;
    float timeLeft;
  };

  PicturePool& _pool;
  std::vector<Effect> _effects;
};
