#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/save_records.h"
#include "engine/basics/random.h"

// What random quests of one kind are made of. All bounds are included.
struct RandomQuestParameter {
  std::string Name, Description;  // text keys
  std::vector<QuestRequiredItem> Req_ItemsList;
  int Req_RequiredItemsCountMin = 0, Req_RequiredItemsCountMax = 0;
  int Req_OneItemMin = 0, Req_OnesItemMax = 0;
  int Rew_TotalMin = 0, Rew_TotalMax = 0;
  int Rew_Multiplier = 0;  // gems for each piece; 0: the reward grows from the least to the most

  void Fields(FieldVisitor& field);
};

// The errands of the village.
struct QuestsSO {
  static constexpr int kRandomSlots = 14;  // random quests that a player may have at a time

  std::vector<Quest> Quests;
  std::vector<RandomQuestParameter> RandomizedQuestParams;

  std::vector<Quest> GetQuestsByType(QuestType questType) const;
  // By the name of a designed quest or the id of one of the player's random quests. An unknown one
  // gives the first quest, with a warning.
  Quest GetGuest(std::string_view questName) const;
  // What it asks for: nothing when it is unknown, so that a quest of an older release costs nobody.
  std::vector<QuestRequiredItem> RequiredItemsOf(std::string_view questName) const;
  Quest GetQuestByDialogName(std::string_view dialogName) const;  // an empty one when there is none
  Quest GenerateRandomGuest(int index, Random& random) const;

  void Fields(FieldVisitor& field);

 private:
  const Quest* Find(std::string_view questName) const;  // null, with a warning
};
