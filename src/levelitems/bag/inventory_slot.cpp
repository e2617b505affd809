#include "levelitems/bag/inventory_slot.h"

#include <utility>

#include "app/match_prefabs_cache.h"
#include "data/game_data.h"
#include "engine/scene/scene_tree.h"
#include "levelitems/bag/bag_contents.h"
#include "ui/components/autosized_popup.h"
#include "ui/components/popup_trigger.h"

InventorySlot* InventorySlot::Make(Object& parent) {
  Object* slot = Scenes().Make("Prefabs/UI/level_items/InventorySlot", &parent);
  slot->SetName("InventorySlot");
  return slot->Get<InventorySlot>();
}

void InventorySlot::Created() {
  Icon = Find<Image>("Icon");
  Text = Find<Label>("Text");
}

void InventorySlot::SetTooltipParent(Object& parent) {
  Get<PopupTrigger>()->SetParentForPopup(&parent);
}

void InventorySlot::RefillSlot(ItemType type, int count) {
  const bool isFilled = type != ItemType::None;
  Icon->SetActive(isFilled);
  Text->SetActive(isFilled && (count >= 2 || IsRefill(type)));
  Text->SetText(std::to_string(count));
  if (std::exchange(_type, type) == type) return;
  if (isFilled) Icon->SetSprite(MatchPrefabsCache::GetItemSprite(NameOf(type)));
  DescribeItem();
}

void InventorySlot::DescribeItem() {
  AutosizedPopup* tooltip = Get<PopupTrigger>()->GetPopupScript();
  tooltip->HidePopupForce();
  const ItemGroup group = GameData::GetGroupByType(_type);
  if (group != ItemGroup::None) return tooltip->SetPhrase(NameOf(_type), NameOf(group));
  tooltip->SetText(_type == ItemType::None ? "" : NameOf(_type));
}
