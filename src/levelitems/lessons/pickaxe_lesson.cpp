#include "levelitems/lessons/pickaxe_lesson.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/basics/lists.h"
#include "levelitems/bag/inventory_bot_controller.h"
#include "levelitems/level_tips.h"

namespace {

constexpr auto kTip = TutorialConsts::TUTORIAL_28;

// Returns false if there is no pickaxe, if it was explained before, or while the player is busy.
bool IsPickaxeNews(const InventoryBotController& bag) {
  MatchBoard* board = LevelBoard();
  return board && !board->Camera().IsMoving() && !Player().TimeStop &&
         !GameManager::Flow().IsPopUpOpen("obstacle_pop-up") && bag.IsAtRest() &&
         Player().Tutorials && !WasTipSeen(kTip) &&
         Contains(Player().ObstacleItems, ItemType::OB_pickaxe);
}

}  // namespace

// The rocks' pop-up closes the tip, which returns until the player has used the pickaxe.
Routine TeachPickaxe(InventoryBotController& bag) {
  for (;;) {
    co_await Until([&] { return IsPickaxeNews(bag); });
    Player().SetTutorialShowed(TutorialConsts::TUTORIAL_18);
    Player().AddAnalyticsEvent("zz_004_020_pickaxe_found");
    LevelBoard()->Tutorials.ShowFirstRocks();
    co_await Until([] { return !IsTipShowing(kTip); });
  }
}
