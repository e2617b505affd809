#include "minigames/puzzles/bridge_builder/bridge_builder_minigame.h"

#include "app/audio/music_manager.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {
namespace {

using Selection = BridgeBuilderRules::Selection;

constexpr int kColumns = BridgeBuilderRules::kColumns, kRows = BridgeBuilderRules::kRows;
constexpr Vec2 kFirstCell{-635, -105}, kPitch{79.2f, 75.6f};
constexpr Vec2 kNetGlow{20, 20};  // in its picture, around the line
constexpr float kPassTime = 0.2f, kSwing = 40;

}  // namespace

void BridgeBuilderMinigame::Fields(FieldVisitor& field) {
  PuzzleBoard::Fields(field);
  field("Items", _items);
  field("Net", _net);
}

Vec2 BridgeBuilderMinigame::PlaceOf(BoardPos cell) {
  return kFirstCell + cell.ToVec2() * kPitch;
}

bool BridgeBuilderMinigame::LoadLevel(int level) {
  _level =
      MiniGamesLevelsContainer::Load<BridgeBuilderLevelData>(EMinigameType::BridgeBuilder, level);
  return _level != nullptr;
}

void BridgeBuilderMinigame::Build() {
  _rules = BridgeBuilderRules(*_level, GameRandom());
  _start.reset();
  _net->SetActive(false);
  Object& back = *Field().Child("tiles_back");
  Object& chips = *Field().Child("tiles_chips");
  Clear(back);
  Clear(chips);
  _planks = _tiles = {kColumns, kRows};
  for (const BoardPos cell : _tiles.Places()) {
    _planks[cell] = MakePiece("BridgeBuilderSlot", back, PlaceOf(cell));
    Image& plank = *_planks[cell]->Get<Image>();
    plank.SetSprite(Picture(fmt::format("planks_{}", cell.y * kColumns + cell.x)));
    plank.SetAlpha(_rules.HasPlank(cell) ? 1 : 0);
    _tiles[cell] = MakePiece("BridgeBuilderTile", chips, PlaceOf(cell));
    ShowTile(cell);
  }
}

void BridgeBuilderMinigame::ShowTile(BoardPos cell) {
  _tiles[cell]->Get<Image>()->SetSprite(_items[static_cast<std::size_t>(_rules.Tiles()[cell])]);
}

// ---- Selecting

std::optional<BoardPos> BridgeBuilderMinigame::GetSlot(Vec2 at) const {
  const BoardPos cell = Rounded((at - kFirstCell) * Vec2{1 / kPitch.x, 1 / kPitch.y});
  return _tiles.Contains(cell) ? std::optional(cell) : std::nullopt;
}

void BridgeBuilderMinigame::Press(Vec2 at) {
  _start = GetSlot(at);
  if (!_start) return Ripple(at);
  _net->SetActive(true);
  Move(at);
}

void BridgeBuilderMinigame::Move(Vec2 at) {
  const std::optional<BoardPos> cell = GetSlot(at);
  if (!_start || !cell) return;
  _end = *cell;
  const BoardPos cells{std::abs(_end.x - _start->x) + 1, std::abs(_end.y - _start->y) + 1};
  _net->Rect()->SetSize(cells.ToVec2() * kPitch + kNetGlow);
  _net->SetPosition((PlaceOf(*_start) + PlaceOf(_end)) / 2);
}

void BridgeBuilderMinigame::Release(Vec2 /*at*/) {
  if (!_start) return;
  _net->SetActive(false);
  const BoardPos start = *std::exchange(_start, std::nullopt);
  const Selection selection = _rules.Select(start, _end, GameRandom());
  if (selection == Selection::TooThin) return;

  const bool isBuilt = selection == Selection::Match;
  MusicManager::PlaySingleSound(isBuilt ? "bridge_builder_match_made" : "CP_wrong");
  for (const BoardPos cell : BridgeBuilderRules::CellsOf(start, _end)) {
    isBuilt ? ChangeSprite(cell) : Wobble(cell, 2);
  }
  if (!_rules.IsRepaired()) return;
  ShowBareBridge();
  OnWinMinigame();
}

void BridgeBuilderMinigame::ChangeSprite(BoardPos cell) {
  FadeTo(_planks[cell].Get(), 1, 0.4f);
  Object* tile = _tiles[cell].Get();
  CancelTweens(tile);
  FadeTo(tile, 0, kPassTime).Then([this, tile, cell] {
    ShowTile(cell);
    tile->SetScale(0);
    tile->SetRotation(kSwing);
    FadeTo(tile, 1, kPassTime);
    ScaleTo(tile, {1, 1}, 0.8f).Curve(Ease::OutCubic);
    Wobble(cell, 5);
  });
}

void BridgeBuilderMinigame::Wobble(BoardPos cell, int passes) {
  Object* tile = _tiles[cell].Get();
  RotateTo(tile, -kSwing, kPassTime).Curve(Ease::InOutSine).PingPong(passes).Then([tile] {
    RotateTo(tile, 0, kPassTime);
  });
}

void BridgeBuilderMinigame::ShowBareBridge() {
  for (const BoardPos cell : _tiles.Places()) {
    CancelTweens(_tiles[cell].Get());
    ScaleTo(_tiles[cell].Get(), {}, 0.25f).Delay(0.04f * static_cast<float>(cell.x));
  }
}

}  // namespace minigames
