#pragma once

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/cheats/match_cheats.h"
#include "ui/base_ui_controller.h"
#include "ui/ui_button.h"

// The few buttons around the board of a challenge.
class ChallengeMainMenuWindowUIController : public BaseUIController {
 public:
  void Created() override {
    BaseUIController::Created();
    _levelSelectButton = Part("ButtonSelectLevel");
    _restartButton = Part<UIButton>("RestartCLButton");
    On("ButtonMenuOnClick", [] { OpenWindow(FORM_ID::OPTIONS_WINDOW, {{"scene", "vazur3"}}); });
    On("ButtonSelectLevelOnClick",
       [] { GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::DEBUG_LEVELLIST); });
    On("RestartCLButtonOnClick", [this] {
      EventManager::OnQuickRestartLevelPressed.Call();
      BlockRestartButton();
    });
  }
  void Started() override {
    BlockRestartButton();
    MusicManager::PlayVazur3Tracks();
  }
  void Step(float) override { _levelSelectButton->SetActive(MatchCheats::IsCheatEnabled); }
  void Show() override { ShowAtOnce(); }
  void Hide() override { HideAtOnce(); }

 private:
  // While the board is being built.
  void BlockRestartButton() {
    constexpr float kSeconds = 1.5f;
    _restartButton->Disable();
    After(kSeconds, [this] { _restartButton->Enable(); });
  }

  Ref<Object> _levelSelectButton;
  Ref<UIButton> _restartButton;
};
