#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/basics/ordered_map.h"
#include "engine/scene/component.h"

class Image;

// A slot for each rune of the level. A rune that is found flies into the first free one.
class RuneDock : public Component {
 public:
  void Created() override;

  void OpenRuneSlots();  // according to the level's record
  void PresentSlots();   // one after the other, to point out the level's goal

 private:
  void OnChronicleRuneCollectEvent(const EventData& data);
  Image* GetRuneImage(int slot) const;  // null if there is no such slot

  EventListener _events;
};

// Records a rune in the first free slot, or in slot 0 if all are taken. Returns the slot.
int TakeRuneSlot(OrderedMap<int, std::string>& slots, const std::string& rune);
