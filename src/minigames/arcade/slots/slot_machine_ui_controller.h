#pragma once

#include "ui/base_ui_controller.h"

class SlotMachineController;

// The window of the slot machine. It can't be closed during a spin.
class SlotMachineUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;

 private:
  void Leave();

  Ref<SlotMachineController> _slotMachine;
};
