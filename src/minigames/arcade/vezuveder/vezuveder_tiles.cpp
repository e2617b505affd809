/*
 * Shows the tiles of the field with objects from a fixed pool, where an inactive object is a free
 * one. _onField knows the object in each cell, and _merging keeps those that are sliding into
 * another tile. Slide must be called for all slides of a move before Merge, which switches the
 * absorbed tile off and so returns it to the pool.
 */
#include "minigames/arcade/vezuveder/vezuveder_tiles.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/drawing/particles.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace {

constexpr int kSize = VezuvederGame::FIELD_SIZE;
constexpr float TILE_WIDTH = 161.2875f, MERGE_TWEEN_DURATION = 0.1f;

Vec2 PlaceOf(BoardPos cell) {
  // Cells are placed around the centre: column 0 is 1.5 tiles to the left, about -242, and row 0
  // is as far up, as y points upward.
  return Vec2{static_cast<float>(cell.x) - 1.5f, 1.5f - static_cast<float>(cell.y)} * TILE_WIDTH;
}

void ShowLevel(Object& tile, int level) {
  tile.Get<Image>()->SetSprite(Resources().GetSprite(fmt::format("art/arcade/plots/{}", level)));
  tile.Child("Building")->Get<Image>()->SetSprite(VezuvederTiles::BuildingPicture(level));
  tile.GetInChildren<Label>()->SetText(std::to_string(level + 1));
}

}  // namespace

SpriteRef VezuvederTiles::BuildingPicture(int level) {
  if (level >= VezuvederGame::kLevels) return nullptr;
  return Resources().GetSprite(fmt::format("art/arcade/buildings/{}", level));
}

void VezuvederTiles::Create(Object& field) {
  // This makes 32 objects for 16 cells. Add relies on finding a free one and doesn't check.
  for (int i = 0; i < 2 * kSize * kSize; ++i) {
    _pool.emplace_back(Scenes().Make("Prefabs/Minigames/vezuveder/VezuvederTile", &field));
  }
}

void VezuvederTiles::Clear() {
  _onField = _merging = {kSize, kSize};
  for (const Ref<Object>& tile : _pool) tile->SetActive(false);
}

void VezuvederTiles::Add(BoardPos cell, int level) {
  Object* tile =
      std::ranges::find_if(_pool, [](const auto& one) { return !one->IsActive(); })->Get();
  _onField[cell] = tile;
  // A reused object may still have a tween from its last use, which would disturb the new one.
  CancelTweens(tile);
  ShowLevel(*tile, level);
  tile->SetPosition(PlaceOf(cell));
  tile->SetScale(0);
  tile->SetActive(true);
  ScaleTo(tile, {1, 1}, CREATE_TWEEN_DURATION).Curve(Ease::OutBack);
}

void VezuvederTiles::Slide(const VezuvederGame::Slide& slide) {
  // Slides must come in the order Move gave them. If tiles go from 1 to 0 and from 2 to 1, the
  // first has to leave cell 1 before the second is entered there.
  const Ref<Object> tile = std::exchange(_onField[slide.from], nullptr);
  (slide.merges ? _merging : _onField)[slide.to] = tile;
  // The absorbed tile slides in underneath the one that stays.
  if (slide.merges) tile->MoveToBack();
  MoveTo(tile.Get(), PlaceOf(slide.to), MOVE_TWEEN_DURATION).Curve(Ease::OutQuad);
}

void VezuvederTiles::Merge(const VezuvederGame::Slide& slide, int level) {
  std::exchange(_merging[slide.to], nullptr)->SetActive(false);
  // The tile that stays was in this cell already or slid here earlier in the same move.
  Object& tile = *_onField[slide.to];
  ShowLevel(tile, level);
  tile.MoveToFront();
  tile.GetInChildren<ParticleSystem>()->Play();
  tile.SetScale(1.2f);
  ScaleTo(&tile, {1, 1}, 2 * MERGE_TWEEN_DURATION).Curve(Ease::InQuad);
}
