/*
 * Maps the name of a question or message to its caption, buttons and answers, and separately to
 * its look. ConfirmTypeOf and ConfirmLookOf search two constant tables by that name and fall back
 * to a default if it is missing. An answer is a plain function pointer and can't capture anything,
 * so what it needs comes from the ConfirmRequest or from global state. An entry's own answer
 * replaces the request's callback unless it calls it itself.
 */
#include "ui/windows/confirm_types.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/lives.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "data/stand_in.h"
#include "ui/base_ui_controller.h"
#include "ui/level_exits.h"

using FORM_ID = UIConsts::FORM_ID;
using SCENE_ID = UIConsts::SCENE_ID;
using Buttons = ConfirmType::Buttons;

namespace {

// ---- Players

void DeleteUser(const ConfirmRequest& request) {
  QPlayerSettings& settings = Settings();
  const std::string& name = request.parameter;
  if (settings.Users.size() == 1) {
    // There must always be a player: a new one replaces the last.
    settings.RemoveUser(name);
    settings.AddUser(kStandIn, false);
    settings.ChangeUser(kStandIn);
    EventManager::OnUserChangedEvent.Call();
    OpenWindow(FORM_ID::NEW_USER_WINDOW, {{"isforce", true}});
    return;
  }
  // The current player is switched before the removal, so that the settings don't go on using a
  // removed one. The loop keeps the last other name: if the order is A, B, C, deleting C selects
  // B, and deleting A selects C. Deleting a player who isn't current leaves the choice alone.
  if (settings.User->Name == name) {
    std::string next;
    for (const auto& [other, user] : settings.Users) {
      if (other != name) next = other;
    }
    settings.ChangeUser(next);
  }
  settings.RemoveUser(name);
  OpenWindow(FORM_ID::USER_SELECTION_WINDOW);
  EventManager::OnUserChangedEvent.Call();
  settings.Save();
}

void DeleteAccount(const ConfirmRequest& request) {
  if (TheAccount().SignedInWith() == Provider::Apple) return;
  TheAccount().SubmitDeletion(request.parameter, [](bool deleted) {
    if (deleted) {
      // A complete success leaves the game here. If the account was deleted but couldn't be
      // forgotten locally, the code goes on to the same failure message as for a refused deletion.
      if (Settings().ForgetDeletedAccount()) return GameManager::Exit();
      EventManager::OnUserChangedEvent.Call();  // the disk keeps the old one until a save succeeds
    }
    // The message needs the confirm window, which may still be closing if the reply comes quickly,
    // and UICreator::OpenForm refuses a window that is sliding.
    GameClock().After(0.35f, [] {
      OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "delete_account_failed"}, {"parameter", ""}});
    });
  });
}

// ---- The level in progress

void QuitLevel(const ConfirmRequest&) {
  SaveAndGoHome();
}

// Also the whole answer of "updated_level_restart", which therefore costs no life, unlike
// RestartLevel.
void StartLevelAnew(const ConfirmRequest&) {
  GiveUpAttempt(SCENE_ID::VAZUR3);
  UserData& player = Player();
  // Timed mode outlasts the restart only if AlwaysMode is set.
  if (!player.AlwaysMode) player.TimedMode = false;
}

void RestartLevel(const ConfirmRequest& request) {
  StartLevelAnew(request);
  TakeLife();  // given back if the level goes on
}

// Reopens the play window that asked whether another level may be given up. The challenge's
// isn't managed by the game's flow, so it can't be notified.
void AnswerPlayWindow(const ConfirmRequest& request, std::string_view answer) {
  // The parameter tells which play window asked; a text other than "cave" or "normal" opens
  // nothing. The answer becomes a key of the request, so No reopens the window with "justopen" set
  // to true.
  const bool isCave = request.parameter == "cave";
  if (!isCave && request.parameter != "normal") return;
  OpenWindow(isCave ? FORM_ID::SPECIAL_PLAY_WINDOW : FORM_ID::PLAY_WINDOW, {{answer, true}});
}

void FinishFirstLevel(const ConfirmRequest&) {
  Player().AddAnalyticsEvent("zz_001_080_ask_hadrick_checkmark");
  GameManager::Flow().ShowFinishWindow();
}

// Runs for Yes and No alike, so listeners also learn that the player stays.
void CloseMinigame(bool confirmed) {
  EventManager::OnMinigameClosingConfrimed.Call({{"confirmed", confirmed}});
}

// ---- Messages

void TellInitiator(const ConfirmRequest& request) {
  // Of the answers here, only this one sends the message; the default ones just run a callback.
  // The initiator is optional.
  if (request.initiator) request.initiator->Send("OnDialogClosed");
  ConfirmType::RunCallbackYes(request);
}

void OpenOptions(std::string_view scene) {
  OpenWindow(FORM_ID::OPTIONS_WINDOW, {{"scene", scene}});
}

// Values without a name follow the order of ConfirmType's fields, so a new field in the middle
// would shift them. What an entry leaves out keeps its default: "watch_AD" names no answers, so
// its buttons run callbackYes and callbackNo, and "delete_account" names only the first, so No
// runs callbackNo.
const ConfirmType kTypes[] = {
    {"delete_user", "ConfirmDeleteUser", Buttons::YesNo, DeleteUser,
     [](const ConfirmRequest&) { OpenWindow(FORM_ID::USER_SELECTION_WINDOW); }},
    {"delete_account", "AccountDeletionDesc", Buttons::YesNo, DeleteAccount},
    {"delete_account_failed", "AccountDeletionFailed", Buttons::Yes},
    {"confirm_quit", "ConfirmQuitLevel", Buttons::YesNo, QuitLevel,
     [](const ConfirmRequest&) { OpenOptions("vazur3"); }},
    {"confirm_restart", "ConfirmRestartLevel", Buttons::YesNo, RestartLevel},
    {"confirm_give_up", "ConfirmGiveUpLevel"},
    {"confirm_abandon", "ConfirmAbandonProgress", Buttons::YesNo,
     [](const ConfirmRequest& request) { AnswerPlayWindow(request, "play"); },
     [](const ConfirmRequest& request) { AnswerPlayWindow(request, "justopen"); }},
    {.name = "confirm_exitreminder",
     .caption = "DR_ExitReminder",
     .buttons = Buttons::Bye,
     .byeLabel = "DR_ExitReminderButton"},
    {"information_dialog", "", Buttons::Yes, TellInitiator},
    {"confirmation_dialog", "", Buttons::YesNo},
    {"remove_adds", "ConfirmRemoveAdds", Buttons::YesNo, ConfirmType::RunCallbackYes,
     [](const ConfirmRequest& request) { OpenOptions(request.parameter); }},
    {"watch_AD", "WatchAdForFiveGems", Buttons::YesNo},
    {"pre_finish_popup", "rune_found", Buttons::Yes, FinishFirstLevel},
    {"daily_quest_complete", "UI.DR_Quest_Complete", Buttons::Yes},
    {"updated_level_restart", "", Buttons::Yes, StartLevelAnew},
    {"freeze_powerup_use", "Use_freezer", Buttons::YesNo,
     [](const ConfirmRequest&) { EventManager::OnFreezePowerupUsingConfirmedEvent.Call(); }},
    {.name = "freeze_powerup_claim", .buttons = Buttons::Bye, .byeLabel = "UI.DR_Claim"},
    {"village_minigame_close", "MinigameExit", Buttons::YesNo,
     [](const ConfirmRequest&) { CloseMinigame(true); },
     [](const ConfirmRequest&) { CloseMinigame(false); }},
};

// The names must match those in kTypes exactly, or the look silently becomes the default.
// "information_dialog" and "delete_account_failed" have no entry and get the "info" icon that way.
constexpr std::pair<std::string_view, ConfirmLook> kLooks[] = {
    {"delete_user", {"trash", true}},
    {"delete_account", {"trash", true}},
    {"confirm_quit", {"home", true}},
    {"confirm_restart", {"restart", true}},
    {"confirm_give_up", {"exit", true}},
    {"confirm_abandon", {"map", true}},
    {"confirm_exitreminder", {"gift"}},
    {"confirmation_dialog", {"help"}},
    {"remove_adds", {"advert"}},
    {"watch_AD", {"advert"}},
    {"pre_finish_popup", {"trophy"}},
    {"daily_quest_complete", {"trophy"}},
    {"updated_level_restart", {"restart"}},
    {"freeze_powerup_use", {"freezer"}},
    {"freeze_powerup_claim", {"gift"}},
    {"village_minigame_close", {"exit", true}},
};

}  // namespace

void ConfirmType::RunCallbackYes(const ConfirmRequest& request) {
  // Calling an empty std::function would throw, and requests may leave the callbacks out.
  if (request.callbackYes) request.callbackYes();
}
void ConfirmType::RunCallbackNo(const ConfirmRequest& request) {
  if (request.callbackNo) request.callbackNo();
}

std::span<const ConfirmType> ConfirmTypes() {
  return kTypes;
}

const ConfirmType& ConfirmTypeOf(std::string_view name) {
  // Static, because the function returns a reference. Its caption is empty, which makes the window
  // show the parameter instead.
  static const ConfirmType unknown{.buttons = Buttons::Yes};
  const auto found = std::ranges::find(kTypes, name, &ConfirmType::name);
  return found != std::end(kTypes) ? *found : unknown;
}

ConfirmLook ConfirmLookOf(std::string_view name) {
  for (const auto& [type, look] : kLooks) {
    if (type == name) return look;
  }
  return {};
}
