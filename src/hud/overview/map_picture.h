#pragma once

#include <optional>
#include <vector>

#include "engine/ui/canvas.h"
#include "hud/overview/map_texture.h"

// The level from above, as far as it is explored: its land, the marks on it, and a frame around
// the part on the screen. It follows the board while it is visible.
class MapPicture : public UIElement {
 public:
  void Fields(FieldVisitor& field) override;
  void Step(float) override;
  void Draw(Painter& painter, float alpha) override;

  // `center` is the cell with its upper left corner at the object's place, `cellSize` its width.
  void SetView(BoardPos center, float cellSize) { _center = center, _cellSize = cellSize; }
  // Sets the view of the overview, and scales the parent so that the level fills the room.
  void FitInto(const OverviewGeometry& geometry, Vec2 room);
  void MakeLand(MatchBoard& board);  // paints all of it, unless it has this size already
  void SetRevealed(bool revealed) { _revealed = revealed; }

  Vec2 PlaceOf(BoardPos cell) const;  // of its middle, in the object's own space
  Rect CameraFrame() const;

 private:
  Vec2 Local(Vec2 cells) const;

  BoardPos _center;
  float _cellSize = 6;
  int _cellPixels = 6, _rowsPerFrame = 4;
  bool _revealed = false;
  SpriteRef _frame;

  BoardPos _boardSize;
  std::optional<MapTexture> _land;
  std::vector<Island> _islands;
  std::vector<std::pair<SpriteRef, Rect>> _marks;
};
