/*
 * Makes a page from its template and retires the previous one. If the template can't be made, the
 * old page stays.
 */
#include "ui/components/tutor.h"

#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"

void Tutor::ShowData(std::string_view id, bool force) {
  Object* page = Scenes().Make("Prefabs/UI/tutor/Tutors/TID_" + std::string(id), &GetObject());
  if (!page) return;
  Object* old = _innerData.Get();
  _innerData = page;
  if (force) {
    if (old) Scenes().DestroyNow(old);
    return;
  }
  if (old) {
    const CanvasGroup* group = old->Get<CanvasGroup>();
    // A page still at alpha 0.5 fades out in 0.1 seconds, keeping the usual speed.
    const float seconds = (group ? group->Alpha() : 1) * SHOW_HIDE_TIME;
    FadeGroupTo(old, 0, seconds);
    // The extra tenth lets the fade finish first.
    Scenes().Destroy(old, seconds + 0.1f);
  }
  if (CanvasGroup* group = page->Get<CanvasGroup>()) group->SetAlpha(0);
  FadeGroupTo(page, 1, SHOW_HIDE_TIME);
}
