#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "app/consts.h"
#include "app/singleton.h"

class GameFlow;

// The root of the running game: it starts the services, outlives all scenes, and is notified when
// the player leaves the game and comes back.
class GameManager : public Singleton<GameManager> {
 public:
  GameManager();
  ~GameManager() override;

  // ---- The start has two halves: the second begins when adverts are ready. A scene that is
  // opened on its own calls Initialize.
  void FirstInit();
  void Initialize();
  bool IsInitialized() const { return _flow != nullptr; }
  static GameFlow& Flow();

  // ---- The player leaves
  void MinimizeApp(bool force = true, const std::string& activePopup = {});
  void TryApplicationQuit();
  static void Exit();

  // ---- Tutorials, in the village and in levels
  void ShowTutorial(const std::string& id, bool exclusive);
  void ShowTutorialOnTopOfWindow(const std::string& id);
  void ShowTutorialDelayed(const std::string& id, float delay);
  void HideTutorial(const std::string& id);
  void TryShowTutorFromQueue() { ShowTutorial("", false); }

  // ---- Newer versions
  void CheckGameVersion(std::string_view latest);
  void ContinueWithoutUpdate();

  // ---- Flags that parts of the game share
  bool isNeedReminder = false;     // ask once more before the game ends
  bool MainMenuFirstStart = true;  // in this run
  bool ColdStart = true;           // no level was started in this run
  bool FirstSession = false;
  bool ChristmasQuestIsAvailable = false, HalloweenQuestIsAvailable = false;
  int LevelToStartInterstitials = Consts::SHOW_INTERSTITIAL_AD;

  double SessionTime() const { return _sessionTime; }

  // ---- Called by the engine
  void Created() override;
  void Step(float seconds) override;
  void FocusChanged(bool focused) override;
  void Quitting() override;

 private:
  Routine AnswerFocus(bool focused);
  void LoseFocus();
  void GainFocus();
  bool IsOtherWindowOpen() const;  // than the tutorials' own
  void RequestTutorial(const std::string& id, bool exclusive);

  std::unique_ptr<GameFlow> _flow;
  Ref<Object> _updateWindow;
  double _sessionTime = 0;  // whole seconds of play
  float _timer = 0;
  bool _timeStop = false;
};

// By the numbers between the dots; a missing one counts as 0.
bool IsOlderVersion(std::string_view version, std::string_view than);
