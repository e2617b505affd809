#include "board/view/tile_pictures.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <optional>

#include "board/level/tile_look.h"
#include "board/view/block_opening.h"
#include "board/view/match_anim_fabrik.h"
#include "data/game_data.h"
#include "engine/basics/lists.h"
#include "engine/drawing/drawable.h"
#include "engine/time/tween.h"

namespace {

struct LayerPart {
  std::string_view layer;
  CellPart part;
};
constexpr std::array<LayerPart, 10> kLayerParts = {{
    {"Edges", CellPart::Edge},
    {"Edges Overlay", CellPart::Embellishment},
    {"Edges Embelishments", CellPart::Embellishment},
    {"Edges Embelishments Overlay", CellPart::Embellishment},
    {"Grid Embellishments", CellPart::Embellishment},
    {"Obstacle", CellPart::Geometry},
    {"Portal", CellPart::Geometry},
    {"Resource veins", CellPart::Geometry},
    {"TreasureChests", CellPart::Chest},
    {"TreasureChestsMap", CellPart::Chest},
}};

bool IsSeenLand(const Cell* cell) {
  return cell && (cell->ShowsPart(CellPart::BaseTile) || cell->ShowsPart(CellPart::Geometry));
}

void Dress(Object& tile, const TileLook& look, std::string_view background) {
  tile.SetRotation(look.Rotation);
  tile.SetScale(look.Scale);
  tile.SetDepth(0);
  auto* sprite = tile.Get<SpriteRenderer>();
  sprite->SetSprite(Resources().GetSprite(InSeason(background, look.Sprite)));
  sprite->SetSortingLayer(look.SortingLayer);
  sprite->SetSortingOrder(look.SortingOrder);
  sprite->SetGlint(0);  // left over from the tile that it showed before
}

void FadeIn(Object& picture, float seconds) {
  if (seconds <= 0) return;
  SetShownColor(picture, {1, 1, 1, 0});
  FadeTo(&picture, 1, seconds);
}

bool IsCrate(std::string_view type) {
  return type == "crate" || type == "ground" || type == "topground";
}

// The part of its cell that a tile of the map shows. Nullopt: decoration that always stays.
std::optional<CellPart> PartOf(const Layer& layer, const Tile& tile) {
  const std::string_view name = layer.NameWithoutIndex;
  if (name == "Main" || name == "New" || name == "HiddenArea" || name == "Blockers") {
    const std::string type = tile.Properties.GetPropertyAsString("cell_type");
    if (name == "Blockers" || IsCrate(type)) return CellPart::Blocker;
    return type == "empty" ? CellPart::BaseTile : CellPart::Tile;
  }
  for (const LayerPart& known : kLayerParts) {
    if (known.layer == name) return known.part;
  }
  return {};
}

// How an obstacle, a chest or a vein looks when it is open or used up. "": it looks the same.
std::string OpenedSprite(const Map& map, const Tile& tile) {
  constexpr int kToUsedUp = 6;  // tiles from a full vein to a used-up one
  const TileSet& set = map.TileSets[static_cast<std::size_t>(tile.TileSet)];
  if (set.Image == "veins_sheet") return SpriteOf(set, tile.CurrentID + kToUsedUp);
  const bool isClosed =
      set.Image.starts_with("obstacles_sheet_") || set.Image.starts_with("chests_sheet_");
  if (!isClosed) return {};
  const std::string number = set.Image.substr(set.Image.find_last_of('_'));
  return fmt::format("art/places/unlocked_sheet{}_{}", number, tile.CurrentID);
}

}  // namespace

TilePictures::TilePictures(const Map& map, CellGrid& cells, PicturePool& pool,
                           std::string background)
    : _map(map),
      _cells(cells),
      _pool(pool),
      _background(std::move(background)),
      _blockParts(Resources().Data<BlockParts>(BlockParts::kPath)) {}

void TilePictures::Show(const Cell& cell, float fadeIn) {
  ReleasePictures(cell);
  if (cell.ShowsPart(CellPart::BaseTile)) {
    Add(cell, CellPart::BaseTile, MatchAnimFabrik::BaseTileName(cell.BoardPos));
  }
  for (const Layer& layer : _map.Layers) ShowLayer(cell, layer);
  ShowRock(cell);
  ShowItem(cell);
  ShowCover(cell);
  for (const TilePicture& picture : _pictures[cell.GetUniqueId()]) FadeIn(*picture.object, fadeIn);
  _rims.try_emplace(cell.GetUniqueId());
  for (const int side : {-1, 0, 1}) {
    for (const int down : {-1, 0, 1}) {
      if (const Cell* near = _cells.Get(cell.BoardPos + BoardPos{side, down}))
        ShowRim(*near, fadeIn);
    }
  }
}

void TilePictures::Hide(const Cell& cell) {
  ReleasePictures(cell);
  const auto rim = _rims.extract(cell.GetUniqueId());
  if (rim && rim.mapped().object) _pool.Release(rim.mapped().object.Get());
}

void TilePictures::ReleasePictures(const Cell& cell) {
  const auto found = _pictures.find(cell.GetUniqueId());
  if (found == _pictures.end()) return;
  for (const TilePicture& picture : found->second) _pool.Release(picture.object.Get());
  _pictures.erase(found);
}

void TilePictures::FadeWhatIsGone(const Cell& cell) {
  constexpr float kTileTime = 0.2f, kBlockerTime = 0.5f;
  std::erase_if(_pictures[cell.GetUniqueId()], [&](const TilePicture& picture) {
    const bool isBlocker = picture.part == CellPart::Blocker;
    const bool isGround = isBlocker || picture.part == CellPart::Tile;
    if (!isGround || !picture.object || cell.ShowsPart(picture.part)) return false;
    Object* going = picture.object.Get();
    // Chips land here while it fades, so it goes below them. Ice and chains stay above a chip.
    if (auto* sprite = going->Get<SpriteRenderer>(); sprite && sprite->SortingLayer() == "Blockers")
      sprite->SetSortingLayer("Tiles");
    FadeTo(going, 0, isBlocker ? kBlockerTime : kTileTime).Then([this, going] {
      _pool.Release(going);
    });
    return true;
  });
}

void TilePictures::ShowLayer(const Cell& cell, const Layer& layer) {
  const PlacedTile placed = layer.At(cell.BoardPos.x, cell.BoardPos.y);
  if (!placed) return;
  const std::optional<CellPart> part = PartOf(layer, *placed.Tile);
  if (part && !cell.ShowsPart(*part)) return;
  if (part == CellPart::BaseTile) return;                  // see Show
  if (part == CellPart::Blocker && cell.IsHeld()) return;  // see ShowCover
  if (part == CellPart::Edge) return;                      // see ShowRim
  TileLook look = LookOf(_map, layer, cell.BoardPos);
  if (look.Sprite.empty()) return;
  const std::string closed = look.Sprite, opened = OpenedSprite(_map, *placed.Tile);
  if (cell.IsOpened && !opened.empty()) look.Sprite = opened;
  Object* tile = Add(cell, part.value_or(CellPart::Embellishment), "MapTile");
  if (!tile) return;
  Dress(*tile, look, _background);
  if (!part || opened.empty()) return;
  ShowBlockParts(cell, *part, look, closed, false);
  ShowBlockParts(cell, *part, look, opened, true);
}

// Shows the closed picture's parts whose moment is still to come, and the opened picture's parts
// whose moment has passed.
void TilePictures::ShowBlockParts(const Cell& cell, CellPart part, const TileLook& ground,
                                  const std::string& sprite, bool isOpened) {
  constexpr int kAboveGround = 1'000'000, kAboveClosed = 1'400'000, kOrderPerUnit = 100;
  const auto* things = _blockParts ? _blockParts->Parts.Find(sprite) : nullptr;
  if (!things) return;
  const float share = cell.IsOpened ? 1 : _openings[cell.GetUniqueId()];
  for (const BlockPart& thing : *things) {
    if ((thing.Moment < share) != isOpened) continue;
    Object* picture = Add(cell, part, "MapTile");
    if (!picture) return;
    TileLook look = ground;
    look.Sprite = thing.Sprite;
    TilePicture& shown = _pictures[cell.GetUniqueId()].back();
    shown.home = shown.home + thing.At * ground.Scale * (MatchConsts::CELL_SIZE / 100.0f);
    shown.blockPart = &thing;
    // Nearer parts cover those behind them, and new parts cover those that leave.
    look.SortingOrder =
        (isOpened ? kAboveClosed : kAboveGround) - static_cast<int>(shown.home.y * kOrderPerUnit);
    Dress(*picture, look, _background);
    picture->SetPosition(shown.home);
    picture->SetDepth(-shown.home.x);  // in a row, each covers its left neighbour
    if (thing.TurnTime > 0) RotateTo(picture, -360, thing.TurnTime).Repeat(-1);
  }
}

// Ice and chains lose one layer after the other.
void TilePictures::ShowCover(const Cell& cell) {
  if (!cell.ShowsPart(CellPart::Blocker)) return;
  if (cell.IsIce()) Add(cell, CellPart::Blocker, fmt::format("IceTile_{}", cell.Ice));
  if (cell.IsChain()) Add(cell, CellPart::Blocker, fmt::format("ChainTile_{}", cell.Chain));
}

// A rune lies under nine pieces of rock, which clamps hold together.
void TilePictures::ShowRock(const Cell& cell) {
  if (cell.TileType != TileType::TT_ItemRock || cell.RockPiece < 0 || !cell.Visible) return;
  Add(cell, CellPart::Tile, fmt::format("RuneDirt_{}", cell.RockPiece));
  if (cell.IsRockTiedLeft) Add(cell, CellPart::Tile, "RuneBorder_1");
  if (cell.IsRockTiedUp) Add(cell, CellPart::Tile, "RuneBorder_3");
  if (std::ranges::count(HintedRocks, &cell) > 0) {
    Add(cell, CellPart::ItemInRock, "LastLevelTileEffectMV");
  }
}

void TilePictures::ShowItem(const Cell& cell) {
  constexpr float kSize = 0.6f;  // of its picture
  const bool hasGround = cell.ShowsPart(CellPart::Tile) || cell.ShowsPart(CellPart::Blocker);
  if (cell.GlowEffect && cell.Visible && hasGround) {
    Add(cell, CellPart::ItemInRock,
        cell.IsBlocker() ? "CratesWithItems_outline" : "TilesWithItems_outline");
  }
  if (!cell.ShowsPart(CellPart::ItemInRock) || cell.HiddenItem == ItemType::None) return;
  Object* item = Add(cell, CellPart::ItemInRock, "BuriedItem");
  if (!item) return;
  item->SetScale(kSize);
  item->Get<SpriteRenderer>()->SetSprite(MatchAnimFabrik::InstantiateInventoryItemSprite(
      GameData::GetStringFromInventoryItem(cell.HiddenItem)));
}

// The rim runs around the visible land. The map has a rim for each area, which doesn't fit at a
// closed obstacle, nor where two areas meet.
void TilePictures::ShowRim(const Cell& cell, float fadeIn) {
  const auto found = _rims.find(cell.GetUniqueId());
  if (found == _rims.end()) return;
  Rim& rim = found->second;
  const auto isLand = [this](BoardPos at) { return IsSeenLand(_cells.Get(at)); };
  const auto piece = IsSeenLand(&cell) ? std::nullopt : RimPieceAt(cell.BoardPos, isLand);
  if (piece == rim.piece) return;
  if (rim.object) FadeOut(*rim.object, fadeIn);
  rim = {piece, piece ? _pool.Take("MapTile", WorldPosOf(cell.BoardPos)) : nullptr};
  if (!rim.object) return;
  SetShownColor(*rim.object, {});
  Dress(*rim.object, LookOf(_map, *piece, cell.BoardPos), _background);
  FadeIn(*rim.object, fadeIn);
}

// A picture that isn't visible yet is removed at once.
void TilePictures::FadeOut(Object& picture, float seconds) {
  if (seconds <= 0 || ShownColor(picture).a <= 0) return _pool.Release(&picture);
  FadeTo(&picture, 0, seconds).Then([this, gone = Ref(&picture)] { _pool.Release(gone.Get()); });
}

Object* TilePictures::Add(const Cell& cell, CellPart part, std::string_view name) {
  Object* picture = _pool.Take(name, WorldPosOf(cell.BoardPos));
  if (!picture) return nullptr;
  SetShownColor(*picture, {});
  _pictures[cell.GetUniqueId()].push_back({picture, part, picture->Position()});
  return picture;
}

std::vector<float> TilePictures::Open(const CellList& cells, float share) {
  std::vector<BlockChange> changes(cells.size());
  if (!_blockParts || cells.empty()) return std::vector<float>(cells.size());
  for (std::size_t i = 0; i < cells.size(); ++i) {
    const int id = cells[i]->GetUniqueId();
    if (!_rims.contains(id)) continue;
    changes[i].done = std::exchange(_openings[id], share);
    std::erase_if(_pictures[id], [&](const TilePicture& picture) {
      if (IsOfBlock(picture)) changes[i].before.push_back(picture);
      return IsOfBlock(picture);
    });
    Show(*cells[i]);
    std::ranges::copy_if(_pictures[id], std::back_inserter(changes[i].now), IsOfBlock);
  }
  const auto [left, right] =
      std::ranges::minmax(cells, {}, [](const Cell* cell) { return cell->BoardPos.x; });
  const float middle = (WorldPosOf(left->BoardPos).x + WorldPosOf(right->BoardPos).x) / 2;
  return OpenBlock(std::move(changes), middle, *_blockParts, _pool);
}

void TilePictures::Move(const Cell& cell, CellPart part, Vec2 offset) {
  const auto found = _pictures.find(cell.GetUniqueId());
  if (found == _pictures.end()) return;
  for (const TilePicture& picture : found->second) {
    if (picture.part == part && picture.object) {
      picture.object->SetPosition(picture.home + offset);
    }
  }
}

void TilePictures::Shine(const Cell& cell, float delay) {
  constexpr float kGlintTime = 0.45f;
  const auto found = _pictures.find(cell.GetUniqueId());
  if (found == _pictures.end()) return;
  for (const TilePicture& picture : found->second) {
    if (picture.part != CellPart::Tile) continue;
    ChangeValue(picture.object.Get(), 0, 1, kGlintTime, [tile = picture.object](float place) {
      tile->Get<SpriteRenderer>()->SetGlint(place);
    }).Delay(delay);
  }
}
