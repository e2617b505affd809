#include "app/ui_consts.h"

#include <array>

namespace {

using SCENE_ID = UIConsts::SCENE_ID;
using FORM_ID = UIConsts::FORM_ID;
using POP_UP_ID = UIConsts::POP_UP_ID;

constexpr EnumName kScenes[] = {
    {"StartGameScene", int(SCENE_ID::STARTSCENE)},
    {"MainMenu", int(SCENE_ID::MAINMENU)},
    {"VillageScene", int(SCENE_ID::VILLAGE)},
    {"GameBoardScene", int(SCENE_ID::VAZUR3)},
    {"GameBoardChallengeScene", int(SCENE_ID::VAZUR3_CHALLANGE)},
    {"LevelsListScene", int(SCENE_ID::DEBUG_LEVELLIST)},
    {"MapeditorScene", int(SCENE_ID::MAP_EDITOR_SCENE)},
    {"CreditsScene", int(SCENE_ID::CREDITS_SCENE)},
    {"TempScene", int(SCENE_ID::TEMP_SCENE)},
    {"SplashScene", int(SCENE_ID::SPLASH_SCENE)},
    {"IntroScene", int(SCENE_ID::INTRO_SCENE)},
    {"OutroScene", int(SCENE_ID::OUTRO_SCENE)},
    {"EmptyScene", int(SCENE_ID::EMPTY_SCENE)},
    {"MinigamesScene", int(SCENE_ID::MINIGAMES_SCENE)},
};

constexpr UIConsts::Form kForms[] = {
    {FORM_ID::SHOP, "shop", "ShopUIController", true},
    {FORM_ID::MAIN_MENU, "main_menu", "MainMenuUIController"},
    {FORM_ID::OPTIONS_WINDOW, "options_window", "OptionsWindowUIController"},
    {FORM_ID::EXIT_GAME_WINDOW, "exit_game_window", "ExitGameWindowUIController"},
    {FORM_ID::VAZUR3_MAIN_MENU, "match_3_main_menu", "Vazur3MainMenuWindowUIController"},
    {FORM_ID::INVENTORY, "inventory", "InventoryUIController"},
    {FORM_ID::PLAY_WINDOW, "play_window", "PlayWindowUIController"},
    {FORM_ID::NOMOVE_WINDOW, "nomove_window", "NoMoveWindowUIController"},
    {FORM_ID::INPUT_WINDOW, "input_window", "InputWindowUIController"},
    {FORM_ID::NEW_USER_WINDOW, "new_user_window", "NewUserWindowUIController"},
    {FORM_ID::USER_SELECTION_WINDOW, "user_selection_window", "UserSelectionWindowUIController"},
    {FORM_ID::CONFIRM_WINDOW, "confirm_window", "ConfirmWindowUIController", true},
    {FORM_ID::CREDITS, "credits", "CreditsUIController"},
    {FORM_ID::RESHUFFLE_ANIMATION, "reshuffle_text_animation", "ReshuffleAnimationController"},
    {FORM_ID::HELP, "help", "HelpUIController"},
    {FORM_ID::TUTOR, "tutor", "TutorUIController"},
    {FORM_ID::FINISHLEVEL_WINDOW, "finishlevel_window", "FinishLevelWindowController", true},
    {FORM_ID::POWERUP_BUY, "powerup_buy", "PowerupBuyWindowUIController"},
    {FORM_ID::SPECIAL_PLAY_WINDOW, "special_play_window", "SpecialPlayWindowUIController"},
    {FORM_ID::TEMP_WINDOW, "temp_window", "TempWindowUIController"},
    {FORM_ID::MORE_GAMES, "more_games", "MoreGamesUIController"},
    {FORM_ID::CHALLENGE_MAIN_MENU, "challenge_main_menu", "ChallengeMainMenuWindowUIController"},
    {FORM_ID::LEADERBOARD, "leaderboard", "LeaderboardUIController"},
    {FORM_ID::SELECTFRIENDS_WINDOW, "select_friends_window", "SelectFriendsUIController", true},
    {FORM_ID::CONNECTFACEBOOK_WINDOW, "connect_facebook_window",
     "ConnectFacebookWindowUIController", true},
    {FORM_ID::CONFIRM_WINDOW_BIG, "confirm_window_big", "ConfirmWindowBigUIController", true},
    {FORM_ID::PURCHASE_FADER, "purchase_fader", "PurchaseFaderUIController", true},
    {FORM_ID::REMOVE_ADS_WINDOW, "remove_ads_window", "RemoveAdsWindowUIController", true},
    {FORM_ID::MINIGAME, "minigame", "MiniGameUIController"},
    {FORM_ID::SUPER_MAP_WINDOW, "super_map_window", "SuperMapWindowUIController"},
    {FORM_ID::MODE_WINDOW, "mode_window", "ModeWindowUIController"},
    {FORM_ID::OUT_OF_TIME_WINDOW, "out_of_time_window", "OutOfTimeWindowUIController"},
    {FORM_ID::DAILY_REWARD_WINDOW, "daily_reward_window", "DailyRewardWindowUIController"},
    {FORM_ID::EYEBALL_MAP_WINDOW, "eyeball_map_window", "EyeBallMapWindowUIController"},
    {FORM_ID::POWER_UP_REFILL_WINDOW, "power_up_refill_window", "PowerUpRefillUIController"},
    {FORM_ID::REVIEW_GAME_WINDOW, "review_game_window", "ReviewGameWindowUIController"},
    {FORM_ID::FLASH_SALE_WINDOW, "flash_sale_window", "FlashSaleWindowUIController"},
    {FORM_ID::TIMED_SALE_WINDOW, "timed_sale_window", "TimedSaleWindowUIController"},
    {FORM_ID::DAILY_REWARD7_WINDOW, "daily_reward7_window", "DailyReward7WindowUIController"},
    {FORM_ID::SLOT_MACHINE, "slot_machine", "SlotMachineUIController"},
    {FORM_ID::LANGUAGE_SELECT_WINDOW, "language_select_window", "LanguageSelectWindowUIController",
     true},
    {FORM_ID::PRE_FINISH_LEVEL_WINDOW, "pre_finishlevel_window", "PreFinishWindowController", true},
    {FORM_ID::REWARDED_SURVEY_WINDOW, "rewarded_survey_window", "RewardedSurveysUIController"},
    {FORM_ID::BUY_FREEZER_WINDOW, "buy_freezer_window", "BuyFreezerWindowUIController"},
    {FORM_ID::MINIGAMES_MENU, "minigames_menu", "MinigamesMenuUIController"},
};

constexpr UIConsts::PopUp kPopUps[] = {
    {POP_UP_ID::OBSTACLE_POP_UP, "obstacle_pop-up", "ObstaclePopUpUIController"},
    {POP_UP_ID::TREASURE_CHEST_POP_UP, "treasure_chest_pop-up", "TreasureChestPopUpUIController"},
    {POP_UP_ID::CAUTION_POP_UP, "caution_pop-up", "CautionPopUpUIController"},
};

// Look-ups use the id as an index.
template <std::size_t N, class Row>
constexpr bool IsInOrder(const Row (&table)[N]) {
  for (std::size_t i = 0; i < N; ++i) {
    if (static_cast<std::size_t>(table[i].id) != i) return false;
  }
  return true;
}
static_assert(IsInOrder(kForms) && IsInOrder(kPopUps), "a row for each id, in the ids' order");

template <std::size_t N, class Row>
constexpr std::array<EnumName, N> NamesIn(const Row (&table)[N]) {
  std::array<EnumName, N> names{};
  for (std::size_t i = 0; i < N; ++i) names[i] = {table[i].name, static_cast<int>(i)};
  return names;
}
constexpr auto kFormNames = NamesIn(kForms);
constexpr auto kPopUpNames = NamesIn(kPopUps);

template <class Table, class Id>
auto* At(const Table& table, Id id) {
  const auto index = static_cast<std::size_t>(id);
  return index < std::size(table) ? &table[index] : nullptr;
}
template <class Id>
std::string_view NameIn(std::span<const EnumName> names, Id id) {
  const EnumName* row = At(names, id);
  return row ? row->name : std::string_view();
}

}  // namespace

const UIConsts::Form* UIConsts::Find(FORM_ID id) {
  return At(kForms, id);
}
const UIConsts::PopUp* UIConsts::Find(POP_UP_ID id) {
  return At(kPopUps, id);
}

std::span<const EnumName> NamesOf(SCENE_ID) {
  return kScenes;
}
std::span<const EnumName> NamesOf(FORM_ID) {
  return kFormNames;
}
std::span<const EnumName> NamesOf(POP_UP_ID) {
  return kPopUpNames;
}

std::string_view NameOf(SCENE_ID id) {
  return NameIn(kScenes, id);
}
std::string_view NameOf(FORM_ID id) {
  return NameIn(kFormNames, id);
}
std::string_view NameOf(POP_UP_ID id) {
  return NameIn(kPopUpNames, id);
}
