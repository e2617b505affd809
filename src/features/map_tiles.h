#pragma once

#include <string_view>

#include "board/level/map.h"
#include "data/board_records.h"

// Visits the marked places of a level's map: every tile that has a property, on every layer of a
// kind ("Obstacle" is the kind of "Obstacle-3"). Layers come in their order, places column by
// column. `visit` takes the layer, the place and the property's value.
template <class F>
void ForEachMapTile(const Layer& layer, std::string_view property, F&& visit) {
  for (int x = 0; x < layer.Width; ++x) {
    for (int y = 0; y < layer.Height; ++y) {
      const Tile* tile = layer.At(x, y).Tile;
      if (!tile || !tile->Properties.HasProperty(property)) continue;
      visit(layer, BoardPos{x, y}, tile->Properties.GetPropertyAsString(property));
    }
  }
}

template <class F>
void ForEachMapTile(const Map& map, std::string_view layerKind, std::string_view property,
                    F&& visit) {
  for (const Layer& layer : map.Layers) {
    if (layer.NameWithoutIndex == layerKind) ForEachMapTile(layer, property, visit);
  }
}
