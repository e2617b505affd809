#include "minigames/minigames_buttons_script.h"

#include <algorithm>

#include "app/localization/localer.h"
#include "engine/drawing/particles.h"
#include "engine/files/resources.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

void MinigamesButtonsScript::Fields(FieldVisitor& field) {
  field("ButtonInstructions", buttonInstructions);
  field("ButtonReset", buttonReset);
  field("ButtonSkip", buttonSkip);
  field("ButtonClose", buttonClose);
  field("InstructionsWindow", instructionsWindow);
  field("SkipWindow", skipWindow);
  field("Banner", _banner);
}

void MinigamesButtonsScript::Arrange(const MinigameKind& kind, std::string_view name,
                                     bool canSkip) {
  instructionsWindow->CloseAtOnce();
  skipWindow->CloseAtOnce();
  CancelTweens(_banner.Get());
  _banner->SetActive(false);
  Find<ParticleSystem>("Confetti")->Clear();
  PlaceButtons(kind.frame, canSkip);

  const Ref<Object> ribbon = Find("TitleRibbon");
  ribbon->SetActive(!kind.title.empty());
  ribbon->SetPosition({0, kind.frame.size.y * kind.frame.scale / 2 + 4});
  if (ribbon->IsActive()) SetText("TitleRibbon", kind.title);

  const bool isChest = kind.type == EMinigameType::LockPicking;
  SetText("ButtonSkip", isChest ? "SolveRevude" : "MinigameSkipButton");
  SetText("SkipWindow/Panel/Ribbon", isChest ? "SolveRevude" : "MiniGamesSkip");
  SetText("InstructionsWindow/Panel/Text", "Instructions_" + std::string(name));

  const std::string help = "art/puzzles/help/" + std::string(NameOf(kind.type));
  const Ref<Image> picture = Find<Image>("InstructionsWindow/Panel/Picture");
  picture->SetActive(Resources().Exists(help));
  if (picture->IsActive()) picture->SetSprite(Resources().GetSprite(help));
}

void MinigamesButtonsScript::PlaceButtons(const MinigameFrame& frame, bool canSkip) {
  buttonClose->SetPosition(frame.closeButton);
  buttonInstructions->SetPosition({-frame.buttonsApart, frame.buttonsY});
  buttonSkip->SetPosition({0, frame.buttonsY});
  // Its text is the longest, so it takes the room that the others leave.
  const Vec2 others = buttonReset->Rect()->Size();
  buttonSkip->Rect()->SetSize({std::max(others.x, frame.buttonsApart - 10), others.y});
  buttonReset->SetPosition({frame.buttonsApart, frame.buttonsY});
  buttonInstructions->SetActive(frame.hasButtons);
  buttonReset->SetActive(frame.hasButtons);
  buttonSkip->SetActive(canSkip);
}

void MinigamesButtonsScript::SetText(std::string_view part, std::string_view key) {
  Find<Label>(part)->SetText(Localer::GetText(key));
}

void MinigamesButtonsScript::ShowBanner(std::string_view textKey, float endScale,
                                        std::string_view ribbon) {
  SetText("Banner", textKey);
  _banner->Get<Image>()->SetSprite(Resources().GetSprite(ribbon));
  CancelTweens(_banner.Get());
  _banner->SetScale(0);
  _banner->SetActive(true);
  ScaleTo(_banner.Get(), {0.8f, 0.8f}, 0.3f).Curve(Ease::OutBack).Then([this, endScale] {
    ScaleTo(_banner.Get(), {endScale, endScale}, 1.25f).Then([this] {
      ScaleTo(_banner.Get(), {0, 0}, 0.15f).Curve(Ease::InBack).Then([this] {
        _banner->SetActive(false);
      });
    });
  });
}

void MinigamesButtonsScript::ThrowConfetti() {
  Find<ParticleSystem>("Confetti")->Play();
}
