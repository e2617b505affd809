#include "hud/docks/lives_popup.h"

#include "app/audio/music_manager.h"
#include "app/consts.h"
#include "app/events/event_manager.h"
#include "board/view/match_anim_fabrik.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/label.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/pressed_outside.h"

void LivesPopup::Show(bool on, float seconds) {
  _isShowing = on;
  if (on) UpdateButton();
  CanvasGroup& group = *Get<CanvasGroup>();
  const float alpha = on ? 1 : 0;
  group.SetBlocksPointer(on);
  CancelTweens(&GetObject());
  if (seconds == 0) return group.SetAlpha(alpha);
  FadeGroupTo(&GetObject(), alpha, std::abs(alpha - group.Alpha()) * seconds);
}

void LivesPopup::UpdateButton() {
  Find<Label>("CountText")->SetText(std::to_string(Player().Feathers));
}

void LivesPopup::Step(float) {
  if (!_isShowing) return;
  // The dock's button, which closes it too, disappears when the lives are full.
  const Object* plus = GetObject().Parent()->Child("PlusButton");
  if (!plus->IsActive() || PressedOutside({&GetObject(), plus})) HidePopup();
}

void LivesFeatherPopup::Created() {
  LivesPopup::Created();
  On("FeatherButtonOnClick", [this] { FeatherButtonOnClick(); });
}

void LivesFeatherPopup::FeatherButtonOnClick() {
  HidePopup();
  UserData& player = Player();
  --player.Feathers;
  player.Lives = Consts::MAX_LIVES_COUNT;
  Settings().Save();
  EventManager::OnLivesCountChangedEvent.Call();
  MatchAnimFabrik::InstantiateObjectWithName("PhoenixFeatherEffect", UICanvas());
}

void PhoenixFeatherEffect::Started() {
  constexpr float kShowTime = 2.5f, kFadeTime = 0.5f;
  Object* effect = &GetObject();
  effect->SetName("PhoenixFeatherEffect");
  effect->SetScale(0);
  ScaleTo(effect, {1, 1}, kFadeTime).Curve(Ease::OutBack);
  FadeGroupTo(effect, 1, 0.4f);
  FadeGroupTo(effect, 0, kFadeTime).Delay(kShowTime);
  MusicManager::PlaySound("phoenix_feather_use");
  Scenes().Destroy(effect, kShowTime + kFadeTime + 0.1f);
}
