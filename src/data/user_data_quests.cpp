#include <algorithm>

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"

namespace {

constexpr std::size_t kActiveQuests = 3;
constexpr int kRandomQuests = 5;                                // ready to be offered
constexpr std::string_view kFirstQuest = "QUESTS.TitleText_1";  // seasonal quests come after it

bool IsTaken(const UserData& player, std::string_view quest) {
  return Contains(player.CurrentQuests, quest) || Contains(player.CompletedQuests, quest);
}

// Spreads the last story quests over the remaining buildings, or over the remaining levels for
// slow builders. Errands alternate with them while enough buildings are left.
bool IsStoryDue(const UserData& player) {
  constexpr int kLevelsForEach = 6;
  const auto left =
      std::ranges::count_if(Catalogue().QuestsData.GetQuestsByType(QuestType::Fixed),
                            [&player](const Quest& quest) { return !IsTaken(player, quest.Name); });
  const int buildingsLeft = Consts::MAX_UPGRADES - Settings().GetUpgradeProgressCount();
  const int levelsLeft = Consts::LEVELS_COUNT - player.CurrentLevelNumber;
  return left >= (player.LastAddedQuestIsFixed
                      ? buildingsLeft
                      : std::min(buildingsLeft, levelsLeft / kLevelsForEach));
}

}  // namespace

bool UserData::SetActiveNextQuest() {
  if (CurrentQuests.size() >= kActiveQuests) return false;

  const GameManager* game = GameManager::Instance();
  const bool isHalloween = game && game->HalloweenQuestIsAvailable;
  const bool isChristmas = game && game->ChristmasQuestIsAvailable;
  if ((isHalloween || isChristmas) && IsTaken(*this, kFirstQuest) &&
      SetNextQuest(isHalloween ? QuestType::Halloween : QuestType::Christmas)) {
    return true;
  }
  if (SetNextQuest(QuestType::Regular)) return true;
  if (IsStoryDue(*this) && SetNextQuest(QuestType::Fixed)) return true;
  return SetNextRandomQuest();
}

bool UserData::SetNextQuest(QuestType questType) {
  for (const Quest& quest : Catalogue().QuestsData.GetQuestsByType(questType)) {
    if (IsTaken(*this, quest.Name)) continue;
    AddQuest(quest.Name);
    LastQuestOnLevel = CurrentLevelNumber;
    if (questType == QuestType::Fixed) LastAddedQuestIsFixed = true;
    return true;
  }
  return false;
}

bool UserData::SetNextRandomQuest() {
  if (RandomQuests.empty()) {
    for (int i = 0; i < kRandomQuests; ++i) AddRandomQuestToList();
  }
  for (const auto& [slot, quest] : RandomQuests.Entries()) {
    if (IsTaken(*this, quest.QuestId)) continue;
    AddQuest(quest.QuestId);
    LastAddedQuestIsFixed = false;
    LastQuestOnLevel = CurrentLevelNumber;
    return true;
  }
  return false;
}

void UserData::AddRandomQuestToList() {
  std::vector<int> free;
  for (int slot = 0; slot < QuestsSO::kRandomSlots; ++slot) {
    if (!Contains(CurrentRandomQuests, slot)) free.push_back(slot);
  }
  if (free.empty()) return;
  const int slot = GameRandom().Pick(free);
  Quest quest = Catalogue().QuestsData.GenerateRandomGuest(slot, GameRandom());
  quest.QuestId = fmt::format("{}-{}", quest.Name, RandomQuestIndex++);
  RandomQuests.Add(slot, std::move(quest));
  CurrentRandomQuests.push_back(slot);
}

void UserData::RemoveRandomQuestFromList(const std::string& id) {
  for (const int slot : RandomQuests.Ids()) {
    if (RandomQuests.Get(slot).QuestId != id) continue;
    AddRandomQuestToList();
    RandomQuests.Remove(slot);
    std::erase(CurrentRandomQuests, slot);
  }
}

bool UserData::AddQuest(const std::string& id) {
  if (Contains(CurrentQuests, id) || Contains(NewQuests, id)) return false;
  CurrentQuests.push_back(id);
  return true;
}

bool UserData::IsCanCompleteQuest(const std::string& id) const {
  return std::ranges::all_of(
      Catalogue().QuestsData.RequiredItemsOf(id),
      [this](const QuestRequiredItem& item) { return CountFor(item) >= item.Amount; });
}

int UserData::CountFor(const QuestRequiredItem& item) const {
  return item.ItemType == ItemType::None ? GetItemsCount(item.ItemName)
                                         : GetItemsCount(item.ItemType);
}

// `id` is a copy, as the caller may pass an element of the list that it is removed from.
void UserData::CompleteQuest(std::string id) {
  if (!Contains(CurrentQuests, id)) {
    LogWarning("Quest {} not exists in CurrentQuests list", id);
    return;
  }
  RemoveItemsForQuest(id);
  std::erase(CurrentQuests, id);
  RemoveRandomQuestFromList(id);
  if (Contains(CompletedQuests, id)) {
    LogInfo("Quest {} already exists in CompletedQuests", id);
  } else {
    CompletedQuests.push_back(id);
  }
  if (!AllRegularQuestsUsed) AllRegularQuestsUsed = CheckQuestsCompleted(QuestType::Regular);
  if (!AllFixedQuestsUsed) AllFixedQuestsUsed = CheckQuestsCompleted(QuestType::Fixed);
}

void UserData::RemoveItemsForQuest(const std::string& id) {
  for (const QuestRequiredItem& item : Catalogue().QuestsData.RequiredItemsOf(id)) {
    if (CountFor(item) < item.Amount) {
      LogWarning("There is not enough resource {} (ItemGroup={})", NameOf(item.ItemType),
                 item.ItemName);
    } else if (item.ItemType == ItemType::None) {
      RemoveItemByGroup(item.ItemName, item.Amount);
    } else {
      RemoveItem(item.ItemType, item.Amount);
      if (const auto resource = ResourceOf(item.ItemType);
          resource && item.ItemType != ItemType::Gem) {
        EventManager::OnResourceCollectedEvent.Call(
            {{"type", *resource}, {"amount", GetItemsCount(item.ItemType)}});
      }
    }
  }
}

bool UserData::CheckQuestsCompleted(QuestType questType) const {
  return std::ranges::all_of(
      Catalogue().QuestsData.GetQuestsByType(questType),
      [this](const Quest& quest) { return Contains(CompletedQuests, quest.Name); });
}
