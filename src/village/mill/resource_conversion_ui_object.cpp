#include "village/mill/resource_conversion_ui_object.h"

#include <cmath>

#include "engine/scene/object.h"
#include "engine/ui/controls.h"
#include "story/tips/tips.h"

void ResourceConversionUIObject::Created() {
  Find<Slider>("Slider")->OnChange([this](float share) {
    constexpr float kEnd = 0.97f;  // a tap beyond this selects everything
    if (share > kEnd) share = 1;
    OnChange(static_cast<int>(std::lrint(share * static_cast<float>(_most))));
  });
  Find<Button>("IncreaseButton")->OnClick([this] { OnChange(_amount + 1); });
  Find<Button>("DecreaseButton")->OnClick([this] { OnChange(_amount - 1); });
}

// In the mill's lesson, the player opens the table first.
void ResourceConversionUIObject::Step(float) {
  Get<CanvasGroup>()->SetInteractable(_most > 0 && !IsTipShowing(TutorialConsts::TUTORIAL_84));
}

void ResourceConversionUIObject::UpdateValues(int amount, int most) {
  _amount = amount;
  _most = most;
  const float share = most > 0 ? static_cast<float>(amount) / static_cast<float>(most) : 0;
  Find<Slider>("Slider")->SetValue(share, Notify::No);
  Find<Label>("Amount")->SetText(std::to_string(amount));
}
