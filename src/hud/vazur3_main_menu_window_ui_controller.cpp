/*
 * Builds the window of a level and leads through its opening. Created takes the hold _opening and
 * waits for the level to be ready; OpenLevel then goes straight to the banner or first settles the
 * choice of mode. Both ways end in ShowStartLevelAnim, which releases the hold. The end of the
 * banner's animation, reported by an event, may bring up one more popup.
 */
#include "hud/vazur3_main_menu_window_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "board/cheats/match_cheats.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "board/view/match_anim_fabrik.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"
#include "hud/finds_display.h"
#include "hud/village_minigame_turn.h"
#include "hud/widgets/last_level_tiles_particle_spawner.h"
#include "hud/widgets/rim_plants.h"
#include "levelitems/cursor_controller.h"
#include "story/tips/tutorial_consts.h"

namespace {

constexpr int kFirstLevelWithLimit = 3;  // earlier levels have neither a limit of moves nor a clock

}  // namespace

void Vazur3MainMenuWindowUIController::Created() {
  BaseUIController::Created();
  On("ButtonMenuOnClick", [] {
    if (!GameManager::Flow().IsSomeWindow()) {
      OpenWindow(FORM_ID::OPTIONS_WINDOW, {{"scene", "vazur3"}});
    }
  });
  On("ButtonSelectLevelOnClick",
     [] { GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::DEBUG_LEVELLIST); });

  // The opening must not play behind the loading card, and no lesson may begin before it.
  _opening.Take();
  OnLevelReady(_events, [this] {
    _events.Off(EventManager::OnHideLoaderEvent);
    After(0, [this] { OpenLevel(); });
  });
  _events.On(EventManager::OnModeSelect, [this](const EventData& data) {
    // An event without a mode is ignored. The pause puts the dial and the banner after the choice,
    // not in the same moment.
    if (data.Has("mode")) After(UIConsts::HIDE_TWEEN_TIME, [this] { CreateTimerAndBanner(); });
  });
  _events.On(EventManager::OnStartLevelAnimationFinishedEvent, [this] { ShowRivevaruPopup(); });

  Object* cursor = GetObject().Add("CursorController");
  cursor->MakeRect();
  cursor->AddComponent<CursorController>();
  GetObject().AddComponent<FindsDisplay>();
  GetObject().AddComponent<LastLevelTilesParticleSpawner>();
  GetObject().AddComponent<RimPlants>();
}

void Vazur3MainMenuWindowUIController::Started() {
  ReInit();
  Part("CheatPanel")->SetActive(MatchCheats::IsCheatEnabled);
  EventManager::OnZoomCamera.Call({{"zoomOut", true}});
  if (Consts::SWITCH_MUSIC_IN_START) MusicManager::PlayVazur3Tracks();
  UpdateVillageMinigame(Player());
}

void Vazur3MainMenuWindowUIController::ReInit() {
  Part<Label>("LevelNameFlag")
      ->SetText(fmt::format("{} {}", Localer::GetText("levelBig"), Player().CurrentLevelNumber));
}

// ---- The opening

void Vazur3MainMenuWindowUIController::OpenLevel() {
  const UserData& player = Player();
  // Levels 1 and 2 skip both the question and the dial.
  if (player.CurrentLevelNumber < kFirstLevelWithLimit) return ShowStartLevelAnim();
  // One of these is enough to leave the question out.
  const bool hasChosen = player.AlwaysMode || player.SavedTimeForLevel != 0 || player.TimeEnded ||
                         LevelData().SuperSaleInfiniteMoves;
  if (!hasChosen) OpenWindow(FORM_ID::MODE_WINDOW);
  // Asks whether the window is really open instead of relying on hasChosen. If it is, OnModeSelect
  // carries on from there; if it isn't, the level must go on now, or _opening would stay held.
  if (!GameManager::Flow().IsWindowOpened(FORM_ID::MODE_WINDOW)) CreateTimerAndBanner();
}

void Vazur3MainMenuWindowUIController::CreateTimerAndBanner() {
  // A dial that is already there means this step was done, so a repeated choice makes no second
  // dial or banner. The check depends on the copy bearing exactly this name.
  if (GetObject().Child("Timer(Clone)")) return;
  MatchAnimFabrik::InstantiateObjectWithName("Timer", &GetObject(), true);
  ShowStartLevelAnim();
}

void Vazur3MainMenuWindowUIController::ShowStartLevelAnim() {
  // The banner is made before the hold is released, so that its own hold can take over without a
  // gap in which time runs.
  MatchAnimFabrik::InstantiateObjectWithName("StartLevelAnim", &GetObject());
  _opening.Release();
}

void Vazur3MainMenuWindowUIController::ShowRivevaruPopup() {
  const Object* popup = MatchPrefabsCache::GetPrefab("RivevaruPopup");
  const MatchBoard* board = LevelBoard();  // the player may just have finished level 2
  const bool isSaid = Player().IsTutorialShowed(TutorialConsts::TUTORIAL_LIMIT);
  // Only level 3 gets the popup, and only while TUTORIAL_LIMIT hasn't been shown.
  if (!popup || !board || board->LevelNumber() != kFirstLevelWithLimit || isSaid) return;
  Scenes().Copy(*popup, GetObject().Parent());
}
