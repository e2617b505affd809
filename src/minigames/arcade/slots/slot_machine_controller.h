#pragma once

#include <vector>

#include "engine/scene/object.h"
#include "engine/ui/controls.h"
#include "minigames/arcade/slots/slot_rules.h"

class Label;
class SlotController;
class UIButton;

// Responds to a tap like any button, and to a pull, wherever that ends.
class SlotLever : public Button {
 public:
  void BeginDrag(const PointerEvent&) override {}  // no click follows
  void EndDrag(const PointerEvent& event) override {
    if (AnswersPressOf(event.time)) Click();
  }
};

// The machine in its window: the lever, three reels, and the time until the next free spin.
class SlotMachineController : public Component {
 public:
  void Created() override;
  void Enabled() override { Run(KeepPanelShown()); }

  // From the pull of the lever until the prize, and the offer after it, are closed.
  bool IsPlay() const { return _isPlay; }

 private:
  bool CanSpin() const;
  void SpinKnobDown();
  Routine Spin(SlotSpin spin);
  Routine PullLever();
  void StartReels(const SlotLine& line);
  bool IsRotate() const;
  Routine ShowResult(SlotLine line);
  Routine HandOver(SlotSpin spin);

  Routine KeepPanelShown();
  void ShowLamps(int beat);
  void ShowLever(bool isBright);
  void UpdateCountdownText();

  std::vector<Ref<SlotController>> _slots;
  Ref<UIButton> _knobeUp;
  Ref<Object> _knobeDown, _noMatch;
  int _tokensToCome = 0;  // granted, but not shown yet
  bool _isPlay = false;
  bool _isCaptionBright = false;
  bool _hasOffered = false;  // an extra spin; once per visit
};
