#include "village/golden_arrow.h"

#include <string>

#include "engine/scene/scene_tree.h"
#include "story/tips/arrow_script.h"
#include "story/tips/hint_popups.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/fly_picture.h"
#include "village/panels.h"

namespace {

constexpr int kAbove = 1, kLeft = 2;

}  // namespace

bool GoldenArrow::Make(const Object* target, int side) {
  if (_arrow || !target) return false;
  ArrowScript* arrow = ArrowScript::Make("YellowArrowPrefabTutorial");
  _arrow = &arrow->GetObject();
  _arrow->SetName("arrow_Tutor19");
  _arrow->MoveToBack();  // below all that opens while it shows
  const Vec2 half = BoundsOnCanvas(*target).Size() / 2;
  arrow->AttachToObject(target, side == kAbove ? Vec2{-25, half.y} : Vec2{-half.x, 0}, side);
  return true;
}

void GoldenArrow::PointAtNextLevel() {
  if (!Make(NextLevelButton(), kAbove)) return;
  _hintPanel = GetTipPanel(_arrow->Position() + Vec2{-330, 130}, _arrow->Parent(),
                           "ArrowTipPanel_PlayNextLevel");
  _hintPanel->MoveToBack();
  auto* hint = _hintPanel->Get<SimpleHintPopup>();
  hint->closeAction = true;
  hint->Initialization();
}

void GoldenArrow::PointAtDock(std::string_view button) {
  Remove();
  Make(FindDock("GemsPanel/" + std::string(button)), kLeft);
}

void GoldenArrow::Remove() {
  if (_arrow) std::exchange(_arrow, nullptr)->Get<ArrowScript>()->HideArrow(true);
  HideTipPanel(std::exchange(_hintPanel, nullptr).Get());
}
