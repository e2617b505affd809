#pragma once

#include <deque>
#include <string>

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"

// Shows what opens over the village unasked: a new building's bonus, notices, the slot machine's
// introduction, and finally the outro.
class VillageRootUIController : public Component {
 public:
  void Created() override;

  void ShowSlotMachineIntroductionWindow();
  void TryShowOutro();  // once everything is built

 private:
  Routine ShowNewUpgradePopUp(UpgradeName building);
  Routine ShowNotices();
  void OnAdShowing(bool isShowing);

  std::deque<std::string> _queueList;  // keys of notices; the first is on the screen
  Ref<Object> _loadingImage, _slotMachineWindow;
  bool _hasLoadedOutro = false;
  EventListener _events;
};

// Tells the gate that its pop-up belongs to when the pointer enters or leaves.
class GatesPopUpBack : public Component {
 public:
  void PointerEnter(const PointerEvent&) override { Forward("OnOver"); }
  void PointerExit(const PointerEvent&) override { Forward("OnExit"); }
  void Fields(FieldVisitor& field) override;

 private:
  void Forward(std::string_view message);

  Ref<Object> _transf;
};
