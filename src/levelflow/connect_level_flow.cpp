#include "levelflow/connect_level_flow.h"

#include "levelflow/challenge/challenge_main_menu_window_ui_controller.h"
#include "levelflow/challenge/zaruroz_chellenge.h"
#include "levelflow/debug_windows.h"
#include "levelflow/finish/finish_level_anim.h"
#include "levelflow/finish/finish_level_window_controller.h"
#include "levelflow/finish/finish_level_window_statistic.h"
#include "levelflow/finish/finish_window_character_controller.h"
#include "levelflow/finish/fireworks_controller.h"
#include "levelflow/finish/pre_finish_window_controller.h"
#include "levelflow/launch/play_windows.h"
#include "levelflow/launch/start_level_anim.h"
#include "levelflow/results/badge_reward.h"
#include "levelflow/results/stars_controller.h"
#include "levelflow/results/statistic_window_ui_controller.h"
#include "levelflow/stuck/no_move_window_ui_controller.h"
#include "levelflow/stuck/out_of_time_window_ui_controller.h"
#include "levelflow/stuck/resurrect_window_ui_controller.h"

void ConnectLevelFlow() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<BadgeCompleteAnimation>("BadgeCompleteAnimation");
  types.Add<BadgeReward>("BadgeReward");
  types.Add<CaveStatisticWindowUIController>("CaveStatisticWindowUIController");
  types.Add<ChallengeMainMenuWindowUIController>("ChallengeMainMenuWindowUIController");
  types.Add<ChallengePlayWindowController>("ChallengePlayWindowController");
  types.Add<ChallengeStatisticWindowController>("ChallengeStatisticWindowController");
  types.Add<FinishLevelAnim>("FinishLevelAnim");
  types.Add<FinishLevelWindowController>("FinishLevelWindowController");
  types.Add<FinishLevelWindowStatistic>("FinishLevelWindowStatistic");
  types.Add<FinishWindowCharacterController>("FinishWindowCharacterController");
  types.Add<Firework>("Firework");
  types.Add<FireworksController>("FireworksController");
  types.Add<NoMoveWindowUIController>("NoMoveWindowUIController");
  types.Add<OutOfTimeWindowUIController>("OutOfTimeWindowUIController");
  types.Add<PlayWindowUIController>("PlayWindowUIController");
  types.Add<PreFinishWindowController>("PreFinishWindowController");
  types.Add<ResurrectWindowUIController>("ResurrectWindowUIController");
  types.Add<SpecialPlayWindowUIController>("SpecialPlayWindowUIController");
  types.Add<StarsController>("StarsController");
  types.Add<StartLevelAnim>("StartLevelAnim");
  types.Add<StatisticWindowUIController>("StatisticWindowUIController");
  types.Add<ZarurozChellenge>("ZarurozChellenge");
  AddLevelFlowToDebugList();
}
