#pragma once

#include <string>
#include <vector>

#include "services/windows/friend_selection.h"
#include "ui/base_ui_controller.h"

// Picks the friends who get a request, a life, a gift or an invitation.
class SelectFriendsUIController : public BaseUIController {
 public:
  enum class WindowMode { None, AskLife, SendLife, AskArtifact, SendArtifact, SendInvite };

  void Created() override;
  bool OpenForm(const EventData& request) override;
  void SendLifeWithConfirmation();  // says that it can't be done twice, and then closes

 private:
  void Refill();
  void AddRow(const std::string& name);
  void ShowTicks();
  void UpdateTickets(WindowMode mode);

  std::vector<std::string> _friends;
  std::string _preselectedUser;
  std::vector<Ref<Object>> _rows;
  FriendSelection _selection;
};
