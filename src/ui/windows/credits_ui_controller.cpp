#include "ui/windows/credits_ui_controller.h"

#include <algorithm>

#include "app/consts.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/loading/loading_overlay.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"

void CreditsUIController::Started() {
  NeedRescale = false;
  GetObject().SetScale(1);
  const Ref<CreditsScript> credits = Part<CreditsScript>("Credits");
  credits->InitCredits();
  OnBack([credits] { credits->Close(); });
}

// The pictures fill a window of any shape, and the text fits its width.
void CreditsUIController::LateStep(float) {
  Canvas* canvas = GetObject().GetInParents<Canvas>();
  if (!canvas) return;
  const Vec2 design = UIConsts::DESIGN_RESOLUTION, screen = TheDevice().ScreenSize();
  canvas->SetReference(design, screen.x * design.y < screen.y * design.x ? 1 : 0);
  canvas->SetFit(Canvas::Fit::Match);
  Object& text = Part<Label>("AText")->GetObject();
  text.SetScale(std::min(1.0f, canvas->Size().x / text.Rect()->Size().x));
}

void CreditsScript::Fields(FieldVisitor& field) {
  FIELDS(_text, _imageA, _imageB, _availableSprites);
}

void CreditsScript::InitCredits() {
  if (!_text || !_imageA || !_imageB || _availableSprites.empty()) return;
  After(0.5f, [this] { _locked = false; });
  _imageA->SetSprite(_availableSprites[0]);
  _imageB->SetSprite(_availableSprites[0]);
  _imageB->SetAlpha(0);
  Run(StartText());
}

Routine CreditsScript::StartText() {
  constexpr float kLogoHeight = 340;  // above the text
  co_await Seconds(0.1f);
  Object& text = _text->GetObject();
  const float height = _text->PreferredSize().y;
  text.MakeRect().SetSize({text.Rect()->Size().x, height});
  // The text's scale may change on the way, with the window's width.
  const auto way = [&text, height] {
    return height * text.Scale().y + UIConsts::DESIGN_RESOLUTION.y;
  };
  const auto scroll = [&text, way](float share) {
    const float start = -way() / 2 - kLogoHeight * text.Scale().y;
    text.SetPosition({0, Lerp(start, way() / 2, share)});
  };
  const float seconds = way() / MapConsts::CREDITS_SCROLL_SPEED;
  scroll(0);
  const Ref<LoadingOverlay> loading = Scenes().FindComponent<LoadingOverlay>();
  co_await Until([&] { return !loading || !loading->IsShown(); });
  ChangeValue(&text, 0, 1, seconds, scroll);
  After(seconds, [this] { Close(); });
  After(MapConsts::CREDITS_SWITCH_DELAY, [this] { ChangePicture(); });
}

void CreditsScript::ChangePicture() {
  Object* shown = &_imageA->GetObject();
  Object* other = &_imageB->GetObject();
  if (!_isCurrentA) std::swap(shown, other);
  _isCurrentA = !_isCurrentA;
  _currentImage = (_currentImage + 1) % static_cast<int>(_availableSprites.size());
  shown->Get<Image>()->SetSprite(_availableSprites[static_cast<std::size_t>(_currentImage)]);
  CancelTweens(shown);
  CancelTweens(other);
  FadeTo(shown, 1, MapConsts::CREDITS_SWITCH_SPEED);
  FadeTo(other, 0, MapConsts::CREDITS_SWITCH_SPEED);
  After(MapConsts::CREDITS_SWITCH_DELAY, [this] { ChangePicture(); });
}

void CreditsScript::Step(float) {
  if (!_locked && GameInput().Released()) Close();
}

void CreditsScript::Close() {
  if (std::exchange(_locked, true)) return;
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE);
}
