#include "minigames/arcade/arcade_game.h"

#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "data/waits.h"
#include "engine/basics/random.h"
#include "engine/machine/platform.h"
#include "story/tips/tutorial_consts.h"
#include "ui/pieces/countdown_text.h"

namespace {

using Tips = TutorialConsts;
using Tuning = QRemoteTuningVariables;

constexpr std::int64_t kTicksPerHour = 3600 * kTicksPerSecond;

constexpr ArcadeGame kVezuveder{.type = EMinigameType::Vezuveder,
                                .buttonTip = Tips::TUTORIAL_92,
                                .dialogue = "Vezuveder.Dialogue",
                                .openedHold = Tips::TUTORIAL_VEZUVEDER_OPENED,
                                .introWindow = "VovodivWindow",
                                .resetTicks = &UserData::VezuvederResetTicks,
                                .extraGame = &UserData::VezuvederExtraGame,
                                .resetHours = &Tuning::VezuvederResetTime};
constexpr ArcadeGame kRovivArazi{.type = EMinigameType::RovivArazi,
                                 .buttonTip = Tips::TUTORIAL_93,
                                 .dialogue = "RovivArazi.Dialogue",
                                 .openedHold = Tips::TUTORIAL_ROVIVARAZI_OPENED,
                                 .introWindow = "RoslynWindow",
                                 .resetTicks = &UserData::RovivAraziResetTicks,
                                 .extraGame = &UserData::RovivAraziExtraGame,
                                 .resetHours = &Tuning::RovivAraziResetTime};

}  // namespace

const ArcadeGame& ArcadeGameOf(EMinigameType type) {
  return type == EMinigameType::RovivArazi ? kRovivArazi : kVezuveder;
}

std::int64_t ArcadeGame::TicksToWait() const {
  return TicksLeft(Player().*resetTicks, *resetHours * kTicksPerHour);
}

void ArcadeGame::StartCooldown() const {
  Player().*resetTicks = LocalTicks() + *resetHours * kTicksPerHour;
}

void ArcadeGame::GrantExtraGame() const {
  Player().*extraGame = true;
  Player().*resetTicks = LocalTicks();
}

DailyRewardType DrawResource(Random& random) {
  using enum DailyRewardType;
  constexpr DailyRewardType kResources[] = {DRT_Gold, DRT_Wood, DRT_Stone};
  return kResources[random.Range(0, 3)];
}

std::string WaitText(std::int64_t ticks) {
  return ticks < kTicksPerSecond ? std::string() : CountdownText(ticks);
}
