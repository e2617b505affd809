#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "board/cell.h"
#include "board/level/map.h"
#include "board/level/rim.h"
#include "board/level/tile_look.h"
#include "board/view/block_opening.h"

// The floor of the cells, the ground on it and everything that covers a cell. These pictures
// follow from the cell's state and the map, so a changed cell is simply shown again.
class TilePictures {
 public:
  TilePictures(const Map& map, CellGrid& cells, PicturePool& pool, std::string background);

  void Show(const Cell& cell, float fadeIn = 0);  // seconds
  void Hide(const Cell& cell);
  void FadeWhatIsGone(const Cell& cell);  // a tile or a crate that was taken
  // An obstacle, chest or vein has changed its look, or a tool has opened this fraction of it.
  // Returns the seconds until each cell has its new ground.
  std::vector<float> Open(const CellList& cells, float share = 1);
  void Move(const Cell& cell, CellPart part, Vec2 offset);
  void Shine(const Cell& cell, float delay);  // a glint runs over its tile

  CellList HintedRocks;  // are shown with a pulsing outline

 private:
  struct Rim {
    std::optional<RimPiece> piece;
    Ref<Object> object;
  };

  static bool IsOfBlock(const TilePicture& picture) {
    return picture.object &&
           (picture.part == CellPart::Geometry || picture.part == CellPart::Chest);
  }
  void ReleasePictures(const Cell& cell);
  void ShowBlockParts(const Cell& cell, CellPart part, const TileLook& ground,
                      const std::string& sprite, bool isOpened);
  void ShowLayer(const Cell& cell, const Layer& layer);
  void ShowCover(const Cell& cell);
  void ShowRock(const Cell& cell);
  void ShowItem(const Cell& cell);
  void ShowRim(const Cell& cell, float fadeIn);
  void FadeOut(Object& picture, float seconds);
  Object* Add(const Cell& cell, CellPart part, std::string_view name);

  const Map& _map;
  CellGrid& _cells;
  PicturePool& _pool;
  std::string _background;  // the season follows from it
  std::shared_ptr<const BlockParts> _blockParts;
  std::unordered_map<int, std::vector<TilePicture>> _pictures;  // by their cell's id
  std::unordered_map<int, float> _openings;  // how much of them is done, by their cell's id
  std::unordered_map<int, Rim> _rims;        // one for every cell that is shown
};
