/*
 * Tests the pointer against elements in their own coordinates, so their scale and rotation count.
 */
#include "ui/pieces/pressed_outside.h"

#include <algorithm>

#include "engine/machine/input.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

bool IsPointerInside(const Object& element) {
  return element.Rect() &&
         element.Rect()->Local().Contains(ScreenToObject(GameInput().Position(), element));
}

bool PressedOutside(std::initializer_list<const Object*> elements) {
  return GameInput().Pressed() && std::ranges::none_of(elements, [](const Object* element) {
           // Null and hidden elements contain nothing; with no elements at all, any press is
           // outside.
           return element && element->IsActiveInHierarchy() && IsPointerInside(*element);
         });
}
