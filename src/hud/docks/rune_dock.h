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

  void OpenRuneSlots();  // as the level's record has them
  void PresentSlots();   // one after the other: they are what the level is about

 private:
  void OnChronicleRuneCollectEvent(const EventData& data);
  Image* GetRuneImage(int slot) const;  // null where there is no such slot

  EventListener _events;
};

// Notes a rune in the first free slot, or in the very first when all are taken. Returns the slot.
int TakeRuneSlot(OrderedMap<int, std::string>& slots, const std::string& rune);
