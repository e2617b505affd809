#pragma once

#include <functional>

#include "engine/scene/component.h"

// Asks for consent to the terms, in the publisher's style or in the game's. Only a real advert
// network needs it: see `VostrelAdsManager::CheckGDPR`.
class GDPRCanvasControl : public Component {
 public:
  void Created() override;
  void Show(std::function<void(bool accepted)> callback);

 private:
  Ref<Object> _panel;
  std::function<void(bool)> _callback;
};
