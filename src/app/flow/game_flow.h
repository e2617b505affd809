#pragma once

#include <string>
#include <vector>

#include "app/events/event.h"
#include "app/flow/scene_data.h"
#include "app/flow/window_creator.h"

struct SceneLoad;

// Blocks all buttons except those with the given names, until released or destroyed with its owner:
// for a tip that waits for a press, or a scene that is being left. If there are several, a button
// must be named by all of them.
class ClickHold {
 public:
  ClickHold() = default;
  ClickHold(const ClickHold&) = delete;
  ClickHold& operator=(const ClickHold&) = delete;
  ~ClickHold() { Release(); }

  void Take(std::vector<std::string> clickable = {});
  void Release();

 private:
  std::vector<std::string> _clickable;
};

// Takes the player from scene to scene, and decides which window may open. To open one, call
// `EventManager::OnOpenFormNeededEvent` with its "form".
class GameFlow {
 public:
  using SCENE_ID = UIConsts::SCENE_ID;
  using FORM_ID = UIConsts::FORM_ID;

  GameFlow();
  GameFlow(const GameFlow&) = delete;
  GameFlow& operator=(const GameFlow&) = delete;

  // ---- Scenes
  void TransitToScene(SCENE_ID next);
  SCENE_ID GetCurrentScene() const { return _currentScene; }  // changes before the scene has loaded
  SCENE_ID PreviousScene() const { return _previousScene; }
  void SetCurrentScene(SCENE_ID scene);  // for a scene that was entered in another way
  // In addition to the current scene.
  void LoadSceneAdditive(SCENE_ID scene);
  void UnloadLoadedScene(SCENE_ID scene);
  // The scene that follows the empty one: TransitToScene(EMPTY_SCENE) frees the memory of a heavy
  // scene before the next one is loaded.
  SCENE_ID SceneToTransit = SCENE_ID::STARTSCENE;
  // For overlays that cover the old scene before it closes: tells them which scene is next.
  void ShowLoadingFader(SCENE_ID next);
  bool NeedsLoadingFader = false;  // set by such an overlay: each scene change starts with it

  // ---- Windows
  void InitInNewScene(WindowCreator& creator);  // each scene's creator calls it when it starts
  bool IsUICreatorReady() const { return static_cast<bool>(_creator); }
  WindowCreator* UiCreator() const { return _creator.Get(); }
  Camera* GetUICamera() const { return _creator ? _creator->UiCamera.Get() : nullptr; }
  Object* GetFormFromID(FORM_ID id) const { return _creator ? _creator->FindWindow(id) : nullptr; }

  // One window is open at a time, except for those that may open over others. Refused requests are
  // dropped.
  void ShowFormFromID(FORM_ID id, const EventData& request = {});
  void ShowBackgroundMenu();
  void OnDestroyWindow(FORM_ID id);
  bool IsSomeWindow() const { return _isSomeForm; }
  bool IsWindowOpened(FORM_ID id) const;
  int GetOpenedWindowsCount() const { return static_cast<int>(_activeWindows.size()); }
  void ForgetWindow();  // the open one stays on the screen but no longer blocks others
  Ref<Object> CurrentActiveWindow, BaseWindow;
  FORM_ID CurrentActiveWindowId = FORM_ID::NONE;

  void LockForTutorial() { _lockForTutorial = true; }  // only a tutorial may open
  void UnLockForTutorial() { _lockForTutorial = false; }

  // Windows and pop-ups on the screen, by the names of their objects.
  void AddActivePopUpToList(const std::string& name);
  void RemoveActivePopUpFromList(const std::string& name);
  bool CheckIfHasActivePopUp() const { return !_openedPopUps.empty(); }
  bool IsPopUpOpen(const std::string& name) const;
  bool CheckIfMorePopupsExept(const std::string& name);  // takes the named one off the list

  // ---- Clicks. Each active list lets only the objects that it names respond: see
  // `ClickHold`.
  static void SetBlockUI(const std::vector<std::string>& clickable);
  static void UnlockUI(const std::vector<std::string>& clickable);
  static bool IsClickAllowed(std::string_view object);

  // ---- The end of a level, and of the game
  void ShowFinishWindow();  // once in a level
  void ShowPreFinishWindow();
  void ExitGame();  // saves first

 private:
  void EnterScene(SCENE_ID next);
  void FadeThroughBlack(float hold);
  void Preload(SCENE_ID scene);
  std::shared_ptr<SceneLoad> StartLoad(SCENE_ID scene);

  std::shared_ptr<const ScenesData> _scenes;
  SCENE_ID _currentScene = SCENE_ID::STARTSCENE;
  SCENE_ID _previousScene = SCENE_ID::STARTSCENE;
  std::shared_ptr<SceneLoad> _preload;  // held until its scene is entered
  Ref<Object> _fade;

  Ref<WindowCreator> _creator;
  FORM_ID _backgroundMenu = FORM_ID::NONE;
  bool _isSomeForm = false;
  bool _lockForTutorial = false;
  std::vector<FORM_ID> _activeWindows;  // in the order in which they opened
  std::vector<std::string> _openedPopUps;

  static inline std::vector<const std::vector<std::string>*> _clickable;
  ClickHold _leaving;  // blocks the buttons of the scene that is being left
  EventListener _events;
};

// Frees the memory of the previous scene, then goes on to the next.
class TransitOverEmptyScene : public Component {
 public:
  void Started() override;

 private:
  Routine Transit();
};
