#pragma once

#include <string_view>

#include "board/level/map.h"
#include "data/board_records.h"

// Calls `visit` for every tile of a level's map that has a property, on all layers of a kind
// ("Obstacle" is the kind of "Obstacle-3"), with the layer, the position and the property's
// value. Layers come in order, positions column by column.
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
