#pragma once

#include <string_view>

#include "engine/drawing/texture.h"
#include "engine/scene/component.h"

// A note that rises and fades away, like the "+50" beside a dock. Its template says how.
class RisingNote : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override;

  // Shows a copy of the template `name`, with a text in its first Label and perhaps a picture
  // in its "Icon". "RisingNote" is a plain one.
  static Object* Show(std::string_view name, Object* parent, Vec2 position, std::string_view text,
                      SpriteRef icon = {});

  Vec2 Way{0, 90};
  float Duration = 1.2f;
  float FadeTime = 0.5f;  // at the end of the way
};
