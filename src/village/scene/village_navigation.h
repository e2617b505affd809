#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "data/game_enums.h"
#include "engine/files/named_fields.h"
#include "engine/scene/component.h"

class Random;

// A line along which people walk. Ways meet where they have a point in common.
struct WalkWay {
  std::vector<Vec2> Points;
  void Fields(FieldVisitor& field) { field("Points", Points); }
};

// The corners of the shortest walk between the points of the ways that are nearest to two
// places. Empty if no way joins them.
std::vector<Vec2> FindWalk(const std::vector<WalkWay>& ways, Vec2 from, Vec2 to);

// A place that people walk to, and what they do there.
class NavigationCheckPoint : public Component {
 public:
  void Fields(FieldVisitor& field) override;

  // The end of the action's clip name for a villager who faces (x, y), each -1, 0 or 1.
  const std::string& FacingName(int x, int y) const;
  bool IsOpen() const;  // the building that it needs is built

  int AnimationType = 0;      // 0: they walk on at once
  float AnimationLenght = 0;  // seconds that the action takes at least
  UpgradeName RequiredUpgrade = UpgradeName::None;

 private:
  std::string _anyFacing;  // for directions without a name of their own
  std::array<std::string, 8> _facings;
};

// Where the people of the village walk. Its children are the check points; all places are in its
// local space.
class VillageNavigation : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;

  NavigationCheckPoint* GetRandomCheckPoint(const NavigationCheckPoint* current, Random& random);
  std::vector<Vec2> Walk(Vec2 from, Vec2 to) const { return FindWalk(_ways, from, to); }
  std::optional<int> SortingOrderAt(Vec2 place) const;

 private:
  // A strip of the ground. Within it, things further back are drawn first.
  struct Layer {
    float Top = 0;
    int Order = 0;
    void Fields(FieldVisitor& field) { FIELDS(Top, Order); }
  };

  std::vector<Ref<NavigationCheckPoint>> _checkPoints;
  std::vector<WalkWay> _ways;
  std::vector<Layer> _layers;  // from front to back
};
