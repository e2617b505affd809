#pragma once

#include "data/game_enums.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

// One item with its count and its tooltip, in the bag or in the inventory window.
class InventorySlot : public Component {
 public:
  static InventorySlot* Make(Object& parent);

  void Created() override;

  // `None` empties the slot. A single item shows no count, but refills always do.
  void RefillSlot(ItemType type, int count);
  ItemType GetItemType() const { return _type; }
  void SetTooltipParent(Object& parent);  // must not clip the tooltip

  Ref<Image> Icon;
  Ref<Label> Text;

 private:
  void DescribeItem();

  ItemType _type = ItemType::None;
};
