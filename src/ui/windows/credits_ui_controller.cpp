#include "ui/windows/credits_ui_controller.h"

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
  // The pictures fill a screen of any shape.
  NeedRescale = false;
  GetObject().SetScale(1);
  const Vec2 design = UIConsts::DESIGN_RESOLUTION;
  const auto width = static_cast<float>(TheDevice().screenWidth);
  const bool isNarrow = width / static_cast<float>(TheDevice().screenHeight) < design.x / design.y;
  if (Canvas* canvas = GetObject().GetInParents<Canvas>()) {
    canvas->SetReference(design, isNarrow ? 1 : 0);
    canvas->SetFit(Canvas::Fit::Match);
  }
  const Ref<CreditsScript> credits = Part<CreditsScript>("Credits");
  credits->InitCredits();
  OnBack([credits] { credits->Close(); });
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
  const float screen = UIConsts::DESIGN_RESOLUTION.y;
  const float seconds = (height + screen) / MapConsts::CREDITS_SCROLL_SPEED;
  const float below = -(height + screen) / 2 - kLogoHeight;
  text.MakeRect().SetSize({text.Rect()->Size().x, height});
  text.SetPosition({0, below});
  const Ref<LoadingOverlay> loading = Scenes().FindComponent<LoadingOverlay>();
  co_await Until([&] { return !loading || !loading->IsShown(); });
  MoveTo(&text, {0, (height + screen) / 2}, seconds);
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
