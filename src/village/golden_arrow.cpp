#include "village/golden_arrow.h"

#include <utility>

#include "engine/scene/scene_tree.h"
#include "story/tips/arrow_script.h"
#include "story/tips/hint_popups.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/fly_picture.h"
#include "village/panels.h"

namespace {

constexpr int kAbove = 1, kLeft = 2;

}  // namespace

void GoldenArrow::PointAt(Target target) {
  if (std::exchange(_target, target) == target) return;
  if (_arrow) std::exchange(_arrow, nullptr)->Get<ArrowScript>()->HideArrow(true);
  HideTipPanel(std::exchange(_hintPanel, nullptr).Get());
  if (target == Target::SlotMachine) Make(FindDock("GemsPanel/SlotMachineButton"), kLeft);
  if (target == Target::Survey) Make(FindDock("GemsPanel/RewardedSurveyButton"), kLeft);
  if (target != Target::NextLevel) return;
  Make(NextLevelButton(), kAbove);
  if (_arrow) ShowHint();
}

void GoldenArrow::Make(const Object* at, int side) {
  if (!at) return;
  ArrowScript* arrow = ArrowScript::Make("YellowArrowPrefabTutorial");
  _arrow = &arrow->GetObject();
  _arrow->SetName("arrow_Tutor19");
  _arrow->MoveToBack();  // below all that opens while it shows
  const Vec2 half = BoundsOnCanvas(*at).Size() / 2;
  arrow->AttachToObject(at, side == kAbove ? Vec2{-25, half.y} : Vec2{-half.x, 0}, side);
}

void GoldenArrow::ShowHint() {
  _hintPanel = GetTipPanel(_arrow->Position() + Vec2{-330, 130}, _arrow->Parent(),
                           "ArrowTipPanel_PlayNextLevel");
  _hintPanel->MoveToBack();
  auto* hint = _hintPanel->Get<SimpleHintPopup>();
  hint->closeAction = true;
  hint->Initialization();
}
