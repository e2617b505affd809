/*
 * Adapts objects to the ratio of the screen's width to its height. Two components act once, when
 * they start: one scales and places an object with its logo, the other changes how a canvas fits.
 * The cover works out its scale again in each late step, so it follows later changes of size.
 */
#include "app/aspect_ratio.h"

#include <algorithm>

#include "app/ui_consts.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

namespace {

constexpr float kDesignAspect = UIConsts::DESIGN_RESOLUTION.x / UIConsts::DESIGN_RESOLUTION.y;

float ScreenAspect() {
  return static_cast<float>(TheDevice().screenWidth) / static_cast<float>(TheDevice().screenHeight);
}

}  // namespace

void AspectratioScript::Fields(FieldVisitor& field) {
  FIELDS(_androidPos, _ipadPos, _doublePos, _worldCoordinates, _logo);
}

void AspectratioScript::Started() {
  const float aspect = ScreenAspect();
  if (aspect > kDesignAspect) {
    const Vec2 scale = GetObject().Scale();
    const float growth = aspect / kDesignAspect;
    GetObject().SetScale(scale * growth);
    // For a scale of 1 and a growth of 1.25, the logo gets 0.8; as a child of the object it stays
    // at 1.25 * 0.8 = 1.
    if (_logo) _logo->SetScale(scale * (1 / growth));
    Place(_doublePos);
  } else if (aspect < 1.5f) {
    Place(_ipadPos);
  } else if (aspect < 1.61f) {
    // 16:10 is 1.6. From 1.61 up to the design's ratio no branch applies, and the object keeps its
    // place.
    Place(_androidPos);
  }
  if (_logo) ConfigureLogoPosition();
}

void AspectratioScript::Place(Vec2 position) {
  _worldCoordinates ? GetObject().SetWorldPosition(position) : GetObject().SetPosition(position);
}

// The wider the screen, the lower the logo. It uses local coordinates if the object uses world
// ones, and vice versa.
void AspectratioScript::ConfigureLogoPosition() {
  const float aspect = ScreenAspect();
  const Vec2 position{4.78f, aspect >= 2.3f ? 2.3f : aspect >= 2 ? 2.55f : 3.0f};
  _worldCoordinates ? _logo->SetPosition(position) : _logo->SetWorldPosition(position);
}

void CorrectCanvasAspectRatio::Started() {
  Canvas* canvas = Get<Canvas>();
  if (canvas && ScreenAspect() > kDesignAspect) canvas->SetFit(Canvas::Fit::Expand);
}

void CoverScreen::Cover() {
  const RectLayout* rect = GetObject().Rect();
  const Object* parent = GetObject().Parent();
  const auto* sprite = Get<SpriteRenderer>();
  const Camera* camera = Camera::Main();
  Vec2 picture, screen;
  if (rect && parent && parent->Rect()) {
    picture = rect->Size(), screen = parent->Rect()->Size();
  } else if (sprite && camera) {
    picture = sprite->Area().Size(), screen = camera->View().Size();
  }
  // Also ends the call when neither case above applied, since both sizes are then zero, and
  // prevents a division by zero.
  if (picture.x <= 0 || picture.y <= 0) return;
  // The larger ratio wins, so no side is left uncovered: 100 x 50 on 150 x 100 gives 1.5 and 2,
  // hence 2. The 1 prevents shrinking.
  GetObject().SetScale(std::max({1.0f, screen.x / picture.x, screen.y / picture.y}));
}
