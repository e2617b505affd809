#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "board/view/picture_pool.h"

// Bursts, flashes and debris, each for some seconds.
class BoardEffects {
 public:
  explicit BoardEffects(PicturePool& pool) : _pool(pool) {}

  Object* Show(std::string_view name, Vec2 at, float seconds, float rotation = 0);
  void ShowLater(float delay, std::string name, Vec2 at, float seconds);
  void End(const Object* effect);  // before its time; ignores null and effects that are over
  void Step(float seconds);

 private:
  struct Effect {
    Ref<Object> object;
    float timeLeft;
  };

  struct LaterEffect {
    float delay;
    std::string name;
    Vec2 at;
    float seconds;
  };

  PicturePool& _pool;
  std::vector<LaterEffect> _later;
  std::vector<Effect> _effects;
};
