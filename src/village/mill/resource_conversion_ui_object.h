#pragma once

#include <functional>

#include "data/game_enums.h"
#include "engine/scene/component.h"

// The mill's slider for one resource, with its minus and plus buttons.
class ResourceConversionUIObject : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override { field("Resource", resourceType); }

  void UpdateValues(int amount, int most);

  ResourceType resourceType = ResourceType::Gold;
  std::function<void(int amount)> OnChange;  // what the player asks for

 private:
  int _amount = 0, _most = 0;
};
