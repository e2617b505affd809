#include "hud/connect_hud.h"

#include "engine/scene/add_components.h"
#include "hud/docks/gems_dock.h"
#include "hud/docks/heart_dock.h"
#include "hud/docks/level_completion_bar.h"
#include "hud/docks/lives_popup.h"
#include "hud/docks/resources_dock.h"
#include "hud/docks/rune_dock.h"
#include "hud/docks/sale_button.h"
#include "hud/docks/score_dock.h"
#include "hud/docks/sequence_dock.h"
#include "hud/docks/timer_controller.h"
#include "hud/overview/eye_ball_button.h"
#include "hud/overview/eye_ball_map_window_ui_controller.h"
#include "hud/overview/map_picture.h"
#include "hud/overview/super_map.h"
#include "hud/overview/super_map_fon.h"
#include "hud/overview/super_map_window_ui_controller.h"
#include "hud/vazur3_main_menu_window_ui_controller.h"
#include "hud/widgets/ad_offer_button.h"
#include "hud/widgets/bag_opener.h"
#include "hud/widgets/cave_widgets.h"
#include "hud/widgets/compass.h"
#include "hud/widgets/notices.h"

void ConnectHud() {
  ADD_COMPONENTS(ComponentTypes(), Vazur3MainMenuWindowUIController, CautionPopUpUIController,
                 ReshuffleAnimationController, SaleButton, GemsDock, HeartDock, LevelCompletionBar,
                 LivesAskPopup, LivesFeatherPopup, PhoenixFeatherEffect, PopupTriggerHeartDock,
                 ResourcesDock, RuneDock, ScoreDock, SequenceDock, SequenceRewardAnim,
                 TimerController, EyeBallButton, EyeBallMapWindowUIController, MapPicture, SuperMap,
                 SuperMapFon, SuperMapWindowUIController, AdOfferButton, BagOpener,
                 CaveBottomAnimator, CaveMeter, ClearedTilesNotification, Compass, Lantern);
}
