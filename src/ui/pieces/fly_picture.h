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
  float smallest = 0.3f;  // it shrinks with the way that is left, down to this; 1: not at all
  float fade = 0;         // seconds in which it goes once it has arrived
  // Not called when the scene ends first: grant a reward before it flies.
  std::function<void()> arrived = {};
};

// A copy of the picture that an Image shows flies over all windows to a dock, and is gone. Without
// a dock it fades where it is, and arrives all the same.
//
//   FlyPicture(*_icon, FindDock("GemsPanel/GemIcon"), {.arrived = [] { ... }});
Object* FlyPicture(const Object& picture, const Object* dock, Flight flight = {});
// The same from a point of the screen (`ObjectToScreen`, `Camera::WorldToScreen`).
Object* FlyPicture(SpriteRef sprite, Vec2 size, Vec2 screen, const Object* dock,
                   Flight flight = {});

// By names below the scene's canvas, each at any depth below the one before. May be null.
Object* FindDock(std::string_view names);
