#include "hud/overview/map_picture.h"

#include "app/ui_consts.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/drawing/camera.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"

namespace {

constexpr int kLargestTexture = 1600;
constexpr int kPixelsPerFrame = 30'000;  // take about 1 ms
constexpr float kSharpestCell = 30;
constexpr float kLargestCell = 40;  // on the screen, for the smallest levels
constexpr float kCellsPerUnit = 100.0f / MatchConsts::CELL_SIZE;

Rect Around(Vec2 middle, Vec2 size) {
  return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

}  // namespace

void MapPicture::Fields(FieldVisitor& field) {
  UIElement::Fields(field);
  FIELDS(_cellSize, _cellPixels, _rowsPerFrame, _frame);
}

void MapPicture::FitInto(const OverviewGeometry& geometry, Vec2 room) {
  constexpr Vec2 kMargin{6, 6};
  const Vec2 cells = geometry.size.ToVec2() + kMargin;
  SetView(geometry.center, geometry.PixelsPerCell());
  const float fitting = std::min({room.x / cells.x, room.y / cells.y, kLargestCell});
  GetObject().Parent()->SetScale(fitting / _cellSize);
  _cellPixels = static_cast<int>(std::min(fitting * 1.3f, kSharpestCell));  // sharp when zoomed
}

void MapPicture::MakeLand(MatchBoard& board) {
  const BoardPos size{board.Cells().Width(), board.Cells().Height()};
  if (std::exchange(_boardSize, size) == size) return;
  const int pixels = std::min(_cellPixels, kLargestTexture / std::max(size.x, size.y));
  _land.emplace(size.x, size.y, std::max(pixels, 2));
  _land->Refresh(board.Cells(), _revealed, size.y);
  _islands = IslandsOf(board.Cells(), board.StartingPoint());
}

void MapPicture::Step(float) {
  MatchBoard* board = LevelBoard();
  if (!board) return;
  MakeLand(*board);
  _land->Refresh(board->Cells(), _revealed, _rowsPerFrame, kPixelsPerFrame);

  std::vector<MapMark> marks = MarksOf(*board, _revealed);
  for (const Island& island : _islands) {
    const auto cloud = _revealed ? std::nullopt : CloudOver(island, board->Cells());
    if (cloud) marks.insert(marks.begin(), *cloud);
  }
  _marks.clear();
  for (const MapMark& mark : marks) {
    const float side = mark.size * _cellSize;
    _marks.emplace_back(Resources().GetSprite(mark.sprite), Around(Local(mark.at), {side, side}));
  }
}

Vec2 MapPicture::Local(Vec2 cells) const {
  return (cells - _center.ToVec2()) * Vec2{_cellSize, -_cellSize};
}

Vec2 MapPicture::PlaceOf(BoardPos cell) const {
  return Local(cell.ToVec2() + Vec2{0.5f, 0.5f});
}

// No wider than the designed screen: land beyond that is not in play.
Rect MapPicture::CameraFrame() const {
  constexpr float kWidest = UIConsts::DESIGN_RESOLUTION.x / UIConsts::DESIGN_RESOLUTION.y;
  const Camera* camera = Camera::Main();
  const Rect view = camera ? camera->View() : Rect{};
  const float scale = kCellsPerUnit * _cellSize;
  const Vec2 middle = PlaceOf({}) + (view.Center() - WorldPosOf({})) * scale;
  return Around(middle, Vec2{std::min(view.w, view.h * kWidest), view.h} * scale);
}

void MapPicture::Draw(Painter& painter, float alpha) {
  if (!_land || !_land->Get()) return;
  const Matrix& toWorld = GetObject().ToWorld();
  const Color color = ShownTint().WithAlpha(ShownTint().a * alpha);
  const Vec2 size = _boardSize.ToVec2();
  DrawTexture(painter, _land->Get(), Around(Local(size / 2), size * _cellSize), toWorld, color);
  // Keeps the frame thin when a small level is enlarged.
  const float thinner = std::max(GetObject().Parent()->Scale().x / 1.5f, 1.0f);
  if (_frame) DrawSpriteIn(painter, *_frame, CameraFrame(), toWorld, color, thinner);
  for (const auto& [sprite, place] : _marks) {
    if (sprite) DrawSpriteIn(painter, *sprite, place, toWorld, color);
  }
}
