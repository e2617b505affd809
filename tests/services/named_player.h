#pragma once

#include "tests/game/whole_game.h"

// The whole game in an empty main menu, with a player called Ann who needs no tips.
class NamedPlayerTest : public WholeGameTest {
 protected:
  NamedPlayerTest() {
    Settings().AddUser("Ann", false);
    Settings().ChangeUser("Ann");
    Settings().RemoveUser("default");
    Player().Tutorials = false;
    Advance(2);
    Flow().GetFormFromID(FORM_ID::NEW_USER_WINDOW)->Send("Hide");
    Advance(0.5f);
  }
};
