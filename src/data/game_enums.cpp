#include "data/game_enums.h"

#include <algorithm>
#include <array>

namespace {

// The compiler puts the enumerator's name into the signature of each instance of this function:
// "... [with auto value = ItemType::bread; ...]", or a number if there is no such enumerator.
template <auto value>
constexpr std::string_view EnumeratorName() {
  const std::string_view signature = __PRETTY_FUNCTION__;
  const std::string_view label = "value = ";
  const auto start = signature.find(label) + label.size();
  const std::string_view text =
      signature.substr(start, signature.find_first_of(";]", start) - start);
  const auto colon = text.rfind(':');
  return colon == std::string_view::npos ? std::string_view() : text.substr(colon + 1);
}

// The enumerators from `first` to `last`, without gaps between their values.
template <class T, T first, T last>
std::span<const EnumName> Names() {
  constexpr int kFirst = static_cast<int>(first), kCount = static_cast<int>(last) - kFirst + 1;
  static constexpr auto names = []<int... i>(std::integer_sequence<int, i...>) {
    return std::array<EnumName, kCount>{
        EnumName{EnumeratorName<static_cast<T>(kFirst + i)>(), kFirst + i}...};
  }
  (std::make_integer_sequence<int, kCount>());
  return names;
}

}  // namespace

std::span<const EnumName> NamesOf(ItemType) {
  return Names<ItemType, ItemType::None, ItemType::special_item_pumpkin>();
}
std::span<const EnumName> NamesOf(ItemGroup) {
  return Names<ItemGroup, ItemGroup::None, ItemGroup::ChronicleRune>();
}
std::span<const EnumName> NamesOf(ResourceType) {
  return Names<ResourceType, ResourceType::Gold, ResourceType::Shield>();
}
std::span<const EnumName> NamesOf(PowerUpType) {
  return Names<PowerUpType, PowerUpType::None, PowerUpType::Morningstar>();
}
std::span<const EnumName> NamesOf(DailyRewardType) {
  return Names<DailyRewardType, DailyRewardType::None, DailyRewardType::DRT_Refill_Timer>();
}
std::span<const EnumName> NamesOf(ShopItemType) {
  return Names<ShopItemType, ShopItemType::None, ShopItemType::ChampionTreasurePack>();
}
std::span<const EnumName> NamesOf(UpgradeName) {
  return Names<UpgradeName, UpgradeName::None, UpgradeName::Trees2>();
}
std::span<const EnumName> NamesOf(UpgradeBonus) {
  return Names<UpgradeBonus, UpgradeBonus::None, UpgradeBonus::BonusUpgradeGoldPiece4>();
}
std::span<const EnumName> NamesOf(EMinigameType) {
  return Names<EMinigameType, EMinigameType::None, EMinigameType::Pokitaire>();
}
std::span<const EnumName> NamesOf(DailyQuestType) {
  return Names<DailyQuestType, DailyQuestType::None, DailyQuestType::Collect_X_Candies>();
}
std::span<const EnumName> NamesOf(QuestType) {
  return Names<QuestType, QuestType::Regular, QuestType::Halloween>();
}
std::span<const EnumName> NamesOf(QuestGiver) {
  return Names<QuestGiver, QuestGiver::Alonso, QuestGiver::Sarah>();
}

std::optional<ResourceType> ResourceOf(ItemType type) {
  if (type == ItemType::Gem || type == ItemType::Gold) return ResourceType::Gold;
  if (type == ItemType::Wood) return ResourceType::Wood;
  if (type == ItemType::Stone) return ResourceType::Stone;
  return {};
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
  return std::ranges::equal(a, b, {}, lower, lower);
}

const EnumName* FindEnumNameIgnoringCase(std::span<const EnumName> names, std::string_view name) {
  for (const EnumName& entry : names) {
    if (EqualsIgnoringCase(entry.name, name)) return &entry;
  }
  return nullptr;
}

std::string_view NameOfValue(std::span<const EnumName> names, int value) {
  const int at = value - names.front().value;
  const bool isNamed = at >= 0 && at < static_cast<int>(names.size());
  return isNamed ? names[static_cast<std::size_t>(at)].name : std::string_view();
}
