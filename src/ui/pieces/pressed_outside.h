#pragma once

#include <initializer_list>

class Object;

bool IsPointerInside(const Object& element);  // its rectangle, whatever covers it

// Whether the pointer went down in this frame, outside these rectangles. Ignores hidden ones.
bool PressedOutside(std::initializer_list<const Object*> elements);
