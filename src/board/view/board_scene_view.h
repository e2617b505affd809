#pragma once

#include <string>

#include "board/board_view.h"
#include "board/view/board_effects.h"
#include "board/view/chip_pictures.h"
#include "board/view/feature_pictures.h"
#include "board/view/tile_pictures.h"
#include "engine/drawing/camera.h"

class MatchBoard;

// Shows a board in the scene. Only the cells near the camera have pictures; the others get
// theirs when they come into view.
class BoardSceneView : public BoardView {
 public:
  // `root` holds all pictures. Set the board before it is initialised.
  BoardSceneView(Object& root, Camera& camera);
  ~BoardSceneView() override;
  void SetBoard(MatchBoard& board);
  void ShowAllTiles();  // once every strategy has put its things on the new board
  void Step(float seconds);

  void ChipChanged(const Cell& cell) override;
  void ChipFalls(const Cell& from, const Cell& to) override;
  void ChipLands(const Cell& cell) override { _chips.Land(cell); }
  void ChipDropsIn(const Cell& cell, float height, bool fadesIn) override;
  void ChipsSwap(const Cell& cell1, const Cell& cell2, bool andBack) override;
  void ChipsExchanged(const Cell& cell1, const Cell& cell2) override;
  void ChipTaken(const Cell& cell) override;
  void ChipsFlyTogether(const CellList& chips, const Cell& to) override;
  void SpecialChipMade(const Cell& cell) override;
  void ChipHovered(const Cell& cell, bool isOver) override { _chips.Hover(cell, isOver); }
  void ChipSelected(const Cell& cell, bool isSelected) override;
  void HighlightChanged(const Cell& cell) override { _chips.Tremble(cell); }
  void ChipFades(const Cell& cell, float alpha, float seconds) override;
  void SwapHinted(const Cell& cell1, const Cell& cell2, float seconds) override;

  void TileBroken(const Cell& cell, TileType was) override;
  void TileChanged(const Cell& cell) override { ShowTiles(cell); }
  void IceChanged(const Cell& cell) override;
  void ChainChanged(const Cell& cell) override;
  void ItemInRockChanged(const Cell& cell) override { ShowTiles(cell); }
  void OutlineChanged(const Cell& cell) override { ShowTiles(cell); }
  void VisibilityChanged(const Cell& cell, bool animated) override;
  void CellRestored(const Cell& cell) override;

  void HintAtRocks(const CellList& rocks) override;

  void Opened(const CellList& cells, bool animated) override;
  void ShowTheWay(const Cell* to) override;
  void ObstacleShown(const ObstacleUnlockingData& obstacle) override;
  void PadlockBlinks(const ObstacleUnlockingData& obstacle) override;
  void ObstacleGivesWay(const ObstacleUnlockingData& obstacle, float seconds) override;
  void PortalGemsShown(const ObstacleUnlockingData& portal, int gems, int slots) override {
    _features.ShowPortalGems(portal, gems, slots);
  }
  void ChestOpens(const TreasureChest& chest) override;
  void RuneFreed(const Cell& cell) override;
  void ItemFound(const Cell& cell, ItemType item, float seconds) override;
  void VeinMined(const ResourceVein& vein, const Cell& from, float seconds) override;
  void VeinShakes(const ResourceVein& vein, float strength, float seconds) override;

  void ShowFader(std::string_view tutorial, const CellList& lit) override;
  void HideFader(std::string_view tutorial) override;
  void ShowHandOverBomb() override;
  void PointAtPortal(const Cell* portal) override;
  void ShowTutorial(std::string_view id) override;

  void ShowTargets(const CellList& cells) override;
  void LightningStrikes(const Cell& first, const Cell& struck) override;
  void TornadoSpins(const Cell& center, const CellList& caught) override;

  void LineBlast(const Cell& from, BlowLineType type) override;
  void LineBlastHit(const Cell& cell, int distance) override;
  void ShowEffect(std::string_view name, const Cell& at, float seconds) override;
  void PlaySound(std::string_view name) override;
  void Shake(float strength, float seconds) override;
  void ScreenWave(const Cell& from, float strength) override;
  void TileShines(const Cell& cell, float delay) override { _tiles->Shine(cell, delay); }

 private:
  struct Window {  // in cells; the bounds are inclusive
    int left = 0, top = 0, right = -1, bottom = -1;
    bool operator==(const Window&) const = default;
    bool Contains(BoardPos at) const {
      return at.x >= left && at.x <= right && at.y >= top && at.y <= bottom;
    }
  };
  template <class F>
  void ForCellsOf(const Window& window, const Window& butNotOf, F&& call);
  void FollowCamera();
  bool IsShown(const Cell& cell) const { return _window.Contains(cell.BoardPos); }
  void EndHint();
  void Strike(const ObstacleUnlockingData& obstacle, Object& tool, float firstBlow, float between);
  void ShakeBlock(const CellList& block, float strength, float seconds);
  void ShowTiles(const Cell& cell, float fadeIn = 0);
  void ShoveChips(const Cell& from, float strength);

  Ref<Object> _root;
  Ref<Camera> _camera;
  MatchBoard* _board = nullptr;
  PicturePool _pool;
  ChipPictures _chips;
  std::unique_ptr<TilePictures> _tiles;
  BoardEffects _effects;
  std::vector<Ref<Object>> _targetMarks;
  std::vector<std::pair<const Cell*, Ref<Object>>> _hint;  // cells to swap, and their outlines
  FeaturePictures _features;
  Window _window;          // of the cells that have pictures
  Ref<Object> _selection;  // the mark around the selected chip
};
