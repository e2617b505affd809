#pragma once

#include <string_view>

#include "engine/basics/math.h"
#include "ui/pieces/canvas_places.h"

class EventData;
class Object;

Vec2 PlaceIn(const EventData& data);  // its "x" and "y" on the canvas, from the middle
float BoardPictureScale();            // fits pictures on the canvas to the zoomed board

// Shows a template of "Prefabs/Effects" on the canvas for some seconds.
Object* ShowEffect(std::string_view name, Vec2 at, float seconds);
// Also moves the effect to an object, along a curve of the catalogue.
void FlyEffect(std::string_view name, Vec2 from, const Object& to, std::string_view curve,
               float seconds);
// Takes a second, along a random one of the curves for chips.
void FlyLikeChip(std::string_view name, Vec2 from, const Object& to);
// From a matched chip of the given kind to the meter that it fills; other kinds are ignored.
void FlyChipEffect(const EventData& chip, int chipType, const Object& meter);

constexpr int kPowerUpChip = 4, kJumpChip = 5;
