#include "board/view/board_fader.h"

#include <algorithm>

#include "app/consts.h"
#include "engine/drawing/camera.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

namespace {

constexpr float kFadeTime = 0.4f, kDarkness = 0.65f;
constexpr Color kNight{0.05f, 0.03f, 0.1f, 0};

}  // namespace

void BoardFader::Show(const CellList& lit) {
  _lit.clear();
  for (const Cell* cell : lit) {
    const bool isLand = cell->ShowsPart(CellPart::BaseTile) || cell->ShowsPart(CellPart::Geometry);
    if (isLand) _lit.push_back(cell->BoardPos);
  }
  SetSortingLayer(Consts::SORTING_LAYER_UNDERUIEFFECTS);
  SetTint(kNight);
  ChangeValue(&GetObject(), 0, kDarkness, kFadeTime, [this](float alpha) { SetAlpha(alpha); });
}

void BoardFader::Hide() {
  ChangeValue(&GetObject(), Tint().a, 0, kFadeTime, [this](float alpha) {
    SetAlpha(alpha);
  }).Then([this] { Scenes().Destroy(&GetObject()); });
}

// One dark square for each cell in view that isn't lit.
void BoardFader::Draw(Painter& painter) {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  constexpr float kHalf = MatchConsts::CELL_SIZE / 200.0f;
  const Rect view = camera->View();
  const BoardPos first = BoardPosAt({view.x, view.Top()}) - BoardPos{1, 1};
  const BoardPos last = BoardPosAt({view.Right(), view.y}) + BoardPos{1, 1};
  std::vector<Vertex> vertices;
  std::vector<int> indices;
  for (BoardPos at = first; at.y <= last.y; ++at.y) {
    for (at.x = first.x; at.x <= last.x; ++at.x) {
      if (std::ranges::find(_lit, at) != _lit.end()) continue;
      const Vec2 middle = WorldPosOf(at);
      for (const int corner : kQuad) indices.push_back(static_cast<int>(vertices.size()) + corner);
      for (const Vec2 side : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{-1, 1}, Vec2{1, 1}}) {
        vertices.push_back({middle + side * kHalf, Tint(), {}});
      }
    }
  }
  painter.Triangles(nullptr, vertices, indices);
}
