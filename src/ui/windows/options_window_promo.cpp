// The promo field of the options window.
#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "engine/files/resources.h"
#include "engine/machine/http.h"
#include "engine/machine/platform.h"
#include "ui/windows/options_window_ui_controller.h"

namespace {

constexpr std::size_t kLargestSave = 8 << 20;  // bytes that a downloaded save may have

const ServiceCodes& TheServiceCodes() {
  static const auto codes = [] {
    const std::string path = "Data/ServiceCodes";
    return Resources().Exists(path) ? Resources().Data<ServiceCodes>(path) : nullptr;
  }();
  static const ServiceCodes none;
  return codes ? *codes : none;
}

void GoToVillage() {
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE);
}

}  // namespace

Routine OptionsWindowUIController::GetPromoRedeem() {
  const std::string typed = LowerCase(_promoInputField->Text());
  const ServiceCode::Action action = TheServiceCodes().Match(typed);
  if (action == ServiceCode::Action::UploadSave) {
    co_await UploadSave();
  } else if (action == ServiceCode::Action::DownloadSave) {
    co_await DownloadSave(typed);
  } else if (action != ServiceCode::Action::None) {
    RunServiceCode(action);
  } else if (!typed.empty()) {
    co_await LookUpCode(typed);
  }
}

Routine OptionsWindowUIController::LookUpCode(std::string typed) {
  co_await NextFrame();
  ShowLookUp(true);
  co_await Seconds(GameRandom().Range(1.0f, 2.5f));
  ShowLookUp(false);
  const std::string_view answer = RedeemPromoCode(typed, Catalogue(), Player());
  if (answer == "PromocodeSuccess") Settings().Save();
  ShowConfirmRedeemMessage(answer);
}

void OptionsWindowUIController::ShowLookUp(bool on) {
  _promoRaycastBlocker->SetActive(on);
  _loadingImage->SetActive(on);
  Part("RedeemIcon")->SetActive(!on);
}

void OptionsWindowUIController::ShowConfirmRedeemMessage(std::string_view key) {
  const std::function<void()> emptyField = [field = _promoInputField] {
    if (field) field->SetText("");
  };
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "information_dialog"},
                                       {"parameter", Localer::GetText(key)},
                                       {"callbackYes", emptyField}});
}

// ---- Service codes

void OptionsWindowUIController::RunServiceCode(ServiceCode::Action action) {
  using Action = ServiceCode::Action;
  if (action == Action::CloudRollback) TheAccount().GetRollBackSave();
  if (action == Action::RestoreBackup) TakeUpSave(Settings().Stored(Consts::BACKUP_NAME));
  if (action == Action::RestoreBackupVersion) {
    TakeUpSave(Settings().Stored(Consts::BACKUP_NAME_VERSION));
  }
  if (action == Action::MillStreak && MaximizeMillStreak(Player())) Hide();
  if (action == Action::LevelJump && JumpToLevel(Player())) GoToVillage();
}

bool OptionsWindowUIController::TakeUpSave(const std::string& saveString) {
  if (saveString.empty() || !Settings().LoadSettingsFromString(saveString)) return false;
  Settings().Save();
  EventManager::OnUserChangedEvent.Call();
  GoToVillage();
  return true;
}

Routine OptionsWindowUIController::UploadSave() {
  const std::string& address = TheServiceCodes().saveUploadAddress;
  if (address.empty()) co_return;
  Settings().Save(SaveTo::Device);
  const HttpReply reply;
  Http().PostForm(
      address,
      {{"username", fmt::format("{}{}", Player().Name, GameRandom().Range(1, 1000)), ""},
       {"filedata", Settings().Stored(Consts::APP_NAME), "filedata"}},
      reply);
  co_await reply.Came();
  if (reply->Ok()) ShowConfirmRedeemMessage("UploadSuccess");
}

Routine OptionsWindowUIController::DownloadSave(std::string typed) {
  const std::string address = AddressOfSave(TheServiceCodes(), typed);
  if (address.empty()) co_return;
  const HttpReply reply;
  Http().Get(address, reply);
  co_await reply.Came();
  if (reply->Ok() && reply->body.size() <= kLargestSave && TakeUpSave(reply->body)) Hide();
}
