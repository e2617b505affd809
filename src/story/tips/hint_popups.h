#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "data/level_time.h"
#include "engine/scene/component.h"

// A small panel of text beside a window, with or without an arrow ("TipBodyUI").
class SimpleHintPopup : public Component {
 public:
  enum class ArrowPositionType { none, top, down, left, right };

  void Started() override;
  void Fields(FieldVisitor& field) override;
  void PointerDown(const PointerEvent&) override;

  void ConfigureArrow(Object& arrow) const;
  void CloseOnTouch(std::function<void()> then);

  ArrowPositionType arrowPositionType = ArrowPositionType::none;

 private:
  Ref<Object> _closeButton;
  std::function<void()> _onTouch;
};
std::span<const EnumName> NamesOf(SimpleHintPopup::ArrowPositionType);

// Explains the glowing cells ("GlowCellsTutor"). It may open while the player is swapping chips,
// so only a tap closes it, and only one that begins after its first second.
class SparclesTutorial : public Component {
 public:
  void Started() override;
  void PointerDown(const PointerEvent&) override { _pressed = GameClock().Time(); }
  void BeginDrag(const PointerEvent&) override {}  // a drag sends no click
  void PointerClick(const PointerEvent&) override;
  void MessageGlowTutorOnClick();

 private:
  double _began = 0, _pressed = 0;
  TimeStopHold _lesson{TimeStopHold::Of::Clocks};
};

// A banner that slides in with good news, fades and is destroyed ("BigTextConfirm").
class BigTextConfirm : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void ShowMessage(std::string_view message);  // a text, not its key

 private:
  Vec2 _startPos, _stopPos;
};
