#include "app/flow/game_flow.h"

#include <algorithm>

#include "app/atlas_frames_cache.h"
#include "app/audio/music_manager.h"
#include "app/bundles_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/top_card.h"
#include "app/game_manager.h"
#include "app/services.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/glyph_cache.h"

namespace {

constexpr float kFadeTime = 0.5f;

}  // namespace

const FormData* SceneData::Find(UIConsts::FORM_ID id) const {
  const auto found = std::ranges::find(Forms, id, &FormData::Id);
  return found != Forms.end() ? &*found : nullptr;
}

const SceneData* ScenesData::Find(UIConsts::SCENE_ID id) const {
  const auto found = std::ranges::find(Scenes, id, &SceneData::Id);
  return found != Scenes.end() ? &*found : nullptr;
}

GameFlow::GameFlow() : _scenes(Resources().Data<ScenesData>("Data/GameFlow")) {
  if (!_scenes) _scenes = std::make_shared<ScenesData>();
  _events.On(EventManager::OnOpenFormNeededEvent, [this](const EventData& request) {
    ShowFormFromID(request.Get("form", FORM_ID::NONE), request);
  });
  _events.On(EventManager::OnHideWindowEvent, [this](const EventData& data) {
    if (!data.Has("form")) return;  // a pop-up of the board
    RemoveOne(_activeWindows, data.Get("form", FORM_ID::NONE));
    _isSomeForm = !_activeWindows.empty();
    CurrentActiveWindowId = _isSomeForm ? _activeWindows.back() : _backgroundMenu;
    CurrentActiveWindow = GetFormFromID(CurrentActiveWindowId);
  });
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] {
    if (_creator) _creator->ReInitWindows();
  });
}

// ---- Scenes

void GameFlow::TransitToScene(SCENE_ID next) {
  TheServices().player->LeaveLevel();
  UnLockForTutorial();
  _leaving.Take();
  if (NeedsLoadingFader) ShowLoadingFader(next);
  if (_currentScene != SCENE_ID::STARTSCENE && _currentScene != SCENE_ID::EMPTY_SCENE) {
    _activeWindows.clear();
    const bool isSlow = next == SCENE_ID::MAINMENU || next == SCENE_ID::SPLASH_SCENE;
    FadeThroughBlack(isSlow ? 0.7f : 0.1f);
  }
  GameClock().After(kFadeTime, [this, next] { EnterScene(next); });
}

void GameFlow::ShowLoadingFader(SCENE_ID next) {
  EventManager::OnSceneLoadEvent.Call({{"sceneToLoad", next}});
}

void GameFlow::EnterScene(SCENE_ID next) {
  _openedPopUps.clear();
  _activeWindows.clear();
  UnLockForTutorial();
  _leaving.Release();
  _creator = nullptr;
  SetCurrentScene(next);
  BundlesManager::Dispose();

  const std::shared_ptr<SceneLoad> preload = std::exchange(_preload, nullptr);
  if (preload && preload->scene == NameOf(next)) {
    preload->allowEntry = true;
  } else {
    Resources().ForgetWantedPictures();
    EventManager::OnSceneLoadEvent.Call({{"loadAsync", StartLoad(next)}});
  }
  if (_previousScene == SCENE_ID::STARTSCENE) return;  // the start scene fades into the next one
  // Done while the screen is black, so that two scenes' pictures are never in memory at once.
  Resources().ReleaseUnwantedPictures();
  Resources().SetReadsUnwanted(false);
}

std::shared_ptr<SceneLoad> GameFlow::StartLoad(SCENE_ID scene) {
  // Pictures that the scenes before and after the empty one share are not reloaded.
  const SCENE_ID shown = scene == SCENE_ID::EMPTY_SCENE ? SceneToTransit : scene;
  if (const SceneData* data = _scenes->Find(shown)) {
    for (const std::string& folder : data->Pictures) AtlasFramesCache::PreloadAtlasFrames(folder);
    const bool isInSnow =
        shown == SCENE_ID::VILLAGE && GameManager::Instance()->ChristmasQuestIsAvailable;
    if (isInSnow) AtlasFramesCache::PreloadAtlasFrames("art/winter");
  }
  return Scenes().LoadAsync(NameOf(scene));
}

void GameFlow::SetCurrentScene(SCENE_ID scene) {
  _previousScene = std::exchange(_currentScene, scene);
}

void GameFlow::FadeThroughBlack(float hold) {
  if (!_fade) _fade = Scenes().Make("Prefabs/UI/ScreenFade", &GameManager::Instance()->GetObject());
  if (!_fade) return;
  CancelTweens(_fade.Get());
  _fade->SetActive(true);
  FadeGroupTo(_fade.Get(), 1, kFadeTime).Then([this, hold] {
    // A card that stops the clock meanwhile shows the new scene behind it.
    FadeGroupTo(_fade.Get(), 0, kFadeTime).Delay(hold).Unscaled().Then([this] {
      _fade->SetActive(false);
    });
  });
}

void GameFlow::Preload(SCENE_ID scene) {
  _preload = StartLoad(scene);
  _preload->allowEntry = false;
}

void GameFlow::LoadSceneAdditive(SCENE_ID scene) {
  Scenes().LoadAdditive(NameOf(scene));
}
void GameFlow::UnloadLoadedScene(SCENE_ID scene) {
  Scenes().UnloadAdditive(NameOf(scene));
}

void TransitOverEmptyScene::Started() {
  Run(Transit());
}

Routine TransitOverEmptyScene::Transit() {
  co_await NextFrame();
  Resources().ReleaseUnused();
  GameFlow& flow = GameManager::Flow();
  flow.TransitToScene(flow.SceneToTransit);
}

// ---- Windows

void GameFlow::InitInNewScene(WindowCreator& creator) {
  _creator = &creator;
  _isSomeForm = false;
  if (_currentScene == SCENE_ID::EMPTY_SCENE) return;
  const SceneData* scene = _scenes->Find(_currentScene);
  if (!scene) {
    LogError("Data/GameFlow doesn't describe the scene {}", NameOf(_currentScene));
    return;
  }
  if (scene->Menu != FORM_ID::NONE) _backgroundMenu = scene->Menu;
  Glyphs().Clear();
  creator.CreateUIs(*scene);
  creator.CreatePopUps(scene->PopUps);
  if (_currentScene != SCENE_ID::VILLAGE) ShowBackgroundMenu();
  if (scene->PreloadScene != SCENE_ID::NONE) Preload(scene->PreloadScene);
}

void GameFlow::ShowBackgroundMenu() {
  CurrentActiveWindowId = _backgroundMenu;
  CurrentActiveWindow = GetFormFromID(_backgroundMenu);
  if (!CurrentActiveWindow) return;
  CurrentActiveWindow->Send("Show");
  BaseWindow = CurrentActiveWindow;
}

void GameFlow::ShowFormFromID(FORM_ID id, const EventData& request) {
  const UIConsts::Form* form = UIConsts::Find(id);
  if (!_creator || !form) return;
  if (!_creator->FindWindow(id)) {
    const SceneData* scene = _scenes->Find(_currentScene);
    const FormData* data = scene ? scene->Find(id) : nullptr;
    if (!data) {
      return LogWarning("Data/GameFlow lists no \"{}\" for {}", form->name, NameOf(_currentScene));
    }
    _creator->CreateWindow(*data);
  }
  const bool isTutor = id == FORM_ID::TUTOR;
  if (_lockForTutorial && !isTutor) return;
  UnLockForTutorial();
  // The tutorial window has its own queue.
  if (_isSomeForm && !form->over && !(isTutor && CurrentActiveWindowId == FORM_ID::TUTOR)) return;

  Object* window = _creator->FindWindow(id);
  if (!window || !_creator->OpenForm(*window, request)) return;
  CurrentActiveWindow = window;
  CurrentActiveWindowId = id;
  window->SetActive(true);
  window->Send("Show");
  window->MoveToFront();
  // A window that was already open is hidden only once, but each tutorial tip is hidden separately.
  if (isTutor || !IsWindowOpened(id)) _activeWindows.push_back(id);
  EventManager::OnShowWindowEvent.Call();
  _isSomeForm = !_activeWindows.empty();
}

void GameFlow::OnDestroyWindow(FORM_ID id) {
  if (_creator) _creator->ForgetWindow(id);
}

bool GameFlow::IsWindowOpened(FORM_ID id) const {
  return Contains(_activeWindows, id);
}

void GameFlow::ForgetWindow() {
  CurrentActiveWindow = nullptr;
  CurrentActiveWindowId = FORM_ID::NONE;
  _isSomeForm = false;
}

void GameFlow::AddActivePopUpToList(const std::string& name) {
  if (!Contains(_openedPopUps, name)) _openedPopUps.push_back(name);
}

void GameFlow::RemoveActivePopUpFromList(const std::string& name) {
  RemoveOne(_openedPopUps, name);
}

bool GameFlow::IsPopUpOpen(const std::string& name) const {
  return Contains(_openedPopUps, name);
}

bool GameFlow::CheckIfMorePopupsExept(const std::string& name) {
  RemoveActivePopUpFromList(name);
  return CheckIfHasActivePopUp();
}

// ---- Clicks

void GameFlow::SetBlockUI(const std::vector<std::string>& clickable) {
  _clickable.push_back(&clickable);
}

void GameFlow::UnlockUI(const std::vector<std::string>& clickable) {
  std::erase(_clickable, &clickable);
}

bool GameFlow::IsClickAllowed(std::string_view object) {
  if (TopCard::IsAny()) return true;  // nothing else can be touched
  return std::ranges::all_of(_clickable, [object](const auto* names) {
    return std::ranges::find(*names, object) != names->end();
  });
}

void ClickHold::Take(std::vector<std::string> clickable) {
  Release();
  _clickable = std::move(clickable);
  GameFlow::SetBlockUI(_clickable);
}

void ClickHold::Release() {
  GameFlow::UnlockUI(_clickable);
}

// ---- The end of a level, and of the game

void GameFlow::ShowFinishWindow() {
  if (!TheServices().player->IsLevelRunning()) return;
  EventManager::OnFinishLevelButtonPressed.Call({{"nextlvl", true}});
  EventManager::OnOpenFormNeededEvent.Call({{"form", FORM_ID::FINISHLEVEL_WINDOW}});
  MusicManager::PlaySingleSound("level_complete_new");
  EventManager::OnCalculateMap.Call();
}

void GameFlow::ShowPreFinishWindow() {
  EventManager::OnOpenFormNeededEvent.Call({{"form", FORM_ID::PRE_FINISH_LEVEL_WINDOW}});
  EventManager::OnCalculateMap.Call();
}

void GameFlow::ExitGame() {
  MusicManager::StopAll();
  // The player has asked to leave: a save that is never confirmed must not keep the game open.
  GameClock().AfterUnscaled(3, [] { GameManager::Exit(); });
  TheServices().player->Save([] { GameManager::Exit(); });
}
