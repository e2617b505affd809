#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/basics/math.h"
#include "engine/time/routine.h"

class Engine;
class Object;

// An active object by its name, with or without "(Clone)". "options_window/ButtonClose" looks for
// each name anywhere below the one before. Of several, one that a finger can reach counts.
Object* FindShown(std::string_view names);

// A point at which a touch reaches the object, in pixels from the upper left corner. None while it
// is covered or off the screen.
std::optional<Vec2> PlaceToTouch(const Object& object);

// Touches an object as a player would. False, and no touch, when it can't be reached.
bool TouchObject(Engine& engine, const Object* object);
inline bool TouchNamed(Engine& engine, std::string_view names) {
  return TouchObject(engine, FindShown(names));
}

// The same for a button at or below the object, and only while it would answer.
std::optional<Vec2> PlaceToPress(const Object* object);
bool Press(Engine& engine, const Object* object);
bool PressFirst(Engine& engine, std::span<const std::string_view> names);  // that can be pressed
inline bool PressNamed(Engine& engine, std::string_view names) {
  return PressFirst(engine, {&names, 1});
}

void TypeKey(Engine& engine, const std::string& name);  // "Escape" is the back key

// Sets the device's calendar on, or back. The game's own clock does not notice.
void MoveCalendar(double hours);
