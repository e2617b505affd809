#pragma once

#include <string>
#include <vector>

#include "app/events/event_data.h"
#include "app/ui_consts.h"
#include "data/game_enums.h"

// Who sent the player to the shop, and the way back there.
struct ShopOrigin {
  struct Window {
    UIConsts::FORM_ID form;
    EventData request = {};
  };

  explicit ShopOrigin(const EventData& request = {});

  std::vector<Window> WindowsToReopen() const;  // at once
  void Return() const;

  std::string fromScreen;
  PowerUpType powerUp;
  bool isResurrectPatch, isOverview;
};
