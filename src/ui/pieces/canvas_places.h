#pragma once

#include "engine/basics/math.h"

class Object;

// Where things are, in units of the scene's canvas, from its middle.

Object* UICanvas();  // null in a scene that has none
Vec2 HalfCanvas();

Vec2 WorldOnCanvas(Vec2 world);
// Of an element of the interface, or of something in the world. What has no size is a point.
Vec2 PlaceOnCanvas(const Object& object);
Rect BoundsOnCanvas(const Object& object);
void MoveOnCanvas(Object& object, Vec2 place);  // whatever its parent is

void PutBelowWindows(Object& child);  // of the canvas: over all else
