/*
 * Puts a loading card over a scene change and takes it away again after a fixed reading time. The
 * event handlers all lead to one function, which decides whether a card is due, shows the overlay,
 * picks the card and starts the timer. While that timer runs, further requests are ignored.
 */
#include "app/loading/loader_splash_dedeze.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/services.h"

using SCENE_ID = UIConsts::SCENE_ID;

void LoaderSplashDedeze::Created() {
  LoadingOverlay::Created();
  GameManager::Flow().NeedsLoadingFader = true;
  _events.On(EventManager::OnSceneLoadEvent, [this](const EventData& data) {
    if (data.Has("sceneToLoad")) CoverWayTo(data.Get("sceneToLoad", SCENE_ID::NONE));
  });
  _events.On(EventManager::OnShowLoaderEvent, [this](const EventData& data) {
    _waitsForSwitch = data.Get<bool>("force");
    if (!_waitsForSwitch) CoverWayTo(GameManager::Flow().SceneToTransit);
  });
  _events.On(EventManager::OnHideLoaderEvent, [this](const EventData& data) {
    // A hide event without "switch" leaves the flag set. One with it clears the flag, so a forced
    // show leads to one card at most.
    if (!data.Get<bool>("switch") || !std::exchange(_waitsForSwitch, false)) return;
    CoverWayTo(GameManager::Flow().SceneToTransit);
  });
}

void LoaderSplashDedeze::CoverWayTo(SCENE_ID next) {
  // On the way through the empty scene, the card appears only there.
  if (next == SCENE_ID::EMPTY_SCENE || _stay.IsRunning()) return;
  const GameFlow& flow = GameManager::Flow();
  const SCENE_ID current = flow.GetCurrentScene();
  // The start scene has a loading screen of its own; only new players get a card.
  if (current == SCENE_ID::STARTSCENE && TheServices().player->CurrentLevelNumber() > 1) return;

  // Show() stops running routines, so the reading timer must start after it.
  Show();
  ChooseCard(current == SCENE_ID::EMPTY_SCENE ? flow.PreviousScene() : current, next);
  _stay = Run(StayForReading());
}

Routine LoaderSplashDedeze::StayForReading() {
  co_await Seconds(kReadingTime);
  Hide();
}
