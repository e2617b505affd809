#pragma once

#include "engine/scene/object.h"
#include "engine/ui/controls.h"

// Passes drags on to the list around it, for an element that takes drags itself.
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

// Keeps the scroll thumb of the list on this object at its smallest.
class FixScrollbarSize : public Component {
 public:
  void Created() override {
    if (auto* list = Get<ScrollView>()) list->KeepThumbSmall();
  }
};
