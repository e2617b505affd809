#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "story/tips/spotlight.h"
#include "story/tips/tutorials_data.h"

struct TipPlacement;

// One bubble with its arrow. It knows when it has been read, and then asks to be closed.
class TutorialTip : public Component {
 public:
  static constexpr float SHOW_HIDE_SPEED = 0.2f;

  using Names = std::vector<std::string>;

  void InitTip(const TutorialItem& item, Object* obj, std::function<void()> closeCallback,
               std::optional<Names> onlyClickable = {});
  void ShowTip();
  void HideTip();
  void HideTipForce();
  void CloseTip(bool ignoreCallback);
  void SendCloseSignal();
  bool WaitsForPlayer() const;  // it stays until the player has done what it asks
  Object* PointsAt() const { return _attachedObject.Get(); }

  void Step(float seconds) override;
  void LateStep(float seconds) override;
  void PointerUp(const PointerEvent&) override;

 private:
  void ShowText();
  void SetUITutorialPos(Vec2 position);
  void UpdateScrollPosition();
  void Arrange(Vec2 position, TipPlacement placement);
  void StayAboveFader();
  std::vector<Object*> WhatAnswers() const;
  bool IsOfWhatIsOpen() const;
  bool WaitForScreen();
  bool IsRead() const;
  bool IsOver();

  TutorialItem _data;
  Ref<Object> _attachedObject, _tipBody, _arrow;
  std::function<void()> _closeCallback;
  std::optional<Names> _onlyClickable;
  Spotlight _clicks;
  double _shownAt = 0;
  int _movesBefore = 0;      // it came
  bool _wasTouched = false;  // the screen, anywhere, since it has been read
  bool _isOpen = false, _waitsForScreen = false;
};

// Leads from a tip to the page of the help that tells more. It shows while the pointer lies on the
// bubble, and never where the help has no such page.
class TutorialTipHelpButton : public Component {
 public:
  void Created() override;
  bool IsOver() const { return _isOver; }

  int Page = 0;  // from 1

 private:
  void SetOver(bool over);

  bool _isOver = false;
};
