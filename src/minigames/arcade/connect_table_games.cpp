#include "minigames/arcade/connect_table_games.h"

#include "minigames/arcade/bloomsday/bloomsday_minigame.h"
#include "minigames/arcade/poker/pokitaire_minigame.h"

void ConnectTableGames() {
  using namespace minigames;
  ComponentTypeTable& types = ComponentTypes();
  types.Add<BloomsdayMinigame>("BloomsdayMinigame");
  types.Add<PokitaireMinigame>("PokitaireMinigame");
}
