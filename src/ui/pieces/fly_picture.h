#pragma once

#include <functional>
#include <string_view>

#include "app/ui_consts.h"
#include "engine/drawing/texture.h"
#include "engine/time/tween.h"

struct Flight {
  float seconds = UIConsts::EFFECTS_FLY_OBSTACLE_TWEEN_TIME;
  float delay = UIConsts::EFFECTS_FLY_OBSTACLE_DELAY_TIME;
  Ease ease = UIConsts::EFFECTS_FLY_OBSTACLE_EASE;
  float smallest = 0.3f;  // the scale at which it stops shrinking; 1: keeps its size
  float fade = 0;         // seconds to fade out after arriving
  // Not called when the scene ends first: grant a reward before it flies.
  std::function<void()> arrived = {};
};

// Flies a copy of an Image's picture over all windows to a dock, and destroys it there. Without
// a dock the copy fades in its place, and `arrived` is still called.
//
//   FlyPicture(*_icon, FindDock("GemsPanel/GemIcon"), {.arrived = [] { ... }});
Object* FlyPicture(const Object& picture, const Object* dock, Flight flight = {});
// The same from a point of the screen (`ObjectToScreen`, `Camera::WorldToScreen`).
Object* FlyPicture(SpriteRef sprite, Vec2 size, Vec2 screen, const Object* dock,
                   Flight flight = {});

// By names below the scene's canvas, each at any depth below the previous one. May be null.
Object* FindDock(std::string_view names);
