#include "app/game_manager.h"

#include <charconv>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/localization/localer.h"
#include "app/services.h"
#include "engine/basics/log.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"

using SCENE_ID = UIConsts::SCENE_ID;
using FORM_ID = UIConsts::FORM_ID;

namespace {

bool HasTutorials(SCENE_ID scene) {
  return scene == SCENE_ID::VILLAGE || scene == SCENE_ID::VAZUR3 ||
         scene == SCENE_ID::VAZUR3_CHALLANGE;
}

}  // namespace

GameManager::GameManager() = default;
GameManager::~GameManager() = default;

GameFlow& GameManager::Flow() {
  return *Instance()->_flow;
}

// ---- The start

void GameManager::FirstInit() {
  TheServices().ads->Start([this] {
    if (!Prefs().Has("GDPRAccepted")) Prefs().SetInt("GDPRAccepted", 1);
    Initialize();
  });
}

void GameManager::Initialize() {
  GameInput().SetMultiTouch(false);
  Localer::Init();
  _flow = std::make_unique<GameFlow>();
  Scenes().Make("Prefabs/UI/LoadingImage", &GetObject());
  for (const auto& [step, call] : TheServices().start) call();
}

void GameManager::Created() {
  GameInput().OnBack(this, [this] {
    if (IsInitialized()) MinimizeApp(false);
    return true;
  });
}

void GameManager::Step(float seconds) {
  if (!IsInitialized() || _timeStop) return;
  // Counts whole seconds.
  _timer += seconds;
  if (_timer > 1) {
    _timer -= 1;
    _sessionTime += 1;
  }
}

// ---- The player leaves and comes back

void GameManager::FocusChanged(bool focused) {
  Run(AnswerFocus(focused));
}

Routine GameManager::AnswerFocus(bool focused) {
  while (!IsInitialized()) co_await NextFrame();
  focused ? GainFocus() : LoseFocus();
  // The system may end a program in the background.
  if (!focused) TheServices().player->WaitForSaves();
}

void GameManager::LoseFocus() {
  _timeStop = true;
  const SCENE_ID scene = _flow->GetCurrentScene();
  if (scene == SCENE_ID::MAINMENU || scene == SCENE_ID::VILLAGE || scene == SCENE_ID::VAZUR3) {
    TheServices().player->Save();
  }
}

void GameManager::GainFocus() {
  TheServices().player->Sync([this](bool success) {
    if (success) _timeStop = false;
  });
}

void GameManager::MinimizeApp(bool force, const std::string& activePopup) {
  if (!force && (_flow->CheckIfMorePopupsExept(activePopup) || _flow->IsSomeWindow())) return;
  TheDevice().minimise();
}

void GameManager::TryApplicationQuit() {
  if (std::exchange(isNeedReminder, false)) {
    EventManager::OnOpenFormNeededEvent.Call(
        {{"form", FORM_ID::CONFIRM_WINDOW}, {"type", "confirm_exitreminder"}, {"parameter", ""}});
  } else {
    _flow->ExitGame();
  }
}

void GameManager::Exit() {
  TheDevice().quit();
}

void GameManager::Quitting() {
  if (IsInitialized()) LoseFocus();  // the program may be closed without losing the focus first
  TheServices().player->WaitForSaves();
  TheServices().analytics->Report("session_time", {{"session", fmt::to_string(_sessionTime)}});
  _sessionTime = 0;
}

// ---- Tutorials

void GameManager::ShowTutorial(const std::string& id, bool exclusive) {
  if (HasTutorials(_flow->GetCurrentScene()) && !IsOtherWindowOpen()) {
    RequestTutorial(id, exclusive);
  }
}

void GameManager::ShowTutorialOnTopOfWindow(const std::string& id) {
  if (!HasTutorials(_flow->GetCurrentScene())) return;
  if (IsOtherWindowOpen()) _flow->ForgetWindow();
  RequestTutorial(id, true);
}

void GameManager::ShowTutorialDelayed(const std::string& id, float delay) {
  if (!HasTutorials(_flow->GetCurrentScene())) return;
  After(delay, [this, id] { ShowTutorial(id, false); });
}

bool GameManager::IsOtherWindowOpen() const {
  return _flow->IsSomeWindow() && _flow->CurrentActiveWindowId != FORM_ID::TUTOR;
}

void GameManager::RequestTutorial(const std::string& id, bool exclusive) {
  EventManager::OnOpenFormNeededEvent.Call({{"form", FORM_ID::TUTOR},
                                            {"id", id},
                                            {"toqueue", _flow->IsSomeWindow()},
                                            {"exclusive", exclusive}});
}

void GameManager::HideTutorial(const std::string& id) {
  if (!_flow->IsSomeWindow() || _flow->CurrentActiveWindowId != FORM_ID::TUTOR) return;
  EventManager::OnOpenFormNeededEvent.Call({{"form", FORM_ID::TUTOR}, {"id", id}, {"hide", true}});
}

// ---- Newer versions

bool IsOlderVersion(std::string_view version, std::string_view than) {
  const auto takeNumber = [](std::string_view& text) {
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    text.remove_prefix(std::min(text.find('.'), text.size() - 1) + 1);
    return number;
  };
  while (!version.empty() || !than.empty()) {
    const int a = version.empty() ? 0 : takeNumber(version);
    const int b = than.empty() ? 0 : takeNumber(than);
    if (a != b) return a < b;
  }
  return false;
}

void GameManager::CheckGameVersion(std::string_view latest) {
  if (!IsOlderVersion(Consts::VERSION, latest)) return;
  ContinueWithoutUpdate();
  _updateWindow = Scenes().Make("Prefabs/UI/UpdateAppWindow", &GetObject());
}

void GameManager::ContinueWithoutUpdate() {
  if (_updateWindow) _updateWindow->SetActive(false);
  Scenes().Destroy(_updateWindow.Get());
}
