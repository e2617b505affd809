#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// A level's map as read from its file: plain data, before any rule is applied.

// The properties that an author gave to a map, layer or tile, in their order. Names match in any
// case; values are stored in lower case. A missing one reads as "", 0 or false.
class PropertyCollection {
 public:
  using Entry = std::pair<std::string, std::string>;

  bool Add(std::string_view name, std::string_view value);  // false if it already has another value

  bool HasProperty(std::string_view name) const { return Find(name) != nullptr; }
  std::string GetPropertyAsString(std::string_view name) const;
  int GetPropertyAsInt(std::string_view name) const;  // 0 if it isn't a whole number
  float GetPropertyAsFloat(std::string_view name) const;
  bool GetPropertyAsBoolean(std::string_view name) const;

  bool empty() const { return _entries.empty(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

 private:
  const std::string* Find(std::string_view name) const;

  std::vector<Entry> _entries;  // names in lower case
};

// One picture of a tileset
struct Tile {
  std::uint32_t OriginalID = 0;  // the number that stands for it in the layers
  int CurrentID = 0;             // its place in the tileset
  int TileSet = 0;               // its tileset's place in the map
  PropertyCollection Properties;
};

struct TileSet {
  std::string Name;
  std::string Image;  // the atlas that holds its pictures
  std::uint32_t FirstId = 1;
  int TileWidth = 0, TileHeight = 0;
  std::vector<Tile> Tiles;  // by their place
};

// A tile as placed on a layer
struct PlacedTile {
  const ::Tile* Tile = nullptr;  // null: there is none here
  bool flippedHorizontally = false, flippedVertically = false, flippedAntiDiagonally = false;

  explicit operator bool() const { return Tile != nullptr; }
};

struct Layer {
  std::string Name;              // "New-3"; no two layers of a map share it
  std::string NameWithoutIndex;  // "New": what its tiles mean
  int Index = 0;                 // 3: the area that they belong to
  int Width = 0, Height = 0;
  PropertyCollection Properties;
  std::vector<PlacedTile> Tiles;  // row by row

  PlacedTile At(int x, int y) const {
    const bool isInside = x >= 0 && y >= 0 && x < Width && y < Height;
    return isInside ? Tiles[static_cast<std::size_t>(y * Width + x)] : PlacedTile{};
  }
};

enum class RenderOrder { Right_Down, Right_Up, Left_Down, Left_Up };

// Layers point into the tilesets, so a map can be moved but not copied.
struct Map {
  std::string Name;  // of the level file
  int Width = 0, Height = 0;
  int TileWidth = 0, TileHeight = 0;
  ::RenderOrder MapRenderOrder = ::RenderOrder::Right_Down;
  PropertyCollection Properties;
  std::vector<TileSet> TileSets;
  std::vector<Layer> Layers;  // in the file's order, in which they build the cells

  Map() = default;
  Map(const Map&) = delete;
  Map& operator=(const Map&) = delete;
  Map(Map&&) = default;
  Map& operator=(Map&&) = default;

  std::optional<int> SecondsToPlay() const;  // "1:02:30" is 150: hours don't count
};
