/*
 * Makes the components behind tips, arrows and hint popups known to the engine by adding their
 * classes to its table of component types.
 */
#include "story/tips/connect_tips.h"

#include "engine/scene/add_components.h"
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
  // The list takes bare class names, so the header of each class has to be included above.
  ADD_COMPONENTS(ComponentTypes(), ArrowScript, BigTextConfirm, BoardTips, BouncingArrow,
                 ItemRockArrowTutorial, Map_tutor_2, RivevaruPopupScript, ScrollingBoardTutorial,
                 SimpleHintPopup, SparclesTutorial, TutorTextChanger, TutorUIController,
                 TutorialTip, TutorialTipHelpButton, Tutorials19level, Tutorials, WayPointArrow,
                 WitchController);
}
