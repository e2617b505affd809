#pragma once

#include "engine/scene/object.h"
#include "engine/ui/controls.h"

// For an element of a list that takes drags itself: the list scrolls all the same.
class FixScrollView : public Component {
 public:
  void BeginDrag(const PointerEvent& event) override { PassOn(&ScrollView::BeginDrag, event); }
  void Drag(const PointerEvent& event) override { PassOn(&ScrollView::Drag, event); }
  void EndDrag(const PointerEvent& event) override { PassOn(&ScrollView::EndDrag, event); }
  void Scroll(const PointerEvent& event) override { PassOn(&ScrollView::Scroll, event); }
  void Fields(FieldVisitor& field) override { field("MainScroll", _mainScroll); }

 private:
  void PassOn(void (ScrollView::*call)(const PointerEvent&), const PointerEvent& event) {
    if (!_mainScroll) _mainScroll = GetObject().GetInParents<ScrollView>();
    if (_mainScroll) (_mainScroll.Get()->*call)(event);
  }

  Ref<ScrollView> _mainScroll;  // the nearest above, unless another is set
};

// Keeps the thumb of the list beside it at its smallest, however much of the list is seen.
class FixScrollbarSize : public Component {
 public:
  void Created() override {
    if (auto* list = Get<ScrollView>()) list->KeepThumbSmall();
  }
};
