#pragma once

#include <functional>

#include "data/game_enums.h"
#include "engine/scene/component.h"

// The mill's slider for one resource, between its minus and its plus.
class ResourceConversionUIObject : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override { field("Resource", resourceType); }

  void UpdateValues(int amount, int most);

  ResourceType resourceType = ResourceType::Gold;
  std::function<void(int amount)> OnChange;  // the player's wish

 private:
  int _amount = 0, _most = 0;
};
