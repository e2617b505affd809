#include "app/cursors.h"

#include "engine/basics/log.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace {

class FollowsPointer : public Component {
 public:
  void LateStep(float) override {
    GetObject().SetPosition(ScreenToObject(GameInput().Position(), *GetObject().Parent()));
  }
};

Ref<Object> shownCursor;

}  // namespace

void Cursors::SetCustomCursorForce(const std::string& cursorName) {
  const CursorData* cursor = AvailableCursors.Find(cursorName);
  if (!cursor || !cursor->Texture) return LogError("There is no cursor \"{}\"", cursorName);
  SetCustomCursor();
  shownCursor = Scenes().Make("Prefabs/UI/CustomCursor");
  Scenes().KeepAcrossScenes(shownCursor.Get());
  Object* picture = shownCursor->Child("Picture");
  const Vec2 size = cursor->Texture->size;
  picture->Get<Image>()->SetSprite(cursor->Texture);
  picture->Rect()->SetSize(size);
  picture->Rect()->SetPivot({cursor->HotSpot.x / size.x, 1 - cursor->HotSpot.y / size.y});
  picture->AddComponent<FollowsPointer>();
  TheDevice().showPointer(false);
}

void Cursors::SetCustomCursor() {
  if (shownCursor) Scenes().DestroyNow(shownCursor.Get());
  TheDevice().showPointer(true);
}
