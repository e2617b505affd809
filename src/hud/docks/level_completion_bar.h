#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class Image;
class Label;

// How much of the level is done, and the button that finishes it. It takes the place of the runes
// once they are all found, and ends the level by itself when nothing is left to do.
class LevelCompletionBar : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;
  void Step(float seconds) override;

  void ShowBar();  // after a moment, in which the last rune lands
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
