#pragma once

#include <string_view>

#include "board/match_board_data.h"

// The "Type" of `OnShowLevelTilesClearedNotify`
enum class NotifyType { LevelTilesCleared, BoardCleared };

// Receives what the player should see and hear. The rules never query it or wait for it: each
// call comes when a change begins, and MatchConsts says how long it takes. This base class shows
// nothing, for a board without a scene.
class BoardView {
 public:
  virtual ~BoardView() = default;

  // --- Chips
  virtual void ChipChanged(const Cell&) {}  // the cell has another chip, or none; no movement
  virtual void ChipFalls(const Cell& /*from*/, const Cell& /*to*/) {}  // it belongs to `to` now
  virtual void ChipLands(const Cell&) {}
  virtual void ChipDropsIn(const Cell&, float /*height*/, bool /*fadesIn*/) {}  // a new chip
  // `andBack`: they return, as they make no match.
  virtual void ChipsSwap(const Cell&, const Cell&, bool /*andBack*/) {}
  virtual void ChipsExchanged(const Cell&, const Cell&) {}  // each belongs to the other cell now
  virtual void ChipTaken(const Cell&) {}                    // it fades; `ChipChanged` follows
  virtual void ChipsFlyTogether(const CellList& /*chips*/, const Cell& /*to*/) {}
  virtual void SpecialChipMade(const Cell&) {}
  virtual void ChipHovered(const Cell&, bool /*isOver*/) {}
  virtual void ChipSelected(const Cell&, bool /*isSelected*/) {}
  virtual void HighlightChanged(const Cell&) {}  // its chip trembles while a power-up aims at it
  virtual void ChipFades(const Cell&, float /*alpha*/, float /*seconds*/) {}
  // These would match. The hint ends with the player's next move at the latest.
  virtual void SwapHinted(const Cell&, const Cell&, float /*seconds*/) {}

  // --- The ground and what lies on it
  virtual void TileBroken(const Cell&, TileType /*was*/) {}
  virtual void TileChanged(const Cell&) {}      // the ground under a crate, or a new tile
  virtual void HintAtRocks(const CellList&) {}  // around a rune; replaces the previous ones
  virtual void IceChanged(const Cell&) {}       // a layer broke
  virtual void ChainChanged(const Cell&) {}
  virtual void ItemInRockChanged(const Cell&) {}  // see Cell::HiddenItem
  virtual void OutlineChanged(const Cell&) {}     // see Cell::GlowEffect
  virtual void VisibilityChanged(const Cell&, bool /*animated*/) {}
  virtual void CellRestored(const Cell&) {}  // from a save: anything may have changed

  // --- The level's features
  virtual void Opened(const CellList&, bool /*animated*/) {}   // see Cell::IsOpened
  virtual void ShowTheWay(const Cell* /*to*/) {}               // null: there is nothing to point to
  virtual void ObstacleShown(const ObstacleUnlockingData&) {}  // with a padlock
  virtual void PadlockBlinks(const ObstacleUnlockingData&) {}
  virtual void ObstacleGivesWay(const ObstacleUnlockingData&, float /*seconds*/) {}
  virtual void PortalGemsShown(const ObstacleUnlockingData&, int /*gems*/, int /*slots*/) {}
  virtual void ChestOpens(const TreasureChest&) {}
  virtual void RuneFreed(const Cell&) {}
  virtual void ItemFound(const Cell&, ItemType, float /*seconds*/) {}  // until it is handed over
  virtual void VeinMined(const ResourceVein&, const Cell& /*from*/, float /*seconds*/) {}
  virtual void VeinShakes(const ResourceVein&, float /*strength*/, float /*seconds*/) {}

  // --- Power-ups
  virtual void ShowTargets(const CellList&) {}  // cells that the power-up in hand would hit
  virtual void LightningStrikes(const Cell& /*first*/, const Cell& /*struck*/) {}
  virtual void TornadoSpins(const Cell& /*center*/, const CellList& /*caught*/) {}

  // --- Tutorials: only these cells stay lit until the player has done what is asked.
  virtual void ShowFader(std::string_view /*tutorial*/, const CellList& /*lit*/) {}
  virtual void HideFader(std::string_view /*tutorial*/) {}
  virtual void ShowHandOverBomb() {}
  virtual void PointAtPortal(const Cell*) {}             // null: no longer
  virtual void ShowTutorial(std::string_view /*id*/) {}  // in a window of its own

  // --- Everything else
  virtual void LineBlast(const Cell& /*from*/, BlowLineType) {}
  virtual void LineBlastHit(const Cell&, int /*distance*/) {}  // negative to the left and above
  virtual void ShowEffect(std::string_view /*name*/, const Cell& /*at*/, float /*seconds*/) {}
  virtual void PlaySound(std::string_view /*name*/) {}
  virtual void Shake(float /*strength*/, float /*seconds*/) {}          // world units
  virtual void ScreenWave(const Cell& /*from*/, float /*strength*/) {}  // bends the picture
  virtual void TileShines(const Cell&, float /*delay*/) {}  // a glint, after `delay` seconds
};
