#include "story/quests/tribute_required_item_ui_controller.h"

#include <algorithm>

#include "app/localization/count_of.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace {

// A group shows its first member.
SpriteRef PictureOf(const std::string& name) {
  const auto members = GameData::GetItemsByGroup(GameData::GetInventoryGroupFromString(name));
  const std::string path =
      "art/items/" + (members.empty() ? name : std::string(NameOf(members[0])));
  return Resources().GetSprite(Resources().Exists(path) ? path : "art/ui/icons/trophy");
}

}  // namespace

std::string RequirementText(const std::string& name, int count, int amount) {
  if (amount <= 1) return Localer::GetText(name);
  return fmt::format("{} ({}/{})", NameForCount(amount, name), count, amount);
}

TributeRequiredItemUIController* TributeRequiredItemUIController::Add(Object* list,
                                                                      const std::string& name,
                                                                      int amount, int most) {
  Object* made = Scenes().Make("Prefabs/Story/quests/RequiredItem", list);
  auto* row = made->Get<TributeRequiredItemUIController>();
  const int count = Player().GetItemsCount(name);
  row->Init(RequirementText(name, std::min(count, most), amount), count >= amount);
  row->Find<Image>("Picture")->SetSprite(PictureOf(name));
  return row;
}

void TributeRequiredItemUIController::Init(std::string_view text, bool state) {
  _state = state;
  Find<Label>("Label")->SetText(text);
  Find("Check")->SetActive(state);
}
