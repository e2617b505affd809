#pragma once

#include <cmath>

#include "app/qaction.h"
#include "engine/scene/object.h"

// Makes the picture of a chosen rune pulse until the step is completed or the picture destroyed.
class RuneSelectCellAction : public QAction {
 public:
  explicit RuneSelectCellAction(Object* rune) : _rune(rune) {}

  void Start() override {
    constexpr float kAtRest = 0.7f;
    if (_rune) _rune->SetScale(kAtRest);
  }
  void Update(float seconds) override {
    if (!_rune) return SetComplete();
    _time += 2 * seconds;
    _rune->SetScale(1 + std::sin(_time) / 10);
  }

 private:
  Ref<Object> _rune;
  float _time = 0;
};
