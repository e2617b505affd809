/*
 * Opens a window over a darkened screen with only the dial lit, and adds an arrow to the dial once
 * the window is showing. The tutorial counts as shown when the window has been hidden, not when it
 * opens.
 */
#include "story/tips/rivevaru_popup_script.h"

#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/scene/scene_tree.h"
#include "story/tips/arrow_script.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tutorial_consts.h"
#include "story/tips/tutorial_fader_creator.h"
#include "ui/pieces/fly_picture.h"

namespace {

Object* Dial() {
  return FindDock("match_3_main_menu/Timer(Clone)");
}

}  // namespace

void RivevaruPopupScript::Started() {
  constexpr float kDarkness = 0.63f;
  FormID = FORM_ID::NONE;
  Dynamic = true;
  On("RaycastBlockerOnClick", [this] { Hide(); });
  OnBack([this] { Hide(); });
  _shade = GetObject().Parent()->Add("Shade")->AddComponent<TutorialFaderCreator>();
  // Taking the window's index puts the shade just behind it, so the window itself is not darkened.
  _shade->GetObject().SetSiblingIndex(GetObject().SiblingIndex());
  _shade->ShowFaderOnObjects({Dial()}, kDarkness);
  _shade->Show();
  Show();
}

void RivevaruPopupScript::OnShowed() {
  ArrowScript* arrow = ArrowScript::Make("FreePowerupArrowNew", &GetObject());
  arrow->AttachToObject(Dial(), {65, 0}, kAbove);
  arrow->SetFromRightToLeft();  // from above, it would cover the map
  arrow->ShowArrow();
}

void RivevaruPopupScript::OnHided() {
  Player().SetTutorialShowed(TutorialConsts::TUTORIAL_LIMIT);
  BaseUIController::OnHided();
}

void RivevaruPopupScript::Destroyed() {
  // The shade is a sibling, not a child, so it would outlive the window.
  if (_shade) _shade->Hide();
}
