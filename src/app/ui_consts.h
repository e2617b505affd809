#pragma once

#include <span>
#include <string_view>

#include "engine/basics/math.h"
#include "engine/time/tween.h"

// The screens of the game and how they move. The names are those of the scenes, the windows'
// layouts and their objects.
struct UIConsts {
  enum class SCENE_ID {
    NONE = -1,
    STARTSCENE,
    MAINMENU,
    VILLAGE,
    VAZUR3,
    VAZUR3_CHALLANGE,
    DEBUG_LEVELLIST,
    MAP_EDITOR_SCENE,
    CREDITS_SCENE,
    TEMP_SCENE,
    SPLASH_SCENE,
    INTRO_SCENE,
    OUTRO_SCENE,
    EMPTY_SCENE,
    MINIGAMES_SCENE,
  };
  enum class FORM_ID {
    NONE = -1,
    SHOP,
    MAIN_MENU,
    OPTIONS_WINDOW,
    EXIT_GAME_WINDOW,
    VAZUR3_MAIN_MENU,
    INVENTORY,
    PLAY_WINDOW,
    NOMOVE_WINDOW,
    INPUT_WINDOW,
    NEW_USER_WINDOW,
    USER_SELECTION_WINDOW,
    CONFIRM_WINDOW,
    CREDITS,
    RESHUFFLE_ANIMATION,
    HELP,
    TUTOR,
    FINISHLEVEL_WINDOW,
    POWERUP_BUY,
    SPECIAL_PLAY_WINDOW,
    TEMP_WINDOW,
    MORE_GAMES,
    CHALLENGE_MAIN_MENU,
    LEADERBOARD,
    SELECTFRIENDS_WINDOW,
    CONNECTFACEBOOK_WINDOW,
    CONFIRM_WINDOW_BIG,
    PURCHASE_FADER,
    REMOVE_ADS_WINDOW,
    MINIGAME,
    SUPER_MAP_WINDOW,
    MODE_WINDOW,
    OUT_OF_TIME_WINDOW,
    DAILY_REWARD_WINDOW,
    EYEBALL_MAP_WINDOW,
    POWER_UP_REFILL_WINDOW,
    REVIEW_GAME_WINDOW,
    FLASH_SALE_WINDOW,
    TIMED_SALE_WINDOW,
    DAILY_REWARD7_WINDOW,
    SLOT_MACHINE,
    LANGUAGE_SELECT_WINDOW,
    PRE_FINISH_LEVEL_WINDOW,
    REWARDED_SURVEY_WINDOW,
    BUY_FREEZER_WINDOW,
    MINIGAMES_MENU,
  };
  // Small windows that belong to the board.
  enum class POP_UP_ID {
    NONE = -1,
    OBSTACLE_POP_UP,
    TREASURE_CHEST_POP_UP,
    CAUTION_POP_UP,
  };

  struct Form {
    FORM_ID id;
    std::string_view name;
    std::string_view controller;  // the component that runs the window
    bool over = false;            // may open while another window is open
  };
  struct PopUp {
    POP_UP_ID id;
    std::string_view name;
    std::string_view controller;
  };
  // Null for NONE.
  static const Form* Find(FORM_ID id);
  static const PopUp* Find(POP_UP_ID id);

  static constexpr Vec2 DESIGN_RESOLUTION{1920, 1080};

  // A window waits above the screen and slides in.
  static constexpr Vec2 START_POSITION{0, 1080};
  static constexpr Vec2 STOP_POSITION{0, 0};
  static constexpr Ease SHOW_EASE = Ease::OutBack;
  static constexpr Ease HIDE_EASE = Ease::InBack;
  static constexpr float SHOW_DELAY_TIME = 0.1f;
  static constexpr float HIDE_DELAY_TIME = 0;
  static constexpr float SHOW_TWEEN_TIME = 0.35f;
  static constexpr float HIDE_TWEEN_TIME = 0.35f;

  static constexpr float ANTI_MULTI_CKLICK_TIMEOUT = 0.4f;  // further clicks are ignored that long
  static constexpr bool ENABLED_INTERACTABLE = true;        // and the button is greyed until then

  static constexpr float VILLAGE_FLYPARTICLE_TIME = 2;
  static constexpr float SCROLL_TIME = 0.2f;
  static constexpr float CANVAS_SCALE = 1.35f;

  // Collected items fly to their counters.
  static constexpr float EFFECTS_FLY_OBSTACLE_TWEEN_TIME = 0.9f;
  static constexpr float EFFECTS_FLY_OBSTACLE_DELAY_TIME = 0;
  static constexpr Ease EFFECTS_FLY_OBSTACLE_EASE = Ease::InCubic;
  static constexpr float EFFECTS_RELOCATION_OBSTACLE_TWEEN_TIME = 0.3f;
  static constexpr Ease EFFECTS_RELOCATION_OBSTACLE_EASE = Ease::InCubic;
};

// The names of the screens in content files.
std::span<const EnumName> NamesOf(UIConsts::SCENE_ID);
std::span<const EnumName> NamesOf(UIConsts::FORM_ID);
std::span<const EnumName> NamesOf(UIConsts::POP_UP_ID);

// "" for NONE.
std::string_view NameOf(UIConsts::SCENE_ID id);
std::string_view NameOf(UIConsts::FORM_ID id);
std::string_view NameOf(UIConsts::POP_UP_ID id);
