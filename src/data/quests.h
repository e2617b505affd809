#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/save_records.h"
#include "engine/basics/random.h"

// A template for random quests. All bounds are inclusive.
struct RandomQuestParameter {
  std::string Name, Description;  // text keys
  std::vector<QuestRequiredItem> Req_ItemsList;
  int Req_RequiredItemsCountMin = 0, Req_RequiredItemsCountMax = 0;
  int Req_OneItemMin = 0, Req_OnesItemMax = 0;
  int Rew_TotalMin = 0, Rew_TotalMax = 0;
  int Rew_Multiplier = 0;  // gems per item; 0: by amount, from `Rew_TotalMin` to `Rew_TotalMax`

  void Fields(FieldVisitor& field);
};

// The errands of the village.
struct QuestsSO {
  static constexpr int kRandomSlots = 14;  // random quests that a player may have at a time

  std::vector<Quest> Quests;
  std::vector<RandomQuestParameter> RandomizedQuestParams;

  std::vector<Quest> GetQuestsByType(QuestType questType) const;
  // By the name of a designed quest or the id of one of the player's random quests. Returns
  // the first quest, and logs a warning, if there is none.
  Quest GetGuest(std::string_view questName) const;
  // What a quest asks for; nothing if it is unknown, so quests of older releases cost nothing.
  std::vector<QuestRequiredItem> RequiredItemsOf(std::string_view questName) const;
  Quest GetQuestByDialogName(std::string_view dialogName) const;  // empty if there is none
  Quest GenerateRandomGuest(int index, Random& random) const;

  void Fields(FieldVisitor& field);

 private:
  const Quest* Find(std::string_view questName) const;  // null, with a warning, if there is none
};
