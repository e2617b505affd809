#include "village/golden_arrow.h"

#include <utility>

#include "engine/scene/scene_tree.h"
#include "story/tips/arrow_script.h"
#include "story/tips/hint_popups.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/fly_picture.h"
#include "village/panels.h"

void GoldenArrow::PointAt(Target target) {
  if (std::exchange(_target, target) == target) return;
  if (_arrow) std::exchange(_arrow, nullptr)->Get<ArrowScript>()->HideArrow(true);
  HideTipPanel(std::exchange(_hintPanel, nullptr).Get());
  if (target == Target::SlotMachine) Make(FindDock("GemsPanel/SlotMachineButton"), kLeftOf);
  if (target == Target::Survey) Make(FindDock("GemsPanel/RewardedSurveyButton"), kLeftOf);
  if (target == Target::Buildings) {
    Make(FindDock("UpgradesPanel/UpgradesPanelTitle"), kAbove);
    ShowHint({0, 290}, "ArrowTipPanel_Building");
  }
  if (target == Target::NextLevel) {
    Make(NextLevelButton(), kAbove);
    ShowHint({-355, 130}, "ArrowTipPanel_PlayNextLevel");
  }
}

void GoldenArrow::Make(const Object* at, int side) {
  if (!at) return;
  ArrowScript* arrow = ArrowScript::Make("YellowArrowPrefabTutorial");
  _arrow = &arrow->GetObject();
  _arrow->SetName("arrow_Tutor19");
  _arrow->MoveToBack();  // below everything that opens while it shows
  if (HasTutorialFader()) PutBelowWindows(*_arrow);
  const Vec2 half = BoundsOnCanvas(*at).Size() / 2;
  arrow->AttachToObject(at, side == kAbove ? Vec2{0, half.y} : Vec2{-half.x, 0}, side);
}

void GoldenArrow::ShowHint(Vec2 fromArrow, std::string_view text) {
  if (!_arrow) return;
  _hintPanel = GetTipPanel(_arrow->Position() + fromArrow, _arrow->Parent(), text);
  _hintPanel->MoveToBack();
  _hintPanel->Get<SimpleHintPopup>()->CloseOnTouch([arrow = _arrow] {
    if (arrow) arrow->Get<ArrowScript>()->HideArrow(true);
  });
}
