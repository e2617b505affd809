#pragma once

#include <string_view>

#include "engine/basics/math.h"

// Values that several parts of the game share.
struct Consts {
  static constexpr std::string_view VERSION = "1.0.0";  // of this release, as stores show it

  // Where the player's progress is kept, and in which form.
  static constexpr std::string_view APP_NAME = "Thornvex Mobile";
  static constexpr int APP_VERSION = 108;
  static constexpr int SETTINGS_STRUCTURE_VERSION = 108;
  static constexpr std::string_view BACKUP_NAME = "TX_backup";
  static constexpr std::string_view BACKUP_NAME_VERSION = "TX_backup_version";

  // Pages of the publisher.
  static constexpr std::string_view GAME_URL = "https://thornvex.example/game";
  static constexpr std::string_view FACEBOOK_URL = "https://thornvex.example/community";
  static constexpr std::string_view INSTAGRAM_URL = "https://thornvex.example/pictures";
  static constexpr std::string_view PELLOMAR_FEEDBACK_URL = GAME_URL;
  static constexpr std::string_view PELLOMAR_SUPPROT_EMAIL =
      "mailto:support@thornvex.example?subject=Thornvex Feedback";

  static constexpr std::string_view SORTING_LAYER_TOPEFFECTS = "TopEffects";
  static constexpr std::string_view SORTING_LAYER_UNDERUIEFFECTS = "UnderUIEffects";
  static constexpr std::string_view SORTING_LAYER_UI = "UI";
  static constexpr std::string_view SORTING_LAYER_UIEFFECTS = "UIEffects";
  static constexpr std::string_view SORTING_LAYER_NEWFALLINGCHIPS = "NewFallingCells";

  static constexpr int LEVELS_COUNT = 112;
  static constexpr int PREV_MAIN_LEVELS_COUNT = 42;  // where replays begin for older saves

  // What a new player has.
  static constexpr int START_GEMS_COUNT = 10;
  static constexpr int START_POWERUP_COUNT = 1;  // of each
  static constexpr int START_FEATHERS_COUNT = 1;
  static constexpr int START_TICKETS_COUNT = 1;
  static constexpr int START_TOKENS_COUNT = 0;
  static constexpr int MAX_LIVES_COUNT = 5;
  static constexpr int PUSH_NOTIFICATIONS_COUNT = 9;
  static constexpr int FAKE_ACCAUNTS_COUNT = 5;  // made-up rivals in the local leaderboard

  static constexpr int SEQUENCE_REWARD_MIN = 15;
  static constexpr int SEQUENCE_REWARD_MAX = 25;  // inclusive
  static constexpr int CHANCE_OF_GLOWINGPIECE = 20;
  static constexpr int MAX_UPGRADES = 30;  // tributes pay gems beyond it
  static constexpr int GEMS_FOR_ADD_REWARD = 2;
  static constexpr int ADD_FOR_EYEMAP_TIME = 12;  // hours between free views of the overview map
  static constexpr int MAP_REVEAL_PRICE = 20;
  static constexpr int FLASH_SALE_AMOUNT = 100;
  static constexpr float FLASH_SALE_COST = 0.99f;
  static constexpr int MEDALLIONS_GEMS_RANGE_1 = 30;
  static constexpr int MEDALLIONS_GEMS_RANGE_2 = 40;
  static constexpr int MEDALLIONS_POWER_UP_REFILLS_RANGE_1 = 3;
  static constexpr int MEDALLIONS_POWER_UP_REFILLS_RANGE_2 = 5;
  static constexpr int MEDALLIONS_TIME_REFILLS_RANGE_1 = 3;
  static constexpr int MEDALLIONS_TIME_REFILLS_RANGE_2 = 5;
  static constexpr int MEDALLIONS_SLOT_TOKENS_RANGE_1 = 2;
  static constexpr int MEDALLIONS_SLOT_TOKENS_RANGE_2 = 4;
  static constexpr int SHOW_INTERSTITIAL_AD = 5;
  static constexpr int SHOW_INTERSTITIAL_AD_NONORGANIC = 1;

  // The music is changed by the next scene, not by the window that leaves the level.
  static constexpr bool SWITCH_MUSIC_IN_START = true;

  // Prefixes of the names of board objects that the overview map handles separately.
  static constexpr std::string_view OBSTACLE = "Obstacle";
  static constexpr std::string_view RESOURCE = "Resource";
  static constexpr std::string_view RUNE_DIRT = "RuneDirt";

  // The characters for a cell's flags in a save.
  static constexpr char TRUE = 'T';
  static constexpr char FALSE = 'F';
};

// Values of the village, the dialogues and the credits.
struct MapConsts {
  static constexpr float DIALOGS_MUSIC_VOLUME = 0.1f;  // while people talk
  static constexpr float INTRO_MUSIC_VOLUME = 0.25f;
  static constexpr float DIALOGS_BLUR_SIZE = 2;

  static constexpr int HORSE_NAME_MAX_LENGTH = 15;
  static constexpr int USER_NAME_MAX_LENGTH = 9;
  static constexpr int SHIELDS_FOR_ROYAL_COMMENDATION = 500;

  static constexpr float CREDITS_SCROLL_SPEED = 60;
  static constexpr float CREDITS_SWITCH_DELAY = 5;
  static constexpr float CREDITS_SWITCH_SPEED = 1;

  static constexpr std::string_view TUTOR_19_LEVEL = "7";
  static constexpr std::string_view TUTOR_20_LEVEL = "14";
  static constexpr std::string_view TUTOR_29_LEVEL = "9";

  // The position of a tutorial's arrow relative to its target.
  static constexpr Vec2 ARROW_AT_PORTAL{1, 0};
  static constexpr float ARROW_AT_INVENTORY_DY = -110;
};
