// Visits everything that the game can show, even screens that no player reaches.
//
//   TOUR_PICTURES=folder   writes a picture of each stop
//   TOUR_SIZE=2340x1080    of the screen; without it the narrowest, 1440x1080
//   TOUR_LANGUAGE=German
//   TOUR_STOPS=shop        only the stops whose names match this pattern
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <regex>
#include <set>

#include "app/events/event_manager.h"
#include "app/loading/loading_cards.h"
#include "app/localization/localer.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/remote_tuning.h"
#include "engine/files/resources.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/clock.h"
#include "engine/ui/controls.h"
#include "engine/ui/label.h"
#include "levelitems/powerups/power_up_charges.h"
#include "levelitems/timers/freeze_powerup_introduce_window.h"
#include "minigames/arcade/arcade_game.h"
#include "minigames/arcade/arcade_intro_window.h"
#include "minigames/arcade/slots/slots_reward_window_ui_controller.h"
#include "minigames/arcade/slots_rewarded_ad_ui_controller.h"
#include "minigames/arcade/vezuveder_reward_script.h"
#include "minigames/minigame_kinds.h"
#include "minigames/village_minigame/minigame_reward_popup_script.h"
#include "minigames/village_minigame/minigame_start_window.h"
#include "services/account/out_of_sync_window_controller.h"
#include "services/ads/gdpr_canvas_control.h"
#include "services/ads/house_ads.h"
#include "shop/daily/daily_reward7_window_ui_controller.h"
#include "shop/daily/reward_popups.h"
#include "shop/offers/watch_ad_offer_popup_script.h"
#include "shop/store/purchase_windows.h"
#include "story/dialogs/dialogs_viewer.h"
#include "story/dialogs/dialogues_so.h"
#include "story/quests/last_quest_ui_controller.h"
#include "story/quests/quest_panel_item_ui_controller.h"
#include "story/quests/season_window_ui_controller.h"
#include "story/tips/tips.h"
#include "story/tips/tutorial_tip.h"
#include "story/tips/tutorials_data.h"
#include "tests/game/text_faults.h"
#include "tests/game/whole_game.h"
#include "tests/services/known_player.h"
#include "ui/windows/confirm_types.h"
#include "village/tributes/tribute_gems_reward_window_ui_controller.h"
#include "village/tributes/wheel_broken_popup_script.h"
#include "village/upgrades/new_upgrade_confirm_ui_controller.h"
#include "village/upgrades/upgrade_pop_up_ui_controller.h"

namespace {

using enum UIConsts::FORM_ID;
using SCENE_ID = UIConsts::SCENE_ID;
using testing::IsEmpty;

constexpr int kLevel = 20, kBuildings = 22;  // how far the player has come

// An unset variable gives `otherwise`. One that is set but empty gives the empty string, not the
// default.
std::string Setting(const char* name, const char* otherwise = "") {
  const char* value = std::getenv(name);
  return value ? value : otherwise;
}

// Declared ahead, as a stop holds a function that takes the tour, and the tour walks through
// stops.
class Tour;
using Action = std::function<void(Tour&)>;

// One thing to look at. The tour enters the scene of the leg afresh, calls `open`, waits for
// `seconds` and then expects `shows` to be visible. A stop without an `open` shows what the scene
// itself brings. The name also becomes the file name of the picture and is what LeavesNothingOut
// looks for, so it should be unique and follow the names of the enums.
struct Stop {
  std::string name;
  std::string shows;  // an object, as `FindShown` names it
  Action open = [](Tour&) {};
  float seconds = 1;  // until it can be inspected
};

// The stops of one scene, which is restarted for each.
struct Leg {
  std::string name;
  SCENE_ID scene;
  std::vector<Stop> stops;
};

// Walks through legs and inspects each stop. The fixture's helpers are made public here because
// the actions of the stops are free functions outside the class.
class Tour : public WholeGameTest {
 public:
  using WholeGameTest::Advance;
  using WholeGameTest::AdvanceUntil;
  using WholeGameTest::Tap;

  Tour() {
    // `_stop` is read when a message arrives, so a warning or error carries the name of the stop
    // that was open at that time.
    ListenToLog([this](LogLevel level, std::string_view text) {
      if (level != LogLevel::Info) errors.push_back(fmt::format("{}: {}", _stop, text));
    });
    Online().google = std::make_unique<KnownPlayer>(
        Provider::Google, std::vector<std::string>{"Ann", "Bo", "Cecily"});
    // The tour's own user has to be the current one before the default user is removed. The second
    // user exists so that there is somebody to switch to, which MakePlayer needs.
    Settings().AddUser("Maximiliane", false);
    Settings().AddUser("Mira", false);
    Settings().ChangeUser("Mira");
    Settings().RemoveUser("default");
  }

  // Each stop begins from the same state, so stops can be picked, moved or added without an effect
  // on the others. The price is a change of scene for each of them.
  void Walk(const Leg& leg, const std::string& language) {
    // Without TOUR_STOPS the pattern is empty and matches everything. It may match any part of a
    // name: "shop" also finds "shop_scrolled".
    const std::regex wanted(Setting("TOUR_STOPS"));
    for (const Stop& stop : leg.stops) {
      if (!std::regex_search(stop.name, wanted)) continue;
      // Set before the scene begins, as that may already log errors or fail.
      _stop = stop.name;
      BeginAnew(leg.scene, language);
      stop.open(*this);
      Advance(stop.seconds);
      Inspect(stop);
    }
  }

  // Goes to a scene and waits until it can be used. The old scene counts as left when its camera
  // has been destroyed, which empties `before`. A level must also have finished its opening
  // animation.
  void Enter(SCENE_ID scene) {
    const Ref<Object> before = Scenes().FindByTag("MainCamera");
    bool hasBegun = scene != SCENE_ID::VAZUR3;
    EventListener events;
    // Listens before the transit begins, or the event could pass unnoticed and the wait would run
    // into its limit of 60 seconds.
    events.On(EventManager::OnStartLevelAnimationFinishedEvent, [&] { hasBegun = true; });
    Flow().TransitToScene(scene);
    EXPECT_TRUE(AdvanceUntil([&] { return !before && hasBegun; }, 60)) << _stop;
    // The credits scene is mostly a stopover between two stops, so it gets less time than the
    // others, which have to settle before they are inspected.
    Advance(scene == SCENE_ID::CREDITS_SCENE ? 0.5f : 3);
    // This window may open by itself with a level and would cover the stop that comes next.
    if (Flow().IsWindowOpened(POWER_UP_REFILL_WINDOW)) Tap("NoThanks");
  }

  // Starts the level from its beginning: a saved one is cleared before the scene is entered.
  void Play(int level) {
    Player().ClearSavedLevel();
    Player().CurrentLevelNumber = level;
    Enter(SCENE_ID::VAZUR3);
  }

  // Brings the cell onto the screen and waits for the camera to come to rest. Only then is the
  // cell's place on the screen worked out, as it changes while the camera moves.
  void TouchCell(BoardPos at) {
    LevelBoard()->MoveCameraToPos(at, 0.2f);
    Advance(1.5f);
    const Vec2 screen = LevelBoard()->Camera().WorldToScreen(WorldPosOf(at));
    // The camera counts y from the bottom and a touch from the top. On a screen 1080 high, 300
    // becomes 780.
    engine.Touch(screen.x, TheDevice().ScreenSize().y - screen.y);
  }

  // Builds `count` buildings, and makes the next one available.
  static void Build(int count) {
    const auto& tributes = Catalogue().TributesData.TributeItems;
    // With a count of 22, the buildings 0 to 21 are built and number 22 gets a progress of 0,
    // which makes it available. At the end of the catalogue there is no next one, so the second
    // condition stops the loop.
    for (int i = 0; i <= count && i < std::ssize(tributes); ++i) {
      Settings().SetUpgradeProgress(tributes.at(i).UpgradeName, i < count ? 99 : 0);
    }
    // Counts the entries with any progress, even 0. Entries from before would be counted as well,
    // which is why Village clears them first.
    Player().TributesCount = static_cast<int>(Player().UpgradesProgress.size());
  }

 private:
  // A player in the middle of the game, whom no tip or offer interrupts.
  static void MakePlayer() {
    // The current user can't be swapped for a new one directly. So the other user takes over, the
    // tour's user is removed and added again, and nothing remains of what the previous stop did to
    // the player.
    Settings().ChangeUser("Maximiliane");
    Settings().RemoveUser("Mira");
    Settings().AddUser("Mira", false);
    Settings().ChangeUser("Mira");
    UserData& player = Player();
    player.CurrentLevelNumber = kLevel;
    player.Gem = 318;
    player.Resources[ResourceType::Gold] = 1240;
    player.Resources[ResourceType::Wood] = 865;
    player.Resources[ResourceType::Stone] = 432;
    for (const ItemType item :
         {ItemType::bread, ItemType::lantern, ItemType::fish, ItemType::lute}) {
      player.InventoryItems[item] = 2;
    }
    player.MinigameCurrentRewardCount = 3;
    player.Lives = 4;
    // The wait for the next life starts now, so the missing life isn't restored in the middle of a
    // stop.
    player.LivesStartCounterTime = LocalTicks();
    player.Tutorials = player.TimedMode = false;
    player.AlwaysMode = player.reviewRequestWindowShowed = true;
    player.RefreshDailyRewardsTable();
    player.DailyRewardWindowShowed = true;
    player.CurrentQuests = {"QUESTS.TitleText_4", "QUESTS.TitleText_16"};
    const auto story = Resources().Data<DialoguesSO>(DialoguesSO::kPath);
    // Marks all dialogues as shown, as the village would otherwise begin one by itself and cover
    // the stop.
    for (const Dialogue& dialogue : story->Dialogues) player.SetDialogShowed(dialogue.Name);
    for (const char* lesson : {"Intro", "SM.Unlock", "Tutorial_sparkles"}) {
      MarkTipSeenForGood(lesson);
    }
    // Goes over a whole range of numbers, whether or not a tip has each of them, so a new tip
    // below 100 is covered without a change here.
    for (int tip = 1; tip < 100; ++tip) MarkTipSeenForGood(fmt::format("Tutorial_{}", tip));
    for (const PowerUpType type : kPowerUps) {
      player.PowerUpsState[type] = 1;
      player.PowerUpCounter[type] = 2;
      player.PowerUpMeter[type] = 2.4f;
    }
    Build(kBuildings);
  }

  // Puts the game back to a known state, and the order matters: first what belongs to the program
  // and not to the player, then a stopover in the credits, then a new player and the language, and
  // at last the scene. The scene is built from the player and in the language, so both must be
  // there before it.
  void BeginAnew(SCENE_ID scene, const std::string& language) {
    GameManager::Instance()->ContinueWithoutUpdate();
    GameClock().SetScale(1);  // the rune map stops the clock, and scenes couldn't fade
    // These are not part of the player's data, so a new player doesn't reset them. The season
    // stops switch them on.
    GameManager::Instance()->HalloweenQuestIsAvailable = false;
    // A time of 0 lies in the past, so both are over.
    QRemoteTuningVariables::EndChristmasEventDate = QRemoteTuningVariables::SnowEndTime = 0;
    // These two outlast scenes.
    Scenes().Destroy(FindShown("OutOfSyncWIndow"));
    if (FindShown("LocalStoreDialog")) Tap("LocalStoreDialog/ButtonCancel");
    Enter(SCENE_ID::CREDITS_SCENE);  // nothing there refers to the previous player
    MakePlayer();
    Localer::SetLanguage(language);
    Enter(scene);
    // Checked before the stop opens anything. Otherwise a window left behind could hide the stop,
    // or be taken for it.
    EXPECT_FALSE(Flow().IsSomeWindow() || Flow().CheckIfHasActivePopUp())
        << "something covers " << _stop;
  }

  // Expects the stop to be visible and its texts to fit. Nothing here ends the test at a failure,
  // so one run reports the faults of all stops.
  void Inspect(const Stop& stop) {
    const Object* shown = FindShown(stop.shows);
    EXPECT_TRUE(shown && AlphaOfGroups(shown) > 0.5f) << stop.name << " is not visible";
    for (const std::string& fault : TextFaults()) ADD_FAILURE() << stop.name << ": " << fault;
    // Russian has its own script, so words in Latin letters reveal texts that weren't translated.
    // In a language with Latin letters this would report nearly everything.
    if (Localer::GetSystemLanguage() == "Russian") {
      for (const std::string& text : LatinTexts()) ADD_FAILURE() << "not translated: " << text;
    }
    const std::filesystem::path folder = Setting("TOUR_PICTURES");
    // Without a folder only the checks are made.
    if (folder.empty()) return;
    std::filesystem::create_directories(folder);
    engine.PixelAt(0, 0);  // texts are sharpest from their second frame
    EXPECT_TRUE(engine.SavePicture(folder / (stop.name + ".png")));
  }

  // The stop being visited, for messages. It is empty in the tests that enter a scene without
  // walking.
  std::string _stop;
};

// ---- Kinds of stops

Stop Window(UIConsts::FORM_ID form, const EventData& request = {},
            const std::string& variant = "") {
  // A window's object bears the name of its form, so the name serves for both. The variant keeps
  // stops with the same form apart, in reports as well as in the names of pictures. The request is
  // captured by value, as the stop is opened long after the list was made.
  const std::string name(NameOf(form));
  return {name + variant, name, [=](Tour&) { OpenWindow(form, request); }, 1.5f};
}

// For stops that are opened by a call into the game and don't need the tour itself.
Stop Call(const std::string& name, const std::string& shows, const std::function<void()>& open,
          float seconds = 1.5f) {
  return {name, shows, [=](Tour&) { open(); }, seconds};
}

// Taps the objects one after another, so a later one may be something that an earlier tap has
// opened.
Stop Touch(const std::string& name, const std::string& shows, const std::vector<std::string>& taps,
           float seconds = 1) {
  const auto tapAll = [=](Tour& tour) {
    for (const std::string& object : taps) tour.Tap(object);
  };
  return {name, shows, tapAll, seconds};
}

// The screen that a tap on another stop's button opens.
Stop Behind(const Stop& first, const std::string& button, const std::string& name,
            const std::string& shows) {
  // Holds a copy of the first stop and replays it: open it, give it the time it needs, then tap.
  // The new stop has the default second to appear, whatever the first one took.
  return {name, shows, [=](Tour& tour) {
            first.open(tour);
            tour.Advance(first.seconds);
            tour.Tap(button);
          }};
}

// For a scene that the leg doesn't start in. The leg's own scene is entered first and then left
// for this one.
Stop Scene(SCENE_ID scene, const std::string& shows, float seconds = 1) {
  return {std::string(NameOf(scene)), shows, [=](Tour& tour) { tour.Enter(scene); }, seconds};
}

// The slides are loaded on top of the current scene, so this doesn't go through Enter, which waits
// for the old scene to disappear.
Stop Slides(SCENE_ID scene) {
  return Call(
      std::string(NameOf(scene)), "Slides", [=] { GameManager::Flow().LoadSceneAdditive(scene); },
      3);
}

// Slides are counted from 0, so 3 is the fourth. They follow each other by themselves, so the stop
// waits for the right one to become active instead of for a fixed time.
Stop LaterSlide(SCENE_ID scene, std::size_t slide) {
  return {fmt::format("{}_{}", NameOf(scene), slide), "Slides", [=](Tour& tour) {
            GameManager::Flow().LoadSceneAdditive(scene);
            const auto isThere = [=] {
              const Object* slides = FindShown("Slides");
              // The slides may not be loaded yet, so the object is tested before its child is
              // asked for.
              return slides && slides->Child(slide)->IsActive();
            };
            EXPECT_TRUE(tour.AdvanceUntil(isThere, 60)) << "slide " << slide << " does not appear";
          }};
}

Stop Village(int buildings, int level) {
  return {fmt::format("village_{}", buildings), "ButtonPlayNextLevel", [=](Tour& tour) {
            // MakePlayer has already built its own number of buildings. They are cleared, since
            // Build only adds progress and would leave 22 of them in a village that should have
            // none or 10.
            Player().CurrentLevelNumber = level;
            // With all buildings finished the village would go on to the outro, so that is marked
            // as seen.
            if (buildings == Consts::MAX_UPGRADES) Player().SetTutorialShowed("Outro");
            Player().UpgradesProgress.clear();
            Tour::Build(buildings);
            // The leg has entered the village with the old buildings. It is entered again to be
            // set up with the new ones.
            tour.Enter(SCENE_ID::VILLAGE);
          }};
}

Stop Level(int level) {
  return {fmt::format("level_{}", level), "match_3_main_menu",
          [=](Tour& tour) { tour.Play(level); }};
}

// The name becomes "minigame_" and the type, which is the form that LeavesNothingOut expects for
// each kind of game.
Stop Minigame(const std::string& type) {
  return Window(MINIGAME, {{"type", type}, {"level", 0}, {"obstacleId", 1}}, "_" + type);
}

Stop Confirm(const std::string& type, const std::string& textKey = "") {
  return Call("confirm_" + type, "confirm_window", [=] {
    // Looked up when the stop is opened and not when the list is made, so it is in the language of
    // the tour. Without a key, a long user name fills the place, which is a harder test of the
    // room than a short one.
    const std::string parameter = textKey.empty() ? "Maximiliane" : Localer::GetText(textKey);
    OpenWindow(CONFIRM_WINDOW, {{"type", type}, {"parameter", parameter}});
  });
}

// Goes on `lines` times, so 0 shows the first line and 1 the second. Each line has 3 seconds
// before the next tap, and the last one 2.5 before it is inspected.
Stop Talk(const std::string& dialogue, int lines, const std::string& shows = "MessageText") {
  return {"dialogue_" + dialogue, shows,
          [=](Tour& tour) {
            DialogsViewer* viewer = Scenes().FindComponent<DialogsViewer>();
            viewer->ShowDialog(dialogue);
            for (int line = 0; line < lines; ++line) {
              tour.Advance(3);
              viewer->NextButtonOnClick();
            }
          },
          2.5f};
}

Stop Obstacle(int level, int id) {
  // Named after the level alone, so a second obstacle of the same level would need another name.
  return {fmt::format("obstacle_{}", level), "obstacle_pop-up", [=](Tour& tour) {
            tour.Play(level);
            const auto& cells = LevelData().ObstaclesData[id].Cells;
            BoardPos sum;
            for (const Cell* cell : cells) sum = sum + cell->BoardPos;
            // Touches the middle of the obstacle: cells at {2, 3} and {4, 3} add up to {6, 6}, and
            // half of that is {3, 3}. The size is cast to a signed number, as positions can be
            // negative.
            tour.TouchCell(sum / static_cast<int>(cells.size()));
          }};
}

Stop SeasonWindow(const std::string& name, QuestType season, SeasonWindowType type) {
  const bool isChristmas = season == QuestType::Christmas;
  return Call(name, isChristmas ? "ChristmasWelcomeWindow" : "HalloweenQuestWindow", [=] {
    // A third of a day is 8 hours, so the event is still on but in its last day. Halloween gets a
    // fixed date in the current year.
    QRemoteTuningVariables::EndChristmasEventDate = LocalTicks() + kTicksPerDay / 3;
    QRemoteTuningVariables::EndHalloweenEventDate = TicksOf({DateOf(LocalTicks()).year, 11, 2});
    SeasonWindowUIController::Open(season, type);
  });
}

// Puts a prefab on the canvas of the current scene, for windows that have no form to open them by.
// It goes away with the scene, so the stops needn't clean up.
Object* MakeOnCanvas(const std::string& path) {
  return Scenes().Make("Prefabs/" + path, GameManager::Flow().UiCreator()->currentCanvas.Get());
}

// Shared by the stops that show a reward, with one small and one larger number.
const Rewards kGift{{DailyRewardType::DRT_Gem, 15}, {DailyRewardType::DRT_Wood, 120}};

// ---- The stops

std::vector<Stop> MenuStops() {
  std::vector<Stop> stops{
      {"main_menu", "main_menu"},
      Window(OPTIONS_WINDOW, {{"scene", "mainmenu"}}),
      Window(LANGUAGE_SELECT_WINDOW),
      Window(EXIT_GAME_WINDOW),
      Window(INPUT_WINDOW),
      Window(NEW_USER_WINDOW),
      Window(USER_SELECTION_WINDOW),
      Call(
          "credits", "credits", [] { OpenWindow(CREDITS); }, 9),
      Window(MORE_GAMES),
      Window(CONNECTFACEBOOK_WINDOW),
      Window(REVIEW_GAME_WINDOW),
      Window(REMOVE_ADS_WINDOW),
      Window(SELECTFRIENDS_WINDOW, {{"WindowMode", std::size_t{1}}}),
      Window(PURCHASE_FADER),
      Confirm("delete_user"),
      Confirm("delete_account"),
      Confirm("delete_account_failed"),
      Confirm("confirm_quit"),
      Confirm("confirm_restart"),
      Confirm("confirm_abandon"),
      Confirm("confirm_give_up"),
      Confirm("confirm_exitreminder"),
      Confirm("information_dialog", "FB_NoConnection"),
      Confirm("confirmation_dialog", "Tutorial_jump"),
      Confirm("remove_adds"),
      Confirm("watch_AD"),
      Confirm("pre_finish_popup"),
      Confirm("daily_quest_complete"),
      Confirm("updated_level_restart", "UpdatedLevelRestart"),
      Confirm("freeze_powerup_use"),
      Call("confirm_freeze_powerup_claim", "confirm_window",
           [] {
             // Opened without a parameter, which Confirm would always pass.
             OpenWindow(CONFIRM_WINDOW, {{"type", "freeze_powerup_claim"}});
           }),
      Confirm("village_minigame_close"),
      Call("confirm_window_big", "confirm_window_big",
           [] {
             // Has an empty text for the second button.
             OpenWindow(CONFIRM_WINDOW_BIG, {{"caption", Localer::GetText("Tutorial_42_1")},
                                             {"textYes", Localer::GetText("ShopItemNameWatchAd")},
                                             {"textNo", ""}});
           }),
      Call("consent", "GDPRCanvas",
           [] {
             Scenes()
                 .Make("Prefabs/Services/Consent/GDPRCanvas")
                 ->Get<GDPRCanvasControl>()
                 ->Show([](bool) {});
           }),
      Call("advert", "HouseAdCard",
           [] {
             Scenes()
                 .Make("Prefabs/Services/HouseAdCard")
                 ->Get<HouseAdCard>()
                 ->Show(AdKind::Rewarded, [](AdEnd) {});
           }),
      Call("out_of_sync", "OutOfSyncWIndow",
           [] {
             // Two states that differ in age, level and gems, so the window has something to
             // compare. The second has the level and gems that MakePlayer gives.
             OutOfSyncWindowController::Make().OpenForm(
                 SaveFigures{"Mira", UniversalTicks() - 3 * kTicksPerDay, 34, 120},
                 {"Maximiliane", UniversalTicks(), kLevel, 318}, [](ProgressChoice) {});
           }),
      Call("restart_app", "OutOfSyncWIndow",
           [] { OutOfSyncWindowController::Make().ShowRestartAppWindow(); }),
      Call("update_app", "UpdateAppWindow",
           [] { GameManager::Instance()->CheckGameVersion("99"); }),
      Scene(SCENE_ID::CREDITS_SCENE, "credits", 8),
      Scene(SCENE_ID::MINIGAMES_SCENE, "minigames_menu"),
      Scene(SCENE_ID::SPLASH_SCENE, "PublisherLogo"),
  };
  // One stop for each help page of the catalogue, so a new page is visited without a change here.
  // This is one reason why the list needs a running game.
  for (int page = 0; page < std::ssize(Catalogue().XMLhelpPagesData); ++page) {
    stops.push_back(Window(HELP, {{"page", page}}, fmt::format("_{}", page)));
  }
  return stops;
}

std::vector<Stop> VillageStops() {
  using enum SeasonWindowType;
  // Kept in variables, as these two stops are also the way to others behind them.
  const Stop upgrades = Touch("upgrades", "UpgradesPanel/Content", {"UpgradesPanelTitle"});
  const Stop mill = Call("mill", "ResourceMillPopup",
                         [] { MakeOnCanvas("Village/mill/ResourceMillPopup")->Send("Show"); });
  return {
      {"village", "ButtonPlayNextLevel"},
      Village(0, 1),
      Village(10, 30),
      Village(Consts::MAX_UPGRADES, 100),
      Window(INVENTORY),
      Window(MODE_WINDOW),
      Window(LEADERBOARD),
      upgrades,
      Behind(upgrades, "IconAmphitheatre", "upgrade", "UpgradePopUp"),
      Call("upgrade_bought", "NewUpgradeConfirm",
           [] {
             MakeOnCanvas("Village/upgrades/NewUpgradeConfirm")
                 ->Get<NewUpgradeConfirmUIController>()
                 ->ShowPopUp(UpgradeName::House2);
           }),
      Touch("tribute", "Tribute", {"TributeButton"}),
      Call("tribute_reward", "TributeGemsRewardWindow",
           [] {
             TributeGemsRewardWindowUIController::Open();
             // Sent after the window has been opened, so that the window is there to receive the
             // amount.
             EventManager::OnGivenGemsRewardByTribute.Call({{"gemsAmount", 12}});
           }),
      Call("wheel_broken", "WheelBrokenPopup",
           [] {
             MakeOnCanvas("Village/tributes/WheelBrokenPopup")
                 ->Get<WheelBrokenPopupScript>()
                 ->ShowPopup();
           }),
      mill,
      Behind(mill, "ShowTableButton", "mill_table", "Table"),
      Call("mill_done", "ConversionReached",
           [] {
             // Set before the popup is made, as the popup decides by it what to show.
             Player().AlreadyExchangedResources = 10'000;
             MakeOnCanvas("Village/mill/ResourceMillPopup")->Send("Show");
           }),
      Touch("quest", "QuestDescription", {"QuestCard/Tab"}),
      Call("last_quest", "LastQuest", LastQuestUIController::Open, 3),
      Call(
          "notice", "BigTextConfirm",
          [] {
            EventManager::OnBigTextConfirmEvent.Call({{"message", "UI.NewUpgradeAchived"}});
          },
          0.6f),
      Talk("IntroDialogue", 1, "RuneImage"),
      Talk("StoryDialogue-2", 1, "ScrollImage"),
      Talk("Side-quest-1", 1, "RunescrollImage"),
      Talk("Side-quest-4", 0),
      Slides(SCENE_ID::INTRO_SCENE),
      LaterSlide(SCENE_ID::INTRO_SCENE, 3),
      Slides(SCENE_ID::OUTRO_SCENE),
      Call("loading_card", "LoadingImage/Screen",
           [] { GameManager::Flow().TransitToScene(SCENE_ID::VAZUR3); }),
      SeasonWindow("christmas_gift", QuestType::Christmas, RewardByUpdateInfo),
      SeasonWindow("christmas_last_day", QuestType::Christmas, QuestRemainsInfo),
      SeasonWindow("halloween_quest", QuestType::Halloween, QuestInfo),
      SeasonWindow("halloween_gone", QuestType::Halloween, QuestIsGone),
      {"christmas", "ChristmasDecorations",
       [](Tour& tour) {
         // The leg has already entered the village without the season. The dates are set first and
         // the village is entered again, so that it is decorated on the way in. BeginAnew takes
         // them back before the next stop.
         QRemoteTuningVariables::EndChristmasEventDate = LocalTicks() + kTicksPerDay;
         QRemoteTuningVariables::SnowEndTime = LocalTicks() + kTicksPerDay;
         tour.Enter(SCENE_ID::VILLAGE);
       }},
      {"halloween", "HalloweenDecorations",
       [](Tour& tour) {
         GameManager::Instance()->HalloweenQuestIsAvailable = true;
         tour.Enter(SCENE_ID::VILLAGE);
       }},
  };
}

std::vector<Stop> ShopStops() {
  const Stop flashSale = Call("flash_sale_window", "flash_sale_window", [] {
    // A fiftieth of a day is a little under 29 minutes, so the countdown has minutes and seconds
    // to show.
    Player().FlashSaleEndTime = LocalTicks() + kTicksPerDay / 50;
    OpenWindow(FLASH_SALE_WINDOW);
  });
  return {
      Window(SHOP),
      {"shop_scrolled", "ShopScrollRect",
       [](Tour& tour) {
         // Waits for the shop to open before it is moved, then puts the row of offers at its right
         // end.
         OpenWindow(SHOP);
         tour.Advance(1.5f);
         FindShown("ShopScrollRect")->Get<ScrollView>()->SetPlace({1, 0});
       }},
      flashSale,
      Call("timed_sale_window", "timed_sale_window",
           [] {
             // Changes a copy, so the item in the catalogue keeps its own end time.
             TimedSaleItem item = Catalogue().GetItemForSuperSale();
             item.EndTimestamp = UniversalTicks() + kTicksPerDay / 2;
             OpenWindow(TIMED_SALE_WINDOW, {{"item", item}});
           }),
      Behind(flashSale, "ButtonBuy", "store", "LocalStoreDialog"),
      Call(
          "purchase", "ShopReward",
          [] {
            ShopItemData bought;
            bought.Id = ShopItemType::BoxOfGems;
            bought.Gem = 250;
            ShopRewardScript::ShowReward(bought, [] {});
          },
          2.5f),
      Window(REWARDED_SURVEY_WINDOW),
      Call("daily_reward7_window", "DailyRewards7Window", [] { OpenDailyRewards(); }),
      Call("daily_quest", "DailyQuest",
           [] {
             // The table is changed before the window opens, as the window is built from it.
             Player().DailyRewardsTable.front().Collected = DailyReward::Claimed;
             OpenDailyRewards(DailyReward7WindowUIController::kQuestTab);
           }),
      Call("daily_double", "DoubleRewardPopup",
           [] { DailyRewardDoublePopupScript::ShowPopup(kGift, false); }),
      Call("daily_claim", "ClaimRewardPopup", [] { ClaimRewardPopup::ShowPopup(kGift, [] {}); }),
  };
}

std::vector<Stop> ArcadeStops() {
  using Caller = SlotsRewardedAdUIController::CallingWindow;
  return {
      Minigame("pipes"),
      {"puzzle_from_menu", "ButtonReset",
       [](Tour& tour) {
         // Opens a puzzle from the scene with the list of minigames, where no level or obstacle
         // belongs to it.
         tour.Enter(SCENE_ID::MINIGAMES_SCENE);
         OpenMinigame(EMinigameType::Pipes, 4);
       }},
      Minigame("difference"),
      Minigame("invisible_painting"),
      Minigame("vezuveder"),
      Minigame("bloomsday"),
      Minigame("roviv_arazi"),
      Minigame("pokitaire"),
      Behind(Minigame("pokitaire"), "ButtonInstructions", "instructions", "InstructionsCatcher"),
      Window(SLOT_MACHINE),
      Call("slots_with_tokens", "TokenCount",
           [] {
             // Without tokens the machine shows no count, so they are given before it is opened.
             Player().SlotTokens = 12;
             OpenWindow(SLOT_MACHINE);
           }),
      Call(
          "slots_intro", "SlotMachineIntroduceWindow",
          [] { MakeOnCanvas("UI/slot_machine/SlotMachineIntroduceWindow")->Send("Show"); }, 3),
      Call("slots_offer", "SlotRewardedAd",
           [] {
             // The next free spin is a day away, so there is a reason to offer one for an advert.
             Player().NextFreeSpinTimeTicks = LocalTicks() + kTicksPerDay;
             SlotsRewardedAdUIController::Open(Caller::SlotMachine);
           }),
      Call("slots_prize", "SlotsRewardWindow",
           [] { SlotsRewardWindowUIController::Open({kGift}); }),
      Call("vezuveder_intro", "VovodivWindow",
           [] { ArcadeIntroWindow::Open(ArcadeGameOf(EMinigameType::Vezuveder)); }),
      Call("munch_intro", "RoslynWindow",
           [] { ArcadeIntroWindow::Open(ArcadeGameOf(EMinigameType::RovivArazi)); }),
      Call("arcade_prize", "VezuvederRewardPopup",
           [] { VezuvederRewardScript::Open(kGift, [] {}); }),
      Call("puzzle_start", "MinigameStartWindow",
           [] {
             // Open takes no game, so the window finds it in the player's data, where it must
             // stand first.
             Player().CurrentVillageMinigame = EMinigameType::Pipes;
             MinigameStartWindow::Open();
           }),
      Call("puzzle_prize", "MinigameRewardPopup", MinigameRewardPopupScript::Open),
  };
}

std::vector<Stop> LevelStops() {
  // These stops begin in the level that MakePlayer has set, as the leg enters the scene without
  // choosing one.
  return {
      {"match_3_main_menu", "match_3_main_menu"},
      Window(OPTIONS_WINDOW, {{"scene", "vazur3"}}, "_in_level"),
      Window(SUPER_MAP_WINDOW),
      Window(EYEBALL_MAP_WINDOW),
      Behind(Window(EYEBALL_MAP_WINDOW), "ButtonFree", "rune_map_revealed", "eyeball_map_window"),
      Window(POWERUP_BUY, {{"powerup", PowerUpType::Bomb}}),
      Window(POWER_UP_REFILL_WINDOW),
      Window(BUY_FREEZER_WINDOW),
      Window(TUTOR, {{"id", "9"}}, "_9"),
      Window(TUTOR, {{"id", "14"}}, "_14"),
      Window(TUTOR, {{"id", "22"}}, "_22"),
      Window(TUTOR, {{"id", "28"}}, "_28"),
      Window(OUT_OF_TIME_WINDOW),
      Call("super_sale", "timed_sale_window",
           [] {
             OpenWindow(TIMED_SALE_WINDOW, {{"item", Catalogue().GetItemForSuperSale()}});
           }),
      Call("pre_finishlevel_window", "pre_finishlevel_window",
           [] {
             EventManager::OnCalculateMap.Call();  // as the bar does, whose button leads here
             GameManager::Flow().ShowPreFinishWindow();
           }),
      Call(
          "finishlevel_window", "finishlevel_window",
          [] { GameManager::Flow().ShowFinishWindow(); }, 12),
      Call(
          "reshuffle", "reshuffle_text_animation", [] { OpenWindow(RESHUFFLE_ANIMATION); }, 0.7f),
      Touch("bag", "Drawer", {"InventoryHead"}),
      Touch("lives", "LivesFeatherPopup", {"HeartDock/PlusButton"}),
      Call(
          "freezer_lesson", "FreezePowerupIntroduceWindow",
          [] { FreezePowerupIntroduceWindow::Tell(5, {}); }, 2.5f),
      Call("glowing_cells", "GlowCellsTutor",
           [] {
             // MakePlayer has switched tutorials off, so they are switched on before this tip is
             // made.
             Player().Tutorials = true;
             MakeOnCanvas("UI/tips/GlowCellsTutor");
           }),
      Call("bomb_lesson", "BombUsageTutorialWindow",
           [] {
             Object* panel = MakeOnCanvas("UI/lessons/BombUsageTutorialWindow");
             // Nothing fades this window in or turns its pages when it is made alone, so the stop
             // makes it visible itself and activates the last child.
             panel->Get<CanvasGroup>()->SetAlpha(1);
             panel->Child(panel->ChildCount() - 1)->SetActive(true);
           }),
      Call("advert_offer", "WatchAdOfferPopup", WatchAdOfferPopupScript::Open),
      Call("advert_gift", "AdOfferRewardPopup",
           [] {
             AdOfferRewardScript::Open(
                 {{{AdReward::Type::Gem, 3}, {AdReward::Type::BonusMoves, 15}}});
           }),
  };
}

std::vector<Stop> BoardStops() {
  return {
      Call("caution", "caution_pop-up",
           [] {
             // The caution appears at a place in the world, so the centre of the board is used,
             // which the camera shows.
             const Vec2 at = WorldPosOf(LevelBoard()->CenterPos());
             EventManager::OnShowCautionPopupEvent.Call({{"x", at.x}, {"y", at.y}});
           }),
      Call("advert_button", "ButtonAdOffer",
           [] {
             // Reports 30 moves without playing them. The offer appears at some count within them,
             // and the stop doesn't depend on which.
             for (int move = 1; move <= 30; ++move) {
               EventManager::OnAdOfferTimerUpdateNeeded.Call({{"movesCount", move}});
             }
           }),
      {"chest", "treasure_chest_pop-up",
       [](Tour& tour) { tour.TouchCell(LevelData().TreasureChestsData.at(0).Pos); }},
      Obstacle(11, 2),
      Obstacle(15, 1),
      {"timed_level", "Timer",
       [](Tour& tour) {
         // MakePlayer has switched timed mode off. It has to be on before the level is built, so
         // the flag comes before Play.
         Player().TimedMode = true;
         tour.Play(57);
       }},
      Level(112),
      {"level_banner", "BonusGoalContainer",
       [](Tour& tour) {
         // The banner is shown while the level begins. Enter would wait until that is over and for
         // 3 seconds more, so the transit is started here and followed only until the banner
         // begins to appear. If it never does, Inspect reports it.
         Player().CurrentLevelNumber = 21;
         Player().ClearSavedLevel();
         GameManager::Flow().TransitToScene(SCENE_ID::VAZUR3);
         tour.AdvanceUntil([] {
           const Object* goal = FindShown("BonusGoalContainer");
           return goal && AlphaOfGroups(goal) > 0;
         });
       }},
      {"cave_level", "CaveMeter",
       [](Tour& tour) {
         EventListener events;  // no map of the campaign is a cave
         // The listener lives until the end of this function and so through the whole of Play. The
         // type is changed when the level's data is ready, before the stop looks for the meter.
         OnLevelReady(events, [] { LevelData().LevelType = LevelType::Cave; });
         tour.Play(12);
       }},
  };
}

std::vector<Stop> PuzzleStops() {
  std::vector<Stop> stops{
      Window(MINIGAME, {{"type", "gate"}, {"obstacleId", 1}, {"skip", true}}, "_skip")};
  // Each of these puzzles opens with its instructions. That is one stop, and a tap on them leads
  // to the second one, the board itself.
  for (const char* type :
       {"gate", "treasure_chest", "cave", "river", "watermill", "woodbridge", "castle"}) {
    const Stop explained = Minigame(type);
    stops.push_back(explained);
    stops.push_back(
        Behind(explained, "InstructionsCatcher", explained.name + "_board", "minigame"));
  }
  return stops;
}

std::vector<Stop> TesterStops() {
  // The leg starts in the testers' list of levels, whose Debug_ buttons open windows that the
  // normal game doesn't lead to.
  return {
      {"temp_window", "temp_window"},
      Touch("play_window", "play_window", {"Debug_Play"}),
      Touch("cave_offer", "special_play_window", {"Debug_Cave"}),
      Touch("challenge_offer", "ChallengePlayWindow", {"Debug_Challenge"}),
      Touch("challenge", "challenge_main_menu", {"Debug_Challenge", "PlayWindowPlayButton"}, 12),
      Touch("nomove_window", "nomove_window", {"Debug_NoMove"}),
      Touch("resurrect", "ResurrectWindow", {"Debug_Resurrect"}),
      Touch("goal_reached", "FinishLevelAnim", {"Debug_GoalReached"}, 0.5f),
      Touch("result", "StatisticWindow", {"Debug_Result"}, 6),
      Touch("cave_result", "CaveStatisticWindow", {"Debug_CaveResult"}, 3),
      Touch("challenge_result", "ChallengeStatisticWindow", {"Debug_ChallengeResult"}, 3),
      {"daily_reward_window", "DailyRewardsWindow",
       [](Tour& tour) {
         auto& days = Player().DailyRewardsTable;  // a month, as older saves have it
         while (days.size() < 30) {
           // Repeats the days 1 to 6 of the table and leaves out day 0: with 7 entries the next is
           // a copy of 1 + 7 % 6 = 2, and with 12 entries of 1. The table must have at least 7
           // entries. The day is copied before it is added, as adding may move the whole table.
           DailyReward day = days[1 + days.size() % 6];
           day.DayNum = days.back().DayNum + 1;
           days.push_back(day);
         }
         tour.Tap("Debug_ThirtyDays");
       }},
      Touch("medallions", "MedallionsWindow", {"Debug_Medallions"}, 2),
  };
}

// Needs a running game, as some stops depend on its content.
std::vector<Leg> Legs() {
  // The order gives each leg its number in TourLeg, and their count must be kLegs.
  return {{"Menu", SCENE_ID::MAINMENU, MenuStops()},
          {"Village", SCENE_ID::VILLAGE, VillageStops()},
          {"Shop", SCENE_ID::VILLAGE, ShopStops()},
          {"Arcade", SCENE_ID::VILLAGE, ArcadeStops()},
          {"Level", SCENE_ID::VAZUR3, LevelStops()},
          {"Board", SCENE_ID::VAZUR3, BoardStops()},
          {"Puzzles", SCENE_ID::VAZUR3, PuzzleStops()},
          {"Testers", SCENE_ID::DEBUG_LEVELLIST, TesterStops()}};
}

// One test for each leg, chosen by its number. The legs can thus run side by side, and a single
// one can be run again.
class TourLeg : public Tour, public testing::WithParamInterface<int> {};
// One test for each language, which walks through all legs.
class LongTour : public Tour, public testing::WithParamInterface<std::string_view> {};
// Written out because the tests are registered before a game runs, when Legs can't be called yet.
// LeavesNothingOut compares the two.
constexpr int kLegs = 8;

}  // namespace

TEST_P(TourLeg, ShowsEveryStop) {
  int width = 0, height = 0;
  // Both numbers have to be read, or the test ends here instead of touring a screen without a
  // size.
  ASSERT_EQ(std::sscanf(Setting("TOUR_SIZE", "1440x1080").c_str(), "%dx%d", &width, &height), 2);
  engine.Resize(width, height);
  Walk(Legs().at(GetParam()), Setting("TOUR_LANGUAGE", "English"));
}
INSTANTIATE_TEST_SUITE_P(Tour, TourLeg, testing::Range(0, kLegs));

TEST_P(LongTour, HasRoomForEveryText) {
  // TOUR_STOPS counts here too, as Walk reads it, while TOUR_LANGUAGE doesn't: the language is the
  // parameter of the test.
  for (const Leg& leg : Legs()) Walk(leg, std::string(GetParam()));
}
INSTANTIATE_TEST_SUITE_P(Long, LongTour, testing::ValuesIn(Localer::GetLocalerList()),
                         [](const auto& test) { return std::string(test.param); });

// Opens no stops but compares names: scenes, forms, popups, kinds of confirmation and minigames
// must each be the name of a stop or of an object that one shows. A new entry in one of these
// enums or lists fails here until it has a stop.
TEST_F(Tour, LeavesNothingOut) {
  // The transparent comparison lets the set be searched with a string_view, without a string being
  // made for each name.
  std::set<std::string, std::less<>> visited{
      "StartGameScene",  // every test begins there
      "EmptyScene",      // is between two others, and shows nothing
      "MapeditorScene",
      "TempScene",                // numbers without a scene
      "GameBoardChallengeScene",  // the stop "challenge" is in it
  };
  // Ends the test if the numbers differ. If kLegs were too small, the last legs would never be
  // toured, and nothing else would tell.
  ASSERT_EQ(std::ssize(Legs()), kLegs);
  for (const Leg& leg : Legs()) {
    visited.emplace(NameOf(leg.scene));
    for (const Stop& stop : leg.stops) visited.insert({stop.name, stop.shows});
  }
  std::vector<std::string> missing;
  const auto expect = [&](std::string_view name) {
    if (!visited.contains(name)) missing.emplace_back(name);
  };
  for (const auto names :
       {NamesOf(SCENE_ID()), NamesOf(FORM_ID()), NamesOf(UIConsts::POP_UP_ID())}) {
    for (const EnumName& screen : names) expect(screen.name);
  }
  for (const ConfirmType& type : ConfirmTypes()) expect(fmt::format("confirm_{}", type.name));
  for (const EnumName& game : NamesOf(EMinigameType())) {
    const MinigameKind* kind = FindMinigameKind(static_cast<EMinigameType>(game.value));
    // Values of the enum that have no kind can't be opened as a minigame, so no stop is expected
    // for them.
    if (kind) expect(fmt::format("minigame_{}", kind->name));
  }
  EXPECT_THAT(missing, IsEmpty());
}

// Asks FaultOf directly about the one label that all cards share. Walking would show just the card
// that the game happens to choose.
TEST_F(Tour, EveryLoadingCardHasRoomForItsTextInEveryLanguage) {
  const auto cards = Resources().Data<LoadingFonData>("Data/LoadingFonData");
  for (const std::string_view language : Localer::GetLocalerList()) {
    Localer::Reload(language);
    for (int card = 0; card < std::ssize(cards->elements); ++card) {
      // Fills the loading screen with this card at once, so no change of scene is needed for each
      // card and language.
      EventManager::OnFastShowLoadingScreenContent.Call({{"ID", card}});
      EXPECT_EQ(FaultOf(*FindShown("LoadingImage/Text")->Get<Label>()), "")
          << language << ": " << card;
    }
  }
}

// Makes one bubble and one dialogue label and puts each text into them, so hundreds of texts are
// measured in a single scene.
TEST_F(Tour, EveryTipAndLineFitsItsBubbleInEveryLanguage) {
  Enter(SCENE_ID::MINIGAMES_SCENE);
  const auto tips = Resources().Data<TutorialsData>("Data/Story/TutorialsData");
  const auto dialogues = Resources().Data<DialoguesSO>(DialoguesSO::kPath);
  Object* tip = MakeOnCanvas("UI/tips/TutorialPrefab");
  Label* line = MakeOnCanvas("Story/dialogs/DialogsViewer")->Find("MessageText")->Get<Label>();
  for (const std::string_view language : Localer::GetLocalerList()) {
    Localer::Reload(language);
    // A copy of the tip, as its name is replaced below and the loaded data is shared.
    for (TutorialItem item : tips->Tutorials) {
      // The name fills a place in the text, and it is looked up anew in each language. One tip
      // takes a different phrase there from the others.
      item.Name =
          Localer::GetText(item.Id == "Tutorial_9" ? "Tutorial_9_drag" : "magnifying_glass");
      tip->Get<TutorialTip>()->InitTip(item, nullptr, {});
      EXPECT_EQ(FaultOf(*tip->Child("TipBody/Text")->Get<Label>()), "")
          << language << ": " << item.Id;
    }
    for (const Dialogue& dialogue : dialogues->Dialogues) {
      for (const Dialogue::Speech& speech : dialogue.Speeches) {
        // Other commands have parameters that aren't keys of texts.
        if (speech.Command != Dialogue::CommandType::ShowText) continue;
        line->SetText(Localer::GetText(speech.Parameter));
        EXPECT_EQ(FaultOf(*line), "") << language << ": " << speech.Parameter;
      }
    }
  }
}

TEST_F(Tour, EveryBuildingQuestAndSlideHasRoomForItsTextInEveryLanguage) {
  Enter(SCENE_ID::VILLAGE);
  Object* building = MakeOnCanvas("Village/upgrades/UpgradePopUp");
  for (const UpgradeItem& each : Catalogue().UpgradesData.UpgradeItems) {
    // Done for all buildings before any is shown, as a finished one shows its own bonus.
    Settings().SetUpgradeProgress(each.Name, QPlayerSettings::kBuilt);  // shows its own bonus
  }
  Object* quest = MakeOnCanvas("Story/quests/QuestCard");
  // Any quest will do to set up the card, as its two texts are replaced below.
  quest->Get<QuestPanelItemUIController>()->Init(Catalogue().QuestsData.Quests.front(), 0);
  Object* slides = MakeOnCanvas("Story/dialogs/SlideShow");
  slides->MakeRect().SetSize({1200, 1080});  // in half of a desktop
  for (const std::string_view language : Localer::GetLocalerList()) {
    Localer::Reload(language);
    // With a key, puts that text into the label first. Without one, measures what the label
    // already holds. The message quotes the text itself, so a fault can be found without the key.
    const auto expectRoom = [&](Object* in, const char* name, const std::string& key = "") {
      Label& label = *in->Find(name)->Get<Label>();
      if (!key.empty()) label.SetText(Localer::GetText(key));
      EXPECT_EQ(FaultOf(label), "") << language << ": " << label.Text();
    };
    for (const UpgradeItem& each : Catalogue().UpgradesData.UpgradeItems) {
      expectRoom(building, "Title", "UpgradeNames." + each.Name);
      expectRoom(building, "Description", "UpgradesDescription." + each.Name);
      // Fills in the name and description of the bonus, so the two labels are then measured
      // without a key.
      ShowBonusOf(each.Type, *building->Get<UpgradePopUpUIController>());
      for (const char* label : {"BonusName", "BonusDescription"}) expectRoom(building, label);
    }
    for (const Quest& each : Catalogue().QuestsData.Quests) {
      expectRoom(quest, "QuestName", each.Name);
      expectRoom(quest, "QuestDescription", each.Description);
    }
    // Slides are numbered from 0, so these are INTRO.Slide_0 to 4 and OUTRO.Slide_0 to 3. The
    // counts are written out here, so a new slide has to be added to them.
    for (const auto& [show, count] : {std::pair{"INTRO", 5}, {"OUTRO", 4}}) {
      for (int i = 0; i < count; ++i) {
        expectRoom(slides, "Caption", fmt::format("{}.Slide_{}", show, i));
      }
    }
  }
}
