/*
 * Runs three short-lived panels: a hint with an optional arrow, the lesson about glowing cells and
 * a sliding banner. They share one way out, which stops the panel from taking touches, fades it
 * and destroys it when the fade ends. The lesson also holds the clocks from its start until it is
 * dismissed.
 */
#include "story/tips/hint_popups.h"

#include "app/helpers.h"
#include "app/ui_consts.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/files/named_fields.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"
#include "story/tips/tutorial_consts.h"

namespace {

// The object needs a CanvasGroup. It lets touches through from the call on, even while the delay
// still runs.
void FadeAway(Object& object, float seconds, float delay = 0) {
  object.Get<CanvasGroup>()->SetBlocksPointer(false);
  FadeGroupTo(&object, 0, seconds).Delay(delay);
  Scenes().Destroy(&object, delay + seconds);
}

}  // namespace

// ---- SimpleHintPopup

std::span<const EnumName> NamesOf(SimpleHintPopup::ArrowPositionType) {
  // The numbers follow the order of ArrowPositionType, so a change to the enum has to be made here
  // too.
  static constexpr EnumName kNames[] = {
      {"none", 0}, {"top", 1}, {"down", 2}, {"left", 3}, {"right", 4}};
  return kNames;
}

void SimpleHintPopup::Fields(FieldVisitor& field) {
  field("arrowPositionType", arrowPositionType);
  field("closeButton", _closeButton);
}

void SimpleHintPopup::Started() {
  if (arrowPositionType == ArrowPositionType::none) return;
  if (const Ref<Object> arrow = Find("TutorialArrow")) ConfigureArrow(*arrow);
}

void SimpleHintPopup::ConfigureArrow(Object& arrow) const {
  constexpr float kSide = 290;
  const bool isRight = arrowPositionType == ArrowPositionType::right;
  if (isRight) arrow.SetRotation(90);
  // Only left and right move the arrow; top and down leave it in the middle with its own rotation.
  arrow.SetPosition({isRight                                        ? kSide
                     : arrowPositionType == ArrowPositionType::left ? -kSide
                                                                    : 0,
                     0});
  arrow.SetActive(true);
}

void SimpleHintPopup::CloseOnTouch(std::function<void()> then) {
  _onTouch = std::move(then);
  _closeButton->SetActive(true);
}

void SimpleHintPopup::PointerDown(const PointerEvent&) {
  if (!_onTouch) return;
  FadeAway(GetObject(), UIConsts::SHOW_TWEEN_TIME);
  _onTouch();
}

// ---- SparclesTutorial

void SparclesTutorial::Started() {
  if (!Player().Tutorials) {
    Player().SetTutorialShowed(TutorialConsts::TUTORIAL_SPARKLES);
    return Scenes().Destroy(&GetObject());
  }
  _lesson.Take();
  _began = GameClock().Time();
  FadeGroupTo(&GetObject(), 1, UIConsts::SHOW_TWEEN_TIME);
}

void SparclesTutorial::PointerClick(const PointerEvent&) {
  // The time of the press counts, not of the release: pressed after 0.8 seconds and let go after
  // 1.5, the panel stays.
  if (_pressed > _began + 1) MessageGlowTutorOnClick();
}

void SparclesTutorial::MessageGlowTutorOnClick() {
  _lesson.Release();
  // The fade-in may still be running and would work against the fade-out on the same group.
  CancelTweens(&GetObject());
  FadeAway(GetObject(), 0.5f);
  Player().SetTutorialShowed(TutorialConsts::TUTORIAL_SPARKLES);
}

// ---- BigTextConfirm

void BigTextConfirm::Fields(FieldVisitor& field) {
  FIELDS(_startPos, _stopPos);
}

void BigTextConfirm::ShowMessage(std::string_view message) {
  constexpr float kStayTime = 2 * UIConsts::HIDE_TWEEN_TIME;
  Find<Label>("Text")->SetText(message);
  GetObject().Rect()->SetAnchoredPosition(_startPos);
  MoveAnchoredTo(&GetObject(), _stopPos, UIConsts::SHOW_TWEEN_TIME).Curve(Ease::OutSine);
  // The banner slides in, stays for kStayTime and fades for as long again, so it lives for
  // SHOW_TWEEN_TIME + 4 * HIDE_TWEEN_TIME.
  FadeAway(GetObject(), kStayTime, UIConsts::SHOW_TWEEN_TIME + kStayTime);
}
