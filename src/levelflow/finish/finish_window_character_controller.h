#pragma once

#include <string>
#include <vector>

#include "app/localization/localer.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"
#include "engine/ui/label.h"
#include "levelflow/finish/any_of.h"

// The guide, who comments on a won level.
class FinishWindowCharacterController : public Component {
 public:
  void Fields(FieldVisitor& field) override {
    field("monologText", _monologText);
    field("monologsNames", _monologsNames);
  }

  void ShowCharacter(int wonLevel) {
    constexpr int kLevelsWithOwnWords = 3;
    if (wonLevel >= 1 && wonLevel <= kLevelsWithOwnWords) {
      _monologText->SetText(Localer::GetText("FW_Monolog_" + std::to_string(wonLevel)));
    } else if (!_monologsNames.empty()) {
      _monologText->SetText(Localer::GetText(AnyOf(_monologsNames)));
    }
    FadeGroupTo(&GetObject(), 1, 1).Curve(Ease::OutExpo);
  }

 private:
  Ref<Label> _monologText;
  std::vector<std::string> _monologsNames;  // texts' keys
};
