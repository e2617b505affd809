#include "levelflow/connect_level_flow.h"

#include "engine/scene/add_components.h"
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
  ADD_COMPONENTS(
      ComponentTypes(), BadgeCompleteAnimation, BadgeReward, CaveStatisticWindowUIController,
      ChallengeMainMenuWindowUIController, ChallengePlayWindowController,
      ChallengeStatisticWindowController, FinishLevelAnim, FinishLevelWindowController,
      FinishLevelWindowStatistic, FinishWindowCharacterController, Firework, FireworksController,
      NoMoveWindowUIController, OutOfTimeWindowUIController, PlayWindowUIController,
      PreFinishWindowController, ResurrectWindowUIController, SpecialPlayWindowUIController,
      StarsController, StartLevelAnim, StatisticWindowUIController, ZarurozChellenge);
  AddLevelFlowToDebugList();
}
