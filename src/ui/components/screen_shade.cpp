#include "ui/components/screen_shade.h"

#include <cmath>

#include "app/ui_consts.h"
#include "engine/object.h"
#include "engine/rect_layout.h"
#include "engine/ui/canvas.h"

void ScreenShade::Cover() {
  const Canvas* canvas = GetObject().GetInParents<Canvas>();
  const Object* window = GetObject().Parent();
  if (!canvas || !window || !window->Rect()) return;
  const Object* root = &canvas->GetObject();
  while (root->Parent() && root->Parent()->GetInParents<Canvas>()) {
    root = &root->Parent()->GetInParents<Canvas>()->GetObject();
  }
  const Rect screen =
      BoundsOf(root->Rect()->Local(), window->ToWorld().Inverse() * root->ToWorld());
  RectLayout& rect = GetObject().MakeRect();
  rect.SetSize(screen.Size());
  rect.SetPivot({0.5f, 0.5f});
  GetObject().SetPosition(screen.Center());

  const float away = std::abs(window->Rect()->AnchoredPosition().y) / UIConsts::START_POSITION.y;
  CanvasGroup* group = Get<CanvasGroup>();
  if (!group) group = GetObject().AddComponent<CanvasGroup>();
  group->SetAlpha(1 - std::min(away, 1.0f));
}
