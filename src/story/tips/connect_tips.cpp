#include "story/tips/connect_tips.h"

#include "story/tips/arrow_script.h"
#include "story/tips/board_tips.h"
#include "story/tips/edge_arrows.h"
#include "story/tips/hint_popups.h"
#include "story/tips/item_rock_arrow_tutorial.h"
#include "story/tips/rivevaru_popup_script.h"
#include "story/tips/tutor_ui_controller.h"
#include "story/tips/tutorial_tip.h"
#include "story/tips/tutorials.h"
#include "story/tips/tutorials_19level.h"
#include "story/tips/witch_controller.h"

void ConnectTips() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<ArrowScript>("ArrowScript");
  types.Add<BigTextConfirm>("BigTextConfirm");
  types.Add<BoardTips>("BoardTips");
  types.Add<BouncingArrow>("BouncingArrow");
  types.Add<ItemRockArrowTutorial>("ItemRockArrowTutorial");
  types.Add<Map_tutor_2>("Map_tutor_2");
  types.Add<RivevaruPopupScript>("RivevaruPopupScript");
  types.Add<ScrollingBoardTutorial>("ScrollingBoardTutorial");
  types.Add<SimpleHintPopup>("SimpleHintPopup");
  types.Add<SparclesTutorial>("SparclesTutorial");
  types.Add<TutorTextChanger>("TutorTextChanger");
  types.Add<TutorUIController>("TutorUIController");
  types.Add<TutorialTip>("TutorialTip");
  types.Add<TutorialTipHelpButton>("TutorialTipHelpButton");
  types.Add<Tutorials19level>("Tutorials19level");
  types.Add<Tutorials>("Tutorials");
  types.Add<WayPointArrow>("WayPointArrow");
  types.Add<WitchController>("WitchController");
}
