#include "story/tips/connect_tips.h"

#include "story/tips/arrow_script.h"
#include "story/tips/hint_popups.h"
#include "story/tips/tutorial_tip.h"
#include "story/tips/tutorials.h"

void ConnectTips() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<ArrowScript>("ArrowScript");
  types.Add<BigTextConfirm>("BigTextConfirm");
  types.Add<BouncingArrow>("BouncingArrow");
  types.Add<SimpleHintPopup>("SimpleHintPopup");
  types.Add<SparclesTutorial>("SparclesTutorial");
  types.Add<TutorialTip>("TutorialTip");
  types.Add<TutorialTipHelpButton>("TutorialTipHelpButton");
  types.Add<Tutorials>("Tutorials");
}
