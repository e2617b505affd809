/*
 * Builds a tile map from a level source, layer by layer. MapMaker works out the areas first; Make
 * then adds ground, rims, tops, items, obstacles, veins and chests to _map, and way points for the
 * early levels. Tile numbers in the code count from the start of a sheet, and the first id that
 * AddTileSet returns is added to make them the map's own. AddPlants reads the rims that AddBorders
 * has placed, so it must follow them. A MapMaker serves for one map, because Make moves it out.
 */
#include "map_maker.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <string_view>

#include "areas.h"
#include "board/board_types.h"
#include "board/level/rim.h"
#include "obstacle_kinds.h"
#include "way_points.h"

namespace {

// `last` is included: {0, 1} gives both tiles the same properties.
struct TileMeaning {
  int first, last;
  TmxProperties properties;
};

// Pairs such as 2 and 8 have the same properties, so GroundTile and AddTops can pick either one by
// chance without changing what the cell is.
TmxTileSet CellsSheet() {
  const TileMeaning kMeanings[] = {
      {0, 1, {{"cell_type", "empty"}}},
      {2, 2, {{"cell_type", "dirt"}}},
      {3, 3, {{"cell_type", "grass"}}},
      {4, 4, {{"cell_type", "sand"}}},
      {5, 5, {{"cell_type", "leveltile"}}},
      {6, 6, {{"cell_type", "crate"}}},
      {7, 7, {{"cell_type", "leveltile"}}},
      {8, 8, {{"cell_type", "dirt"}}},
      {9, 9, {{"cell_type", "grass"}}},
      {10, 10, {{"cell_type", "sand"}}},
      {11, 11, {{"cell_type", "crate"}}},
      {12, 12, {{"cell_type", "ground"}}},
      {13, 13, {{"cell_type", "leveltile"}}},
      {14, 14, {{"cell_type", "topground"}}},
      {15, 15, {{"cell_type", "ice"}, {"broken", "1"}}},
      {16, 16, {{"cell_type", "ice"}, {"broken", "2"}}},
      {17, 17, {{"cell_type", "ice"}, {"broken", "3"}}},
      {18, 18, {{"cell_type", "chain"}, {"type", "single"}}},
      {19, 19, {{"cell_type", "chain"}, {"type", "double"}}},
      {20, 20, {{"isRune", "1"}}},
      {24, 24, {{"cell_type", "leveltile"}}},
  };
  TmxTileSet set{"cells_sheet", 6, 6, 1, {}};
  for (const TileMeaning& meaning : kMeanings) {
    for (int id = meaning.first; id <= meaning.last; ++id) set.tiles[id] = meaning.properties;
  }
  // Tiles 25 to 32 hold chips 1 to 8. kChipTiles must stay equal to this 24.
  for (int chip = 1; chip <= 8; ++chip)
    set.tiles[24 + chip] = {{"chip_type", std::to_string(chip)}};
  return set;
}

// Something on the ground: its character, its layer, and two tiles to choose from at random
struct Top {
  // AddTops skips a character that has no entry in kTops, without an error, so one that is added
  // to the list in level_source.cpp needs an entry here too.
  char letter;
  std::string_view layer;
  std::uint32_t tile, otherTile;
};
constexpr std::uint32_t kChipTiles = 24;
constexpr std::uint32_t kAmphora = kChipTiles + MatchConsts::SCT_Amphora;
constexpr std::uint32_t kBomb = kChipTiles + MatchConsts::SCT_Bomb;
constexpr Top kTops[] = {{'x', "Blockers", 6, 11},
                         {'o', "Blockers", 12, 12},
                         {'m', "Blockers", 14, 14},
                         {'1', "Blockers", 15, 15},
                         {'2', "Blockers", 16, 16},
                         {'3', "Blockers", 17, 17},
                         {'-', "Blockers", 18, 18},
                         {'=', "Blockers", 19, 19},
                         {'R', "Runes", 20, 20},
                         {'a', "Game Pieces", kAmphora, kAmphora},
                         {'b', "Game Pieces", kBomb, kBomb}};
// Flags in a tile's number
constexpr std::uint32_t kMirrored = 1u << 31, kUpsideDown = 1u << 30, kDiagonal = 1u << 29;

// The flags take the three highest bits, so a sheet's first id can still be added to the result:
// mirrored tile 10 plus a first id of 37 gives 47 with the mirror bit still set.
std::uint32_t NumberOf(const RimPiece& piece) {
  return static_cast<std::uint32_t>(piece.tile) | (piece.horizontally ? kMirrored : 0) |
         (piece.vertically ? kUpsideDown : 0) | (piece.diagonally ? kDiagonal : 0);
}

class MapMaker {
 public:
  explicit MapMaker(const LevelSource& level) : _level(level), _areas(level) {}

  TmxMap Make() {
    _map.width = _level.width;
    _map.height = _level.height;
    _map.properties = _level.properties;
    _cells = _map.AddTileSet(CellsSheet());
    _borders = _map.AddTileSet({"borders_sheet", 6, 6, 1, {}});
    // The game reads the layers in this order, and each may rely on the ones before it.
    AddGround();
    AddBorders();
    AddTops();
    AddItems();
    for (const SourceObstacle& obstacle : _level.obstacles) AddObstacle(obstacle);
    AddVeinsAndChests();
    if (_level.number <= MatchConsts::ARROW_LEVELS) AddWayPoints(_level, _areas, _map);
    // A plain return would copy the whole map, since _map is a member and not a local variable.
    return std::move(_map);
  }

 private:
  template <class F>
  void ForEachCell(F visit) {
    for (BoardPos at; at.y < _level.height; ++at.y) {
      for (at.x = 0; at.x < _level.width; ++at.x) visit(at);
    }
  }

  // "Blockers-3"; the first area has no number.
  static std::string LayerName(std::string_view kind, int area) {
    // Tops and rims of the hidden area share the layers of area 0; only its ground has a layer of
    // its own.
    const bool isOpen = area == 0 || area == kHiddenArea;
    return isOpen ? std::string(kind) : fmt::format("{}-{}", kind, area);
  }
  static std::string GroundLayer(int area) {
    return area == 0 ? "Main" : area == kHiddenArea ? "HiddenArea" : fmt::format("New-{}", area);
  }

  // A random number that is always the same for the same cell
  unsigned Chance(BoardPos at) const {
    // The level's number is mixed in, so the same cell can differ between levels. The result lies
    // between 0 and 65535. It must stay repeatable, or main.cpp would find each map changed on
    // every run.
    unsigned mixed = static_cast<unsigned>(at.x * 7919 + at.y * 104729 + _level.number * 1299709);
    mixed = (mixed ^ mixed >> 15) * 0x2c1b3c6du;
    return (mixed ^ mixed >> 13) * 0x297a2d39u >> 16;
  }

  std::uint32_t GroundTile(BoardPos at) const {
    const auto oneOf = [&](std::uint32_t first, std::uint32_t second) {
      return _cells + (Chance(at) % 2 ? first : second);
    };
    // Lower case gives hidden ground 'D', 'G' and 'S' the look of its open kind. '.', '?' and the
    // closed cells under blocks take the sheet's first tile.
    switch (std::tolower(_level.At(at).ground)) {
      case 'd':
        return oneOf(2, 8);
      case 'g':
        return oneOf(3, 9);
      case 's':
        return oneOf(4, 10);
      case 't':
        return _cells + 24;
      default:
        return _cells;
    }
  }

  // Everything inside the rim has floor below it, but obstacles only where their path opens.
  bool HasGround(BoardPos at) const {
    const SourceBlock* block = _level.BlockAt(at);
    // Cells under a block are closed in the source, so veins and chests have to be found through
    // the block itself.
    return _areas.IsWay(at) || (block && block->kind != SourceBlock::Obstacle);
  }

  void AddGround() {
    // Asks for the layers by area number first, because the cells below meet the areas in whatever
    // order they lie on the map.
    for (int area = 0; area < _areas.Count(); ++area) _map.LayerOf(GroundLayer(area));
    ForEachCell([&](BoardPos at) {
      if (HasGround(at)) _map.Place(GroundLayer(_areas.At(at)), at, GroundTile(at));
    });
  }

  // An area's corner is hidden where another area's rim runs straight past it.
  template <class F>
  bool IsCornerOfOther(BoardPos at, F isField) const {
    // True when some area touches the cell by a side, but the area being drawn doesn't. If area 1
    // lies right below the cell and area 0 only to the lower left, area 0 drops its corner here
    // while area 1 keeps its edge. With no area at any side the answer is false, and the corner
    // stays.
    constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    const auto isOther = [&](BoardPos side) { return _areas.At(at + side) != kNoArea; };
    // The ends of an obstacle open to the next area.
    const auto isEnd = [&](BoardPos side) {
      // An upright crossing has its ends above and below, the others at the left and right. An
      // obstacle cell of this area seen in that direction doesn't count as touching.
      const SourceBlock* block = _level.BlockAt(at + side);
      return block && block->kind == SourceBlock::Obstacle &&
             (side.y != 0) == _areas.CrossingOf(block->type - '0').IsUpright();
    };
    return std::ranges::any_of(kSides, isOther) && std::ranges::none_of(kSides, [&](BoardPos side) {
             return isField(at + side) && !isEnd(side);
           });
  }

  // Each area has a rim of its own, which appears when the area opens.
  void AddBorders() {
    for (int area = 0; area < _areas.Count(); ++area) {
      const auto isField = [&](BoardPos at) {
        const int here = _areas.At(at);
        // Hidden cells count as part of area 0, so one rim runs around both.
        return here == area || (area == 0 && here == kHiddenArea);
      };
      const std::string edges = LayerName("Edges", area);
      _map.LayerOf(edges);
      ForEachCell([&](BoardPos at) {
        // Rims lie only on cells outside the areas. A cell between two areas can hold a piece of
        // each, in separate layers.
        if (_areas.At(at) != kNoArea || IsCornerOfOther(at, isField)) return;
        if (const auto piece = RimPieceAt(at, isField))
          _map.Place(edges, at, _borders + NumberOf(*piece));
      });
    }
    AddPlants();
  }

  // Puts plants on some of the upper rims.
  void AddPlants() {
    constexpr std::uint32_t kPlants[] = {24, 25, 26, 29, 34, 35, 28, 30};
    constexpr std::uint32_t kTopEdge = 10;
    for (int area = 0; area < _areas.Count(); ++area) {
      // A copy, so that placing plants can add layers to the map while the edges are still being
      // read.
      const TmxLayer edges = _map.LayerOf(LayerName("Edges", area));
      ForEachCell([&](BoardPos at) {
        const unsigned chance = Chance(at);
        const std::uint32_t edge = edges.ids[static_cast<std::size_t>(at.y * _level.width + at.x)];
        // Compares the number with its flags, so an edge tile that is mirrored or turned gets no
        // plant. About one in six of the others does.
        if (edge != _borders + kTopEdge || chance % 6 != 0) return;
        // The division makes the choice of plant independent of the test above: 78 passes it, and
        // 78 / 6 = 13 leaves 5, which is plant 35. Without it, multiples of 6 would reach only the
        // even places in the list.
        _map.Place(LayerName("Edges Embelishments", area), at,
                   _borders + kPlants[chance / 6 % std::size(kPlants)]);
      });
    }
  }

  void AddTops() {
    ForEachCell([&](BoardPos at) {
      const auto top = std::ranges::find(kTops, _level.At(at).top, &Top::letter);
      if (top == std::end(kTops)) return;
      // Only blockers are split by area; runes and game pieces go to one layer for the whole map.
      const int area = top->layer == "Blockers" ? _areas.At(at) : 0;
      _map.Place(LayerName(top->layer, area), at,
                 _cells + (Chance(at) % 2 ? top->tile : top->otherTile));
    });
  }

  void AddItems() {
    for (const SourceItems& items : _level.items) {
      TmxProperties& properties = _map.LayerOf(items.isInCrates ? LayerName("Blockers", items.area)
                                                                : GroundLayer(items.area))
                                      .properties;
      for (const std::string& item : items.items) {
        // The count goes on over several source lines for the same layer: after two items the next
        // is putitem3. Any other property put on the layer before this would shift the numbers.
        properties.emplace_back(fmt::format("putitem{}", properties.size() + 1), item);
      }
    }
  }

  // `columns` is the width of the sheet, which can be larger than the block. A vein that starts at
  // tile 48 of a sheet with 12 columns has tile 48 + 12 + 2 = 62 at x 2, y 1. Mirroring needs both
  // steps: the columns swap places, so that column 0 of a block 6 wide lands in column 5, and each
  // tile is flipped as well.
  void PlaceBlock(const std::string& layer, const SourceBlock& block, std::uint32_t firstId,
                  int columns, bool isMirrored = false) {
    for (int i = 0; i < block.width * block.height; ++i) {
      const BoardPos part{i % block.width, i / block.width};
      const BoardPos place{isMirrored ? block.width - 1 - part.x : part.x, part.y};
      const std::uint32_t id = firstId + static_cast<std::uint32_t>(part.y * columns + part.x);
      _map.Place(layer, block.at + place, isMirrored ? id | kMirrored : id);
    }
  }

  // An obstacle that is reached from the right is mirrored, so that it faces the player.
  void AddObstacle(const SourceObstacle& obstacle) {
    const ObstacleKind* kind = FindObstacleKind(obstacle.type);
    if (!kind) {
      throw LevelError{fmt::format("{}: there is no obstacle \"{}\"", _level.name, obstacle.type)};
    }
    const Crossing& crossing = _areas.CrossingOf(obstacle.id);
    const int sheet = crossing.IsUpright() ? kind->uprightSheet : kind->sheet;
    // Sheet 0 stands for a kind that has no picture for this direction.
    if (sheet == 0) {
      throw LevelError{
          fmt::format("{}: a {} can't be crossed from top to bottom", _level.name, obstacle.type)};
    }
    TmxTileSet set{fmt::format("obstacles_sheet_{}", sheet), 6, 4, 1, {}};
    set.tiles[0] = {{"obstacletype", obstacle.type}};
    // Marks the tiles on the path through the obstacle. With six columns, tile 8 is the cell at x
    // 2, y 1.
    for (int tile = 0; tile < set.columns * set.rows; ++tile) {
      if (crossing.IsWay({tile % set.columns, tile / set.columns}))
        set.tiles[tile] = {{"Unlockable", "1"}};
    }
    const std::uint32_t firstId = _map.AddTileSet(set);
    const std::string layer = fmt::format("Obstacle-{}", obstacle.id);
    _map.LayerOf(layer).properties = {{"unlockaction", obstacle.action}};
    // Several blocks can carry the same number. They share one layer and one unlock action, and
    // all face the same way.
    for (const SourceBlock& block : _level.blocks) {
      if (block.kind == SourceBlock::Obstacle && block.type - '0' == obstacle.id) {
        PlaceBlock(layer, block, firstId, set.columns, crossing.way.x < 0);
      }
    }
  }

  void AddVeinsAndChests() {
    constexpr std::string_view kVeins = "gws", kChests = "kp";  // in the order of their pictures
    const TmxTileSet veins{"veins_sheet",
                           12,
                           12,
                           1,
                           {{0, {{"veintype", "rt_gold"}}},
                            {48, {{"veintype", "rt_wood"}}},
                            {96, {{"veintype", "rt_rock"}}}}};
    // The type sits on the middle tile of each 5 x 3 chest: 7 is x 2, y 1 of the first, and 22 is
    // the same place in the second, which starts at 15.
    const TmxTileSet chests{
        "chests_sheet_4", 5, 6, 1, {{7, {{"ChestType", "item"}}}, {22, {{"ChestType", "revude"}}}}};
    const auto place = [&](const char* layer, const SourceBlock& block, const TmxTileSet& set,
                           std::string_view types) {
      const std::size_t type = types.find(block.type);
      if (type == std::string_view::npos) {
        throw LevelError{fmt::format("{}, cell {}: there is no vein or chest '{}'", _level.name,
                                     block.at.ToString(), block.type)};
      }
      // The kinds lie below each other in the sheet, each as high as a block. For veins, 'w' is at
      // 1 in "gws", so it starts at 1 * 12 * 4 = 48, where the properties above say rt_wood. The
      // order of the letters must therefore match the sheet.
      const int first = static_cast<int>(type) * set.columns * block.height;
      // The sheet is added here, so a level without veins or chests doesn't carry their tile sets.
      PlaceBlock(layer, block, _map.AddTileSet(set) + static_cast<std::uint32_t>(first),
                 set.columns);
    };
    // Veins and chests take separate passes, so that the order of their layers doesn't depend on
    // which block comes first on the map.
    for (const SourceBlock& block : _level.blocks) {
      if (block.kind == SourceBlock::Vein) place("Resource veins", block, veins, kVeins);
    }
    for (const SourceBlock& block : _level.blocks) {
      if (block.kind == SourceBlock::Chest) place("TreasureChests", block, chests, kChests);
    }
  }

  // Only a reference, so the level must outlive the MapMaker.
  const LevelSource& _level;
  const Areas _areas;
  TmxMap _map;
  std::uint32_t _cells = 0, _borders = 0;  // the first ids of their tiles
};

}  // namespace

TmxMap MakeMap(const LevelSource& level) {
  return MapMaker(level).Make();
}
