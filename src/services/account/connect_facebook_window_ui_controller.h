#pragma once

#include "services/net/account_backend.h"
#include "ui/base_ui_controller.h"

// Signs the player in or out. Both continue even if the window is closed.
class ConnectFacebookWindowUIController : public BaseUIController {
 public:
  static constexpr int GEMS_REWARD = 5;  // for the first sign-in

  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Step(float seconds) override;

 private:
  using Window = Ref<ConnectFacebookWindowUIController>;

  void Refresh();
  void SetBusy(bool busy);
  void ProviderOnClick(Provider provider);
  void PlayGuestOnClick();
  static void OnSignedIn(const Window& window, Provider provider);
  static void SignOut(const Window& window);

  EventListener _events;
};
