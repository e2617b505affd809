/*
 * Moves the village on by one minigame once the tutorial and the current minigame's dialogue were
 * shown. The table forms a ring, Pipes, InvisiblePainting, Difference and Pipes again, and the
 * level of the minigame being left goes up by one.
 */
#include "hud/village_minigame_turn.h"

#include <algorithm>

#include "data/user_data.h"

namespace {

struct Turn {
  EMinigameType kind;
  std::string_view dialogue;
  EMinigameType next;
};
constexpr Turn kTurns[] = {
    {EMinigameType::Pipes, "StoryDialogue-11", EMinigameType::InvisiblePainting},
    {EMinigameType::InvisiblePainting, "StoryDialogue-13", EMinigameType::Difference},
    {EMinigameType::Difference, "StoryDialogue-9", EMinigameType::Pipes},
};

}  // namespace

void UpdateVillageMinigame(UserData& player) {
  const Turn* turn = std::ranges::find(kTurns, player.CurrentVillageMinigame, &Turn::kind);
  // A minigame outside the table changes nothing.
  if (turn == std::end(kTurns) || !player.IsTutorialShowed("Tutorial_91") ||
      !player.IsDialogShowed(turn->dialogue)) {
    return;
  }
  player.VillageMinigameCompleted = false;
  player.MinigameCurrentRewardCount = 0;  // the next minigame has its own reward
  ++player.VillageMinigameLevels[turn->kind];
  player.CurrentVillageMinigame = turn->next;
}
