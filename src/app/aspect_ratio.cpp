#include "app/aspect_ratio.h"

#include "app/ui_consts.h"
#include "engine/object.h"
#include "engine/platform.h"
#include "engine/ui/canvas.h"

namespace {

constexpr float kDesignAspect = UIConsts::DESIGN_RESOLUTION.x / UIConsts::DESIGN_RESOLUTION.y;

float ScreenAspect() {
  return static_cast<float>(TheDevice().screenWidth) / static_cast<float>(TheDevice().screenHeight);
}

}  // namespace

void AspectratioScript::Fields(FieldVisitor& field) {
  field("AndroidPos", _androidPos);
  field("IpadPos", _ipadPos);
  field("DoublePos", _doublePos);
  field("WorldCoordinates", _worldCoordinates);
  field("Logo", _logo);
}

void AspectratioScript::Started() {
  const float aspect = ScreenAspect();
  if (aspect > kDesignAspect) {
    const Vec2 scale = GetObject().Scale();
    const float growth = aspect / kDesignAspect;
    GetObject().SetScale(scale * growth);
    if (_logo) _logo->SetScale(scale * (1 / growth));
    Place(_doublePos);
  } else if (aspect < 1.5f) {
    Place(_ipadPos);
  } else if (aspect < 1.61f) {
    Place(_androidPos);
  }
  if (_logo) ConfigureLogoPosition();
}

void AspectratioScript::Place(Vec2 position) {
  _worldCoordinates ? GetObject().SetWorldPosition(position) : GetObject().SetPosition(position);
}

// The wider the screen, the lower the logo. It goes by its parent where the object goes by the
// world, and the other way round.
void AspectratioScript::ConfigureLogoPosition() {
  const float aspect = ScreenAspect();
  const Vec2 position{4.78f, aspect >= 2.3f ? 2.3f : aspect >= 2 ? 2.55f : 3.0f};
  _worldCoordinates ? _logo->SetPosition(position) : _logo->SetWorldPosition(position);
}

void CorrectCanvasAspectRatio::Started() {
  Canvas* canvas = Get<Canvas>();
  if (canvas && ScreenAspect() > kDesignAspect) canvas->SetFit(Canvas::Fit::Expand);
}
