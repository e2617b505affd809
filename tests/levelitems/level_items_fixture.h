#pragma once

#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/ui/controls.h"
#include "engine/ui/label.h"
#include "features/cheats/level_windows.h"
#include "levelitems/bag/inventory_bot_controller.h"
#include "levelitems/powerups/power_up_charges.h"
#include "levelitems/timers/power_up_timer_prefab_scipt.h"
#include "story/tips/tips.h"
#include "tests/game/whole_game.h"

// Plays levels by touches, with tips off and with a limit of moves instead of time.
class LevelItemsTest : public WholeGameTest {
 protected:
  LevelItemsTest() {
    Settings().AddUser("Mira", false);  // nothing is sold to somebody without a name
    Settings().ChangeUser("Mira");
    Settings().RemoveUser("default");
    Player().Tutorials = false;
    Player().AlwaysMode = true;
    Player().TimedMode = false;
    for (const char* lesson : {"Tutorial_42", "Tutorial_sparkles", "Tutorial_33", "Tutorial_90"}) {
      MarkTipSeenForGood(lesson);
    }
  }

  // Declines the offer at the level's start.
  void Play(int level) {
    bool hasBegun = false;
    EventListener events;
    events.On(EventManager::OnStartLevelAnimationFinishedEvent, [&] { hasBegun = true; });
    Player().CurrentLevelNumber = level;
    Flow().TransitToScene(SCENE_ID::VAZUR3);
    ASSERT_TRUE(AdvanceUntil([&] { return hasBegun; }, 60));
    Advance(2);
    if (Flow().IsWindowOpened(FORM_ID::POWER_UP_REFILL_WINDOW)) Tap("NoThanks");
  }

  void Resume() {
    Flow().TransitToScene(SCENE_ID::MAINMENU);
    Advance(2);
    Play(Player().CurrentLevelNumber);
  }
  static void OwnAllPowerUps(int charges) {
    for (const PowerUpType type : kPowerUps) {
      Player().PowerUpsState[type] = 1;
      Player().PowerUpCounter[type] = charges;
      Player().PowerUpMeter[type] = static_cast<float>(charges);
    }
  }

  static MatchBoard& Board() { return *LevelBoard(); }
  static InventoryBotController& Bag() { return *Scenes().FindComponent<InventoryBotController>(); }
  static bool IsUsable(std::string_view names) {
    const Object* object = FindShown(names);
    return object && object->Get<Button>()->Interactable();
  }
  static std::size_t Badges() { return Scenes().FindComponents<PowerUpTimerPrefabScipt>().size(); }

  static Vec2 FromTop(Vec2 screen) {
    return {screen.x, Board().Camera().ScreenSize().y - screen.y};
  }
  static Vec2 FingerToAim(PowerUpType type) {
    for (int step = 0;; ++step) {
      const BoardPos at = Board().CenterPos() + BoardPos{step % 5 - 2, step / 5 - 2};
      if (PowerUpsBase::CanAimAt(type, Board(), Board().GetCell(at)) || step > 24) {
        return FromTop(FingerUnder(Board(), at));
      }
    }
  }
  void Touch(Vec2 at) {
    engine.Touch(at.x, at.y);
    Advance(0.6f);
  }
  void DragOut(PowerUpType type, Vec2 to) {
    const Vec2 from = PlaceToTouch(*FindShown("PowerUp" + SlotNameOf(type))).value();
    engine.Drag(from.x, from.y, to.x, to.y);
    Advance(0.6f);
  }
  // The whole drag within one frame
  void FlickOut(PowerUpType type, Vec2 to) {
    const Vec2 from = PlaceToTouch(*FindShown("PowerUp" + SlotNameOf(type))).value();
    GameInput().FeedTouch(0, ::Touch::Phase::Began, FromTop(from));
    GameInput().FeedTouch(0, ::Touch::Phase::Ended, FromTop(to));
    Advance(0.6f);
  }
  // Items that a blast has found open the bag, which covers a part of the board.
  void LetBoardRest() {
    Advance(4);
    AdvanceUntil([] { return !Bag().IsOpen(); });
    Advance(0.3f);
  }
  void LookAtAndTouch(BoardPos at) {
    Board().MoveCameraToPos(at, 0.2f);
    Advance(1.5f);
    Touch(FromTop(Board().Camera().WorldToScreen(WorldPosOf(at))));
  }
  ObstacleUnlockingData& TouchObstacle(int id) {
    ObstacleUnlockingData& obstacle = LevelData().ObstaclesData[id];
    BoardPos sum;
    for (const Cell* cell : obstacle.Cells) sum = sum + cell->BoardPos;
    LookAtAndTouch(sum / static_cast<int>(obstacle.Cells.size()));
    return obstacle;
  }
  void Find(ItemType item) {
    Board().GetCell(Board().CenterPos())->HiddenItem = item;
    Board().SetBoardValue(BoardValueType::BVT_CollectItem, static_cast<int>(item), 0,
                          Board().CenterPos());
  }
};
