#include "story/quests/tribute_required_item_ui_controller.h"

#include <algorithm>

#include "app/localization/count_of.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/next_to_give.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace {

// A group shows the item that will be taken next, or its first member if the player has none.
SpriteRef PictureOf(const std::string& name, ItemType given) {
  const auto members = GameData::GetItemsByGroup(GameData::GetInventoryGroupFromString(name));
  if (given == ItemType::None && !members.empty()) given = members[0];
  const std::string path =
      "art/items/" + std::string(given == ItemType::None ? name : NameOf(given));
  return Resources().GetSprite(Resources().Exists(path) ? path : "art/ui/icons/trophy");
}

}  // namespace

std::string RequirementText(const std::string& name, int count, int amount) {
  if (amount <= 1) return Localer::GetText(name);
  return fmt::format("{} ({}/{})", NameForCount(amount, name), count, amount);
}

TributeRequiredItemUIController* TributeRequiredItemUIController::Add(Object* list,
                                                                      const std::string& name,
                                                                      int amount, int count) {
  Object* made = Scenes().Make("Prefabs/Story/quests/RequiredItem", list);
  auto* row = made->Get<TributeRequiredItemUIController>();
  const ItemGroup group = GameData::GetInventoryGroupFromString(name);
  const ItemType given = count > 0 ? NextToGive(Player(), group) : ItemType::None;
  const bool isOne = amount == 1 && given != ItemType::None;
  row->Init(RequirementText(isOne ? std::string(NameOf(given)) : name, count, amount),
            count >= amount);
  row->Find<Image>("Picture")->SetSprite(PictureOf(name, given));
  return row;
}

void TributeRequiredItemUIController::Init(std::string_view text, bool state) {
  Find<Label>("Label")->SetText(text);
  Find("Check")->SetActive(state);
}
