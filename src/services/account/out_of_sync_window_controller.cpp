#include "services/account/out_of_sync_window_controller.h"

#include "app/audio/music_manager.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/localization/lower_case.h"
#include "app/ui_consts.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/controls.h"
#include "engine/ui/label.h"
#include "ui/base_ui_controller.h"

namespace {

void ShowFigures(Object& card, bool server, const SaveFigures& save) {
  const auto label = [&card](std::string_view name) { return card.Find(name)->Get<Label>(); };
  label("SaveType")->SetText(Localer::GetText(server ? "OutOfSync.Server" : "OutOfSync.Local"));
  label("PlayerName")->SetText(save.name);
  label("LastSaved")
      ->SetText(Localer::GetText("OutOfSync.LastSave") + " " +
                OutOfSyncWindowController::TimeDiff(save.savedAt));
  label("LevelsCompleted")
      ->SetText(Localer::GetText("OutOfSync.LevelsCompleted") + " " + std::to_string(save.level));
  label("GemsWord")->SetText(Localer::GetText("OutOfSync.Gems"));
  label("Gems")->SetText(std::to_string(save.gems));
  card.Find("Gems")->Rect()->SetAnchoredPosition({label("GemsWord")->PreferredSize().x, 0});
}

}  // namespace

OutOfSyncWindowController& OutOfSyncWindowController::Make() {
  Object* window = Scenes().Make("Prefabs/UI/out_of_sync_window/OutOfSyncWIndow",
                                 &GameManager::Instance()->GetObject());
  return *window->Get<OutOfSyncWindowController>();
}

std::string OutOfSyncWindowController::TimeDiff(std::int64_t ticks) {
  const std::int64_t minutes = (UniversalTicks() - ticks) / (60 * kTicksPerSecond);
  if (minutes >= 24 * 60) return Localer::GetText("OutOfSync.Days", minutes / (24 * 60));
  if (minutes >= 60) return Localer::GetText("OutOfSync.Hours", minutes / 60);
  return Localer::GetText("OutOfSync.Minutes", std::max<std::int64_t>(minutes, 0));
}

void OutOfSyncWindowController::Created() {
  TopCard::Created();
  _mainWindow = Find("MainWindow");
  _confirmWindow = Find("LoadConfirmWindow");
  OnTouch("ButtonServer", [this] { Pick(ProgressChoice::Account); });
  OnTouch("ButtonLocal", [this] { Pick(ProgressChoice::Device); });
  OnTouch("ButtonClose", [this] { Pick(ProgressChoice::Later); });
  OnTouch("ButtonCancel", [this] { HideConfirmWindow(); });
  OnTouch("ButtonConfirm", [this] { Confirm(); });
  OnTouch("ButtonUpdate", [] { TheDevice().openPage(std::string(Consts::GAME_URL)); });
  Find<InputField>("InputField")->OnChange([this](const std::string& typed) {
    // The English word as well: not every keyboard has the letters of the game's language.
    const std::string word = LowerCase(typed);
    if (word != "yes" && word != LowerCase(Localer::GetText("yes"))) return;
    Find<Button>("ButtonConfirm")->SetInteractable(true);
  });
}

void OutOfSyncWindowController::GoBack() {
  GameManager::Instance()->MinimizeApp();
}

void OutOfSyncWindowController::OnTouch(std::string_view button, std::function<void()> answer) {
  Find<Button>(button)->OnClick([answer] {
    MusicManager::PlaySound("button_click");
    answer();
  });
}

Tween OutOfSyncWindowController::Slide(Object& panel, bool in) {
  SetSliding(true);
  panel.SetActive(true);
  MusicManager::PlaySound("menu_slide_in");
  if (in) panel.Rect()->SetAnchoredPosition(PlaceOutside(panel));
  return MoveAnchoredTo(&panel, in ? UIConsts::STOP_POSITION : PlaceOutside(panel),
                        in ? UIConsts::SHOW_TWEEN_TIME : UIConsts::HIDE_TWEEN_TIME)
      .Curve(in ? UIConsts::SHOW_EASE : UIConsts::HIDE_EASE)
      .Unscaled();
}

void OutOfSyncWindowController::OpenForm(std::optional<SaveFigures> server, SaveFigures local,
                                         std::function<void(ProgressChoice)> chosen) {
  _server = std::move(server);
  _local = std::move(local);
  _chosen = std::move(chosen);
  Find<Label>("Question")
      ->SetText(Localer::GetText(_server ? "OutOfSync.Text" : "OutOfSync.Damaged"));
  if (_server) {
    ShowFigures(*Find("ServerSave"), true, *_server);
  } else {
    for (const char* part : {"ServerSave", "ButtonServer"}) Find(part)->SetActive(false);
    for (const char* part : {"LocalSave", "ButtonLocal"}) {
      const Vec2 place = Find(part)->Rect()->AnchoredPosition();
      Find(part)->Rect()->SetAnchoredPosition({0, place.y});
    }
  }
  ShowFigures(*Find("LocalSave"), false, _local);
  Slide(*_mainWindow, true).Then([this] { SetSliding(false); });
}

void OutOfSyncWindowController::ShowRestartAppWindow() {
  Find("RestartApp")->SetActive(true);
}

// Only replacing progress needs confirmation. Another player's stays beside the account's.
void OutOfSyncWindowController::Pick(ProgressChoice choice) {
  _choice = choice;
  const bool isReplaced = choice == ProgressChoice::Device ||
                          (choice == ProgressChoice::Account && _server->name == _local.name);
  isReplaced&& _server ? ShowConfirmWindow() : Confirm();
}

void OutOfSyncWindowController::ShowConfirmWindow() {
  const bool isServer = _choice == ProgressChoice::Account;
  ShowFigures(*Find("ChosenSave"), isServer, isServer ? *_server : _local);
  Find<Label>("ContinueText")
      ->SetText(Localer::GetText("OutOfSync.ConfirmMessage", Localer::GetText("yes")));
  Find<InputField>("InputField")->SetText("");
  Find<Button>("ButtonConfirm")->SetInteractable(false);
  Slide(*_confirmWindow, true).Then([this] {
    SetSliding(false);
    Find<InputField>("InputField")->Focus();
  });
}

void OutOfSyncWindowController::HideConfirmWindow() {
  Slide(*_confirmWindow, false).Then([this] {
    _confirmWindow->SetActive(false);
    SetSliding(false);
  });
}

void OutOfSyncWindowController::Confirm() {
  Slide(*_mainWindow, false).Then([this] { Scenes().Destroy(&GetObject()); });
  _chosen(_choice);
}
