#include "services/windows/select_friends_ui_controller.h"

#include <iterator>

#include "app/localization/localer.h"
#include "app/localization/lower_case.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "engine/ui/label.h"
#include "services/account/vostrel_play_fab.h"
#include "ui/ui_button.h"

namespace {

constexpr std::size_t kMaxItemsInList = 20;
constexpr int kUsualSelection = 5;

struct Captions {
  std::string_view title, send;
};
constexpr Captions kCaptions[] = {  // by mode
    {"", "SendRequest"},
    {"askLiveTitle", "SendRequest"},
    {"SendLifeTitle", "SendLifeButton"},
    {"", "SendRequest"},
    {"giveGiftTitle", "SendArtifactButton"},
    {"InviteTitle", "SendInvite"}};

}  // namespace

void SelectFriendsUIController::Created() {
  BaseUIController::Created();
  On("ButtonCloseOnClick", [this] { Hide(); });
  On("ButtonSendOnClick", [this] { Hide(); });
  On("OnDialogClosed", [this] { Hide(); });
  OnBack([this] { Hide(); });
  Part<InputField>("InputField")->OnChange([this](const std::string&) { Refill(); });
  Part<Toggle>("CheckBox_SelectAll")->OnChange([this](bool on) {
    _selection.TickAll(on);
    ShowTicks();
    Part<Toggle>("CheckBox_SelectAll")->SetOn(on, Notify::No);  // even if not all may be ticked
  });
}

bool SelectFriendsUIController::OpenForm(const EventData& request) {
  const auto mode = request.Get<std::size_t>("WindowMode");
  const Captions& captions = kCaptions[mode < std::size(kCaptions) ? mode : 0];
  if (captions.title.empty()) LogInfo("Unknown window mode");
  Part<Label>("Title")->SetText(captions.title.empty() ? "Title"
                                                       : Localer::GetText(captions.title));
  Part<UIButton>("ButtonSend")->SetLabel(Localer::GetText(captions.send));
  Part<Label>("NoFriendsText")
      ->SetText(request.Get<std::string>("NoFriendsMessage", Localer::GetText("Friends.None")));
  UpdateTickets(static_cast<WindowMode>(mode));

  _friends = VostrelPlayFab::Friends();
  _preselectedUser = request.Get<std::string>("PreselectedUser");
  _selection.most = request.Get<int>("MaxSelect", kUsualSelection);
  Part<InputField>("InputField")->SetText("");
  Refill();
  return BaseUIController::OpenForm(request);
}

void SelectFriendsUIController::UpdateTickets(WindowMode mode) {
  Part("STickets")->SetActive(mode == WindowMode::SendArtifact);
  Part<Label>("STickets")->SetText(std::to_string(Player().TradeTickets));
}

void SelectFriendsUIController::Refill() {
  for (const Ref<Object>& row : std::exchange(_rows, {})) Scenes().Destroy(row.Get());
  _selection.ticked.clear();
  const std::string sought = LowerCase(Part<InputField>("InputField")->Text());
  for (const std::string& name : _friends) {
    const bool isFound = LowerCase(name).find(sought) != std::string::npos;
    if (isFound && _rows.size() < kMaxItemsInList) AddRow(name);
  }
  Part("NoFriendsPanel")->SetActive(_rows.empty());
  ShowTicks();
}

void SelectFriendsUIController::AddRow(const std::string& name) {
  Object* row = Scenes().Make("Prefabs/UI/select_friends_window/FriendElement",
                              Part<ScrollView>("AllScrollView")->Content());
  row->Child("FriendName")->Get<Label>()->SetText(name);
  row->Get<Toggle>()->OnChange([this, index = _rows.size()](bool) {
    _selection.Flip(index);
    ShowTicks();
  });
  _rows.emplace_back(row);
  _selection.ticked.push_back(name == _preselectedUser);
}

void SelectFriendsUIController::ShowTicks() {
  for (std::size_t i = 0; i < _rows.size(); ++i) {
    _rows[i]->Get<Toggle>()->SetOn(_selection.ticked[i], Notify::No);
  }
  Part<Toggle>("CheckBox_SelectAll")->SetOn(_selection.IsAll(), Notify::No);
  const Ref<UIButton> send = Part<UIButton>("ButtonSend");
  _selection.Count() > 0 ? send->Enable() : send->Disable();
}

void SelectFriendsUIController::SendLifeWithConfirmation() {
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "information_dialog"},
                                       {"parameter", Localer::GetText("FB_AlreadyRecevedFreeLife")},
                                       {"callback", &GetObject()}});
}
