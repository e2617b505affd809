#include "minigames/menu/minigame_info_shower.h"

#include "engine/ui/label.h"

void MinigameInfoShower::ButtonInfoOnClick() {
  if (!_fade.IsRunning()) IsActive() ? HidePopup() : ShowPopup();
}

void MinigameInfoShower::CloseInfoOnClick() {
  if (!_fade.IsRunning()) HidePopup();
}

void MinigameInfoShower::SetText(std::string_view text) {
  Find<Label>("Text")->SetText(text);
}

void MinigameInfoShower::FadeTo(float alpha) {
  constexpr float kWholeFade = 0.2f;
  _fade.Cancel();
  SetActive(true);
  const float time = kWholeFade * std::abs(alpha - Get<CanvasGroup>()->Alpha());
  _fade = FadeGroupTo(&GetObject(), alpha, time).Then([this, alpha] { SetActive(alpha > 0); });
}

void MinigameInfoShower::JumpTo(float alpha) {
  _fade.Cancel();
  Get<CanvasGroup>()->SetAlpha(alpha);
  SetActive(alpha > 0);
}
