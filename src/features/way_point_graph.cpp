#include "features/way_point_graph.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <string>

#include "board/board_types.h"
#include "engine/basics/log.h"

namespace {

using PointType = WayPointData::WayPointType;

struct PointName {
  PointType type = PointType::None;
  int order = 0;
};

int NumberIn(std::string_view text) {
  int number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

// "n3" is a node, "ob-2" an obstacle and "r-1" a rune; in a list of links a node is just "3".
PointName NameOf(std::string_view text) {
  const auto afterDash = [text] { return NumberIn(text.substr(text.find('-') + 1)); };
  if (text.starts_with("ob")) return {PointType::Obstacle, afterDash()};
  if (text.starts_with("r")) return {PointType::Rune, afterDash()};
  if (text.starts_with("n")) return {PointType::Node, NumberIn(text.substr(1))};
  const bool isNumber = !text.empty() && text[0] >= '0' && text[0] <= '9';
  return isNumber ? PointName{PointType::Node, NumberIn(text)} : PointName{};
}

WayPointData* Find(WayPoints& points, PointName name, int area = -1) {
  const auto found = std::ranges::find_if(points, [&](const WayPointData& point) {
    return point.pointType == name.type && point.Order == name.order &&
           (area == -1 || point.Area == area);
  });
  return found == points.end() ? nullptr : &*found;
}

void AddPoints(const Layer& layer, WayPoints& points) {
  for (const auto& [name, links] : layer.Properties) {
    WayPointData point;
    const PointName named = NameOf(name);
    point.id = static_cast<int>(points.size());
    point.pointType = named.type;
    point.Order = named.order;
    point.Area = layer.Index;
    for (std::size_t from = 0; from <= links.size();) {
      const std::size_t to = std::min(links.find(',', from), links.size());
      point.ConnectionsString.push_back(links.substr(from, to - from));
      from = to + 1;
    }
    points.push_back(std::move(point));
  }
}

void PlacePoints(const Layer& layer, WayPoints& points) {
  constexpr struct {
    std::string_view property;
    PointType type;
  } kMarks[] = {
      {"Rune", PointType::Rune}, {"Node", PointType::Node}, {"Obstacle", PointType::Obstacle}};
  for (int x = 0; x < layer.Width; ++x) {
    for (int y = 0; y < layer.Height; ++y) {
      const Tile* tile = layer.At(x, y).Tile;
      if (!tile) continue;
      for (const auto& mark : kMarks) {
        if (!tile->Properties.HasProperty(mark.property)) continue;
        const PointName name{mark.type, tile->Properties.GetPropertyAsInt(mark.property)};
        if (WayPointData* point = Find(points, name, layer.Index)) point->PointPos = {x, y};
        break;
      }
    }
  }
}

void LinkPoints(WayPoints& points) {
  for (WayPointData& point : points) {
    for (const std::string& link : point.ConnectionsString) {
      if (link.empty()) continue;
      if (const WayPointData* to = Find(points, NameOf(link))) {
        point.Connections.push_back(to->id);
      } else {
        LogWarning("The way point at {} leads to \"{}\", which doesn't exist",
                   point.PointPos.ToString(), link);
      }
    }
  }
}

}  // namespace

WayPoints ReadWayPoints(const Map& map) {
  WayPoints points;
  for (const Layer& layer : map.Layers) {
    if (!layer.NameWithoutIndex.starts_with("Node Arrows")) continue;
    AddPoints(layer, points);
    PlacePoints(layer, points);
  }
  LinkPoints(points);
  return points;
}

WayPoints FindPath(const WayPoints& points, const WayPointData& from, const WayPointData& to) {
  constexpr float kFar = std::numeric_limits<float>::max();
  struct Visit {
    float distance = kFar;
    int before = -1;
    bool isDone = false;
  };
  const auto index = [](int id) { return static_cast<std::size_t>(id); };
  std::vector<Visit> visits(points.size());
  visits[index(from.id)].distance = 0;
  for (;;) {
    const auto next = std::ranges::min_element(
        visits, {}, [](const Visit& visit) { return visit.isDone ? kFar : visit.distance; });
    if (next == visits.end() || next->isDone || next->distance == kFar) return {};
    next->isDone = true;
    const WayPointData& here = points[static_cast<std::size_t>(next - visits.begin())];
    if (here.id == to.id) break;
    for (const int id : here.Connections) {
      Visit& visit = visits[index(id)];
      const float distance = next->distance + here.PointPos.DistanceTo(points[index(id)].PointPos);
      if (distance < visit.distance) visit = {distance, here.id, false};
    }
  }
  WayPoints path;
  for (int id = to.id; id != -1; id = visits[index(id)].before) path.push_back(points[index(id)]);
  std::ranges::reverse(path);
  return path;
}
