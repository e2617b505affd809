/*
 * Drives a label's number with a tween. Set() and CountTo() both cancel the running count first,
 * and each shown value passes through Show(), which updates _shown, the label and OnStep.
 */
#include "ui/pieces/counting_label.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/object.h"
#include "engine/ui/label.h"

void CountingLabel::Fields(FieldVisitor& field) {
  field("Speed", Speed);
  field("Longest", Longest);
}

void CountingLabel::Set(int value) {
  _count.Cancel();
  Show(_target = value);
}

void CountingLabel::CountTo(int target, std::function<void()> arrived) {
  _count.Cancel();
  _target = target;
  const auto from = static_cast<float>(_shown), to = static_cast<float>(target);
  // At 0.025 a unit, 40 units take 1 second; 1000 would take 25 and are cut to a Longest of 3.
  const float whole = std::abs(to - from) * Speed;
  const float seconds = Longest > 0 ? std::min(whole, Longest) : whole;
  _count = ChangeValue(&GetObject(), from, to, seconds, [this, to](float value) {
    Show(value == to ? _target : static_cast<int>(value));  // a float can't hold every large number
  });
  _count.Unscaled();  // counts even while the game is paused
  if (arrived) _count.Then(std::move(arrived));
}

void CountingLabel::Show(int value) {
  _shown = value;
  if (Label* label = Get<Label>()) label->SetText(Format ? Format(value) : std::to_string(value));
  if (OnStep) OnStep(value);
}
