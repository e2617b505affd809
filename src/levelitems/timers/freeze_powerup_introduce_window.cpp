#include "levelitems/timers/freeze_powerup_introduce_window.h"

#include "app/localization/localer.h"
#include "engine/scene/scene_tree.h"
#include "levelitems/hud_effects.h"
#include "story/dialogs/dialog_bubble.h"

void FreezePowerupIntroduceWindow::Tell(int dialogue, std::function<void()> then) {
  auto* window = Scenes()
                     .Make("Prefabs/UI/freezer/FreezePowerupIntroduceWindow", UICanvas())
                     ->Get<FreezePowerupIntroduceWindow>();
  window->_currentDialogueNumber = dialogue;
  window->_then = std::move(then);
  window->Show();
}

void FreezePowerupIntroduceWindow::Created() {
  BaseUIController::Created();
  RootUIController = false;
  On("ClicksCatcherOnClick", [this] { GoOn(); });
  OnBack([this] { GoOn(); });
}

void FreezePowerupIntroduceWindow::Show() {
  constexpr float kPause = 1;
  _listed.Take(Name());
  _timeStop.Take();
  SetSliding(true);
  FadeGroupTo(&GetObject(), 1, UIConsts::SHOW_TWEEN_TIME).Delay(kPause).Then([this] {
    SetSliding(false);
    GoOn();
  });
}

void FreezePowerupIntroduceWindow::GoOn() {
  constexpr int kPhrases = 2;
  if (_currentPhraseNumber == kPhrases) {
    Hide();
    if (_then) _then();
    return;
  }
  const std::string key =
      fmt::format("DIALOGS.StoryDialogue-{}_{}", _currentDialogueNumber, _currentPhraseNumber++);
  Run(Part<DialogBubble>("Bubble")->ShowText(Localer::GetText(key)));
}

void FreezePowerupIntroduceWindow::Hide() {
  _listed.Release();
  _timeStop.Release();
  SetSliding(true);
  FadeGroupTo(&GetObject(), 0, UIConsts::HIDE_TWEEN_TIME);
  Scenes().Destroy(&GetObject(), UIConsts::HIDE_TWEEN_TIME);
}
