#pragma once

#include "engine/basics/math.h"

class Object;

// Where things are, in units of the scene's canvas, from its middle.

Object* UICanvas();  // null in a scene that has none
Vec2 HalfCanvas();

Vec2 WorldOnCanvas(Vec2 world);
// For an element of the interface or an object in the world. One without a size is a point.
Vec2 PlaceOnCanvas(const Object& object);
Rect BoundsOnCanvas(const Object& object);
void MoveOnCanvas(Object& object, Vec2 place);  // whatever its parent is

void PutBelowWindows(Object& child);  // above everything else on the canvas
