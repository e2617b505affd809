#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class TributePopUpUIController;

// The tribute's button and pop-up. Controls the wagon.
class TributeUIController : public Component {
 public:
  void Created() override;

  void TryHideTribute();  // hides the button while there is no wagon to load
  void UpdateTributes();  // the list and the wagon
  bool IsReadyToSend() const;
  Object* TributeButton() const { return _tributeButton.Get(); }
  Object* ReadyMark() const { return _ready.Get(); }

 private:
  void TributeButtonOnClick();
  void SendButtonOnClick();

  Ref<TributePopUpUIController> _tributePopUp;
  Ref<Object> _tributeButton, _ready;
  EventListener _events;
};
