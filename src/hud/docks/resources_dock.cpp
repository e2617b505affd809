#include "hud/docks/resources_dock.h"

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/level_board.h"
#include "board/view/match_anim_fabrik.h"
#include "data/player_settings.h"
#include "engine/scene/object.h"
#include "hud/docks/gain_note.h"
#include "levelitems/hud_effects.h"
#include "ui/pieces/counting_label.h"

namespace {

// In the order of ResourceType
struct Kind {
  std::string_view counter, icon, item, effect;
};
constexpr Kind kKinds[] = {{"FoodCount", "GoldIcon", "gold", "ResourcesEffect1"},
                           {"WoodCount", "WoodIcon", "wood", "ResourcesEffect2"},
                           {"StoneCount", "StoneIcon", "stone", "ResourcesEffect3"}};

const Kind* KindAt(int index) {
  return index >= 0 && index < std::ssize(kKinds) ? &kKinds[index] : nullptr;
}

}  // namespace

void ResourcesDock::Created() {
  for (std::size_t i = 0; i < _counters.size(); ++i) {
    _counters[i] = Find<CountingLabel>(kKinds[i].counter);
  }
  OnLevelReady(_events, [this] { ShowStock(); });
  _events.On(EventManager::OnResourceCollectedEvent, [this](const EventData& data) {
    if (!data.Has("update_food_force")) {
      return SetCount(data.Get<ResourceType>("type"), data.Get<int>("amount"));
    }
    SetCount(ResourceType::Gold, static_cast<int>(Player().Resources.Get(ResourceType::Gold)));
  });
  _events.On(EventManager::OnShowAddResourceEffect,
             [this](const EventData& data) { OnShowAddResourceEffect(data); });
  _events.On(EventManager::OnResourceVeinGiveResource,
             [this](const EventData& data) { OnResourceVeinGiveResource(data); });
  _events.On(EventManager::OnResourceVeinDepleted, [this](const EventData& data) {
    RisingNote::Show("ResourceVeinDepletedPopup", GetObject().Parent(), PlaceIn(data),
                     Localer::GetText("ResourceVeinDepleted"));
  });
  _events.On(EventManager::OnResourcePotCollectedEvent, [this](const EventData& data) {
    ShowResourcePot(GetObject().Parent(), PlaceIn(data), data.Get<std::string>("type"),
                    data.Get<int>("count"));
  });
}

void ResourcesDock::ShowStock() {
  const UserData& player = Player();
  const auto& collected = player.SavedActiveLevelData.BoardData.CollectedResources;
  for (const auto type : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
    const float total = player.Resources.Get(type) + (LevelBoard() ? collected.Get(type) : 0);
    SetCountForce(type, static_cast<int>(total));
  }
}

CountingLabel* ResourcesDock::CounterOf(ResourceType type) const {
  return KindAt(static_cast<int>(type)) ? _counters[static_cast<std::size_t>(type)].Get() : nullptr;
}

void ResourcesDock::SetCount(ResourceType type, int count) {
  if (CountingLabel* counter = CounterOf(type)) counter->CountTo(count);
}

void ResourcesDock::SetCountForce(ResourceType type, int count) {
  if (CountingLabel* counter = CounterOf(type)) counter->Set(count);
}

void ResourcesDock::OnShowAddResourceEffect(const EventData& data) {
  const Kind* kind = KindAt(data.Get<int>("type") - 1);
  if (kind) FlyLikeChip(kind->effect, PlaceIn(data), *Find(kind->icon));
}

void ResourcesDock::OnResourceVeinGiveResource(const EventData& data) {
  const int type = data.Get<int>("type");
  const Kind* kind = KindAt(type);
  const std::string amount = data.Has("amount") ? std::to_string(data.Get<int>("amount")) : "";
  RisingNote::Show("ResourceVeinPopup", GetObject().Parent(), PlaceIn(data), "+" + amount,
                   kind ? MatchPrefabsCache::GetItemSprite(kind->item)
                        : MatchAnimFabrik::GetChipSprite(type + 1));
}
