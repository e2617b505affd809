#pragma once

#include <string>

#include "app/events/event.h"
#include "app/flow/game_flow.h"
#include "engine/basics/slot_map.h"
#include "engine/scene/component.h"

class ArrowScript;
class MatchBoard;
class WayPointArrow;

// Shows the tips, lessons and arrows that the board asks for (see BoardGuides). The board's
// pictures move between cells, so tips and faders follow invisible marks on the cells.
class BoardTips : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;

  Object* MarkTarget(const EventData& request);  // null if the request names nothing on the board
  // True if the tip's cell is off the screen. The tip is requested again once it is in sight.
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
  std::string _lesson;  // the one that darkens the board
  Ref<Object> _litCells;
  ClickHold _firstMove;
  Ref<WayPointArrow> _wayArrow;
  Ref<ArrowScript> _portalArrow, _mapArrow;
  EventListener _events;
};
