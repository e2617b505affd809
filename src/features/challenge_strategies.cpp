#include "features/challenge_strategies.h"

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/user_data.h"

void ChallengeDialogsStrategy::OndEndDialogs(MatchBoard& board) {
  board.Player().SetTutorialShowed(ZARUROZ_DIALOG_ID);
  ShowBubleDialog();
}

void ChallengeDialogsStrategy::ShowBubleDialog() {
  EventManager::OnEventToZarurozDialog.Call({{"command", "show"}});
  UpdateDialog();
}

void ChallengeDialogsStrategy::UpdateDialog() {
  EventManager::OnEventToZarurozDialog.Call({{"command", "update"}});
}
