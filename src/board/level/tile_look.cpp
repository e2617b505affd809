#include "board/level/tile_look.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <map>

namespace {

constexpr std::uint32_t kFirstBorder = 37;  // the number of the first border tile in every map
constexpr std::array<int, 7> kLineBorders = {10, 12, 13, 14, 15, 16, 18};
constexpr std::array<int, 6> kCornerBorders = {0, 1, 2, 3, 4, 19};

// Looks random, but is always the same for a place.
std::uint32_t ChanceOf(const Map& map, const Layer& layer, BoardPos at) {
  std::uint32_t mixed = static_cast<std::uint32_t>(at.y * map.Width + at.x) * 31 +
                        static_cast<std::uint32_t>(&layer - map.Layers.data()) + 1;
  for (std::uint32_t factor : {0x7feb352du, 0x846ca68bu}) {
    mixed ^= mixed >> 16;
    mixed *= factor;
  }
  return mixed ^ mixed >> 16;
}

template <std::size_t N>
bool PickVariant(const std::array<int, N>& variants, std::uint32_t chance, int& index) {
  if (std::ranges::find(variants, index) == variants.end()) return false;
  index = variants[chance % N];
  return true;
}

int IndexOf(const TileSet& set, const Layer& layer, int index, std::uint32_t chance) {
  if (layer.Name.starts_with("Edges") && set.FirstId == kFirstBorder) {
    PickVariant(kLineBorders, chance, index) || PickVariant(kCornerBorders, chance, index);
  }
  return index;
}

std::string SortingLayerOf(const TileSet& set, const Layer& layer, const Tile& tile) {
  const std::string type = tile.Properties.GetPropertyAsString("cell_type");
  if (layer.NameWithoutIndex == "Blockers") {
    return type == "crate" || type == "ground" || type == "topground" ? "Blockers" : "IceChain";
  }
  if (!type.empty() && type != "empty") return "Tiles";
  if (layer.NameWithoutIndex == "Items") return "Tiles";
  if (layer.NameWithoutIndex == "Edges Embelishments") return "Edges_embelishments";
  if (layer.NameWithoutIndex == "Grid Embellishments") return "Grid_embelishments";
  std::string name = set.Image;  // "obstacles_sheet_2" is on "Obstacles_2"
  for (std::string_view part : {"_sheet", "_broken"}) {
    for (std::size_t at = name.find(part); at != std::string::npos; at = name.find(part)) {
      name.erase(at, part.size());
    }
  }
  if (!name.empty() && name[0] >= 'a' && name[0] <= 'z') name[0] += 'A' - 'a';
  return name;
}

int SortingOrderOf(const Map& map, BoardPos at) {
  switch (map.MapRenderOrder) {
    case RenderOrder::Right_Down:
      return map.Width * at.y + at.x;
    case RenderOrder::Right_Up:
      return map.Width * (map.Height - at.y) + at.x;
    case RenderOrder::Left_Down:
      return map.Width * at.y - at.x + map.Height;
    case RenderOrder::Left_Up:
      return map.Width * (map.Height - at.y) + map.Height - at.x;
  }
  return 0;
}

void Flip(bool h, bool v, bool diagonally, TileLook& look) {
  if (!diagonally) {
    look.Scale = {h ? -1.0f : 1.0f, v ? -1.0f : 1.0f};
  } else {
    look.Rotation = h && !v ? -90.0f : 90.0f;
    if (h == v) look.Scale = h ? Vec2{1, -1} : Vec2{-1, 1};
  }
}

std::string BorderSprite(int index) {
  constexpr int kFirstOfSecondSheet = 20;
  return fmt::format("art/board/tiles/borders_sheet{}_{}",
                     index >= kFirstOfSecondSheet ? "_tx2" : "", index);
}

void Turn(PlacedTile placed, std::uint32_t chance, TileLook& look) {
  const std::string random = placed.Tile->Properties.GetPropertyAsString("randomizeRotation");
  if (random == "all" || random == "horizontally") placed.flippedHorizontally = chance & 1;
  if (random == "all") {
    placed.flippedVertically = chance & 2;
    placed.flippedAntiDiagonally = chance & 4;
  }
  Flip(placed.flippedHorizontally, placed.flippedVertically, placed.flippedAntiDiagonally, look);
}

}  // namespace

std::string InSeason(std::string_view background, const std::string& sprite) {
  const auto dry = [](int index) { return fmt::format("art/board/tiles/autumn_sheet_{}", index); };
  const auto snow = [](int index) { return fmt::format("art/board/tiles/winter_sheet_{}", index); };
  using Instead = std::map<std::string, std::string>;
  static const Instead kInAutumn = {
      {BorderSprite(4), dry(0)},   // leaves on a corner
      {BorderSprite(24), dry(1)},  // a bush
      {BorderSprite(25), dry(2)},  // flowers
      {BorderSprite(28), dry(3)},  // a stump
      {BorderSprite(29), dry(4)},  // grass
      {BorderSprite(34), dry(4)},  // a fern
  };
  static const Instead kInWinter = {
      {BorderSprite(4), BorderSprite(0)},  // leaves on a corner
      {BorderSprite(16), snow(0)},         // a sprout
      {BorderSprite(18), snow(0)},         // moss
      {BorderSprite(24), snow(1)},         // a bush
      {BorderSprite(25), snow(2)},         // flowers
      {BorderSprite(26), snow(3)},         // mushrooms
      {BorderSprite(28), snow(4)},         // a stump
      {BorderSprite(29), snow(3)},         // grass
      {BorderSprite(34), snow(5)},         // a fern
      {BorderSprite(35), snow(5)},         // a toadstool
  };
  if (background != "autumn" && background != "winter") return sprite;
  const Instead& instead = background == "autumn" ? kInAutumn : kInWinter;
  const auto found = instead.find(sprite);
  return found == instead.end() ? sprite : found->second;
}

bool IsKnownSheet(std::string_view image) {
  constexpr std::string_view kSheets[] = {"cells_sheet",     "borders_sheet", "obstacles_sheet_",
                                          "unlocked_sheet_", "chests_sheet_", "veins_sheet",
                                          "way_points"};
  return std::ranges::any_of(kSheets, [image](auto sheet) { return image.starts_with(sheet); });
}

std::string SpriteOf(const TileSet& set, int index) {
  if (set.Image == "cells_sheet") {
    return fmt::format("art/board/tiles/cells_sheet_{}", index == 7 || index == 13 ? 24 : index);
  }
  if (set.Image == "borders_sheet") return BorderSprite(index);
  return fmt::format("art/places/{}_{}", set.Image, index);
}

TileLook LookOf(const Map& map, const Layer& layer, BoardPos at) {
  constexpr std::array<std::string_view, 3> kMarks = {"Runes", "Game Pieces", "Node Arrows"};
  TileLook look;
  const PlacedTile placed = layer.At(at.x, at.y);
  if (!placed || std::ranges::find(kMarks, layer.NameWithoutIndex) != kMarks.end()) return look;
  const TileSet& set = map.TileSets[static_cast<std::size_t>(placed.Tile->TileSet)];
  const std::uint32_t chance = ChanceOf(map, layer, at);
  look.Sprite = SpriteOf(set, IndexOf(set, layer, placed.Tile->CurrentID, chance));
  look.SortingLayer = SortingLayerOf(set, layer, *placed.Tile);
  look.SortingOrder = SortingOrderOf(map, at);
  Turn(placed, chance / 256, look);
  return look;
}

TileLook LookOf(const Map& map, const RimPiece& piece, BoardPos at) {
  for (const Layer& layer : map.Layers) {
    const PlacedTile placed = layer.At(at.x, at.y);
    if (!placed || layer.NameWithoutIndex != "Edges") continue;
    const RimPiece own{placed.Tile->CurrentID, placed.flippedHorizontally, placed.flippedVertically,
                       placed.flippedAntiDiagonally};
    if (own == piece) return LookOf(map, layer, at);
  }
  TileLook look{BorderSprite(piece.tile), "Borders", SortingOrderOf(map, at)};
  Flip(piece.horizontally, piece.vertically, piece.diagonally, look);
  return look;
}
