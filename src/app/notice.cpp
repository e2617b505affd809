#include "app/notice.h"

#include "app/game_manager.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/label.h"

void ShowNotice(const std::string& text) {
  constexpr float kFadeTime = 0.3f, kReadingTime = 8;
  Object* notice = Scenes().Make("Prefabs/UI/Notice", &GameManager::Instance()->GetObject());
  if (!notice) return;
  if (Label* label = notice->GetInChildren<Label>()) label->SetText(text);
  FadeGroupTo(notice, 1, kFadeTime).Unscaled().Then([notice = Ref(notice)] {
    FadeGroupTo(notice.Get(), 0, kFadeTime).Delay(kReadingTime).Unscaled().Then([notice] {
      Scenes().Destroy(notice.Get());
    });
  });
}
