#pragma once

#include <optional>
#include <vector>

#include "app/events/event.h"
#include "engine/scene/component.h"
#include "levelitems/bag/bag_contents.h"

class Image;
class InventorySlot;

// The level's bag: a button, and a drawer of slots that slides out beside it. It only shows what
// the player's record holds; the board puts things in, takes them out and saves them.
class InventoryBotController : public Component {
 public:
  void Created() override;
  void Started() override;
  void Step(float seconds) override;
  void Destroyed() override { _events.Clear(); }

  // Takes the item out of its slot. Returns the slot's place on the canvas, if there is one.
  std::optional<Vec2> TakeOut(ItemType item);

  bool IsOpen() const { return _opened; }
  bool IsAtRest() const { return _flying == 0; }  // nothing is on its way in
  InventorySlot* FindSlotWithItem(ItemType item) const;
  int GetFirstElementId() const { return _currentSlotIndex; }
  void SetFirstElementId(int index);
  void ScrollUpgradesList(int slots) { SetFirstElementId(_currentSlotIndex + slots); }
  Vec2 SlotPosition(const InventorySlot& slot) const;  // on the canvas, after all movement
  Vec2 GetNextSlotPosition() const;                    // for the next find
  Image* GetinvImage(std::size_t index) const;         // null beyond the last slot

 private:
  // ---- Slots
  void ShowContents();
  void RefreshCounters();
  InventorySlot& AddSlot();
  void ScrollTo(const InventorySlot& slot);

  // ---- Coming and going
  void FlyIn(const EventData& data);
  void Land(InventorySlot& slot);
  void UseOnObstacle(const EventData& data);

  // ---- The drawer
  void BagOpen(float seconds);
  void SlideOpen();
  void SlideClose();
  bool AnswerBack();

  // ---- Tips
  void ExplainFind(InventorySlot& slot);
  bool CanClose() const;

  static inline float _timeToClose = 2;  // the longest time requested so far

  BagContents _contents;
  std::vector<Ref<InventorySlot>> _slotList;
  int _currentSlotIndex = 0;  // the first visible one
  int _flying = 0;            // items on their way in
  bool _opened = false;
  Vec2 _openPos, _closePos;
  Ref<Object> _drawer, _content, _head, _buttonLeft, _buttonRight;
  EventListener _events;
};

// Marks the object that holds a bag's slots.
class InventoryController : public Component {};
