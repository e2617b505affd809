#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "story/tips/spotlight.h"
#include "story/tips/tutorials_data.h"

struct TipPlacement;

// A tip's bubble and arrow. It asks to be closed once it has been read.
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
  bool IsTouchedAway() const { return _data.CloseOnAnyClick && _wasTouched; }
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
  int _movesBefore = 0;      // moves used when it appeared
  bool _wasTouched = false;  // anywhere on the screen, after there was time to read it
  bool _isOpen = false, _waitsForScreen = false;
};

// A tip's button for the help page that explains more. It shows while the pointer is on the
// bubble, if there is such a page.
class TutorialTipHelpButton : public Component {
 public:
  void Created() override;
  bool IsOver() const { return _isOver; }

  int Page = 0;  // from 1

 private:
  void SetOver(bool over);

  bool _isOver = false;
};
