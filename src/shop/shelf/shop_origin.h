#pragma once

#include <string>
#include <vector>

#include "app/events/event_data.h"
#include "app/ui_consts.h"
#include "data/game_enums.h"

// Where the player came to the shop from, and the way back.
struct ShopOrigin {
  struct Window {
    UIConsts::FORM_ID form;
    EventData request = {};
  };

  explicit ShopOrigin(const EventData& request = {});

  std::vector<Window> WindowsToReopen() const;  // those that `Return` opens at once
  void Return() const;

  std::string fromScreen;
  PowerUpType powerUp;
  bool isResurrectPatch, isOverview;
};
