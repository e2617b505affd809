/*
 * Finds walks over the village's ways and picks the places to walk to. FindWalk builds a graph of
 * corners from the ways, measures distances back from the goal, and then follows the next links
 * from the start. VillageNavigation gathers its check points once in Created, and
 * GetRandomCheckPoint picks from that list.
 */
#include "village/scene/village_navigation.h"

#include <algorithm>
#include <limits>

#include "app/game_manager.h"
#include "engine/basics/random.h"
#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "village/upgrades/upgrade_rules.h"

namespace {

constexpr float kFar = std::numeric_limits<float>::infinity();

struct Corner {
  Vec2 place;
  // Indices into the list of corners, because pointers would break when the list grows.
  std::vector<std::size_t> neighbours = {};
  float distance = kFar;  // to the walk's end
  std::size_t next = 0;   // on the way there
};

std::size_t Nearest(const std::vector<Corner>& corners, Vec2 place) {
  const auto away = [place](const Corner& corner) { return Distance(corner.place, place); };
  return static_cast<std::size_t>(std::ranges::min_element(corners, {}, away) - corners.begin());
}

std::vector<Corner> CornersOf(const std::vector<WalkWay>& ways) {
  std::vector<Corner> corners;
  for (const WalkWay& way : ways) {
    for (const Vec2 point : way.Points) {
      if (std::ranges::count(corners, point, &Corner::place) == 0) corners.push_back({point});
    }
    for (std::size_t i = 1; i < way.Points.size(); ++i) {
      const std::size_t a = Nearest(corners, way.Points[i - 1]);
      const std::size_t b = Nearest(corners, way.Points[i]);
      corners[a].neighbours.push_back(b);
      corners[b].neighbours.push_back(a);
    }
  }
  return corners;
}

// Spreads out from the end, and queues a corner again when a shorter way to it turns up. With end
// A, A-B 10, A-C 3 and C-B 4, B first gets 10 and later 7 by way of C.
void MeasureFrom(std::size_t end, std::vector<Corner>& corners) {
  corners[end].distance = 0;
  std::vector<std::size_t> changed{end};
  for (std::size_t i = 0; i < changed.size(); ++i) {
    const Corner& corner = corners[changed[i]];
    for (const std::size_t index : corner.neighbours) {
      Corner& neighbour = corners[index];
      const float distance = corner.distance + Distance(corner.place, neighbour.place);
      // A point repeated in a row is its own neighbour at distance 0; if equal distances passed,
      // it would queue itself forever.
      if (distance >= neighbour.distance) continue;
      neighbour.distance = distance;
      neighbour.next = changed[i];
      changed.push_back(index);
    }
  }
}

}  // namespace

std::vector<Vec2> FindWalk(const std::vector<WalkWay>& ways, Vec2 from, Vec2 to) {
  std::vector<Corner> corners = CornersOf(ways);
  if (corners.empty()) return {};
  MeasureFrom(Nearest(corners, to), corners);
  const Corner* at = &corners[Nearest(corners, from)];
  if (at->distance == kFar) return {};
  std::vector<Vec2> walk{at->place};
  // Distance 0 marks the end, so equal start and end corners give a walk of one place.
  while (at->distance > 0) {
    at = &corners[at->next];
    walk.push_back(at->place);
  }
  return walk;
}

// ---- NavigationCheckPoint

void NavigationCheckPoint::Fields(FieldVisitor& field) {
  constexpr std::string_view kFacings[] = {"AnimTop",  "AnimTopRight", "AnimRight", "AnimDownRight",
                                           "AnimDown", "AnimDownLeft", "AnimLeft",  "AnimTopLeft"};
  FIELDS(AnimationType, AnimationLenght, RequiredUpgrade);
  field("Anim", _anyFacing);
  for (std::size_t i = 0; i < _facings.size(); ++i) field(kFacings[i], _facings[i]);
}

const std::string& NavigationCheckPoint::FacingName(int x, int y) const {
  // Rows are x and columns y, from -1 to 1: (1, 0) reads row 2, column 1, which is 2, AnimRight.
  // (0, 0) falls to AnimTop.
  constexpr std::size_t kByXAndY[3][3] = {{5, 6, 7}, {4, 0, 0}, {3, 2, 1}};
  const std::string& name = _facings[kByXAndY[x + 1][y + 1]];
  return name.empty() ? _anyFacing : name;
}

bool NavigationCheckPoint::IsOpen() const {
  return RequiredUpgrade == UpgradeName::None || IsBuilt(RequiredUpgrade);
}

// ---- VillageNavigation

void VillageNavigation::Fields(FieldVisitor& field) {
  FIELDS(_ways, _layers);
}

void VillageNavigation::Created() {
  for (auto* point : GetObject().GetAllInChildren<NavigationCheckPoint>()) {
    _checkPoints.emplace_back(point);
  }
}

NavigationCheckPoint* VillageNavigation::GetRandomCheckPoint(const NavigationCheckPoint* current,
                                                             Random& random) {
  if (GameManager::Instance()->HalloweenQuestIsAvailable) {  // pumpkins cover the stage
    // These points leave the list for good, as only Created fills it.
    std::erase_if(_checkPoints, [](const Ref<NavigationCheckPoint>& point) {
      return point->RequiredUpgrade == UpgradeName::Amphitheatre;
    });
  }
  constexpr int kTries = 5;
  for (int i = 0; i < kTries; ++i) {
    NavigationCheckPoint* point = random.Pick(_checkPoints).Get();
    if (point != current && point->IsOpen()) return point;
  }
  // After five misses any point will do, even the current one or a closed one, so that the search
  // ends.
  return random.Pick(_checkPoints).Get();
}

std::optional<int> VillageNavigation::SortingOrderAt(Vec2 place) const {
  for (const Layer& layer : _layers) {
    // The first match wins, so Top must rise along the list: with Tops of 0 and 5, a y of 3 gets
    // the second order, and 6 gets none.
    if (place.y <= layer.Top) return layer.Order;
  }
  return {};
}
