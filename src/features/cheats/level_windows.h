#pragma once

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/ui_consts.h"
#include "board/cheats/move_chooser.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "features/powerups/power_ups_base.h"

// Where the finger is when it holds a power-up over a cell, which is above the finger
inline Vec2 FingerUnder(MatchBoard& board, BoardPos cell) {
  return board.Camera().WorldToScreen(WorldPosOf(cell)) - Vec2{0, MatchConsts::CELL_SIZE};
}

// Replaces the windows around a level: pays for obstacles, opens chests, solves their puzzles,
// and ends the level when the game offers it.
class LevelWindows {
 public:
  explicit LevelWindows(MatchBoard& board) : _board(board) {
    using FORM_ID = UIConsts::FORM_ID;
    _events.On(EventManager::OnOpenFormNeededEvent, [this](const EventData& data) {
      const FORM_ID form = data.Get<FORM_ID>("form", FORM_ID::NONE);
      if (form == FORM_ID::FINISHLEVEL_WINDOW) Finish();
    });
  }

  // Opens an obstacle or a chest in the active area that the player can pay for. Returns false
  // if there is none. Let the board come to rest before the next call.
  bool OpenSomething() {
    const auto isInSight = [this](const Cell* cell) {
      const bool isShown = cell->ShowsPart(CellPart::Geometry) || cell->ShowsPart(CellPart::Chest);
      return isShown && _board.ActiveRect.Shrunk(3, 2, 3, 2).Contains(cell->BoardPos);
    };
    for (const auto& [id, obstacle] : _board.MatchBoardData().ObstaclesData) {
      if (std::ranges::none_of(obstacle.Cells, isInSight) || !CanOpen(_board, obstacle)) continue;
      Pay(obstacle);
      return true;
    }
    for (const TreasureChest& chest : _board.MatchBoardData().TreasureChestsData) {
      if (std::ranges::none_of(chest.Cells, isInSight) || !CanOpen(_board, chest)) continue;
      Open(chest);
      return true;
    }
    return false;
  }

  // Drags a charged power-up from the bar to a cell. Returns false if none fits.
  bool UsePowerUp(BoardPos at) {
    using enum PowerUpType;
    for (const PowerUpType type : {Tornado, Lightning, Bomb}) {
      const bool isCharged = _board.Player().PowerUpMeter.Get(type) >= 1;
      if (!isCharged || !PowerUpsBase::CanAimAt(type, _board, _board.GetCell(at))) continue;
      EventManager::OnPowerUpClickedEvent.Call({{"type", type}});
      const auto hand = _board.MouseState;
      hand->MouseUp(FingerUnder(_board, at), 0);
      return true;
    }
    return false;
  }

  void Finish() { _board.FinishLevel(BoardValueType::BVT_AllLevelStuffCleared); }

 private:
  void Pay(const ObstacleUnlockingData& obstacle) {
    EventData paid{{"obstacleId", obstacle.Id}};
    if (obstacle.Required == "minigame") {
      paid.Set("noAnim", true);
    } else {
      EventManager::OnObstacleItemUsedEvent.Call(
          {{"itemName", obstacle.NeedsTool() ? obstacle.Item : std::string()},
           {"obstacleId", obstacle.Id}});
    }
    EventManager::OnPlayObstacleUnlockAnimEvent.Call(paid);
  }

  void Open(const TreasureChest& chest) {
    EventData opened{{"chestId", chest.Id}};
    if (chest.Type == TreasureChestType::TCT_RevudeGame) {
      opened.Set("revude", true);
    } else {
      opened.Set("itemType", ItemType::gold_treasure_chest_key);
    }
    EventManager::OnChestKeyUsedEvent.Call(opened);
  }

  MatchBoard& _board;
  EventListener _events;
};
