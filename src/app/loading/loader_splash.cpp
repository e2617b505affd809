#include "app/loading/loader_splash.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/services.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/clock.h"

using SCENE_ID = UIConsts::SCENE_ID;

void LoaderSplash::Created() {
  LoadingOverlay::Created();
  _events.On(EventManager::OnSceneLoadEvent, [this](const EventData& data) {
    OnSceneLoad(data.Get<std::shared_ptr<SceneLoad>>("loadAsync"));
  });
  _events.On(EventManager::OnHideLoaderEvent, [this] { _inTransition = false; });
  _events.On(EventManager::OnShowLoaderEvent, [this] {
    Show();
    Run(StayWhileLoading(nullptr));
  });
}

void LoaderSplash::Fields(FieldVisitor& field) {
  LoadingOverlay::Fields(field);
  field("WithoutBar", WithoutBar);
}

void LoaderSplash::OnSceneLoad(std::shared_ptr<SceneLoad> load) {
  const GameFlow& flow = GameManager::Flow();
  const SCENE_ID origin = flow.PreviousScene();
  // The start scene has a loading screen of its own; only new players get a card.
  if (origin == SCENE_ID::STARTSCENE && TheServices().player->CurrentLevelNumber() > 1) return;

  const bool isHop = flow.GetCurrentScene() == SCENE_ID::EMPTY_SCENE;
  _inTransition = flow.GetCurrentScene() == SCENE_ID::VAZUR3 || isHop;
  // Players don't notice the empty scene: the same card stays.
  const bool goesOn = origin == SCENE_ID::EMPTY_SCENE && IsShown();
  Show();
  if (!WithoutBar) {
    ShowCard({});
  } else if (!goesOn) {
    _shownFor = 0;
    ChooseCard(origin, isHop ? flow.SceneToTransit : flow.GetCurrentScene());
  }
  if (!isHop) Run(StayWhileLoading(std::move(load)));
}

Routine LoaderSplash::StayWhileLoading(std::shared_ptr<SceneLoad> load) {
  while (_inTransition || (load && !load->done)) {
    if (load) load->allowEntry = !WithoutBar || _shownFor > kReadingTime;
    co_await NextFrame();
    _shownFor += GameClock().Delta();
  }
  Hide();
}
