#pragma once

#include <vector>

#include "ui/base_ui_controller.h"
#include "village/mill/resources_conversion_mechanics.h"

class ResourceConversionUIObject;

// The mill's window and lesson. Created when it opens, destroyed when it closes.
class ResourceMillPopupUIController : public BaseUIController {
 public:
  void Created() override;
  void Reset() override;

 protected:
  void OnShowed() override { GoOnWithLesson(); }

 private:
  void UpdateUIElements();
  void ConvertButtonOnClick();
  void Convert();
  void Close();

  void MakeTableRows();
  void UpdatePanelsUIWithCheckmarks();
  void ShowTableButtonOnClick();

  void GoOnWithLesson();
  void TeachConverting();

  ResourcesConversionMechanics _mechanics;
  std::vector<Ref<ResourceConversionUIObject>> _sliders;
  bool _isTableOut = false;
  Tween _tableSlide;
  EventListener _events;
};
