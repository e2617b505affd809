/*
 * Builds a graph of way points and writes it into the map as numbered tiles and layer properties.
 * `AddWayPoints` collects obstacles and runes as targets, then follows the shortest path from each
 * back to the start and sets nodes along it through `Graph`. Each point ends up in the layer of
 * its area, with a tile for its place and a property for its links.
 */
#include "way_points.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

constexpr int kStride = 7;  // cells from one point to the next; some are always on the screen
// Together these fill the 10 by 10 tileset of `AddTiles`: 80 + 10 + 10.
constexpr int kMostNodes = 80, kMostTargets = 10;

struct Point {
  const char* kind;    // the tile property that places it
  std::string prefix;  // of its name in links
  int order = 0;
  BoardPos at;
  std::vector<std::size_t> links;

  std::string Name() const { return fmt::format("{}{}", prefix, order); }
};

// For each cell the previous one on the shortest path from the start; (-1, -1) if there is none.
std::vector<BoardPos> WaysFromStart(const LevelSource& level, const Areas& areas) {
  constexpr BoardPos kSides[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
  std::vector<BoardPos> before(level.cells.size(), BoardPos{-1, -1});
  const auto at = [&](BoardPos pos) -> BoardPos& {
    return before[static_cast<std::size_t>(pos.y * level.width + pos.x)];
  };
  std::vector<BoardPos> open{level.Start()};
  at(level.Start()) = level.Start();
  for (std::size_t i = 0; i < open.size(); ++i) {
    for (BoardPos side : kSides) {
      const BoardPos next = open[i] + side;
      if (!areas.IsWay(next) || at(next).x >= 0) continue;
      at(next) = open[i];
      open.push_back(next);
    }
  }
  return before;
}

// Links are indexes and not pointers, so they stay valid when `points` grows.
struct Graph {
  std::vector<Point> points;

  // An obstacle or rune on that cell is returned as it is; otherwise a new node gets the next
  // number, counted from 1.
  std::size_t NodeAt(BoardPos at) {
    const auto found = std::ranges::find(points, at, &Point::at);
    if (found != points.end()) return static_cast<std::size_t>(found - points.begin());
    const auto nodes = std::ranges::count(points, std::string("n"), &Point::prefix);
    points.push_back({"Node", "n", static_cast<int>(nodes) + 1, at, {}});
    return points.size() - 1;
  }
  void Link(std::size_t from, std::size_t to) {
    // Links go both ways, so one side is enough to find a repeat.
    if (from == to || std::ranges::count(points[from].links, to) > 0) return;
    points[from].links.push_back(to);
    points[to].links.push_back(from);
  }
};

std::uint32_t AddTiles(TmxMap& map) {
  TmxTileSet set{"way_points", 10, 10, 1, {}};
  const auto add = [&](int first, const char* kind, int count) {
    for (int i = 0; i < count; ++i) set.tiles[first + i] = {{kind, std::to_string(i + 1)}};
  };
  add(0, "Node", kMostNodes);
  add(kMostNodes, "Obstacle", kMostTargets);
  add(kMostNodes + kMostTargets, "Rune", kMostTargets);
  return map.AddTileSet(std::move(set));
}

// Has to agree with the ranges in `AddTiles`: obstacle 3 has tile 80 + 3 - 1 = 82.
int TileOf(const Point& point) {
  const int first = point.prefix == "n"     ? 0
                    : point.prefix == "ob-" ? kMostNodes
                                            : kMostNodes + kMostTargets;
  return first + point.order - 1;
}

}  // namespace

BoardPos MiddleOf(const SourceBlock& obstacle) {
  return obstacle.at + BoardPos{obstacle.width / 2, 1};
}

void AddWayPoints(const LevelSource& level, const Areas& areas, TmxMap& map) {
  Graph graph;
  for (const SourceBlock& block : level.blocks) {
    if (block.kind != SourceBlock::Obstacle) continue;
    graph.points.push_back({"Obstacle", "ob-", block.type - '0', MiddleOf(block), {}});
  }
  int runes = 0;
  for (int i = 0; i < std::ssize(level.cells); ++i) {
    const BoardPos at{i % level.width, i / level.width};
    if (level.At(at).IsRune()) graph.points.push_back({"Rune", "r-", ++runes, at, {}});
  }

  const std::vector<BoardPos> before = WaysFromStart(level, areas);
  // Counted before `NodeAt` appends nodes to the same vector, so that only targets are walked
  // from.
  const std::size_t targets = graph.points.size();
  for (std::size_t target = 0; target < targets; ++target) {
    std::vector<BoardPos> path{graph.points[target].at};  // back to the start
    while (path.back() != level.Start()) {
      path.push_back(before[static_cast<std::size_t>(path.back().y * level.width + path.back().x)]);
    }
    std::size_t last = target;
    for (std::size_t i = 1; i < path.size(); ++i) {
      // The distance is counted from the start, so paths that share a stretch share its nodes. A
      // path of 17 cells gets them at i = 2, 9 and 16, the last being the start itself.
      if ((path.size() - 1 - i) % kStride != 0) continue;
      const std::size_t node = graph.NodeAt(path[i]);
      graph.Link(last, node);
      last = node;
    }
  }

  const std::uint32_t firstTile = AddTiles(map);
  for (const Point& point : graph.points) {
    if (point.order > (point.prefix == "n" ? kMostNodes : kMostTargets)) {
      throw LevelError{
          fmt::format("{}: too many way points: {} has no tile", level.name, point.Name())};
    }
    const std::string layer = fmt::format("Node Arrows-{}", areas.At(point.at));
    std::string links;
    for (std::size_t link : point.links) {
      const Point& other = graph.points[link];
      // Links to nodes are bare numbers, the others keep their prefix, as in "4,ob-2".
      const std::string name = other.prefix == "n" ? std::to_string(other.order) : other.Name();
      links += (links.empty() ? "" : ",") + name;
    }
    map.LayerOf(layer).properties.emplace_back(point.Name(), links);
    map.Place(layer, point.at, firstTile + static_cast<std::uint32_t>(TileOf(point)));
  }
}
