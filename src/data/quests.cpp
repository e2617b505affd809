#include "data/quests.h"

#include <algorithm>
#include <numeric>

#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"

namespace {

const Quest* FindQuest(const std::vector<Quest>& quests, std::string Quest::*key,
                       std::string_view text) {
  const auto found = std::ranges::find(quests, text, key);
  return found == quests.end() ? nullptr : &*found;
}

const Quest* FindRandomQuest(std::string_view id) {
  for (const auto& [slot, quest] : Player().RandomQuests.Entries()) {
    if (quest.QuestId == id) return &quest;
  }
  return nullptr;
}

QuestGiver FreeGiver(Random& random) {
  std::vector<QuestGiver> free;
  const auto givers = NamesOf(QuestGiver());
  for (const EnumName& giver : givers) {
    const bool isTaken =
        std::ranges::any_of(Player().RandomQuests.Entries(),
                            [&](const auto& entry) { return entry.second.Giver == giver.name; });
    if (!isTaken) free.push_back(static_cast<QuestGiver>(giver.value));
  }
  return free.empty() ? static_cast<QuestGiver>(random.Pick(givers).value) : random.Pick(free);
}

}  // namespace

std::vector<Quest> QuestsSO::GetQuestsByType(QuestType questType) const {
  std::vector<Quest> quests;
  std::ranges::copy_if(Quests, std::back_inserter(quests),
                       [&](const Quest& quest) { return quest.QuestType == questType; });
  return quests;
}

const Quest* QuestsSO::Find(std::string_view questName) const {
  const Quest* quest = FindQuest(Quests, &Quest::Name, questName);
  if (!quest) quest = FindRandomQuest(questName);
  if (!quest) LogWarning("QuestsData not found; {}", questName);
  return quest;
}

Quest QuestsSO::GetGuest(std::string_view questName) const {
  if (const Quest* quest = Find(questName)) return *quest;
  return Quests.empty() ? Quest() : Quests.front();
}

std::vector<QuestRequiredItem> QuestsSO::RequiredItemsOf(std::string_view questName) const {
  const Quest* quest = Find(questName);
  return quest ? quest->RequiredItems : std::vector<QuestRequiredItem>();
}

Quest QuestsSO::GetQuestByDialogName(std::string_view dialogName) const {
  const Quest* quest = FindRandomQuest(dialogName);
  if (!quest) quest = FindQuest(Quests, &Quest::DialogName, dialogName);
  if (!quest) quest = FindQuest(Quests, &Quest::Name, dialogName);
  return quest ? *quest : Quest();
}

Quest QuestsSO::GenerateRandomGuest(int index, Random& random) const {
  if (RandomizedQuestParams.empty()) return {};
  const auto at = static_cast<std::size_t>(index);
  const RandomQuestParameter& kind =
      RandomizedQuestParams[at < RandomizedQuestParams.size() ? at : 0];

  Quest quest;
  quest.Name = kind.Name;
  quest.Description = kind.Description;
  quest.QuestType = QuestType::Random;
  quest.RewardItem = ItemType::Gem;
  quest.RequiredItems = kind.Req_ItemsList;
  random.Shuffle(quest.RequiredItems);
  const int count =
      random.Range(kind.Req_RequiredItemsCountMin, kind.Req_RequiredItemsCountMax + 1);
  if (count < static_cast<int>(quest.RequiredItems.size())) {
    quest.RequiredItems.resize(static_cast<std::size_t>(std::max(count, 0)));
  }

  int reward = 0;
  for (QuestRequiredItem& item : quest.RequiredItems) {
    item.Amount = random.Range(kind.Req_OneItemMin, kind.Req_OnesItemMax + 1);
    if (kind.Rew_Multiplier >= 1) {
      reward += kind.Rew_Multiplier * item.Amount;
    } else {
      const int range = std::max(1, kind.Req_OnesItemMax - kind.Req_OneItemMin);
      reward += kind.Rew_TotalMin + (item.Amount - kind.Req_OneItemMin) *
                                        (kind.Rew_TotalMax - kind.Rew_TotalMin) / range;
    }
  }
  quest.RewardAmount =
      std::clamp(reward, kind.Rew_TotalMin, std::max(kind.Rew_TotalMin, kind.Rew_TotalMax));
  quest.Giver = NameOf(FreeGiver(random));
  return quest;
}

void RandomQuestParameter::Fields(FieldVisitor& field) {
  FIELDS(Name, Description, Req_ItemsList, Req_RequiredItemsCountMin, Req_RequiredItemsCountMax,
         Req_OneItemMin, Req_OnesItemMax, Rew_TotalMin, Rew_TotalMax, Rew_Multiplier);
}

void QuestsSO::Fields(FieldVisitor& field) {
  FIELDS(Quests, RandomizedQuestParams);
}
