#include "levelflow/launch/pre_level_offer.h"

#include <algorithm>

#include "data/game_data.h"
#include "data/remote_tuning.h"
#include "data/user_data.h"
#include "engine/machine/platform.h"
#include "levelitems/timers/freeze_power_up_script.h"
#include "story/tips/tutorial_consts.h"

namespace {

constexpr int kFirstLevelWithPowerUpOffer = 5;

bool IsThisFirstDailySurvey(const UserData& player, Random& random) {
  const GameData& tuned = Catalogue();
  if (player.CurrentLevelNumber == tuned.SurveyRewardStartLvl) return true;
  const bool hadOneToday = DateOf(LocalTicks()).day == DateOf(player.FirstDaySurveyTime).day;
  return hadOneToday ? random.Range(0, 100) <= tuned.SurveyRewardFrequency2nd
                     : random.Range(0, 101) <= tuned.SurveyRewardFrequency1st;
}

bool IsSurveyDue(const UserData& player, Random& random) {
  const int first = Catalogue().SurveyRewardStartLvl;
  return first != 0 && player.CurrentLevelNumber >= first && player.ShowBonusOffers &&
         player.NextSurvwayPopup >= 0 && !player.TimedMode &&
         IsThisFirstDailySurvey(player, random);
}

}  // namespace

bool IsBonusRunning(const DoubleResouceTimer& bonuses) {
  return bonuses.isPowerUpRefillTimer || bonuses.timeFreezed;
}

PreLevelOffer ChoosePreLevelOffer(const UserData& player, const DoubleResouceTimer& bonuses,
                                  bool isSurveyReady, Random& random) {
  const int level = player.CurrentLevelNumber;
  const int firstWithFreezer =
      std::max(QRemoteTuningVariables::FreezerStartLevel, FreezePowerUpScript::kFirstLevel);
  if (level >= firstWithFreezer && !player.IsTutorialShowed(TutorialConsts::TUTORIAL_90)) {
    return PreLevelOffer::FreezerIntroduction;
  }
  if (!bonuses.WindowShowed) {
    if (isSurveyReady && IsSurveyDue(player, random)) return PreLevelOffer::Survey;
    if (level >= kFirstLevelWithPowerUpOffer && !IsBonusRunning(bonuses)) {
      return PreLevelOffer::PowerUps;
    }
  }
  return PreLevelOffer::None;
}
