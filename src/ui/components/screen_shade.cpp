/*
 * Stretches this object over the outermost canvas and sets its alpha by how far the window has
 * slid. Cover() measures everything anew on enabling and in each LateStep, so the shade stays put
 * while its parent window moves.
 */
#include "ui/components/screen_shade.h"

#include <cmath>

#include "app/ui_consts.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

namespace {

// A window may have a canvas of its own inside the one that fills the screen.
const Object* OutermostCanvas(const Object& object) {
  const Object* found = nullptr;
  for (const Object* at = &object; at; at = at->Parent()) {
    if (at->Get<Canvas>()) found = at;
  }
  return found;
}

}  // namespace

void ScreenShade::Cover() {
  const Object* canvas = OutermostCanvas(GetObject());
  const Object* window = GetObject().Parent();
  if (!canvas || !window || !window->Rect()) return;
  // Maps canvas units to the window's own, because this object is placed relative to the window.
  const Matrix toWindow = window->ToWorld().Inverse() * canvas->ToWorld();
  const Rect screen = BoundsOf(canvas->Rect()->Local(), toWindow);
  RectLayout& rect = GetObject().MakeRect();
  rect.SetSize(screen.Size());
  rect.SetPivot({0.5f, 0.5f});
  GetObject().SetPosition(screen.Center());

  // At half of START_POSITION.y the alpha is 0.5; from the full distance on, min() holds it at 0.
  const float away = std::abs(window->Rect()->AnchoredPosition().y) / UIConsts::START_POSITION.y;
  CanvasGroup* group = Get<CanvasGroup>();
  if (!group) group = GetObject().AddComponent<CanvasGroup>();
  group->SetAlpha(1 - std::min(away, 1.0f));
}
