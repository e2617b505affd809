#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "hud/overview/map_chart.h"

class MapPicture;
struct UserData;

// The overview's panel: the level's goals beside the map, the jump, and the places that pulse.
class SuperMapFon : public Component {
 public:
  void UpdateStatsList(MatchBoard& board);
  void ClearAnims();

 private:
  void ShowGoals(MatchBoard& board);
  void ShowBonusGoal(MatchBoard& board, float y);
  Routine StartAnims(std::vector<MapHighlight> places, float pause);
  static Routine PlayAnim(Ref<Object> marker, float alpha, float pause);

  std::vector<Ref<Object>> _markers;
};

// The goals that the level has besides its runes, from the top down.
struct GoalRow {
  std::string_view name;
  std::string count;
  bool isDone;
};
std::vector<GoalRow> OptionalGoals(const BadgeStatistic& goals);

// The remaining moves, or the time played.
std::string TimerTextOf(const UserData& player, const MatchBoardData& data);
