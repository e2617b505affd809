#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class Image;
class Label;

// Shows how much of the level is done, with a button that finishes it. It replaces the runes
// once all are found, and ends the level automatically when nothing is left to do.
class LevelCompletionBar : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;
  void Step(float seconds) override;

  void ShowBar();  // after a moment, when the last rune has landed
  void ShowForce();
  bool IsShown() const { return _showed; }

 private:
  void OnShowLevelCompletionBar();
  void HideBar();
  void Appear(float seconds, bool withTip);
  void FillBar();
  void OnProgress(float finishDelay);
  void ButtonFinishLvlOnClick();
  void TryToShowTutorial52();
  Routine StartBlink();

  float _openY = 0, _closeY = 0;
  Ref<Image> _filler;
  Ref<Label> _text;
  Ref<Object> _finishLvlBtn, _glow;
  bool _showed = false;
  int _seenLand = 0;  // cells
  DelayedCall _showing, _finishing;
  RoutineHandle _blinking;
  EventListener _events;
};
