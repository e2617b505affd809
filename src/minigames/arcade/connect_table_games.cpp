/*
 * Registers the board components of three table games and puts two of them on the debug list.
 */
#include "minigames/arcade/connect_table_games.h"

#include "engine/scene/add_components.h"
#include "minigames/arcade/bloomsday/bloomsday_minigame.h"
#include "minigames/arcade/munch/roviv_arazi_minigame.h"
#include "minigames/arcade/poker/pokitaire_minigame.h"
#include "minigames/minigame_kinds.h"
#include "ui/debug_list.h"

void ConnectTableGames() {
  using namespace minigames;
  ADD_COMPONENTS(ComponentTypes(), BloomsdayMinigame, PokitaireMinigame, RovivAraziMinigame,
                 RovivAraziSlot);

  // The level is 0 because Bloomsday has no levels: its `LoadLevel` ignores the number and
  // succeeds.
  AddToDebugList("Bloomsday", [] { OpenMinigame(EMinigameType::Bloomsday, 0); });
  AddToDebugList("Pokitaire", [] { OpenMinigame(EMinigameType::Pokitaire, 0); });
}
