#include "ui/windows/user_selection_window_ui_controller.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/services.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"
#include "ui/components/avatar_picker.h"

namespace {

// How many rows the list scrolls from end to end. The half keeps the last rows visible for a
// while before the end.
float RowsToScroll(int count) {
  return static_cast<float>(count - UserSelectionWindowUIController::LIST_SIZE) + 0.5f;
}

}  // namespace

int FirstSeenUser(float scroll, int count) {
  if (scroll <= 0 || count <= UserSelectionWindowUIController::LIST_SIZE) return 0;
  return static_cast<int>(scroll * RowsToScroll(count));
}

float RestoredScroll(Vec2 last, int count) {
  if (static_cast<int>(last.x) == count) return last.y;
  return last.x > 0 ? std::clamp(last.y * static_cast<float>(count) / last.x, 0.0f, 1.0f) : 0;
}

void UserSelectionWindowUIController::Created() {
  BaseUIController::Created();
  _buttonAddNew = Part("ButtonAddNew");
  _scroll = Part<Slider>("ScrollBar_Users");
  _scroll->OnChange([this](float) { UpdateScrollList(); });
  for (int row = 0; row < LIST_SIZE; ++row) {
    Object* item = Scenes().Make("Prefabs/UI/user_selection_window/UserListItem", &GetObject());
    if (!item) return;
    item->SetName(fmt::format("Item_{}", row));
    item->SetPosition({START_X, START_Y - ITEMS_DY * static_cast<float>(row)});
    _scrollItems.push_back(item->Get<UIButton>());
    On(item->Name() + "OnClick", [this, row] { ItemOnClick(row); });
  }
  On("ButtonDeleteOnClick", [this] { ButtonDeleteOnClick(); });
  On("ButtonAddNewOnClick", [this] {
    Hide();
    OpenWindow(FORM_ID::NEW_USER_WINDOW, {{"isforce", false}});
  });
  OnBack([this] { ButtonCloseOnClick(); }, {"ButtonClose", "RaycastBlocker"});
}

bool UserSelectionWindowUIController::OpenForm(const EventData&) {
  TryRescale();
  Refill();
  return true;
}

// ---- The list

void UserSelectionWindowUIController::Refill() {
  _currentUser = Player().Name;
  _usersNames.clear();
  for (const auto& [name, user] : Settings().Users) _usersNames.push_back(name);
  std::ranges::reverse(_usersNames);
  SetStartPosition();
  UpdateScrollList();
}

void UserSelectionWindowUIController::SetStartPosition() {
  const int count = static_cast<int>(_usersNames.size());
  const bool scrolls = count > LIST_SIZE;
  _scroll->SetActive(scrolls);
  _scroll->SetValue(scrolls ? RestoredScroll(Settings().UserSelectionNorm, count) : 0, Notify::No);
  if (scrolls) Settings().UserSelectionNorm = {static_cast<float>(count), _scroll->Value()};
}

// The list also follows a finger on its rows, and the wheel.
void UserSelectionWindowUIController::Drag(const PointerEvent& event) {
  const Vec2 from = ScreenToObject(event.position - event.delta, GetObject());
  ScrollBy((ScreenToObject(event.position, GetObject()).y - from.y) / ITEMS_DY);
}
void UserSelectionWindowUIController::Scroll(const PointerEvent& event) {
  ScrollBy(-event.wheel);
}

void UserSelectionWindowUIController::ScrollBy(float rows) {
  const int count = static_cast<int>(_usersNames.size());
  if (count > LIST_SIZE) _scroll->SetValue(_scroll->Value() + rows / RowsToScroll(count));
}

void UserSelectionWindowUIController::UpdateScrollList() {
  const int count = static_cast<int>(_usersNames.size());
  const int first = FirstSeenUser(_scroll->Value(), count);
  for (int row = 0; row < static_cast<int>(_scrollItems.size()); ++row) {
    UIButton& item = *_scrollItems[static_cast<std::size_t>(row)];
    item.SetActive(first + row < count);
    if (first + row < count) ShowUser(item, _usersNames[static_cast<std::size_t>(first + row)]);
  }
  HighlightCurrentUser();
  const float below = START_Y - ITEMS_DY * static_cast<float>(std::min(count, LIST_SIZE));
  _buttonAddNew->MakeRect().SetAnchoredPosition({0, below});
}

void UserSelectionWindowUIController::ShowUser(UIButton& item, const std::string& name) {
  item.SetLabel(name);
  if (const auto* user = Settings().Users.Find(name)) ShowFace(item.GetObject(), (*user)->AvatarId);
}

void UserSelectionWindowUIController::HighlightCurrentUser() {
  for (const Ref<UIButton>& item : _scrollItems) {
    const bool isCurrent = item->GetLabel() == _currentUser;
    isCurrent ? item->Disable() : item->Enable();
    if (Object* mark = item->GetObject().Find("Selected")) mark->SetActive(isCurrent);
  }
}

// ---- Answers

void UserSelectionWindowUIController::ItemOnClick(int row) {
  const std::string name = _scrollItems[static_cast<std::size_t>(row)]->GetLabel();
  if (name == _currentUser) return;
  LogInfo("profile_switch {}", name);
  TheServices().analytics->Report("profile_switch");
  _currentUser = name;
  HighlightCurrentUser();
}

void UserSelectionWindowUIController::ButtonCloseOnClick() {
  Hide();
  Settings().UserSelectionNorm = {static_cast<float>(_usersNames.size()), _scroll->Value()};
  // The chosen player may have been removed since, with a deleted account.
  if (_currentUser == Player().Name || !Settings().Users.Contains(_currentUser)) return;
  Settings().ChangeUser(_currentUser);
  EventManager::OnUserChangedEvent.Call();
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE);
}

void UserSelectionWindowUIController::ButtonDeleteOnClick() {
  Hide();
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "delete_user"}, {"parameter", _currentUser}});
}
