#pragma once

#include <string>
#include <vector>

#include "engine/ui/controls.h"
#include "ui/base_ui_controller.h"
#include "ui/ui_button.h"

// The players of this device. The choice takes effect when the window is closed.
class UserSelectionWindowUIController : public BaseUIController {
 public:
  static constexpr int LIST_SIZE = 4;                // visible rows
  static constexpr float START_X = 0, START_Y = 95;  // of the first row
  static constexpr float ITEMS_DY = 42;              // from row to row

  void Created() override;
  void Drag(const PointerEvent& event) override;
  void Scroll(const PointerEvent& event) override;
  bool OpenForm(const EventData& request) override;

 private:
  void ButtonCloseOnClick();
  void ButtonDeleteOnClick();
  void ItemOnClick(int row);
  void Refill();
  void SetStartPosition();
  void ScrollBy(float rows);
  void UpdateScrollList();
  static void ShowUser(UIButton& item, const std::string& name);
  void HighlightCurrentUser();

  std::vector<std::string> _usersNames;  // the latest first
  std::string _currentUser;              // the highlighted one
  Ref<Object> _buttonAddNew;
  Ref<Slider> _scroll;
  std::vector<Ref<UIButton>> _scrollItems;
};

// The index of the first visible player while the list's slider is at `scroll`, 0 to 1.
int FirstSeenUser(float scroll, int count);
// The slider's value when the list is reopened with another length.
float RestoredScroll(Vec2 lastLengthAndScroll, int count);
