#pragma once

#include "data/user_data.h"
#include "engine/ui/controls.h"
#include "ui/base_ui_controller.h"
#include "ui/ui_button.h"
#include "ui/windows/promo_codes.h"

// The player's options. The request's "scene" says where they are opened: "vazur3" is a level,
// everything else shows the buttons of the menus.
class OptionsWindowUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void ReInit() override;
  void Show() override;
  void Step(float seconds) override;

 private:
  void ConnectSlider(std::string_view name, float UserData::*value,
                     std::function<void(float)> change);
  void LetVolumesBeHeard();
  void ConnectCheckBox(std::string_view name, std::function<bool(const UserData&)> value,
                       std::function<void(bool)> change);
  void ConnectButtons();
  void Refill();
  void InitLogInOutText();
  void LeaveFor(FORM_ID window, const EventData& request);

  // ---- Promo codes
  Routine GetPromoRedeem();
  Routine LookUpCode(std::string typed);
  Routine UploadSave();
  Routine DownloadSave(std::string typed);
  void ShowLookUp(bool on);
  void RunServiceCode(ServiceCode::Action action);
  bool TakeUpSave(const std::string& saveString);  // false, and nothing changes, when it is broken
  void ShowConfirmRedeemMessage(std::string_view key);

  std::string _currentScene;
  std::vector<std::function<void()>> _refills;  // show the player's options on the controls
  Ref<Object> _buttonQuit, _buttonCredits, _checkboxShowBonusOffers;
  Ref<UIButton> _buttonRestart, _languageSelectButton, _buttonFBGoogle;
  Ref<InputField> _promoInputField;
  Ref<Object> _promoRaycastBlocker, _loadingImage;  // while a code is looked up
  RoutineHandle _promoRoutine;
};
