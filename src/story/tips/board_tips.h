#pragma once

#include <string>

#include "app/events/event.h"
#include "app/flow/game_flow.h"
#include "engine/basics/slot_map.h"
#include "engine/scene/component.h"

class ArrowScript;
class MatchBoard;
class WayPointArrow;

// Gives the board what it asks for to teach the player (see BoardGuides). The board's pictures
// change hands as it moves, so tips and faders are tied to unseen marks on its cells.
class BoardTips : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;

  Object* MarkTarget(const EventData& request);  // of a tip; null when it names nothing here
  // True: its cell is off the screen, and it is asked for again when that comes into sight.
  bool WaitForSight(const EventData& request);

 private:
  void ShowWhatCameIntoSight();
  void BeginLesson(const EventData& lesson);
  void EndLesson(const std::string& id);
  void HoldFirstMove();
  void LeadView();
  void DropAll();
  void ShowTheWay(const EventData& way);
  void PointAtPortal(const EventData& portal);
  void PointAtMap();

  SlotMap<std::string, EventData> _outOfSight;
  std::string _lesson;  // that has darkened the board
  Ref<Object> _litCells;
  ClickHold _firstMove;
  Ref<WayPointArrow> _wayArrow;
  Ref<ArrowScript> _portalArrow, _mapArrow;
  EventListener _events;
};
