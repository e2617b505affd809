#pragma once

#include <initializer_list>

class Object;

bool IsPointerInside(const Object& element);  // its rectangle, whatever lies over it

// The pointer went down in this frame, and in none of these rectangles. Hidden ones don't count.
bool PressedOutside(std::initializer_list<const Object*> elements);
