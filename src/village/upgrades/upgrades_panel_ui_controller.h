#pragma once

#include <functional>
#include <vector>

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"
#include "engine/time/tween.h"
#include "ui/pieces/holds.h"

class ScrollView;
class UpgradeItemUIController;
class UpgradePopUpUIController;

// The strip at the lower edge of the village, with an icon for each unlocked building. It carries
// out purchases.
class UpgradesPanelUIController : public Component {
 public:
  void Created() override;
  void Started() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

  void SlideOpen();
  bool IsOpened() const { return _opened; }
  void HideOnDialogue() { SetSlidedOut(true); }
  void ShownDialogue() { SetSlidedOut(false); }

  bool IsAnyAvailableToPurchase() const { return _isAnyAvailableToPurchase; }
  bool IsShowingPopUp() const;
  Object* IconOf(UpgradeName building) const;  // null while it is locked

  bool newUpgradeWindow = false;  // a purchase is still to be announced
  std::function<void()> OnUpgradeDeclined;

 private:
  void InitPanel();
  int IndexOf(UpgradeName building) const;  // -1 without an icon
  void RefreshHint();

  void ScrollBy(int step);
  void ScrollUpgradesToIndex(int index);
  void SetFirstElementId(int index);

  void SlideClose();
  void SetSlidedOut(bool out);
  void Slide(float seconds);
  bool AnswerBack();

  void ShowPopUp(UpgradeName building, UpgradeItemUIController* initiator);
  void GetReward(UpgradeName building);
  Routine PlayNewUpgradeAnim(UpgradeName building);

  Vec2 _openPos, _closePos, _slideOutPosition;
  float _itemWidth = 0;

  std::vector<Ref<UpgradeItemUIController>> _upgradesList;
  int _currentItemIndex = 0;  // of the first icon in view
  Ref<ScrollView> _scrollView;
  Tween _snap, _slide;
  bool _opened = false, _slidedOut = false;  // where it is, or is going
  bool _isAnyAvailableToPurchase = false;
  Ref<UpgradePopUpUIController> _currentPopUp;

  PopUpHold _hold;
  EventListener _events;
};
