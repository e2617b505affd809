#include "story/quests/season.h"

#include <algorithm>

#include "app/game_manager.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/machine/platform.h"

namespace {

constexpr Season kSeasons[] = {
    {QuestType::Christmas, "CHRISTMASQUESTS.TitleText_1", "ChristmasWelcomeWindow",
     "CHRISTMASQUESTS.", &GameManager::ChristmasQuestIsAvailable,
     &QRemoteTuningVariables::EndChristmasEventDate, &UserData::ChristmasUpdateWasActivated,
     &UserData::GiveRewardForTheUpdate},
    {QuestType::Halloween, "QUESTS.TitleText_Halloween", "HalloweenQuestWindow", "HALLOWEENQUESTS.",
     &GameManager::HalloweenQuestIsAvailable, &QRemoteTuningVariables::EndHalloweenEventDate,
     &UserData::HalloweenUpdateWasActivated, &UserData::GiveRewardForTheHalloweenUpdate},
};

}  // namespace

const Season* Season::Of(QuestType questType) {
  const Season* found = std::ranges::find(kSeasons, questType, &Season::questType);
  return found == std::end(kSeasons) ? nullptr : found;
}

bool Season::IsAnyOn() {
  return std::ranges::any_of(kSeasons, &Season::IsOn);
}

bool Season::IsAnyToBeIntroduced() {
  return std::ranges::any_of(kSeasons, [](const Season& season) {
    return season.IsOn() && !(Player().*season.wasIntroduced);
  });
}

bool Season::IsOn() const {
  return GameManager::Instance()->*available;
}

void Season::SwitchOff() const {
  GameManager::Instance()->*available = false;
}

std::int64_t Season::TicksLeft() const {
  return *endDate - LocalTicks();
}
