#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/basics/math.h"
#include "engine/time/routine.h"

class Engine;
class Object;

// Finds an active object by name, with or without "(Clone)". "options_window/ButtonClose" looks
// for each name at any depth below the previous one. Prefers an object that a finger can reach.
Object* FindShown(std::string_view names);

// A point at which a touch reaches the object, in pixels from the upper left corner. Nullopt
// while the object is covered or off the screen.
std::optional<Vec2> PlaceToTouch(const Object& object);

// Touches an object as a player would. Returns false, without a touch, if it can't be reached.
bool TouchObject(Engine& engine, const Object* object);
inline bool TouchNamed(Engine& engine, std::string_view names) {
  return TouchObject(engine, FindShown(names));
}

// The same for a button at or below the object, but only while the button accepts presses.
std::optional<Vec2> PlaceToPress(const Object* object);
bool Press(Engine& engine, const Object* object);
bool PressFirst(Engine& engine, std::span<const std::string_view> names);  // that can be pressed
inline bool PressNamed(Engine& engine, std::string_view names) {
  return PressFirst(engine, {&names, 1});
}

void TypeKey(Engine& engine, const std::string& name);  // "Escape" is the back key

// Moves the device's calendar forward or back. The game's own clock isn't affected.
void MoveCalendar(double hours);
