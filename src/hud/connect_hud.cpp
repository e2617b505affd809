#include "hud/connect_hud.h"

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
  ComponentTypeTable& types = ComponentTypes();
  types.Add<Vazur3MainMenuWindowUIController>("Vazur3MainMenuWindowUIController");
  types.Add<CautionPopUpUIController>("CautionPopUpUIController");
  types.Add<ReshuffleAnimationController>("ReshuffleAnimationController");

  types.Add<SaleButton>("SaleButton");
  types.Add<GemsDock>("GemsDock");
  types.Add<HeartDock>("HeartDock");
  types.Add<LevelCompletionBar>("LevelCompletionBar");
  types.Add<LivesAskPopup>("LivesAskPopup");
  types.Add<LivesFeatherPopup>("LivesFeatherPopup");
  types.Add<PhoenixFeatherEffect>("PhoenixFeatherEffect");
  types.Add<PopupTriggerHeartDock>("PopupTriggerHeartDock");
  types.Add<ResourcesDock>("ResourcesDock");
  types.Add<RuneDock>("RuneDock");
  types.Add<ScoreDock>("ScoreDock");
  types.Add<SequenceDock>("SequenceDock");
  types.Add<SequenceRewardAnim>("SequenceRewardAnim");
  types.Add<TimerController>("TimerController");

  types.Add<EyeBallButton>("EyeBallButton");
  types.Add<EyeBallMapWindowUIController>("EyeBallMapWindowUIController");
  types.Add<MapPicture>("MapPicture");
  types.Add<SuperMap>("SuperMap");
  types.Add<SuperMapFon>("SuperMapFon");
  types.Add<SuperMapWindowUIController>("SuperMapWindowUIController");

  types.Add<AdOfferButton>("AdOfferButton");
  types.Add<BagOpener>("BagOpener");
  types.Add<CaveBottomAnimator>("CaveBottomAnimator");
  types.Add<CaveMeter>("CaveMeter");
  types.Add<ClearedTilesNotification>("ClearedTilesNotification");
  types.Add<Compass>("Compass");
  types.Add<Lantern>("Lantern");
}
