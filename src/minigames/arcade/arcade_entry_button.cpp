#include "minigames/arcade/arcade_entry_button.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/ui/controls.h"
#include "engine/ui/label.h"
#include "minigames/arcade/arcade_game.h"
#include "minigames/arcade/arcade_intro_window.h"
#include "story/tips/tips.h"

void ArcadeEntryButton::Fields(FieldVisitor& field) {
  field("Game", _game);
}

void ArcadeEntryButton::Created() {
  _counterText = Find<Label>("Caption");
  _sunburst = Find("Sunburst");
  Get<Button>()->OnClick([this] { MinigameButtonOnClick(); });
}

Routine ArcadeEntryButton::CountDown() {
  for (;;) {
    const std::int64_t left = ArcadeGameOf(_game).TicksToWait();
    _counterText->SetText(WaitText(left));
    _sunburst->SetActive(left <= 0);
    co_await Seconds(0.5f);
  }
}

void ArcadeEntryButton::MinigameButtonOnClick() {
  if (!GameManager::Flow().IsClickAllowed(Name())) return;
  const ArcadeGame& game = ArcadeGameOf(_game);
  MusicManager::PlaySound("button_click");
  MarkTipSeenForGood(game.buttonTip);
  CloseTip(game.buttonTip);

  if (!Player().IsDialogShowed(game.dialogue)) {
    // The village opens the game when the dialogue has ended.
    const bool isHeld = IsTipShowing(game.openedHold);
    if (!isHeld && !Player().IsTutorialShowed(game.openedHold)) HoldTips(game.openedHold);
    EventManager::OnMinigameDialogueNeeded.Call({{"dialogueName", game.dialogue}});
  } else if (game.TicksToWait() <= 0 && !_introWindow) {
    _introWindow = ArcadeIntroWindow::Open(game);
  }
}
