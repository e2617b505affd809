#pragma once

#include "ui/base_ui_controller.h"
#include "ui/components/tutor.h"

// Shows the pages of help, from "page" on. If the "caller" is "options", reopens them.
class HelpUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Show() override;

 private:
  void Turn(int step);
  void MarkPage();
  void ButtonOkOnClick();

  Ref<Tutor> _tutor;
  int _currentPage = 0;
  std::string _caller;
};
