#pragma once

#include <string>
#include <string_view>

#include "app/events/event_data.h"
#include "data/game_enums.h"

struct UserData;

// What an obstacle asks for, and how much of it the player has.
struct ObstacleDemand {
  // Reads the event that the board sends when an obstacle is tapped.
  static ObstacleDemand Read(const EventData& request, const UserData& player);

  bool IsPuzzle() const { return required == "minigame"; }
  bool IsFerry() const;  // paid in gold
  bool NeedsPriceAlone() const { return !needsTool && !IsPuzzle(); }
  bool NeedsPrice() const { return required.find("resource") != std::string::npos; }
  bool LacksTool() const { return needsTool && !hasItem; }
  bool CanBeMet() const;

  std::string PriceItem() const;  // has the resource's name and picture
  std::string_view ButtonKey() const;
  EventData Payment() const;  // for OnObstacleItemUsedEvent

  int id = -1;
  std::string type, required, item;
  ResourceType resource = ResourceType::Wood;
  int amount = 0;  // what will be taken of the resource
  bool needsTool = false, hasItem = false, hasAmount = false;
};
