#pragma once

#include <array>

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"

class CountingLabel;

// The player's gold, wood and stone, including what was collected in the current level. It also
// shows the notes of veins and pots over the board.
class ResourcesDock : public Component {
 public:
  void Created() override;
  void Started() override { ShowStock(); }

  // Other kinds are ignored.
  void SetCount(ResourceType type, int count);
  void SetCountForce(ResourceType type, int count);

 private:
  void ShowStock();
  void OnShowAddResourceEffect(const EventData& data);
  void OnResourceVeinGiveResource(const EventData& data);
  CountingLabel* CounterOf(ResourceType type) const;

  std::array<Ref<CountingLabel>, 3> _counters;
  EventListener _events;
};
