#pragma once

#include "data/board_records.h"
#include "engine/basics/math.h"
#include "engine/machine/input.h"

// What all parts of the board share: its states, messages and fixed values.

enum class GameBoardState {
  GBS_Normal,  // play
  GBS_Failed,
  GBS_Win,
  GBS_PlayStartAnim,
  GBS_BlowingAllBeforeFinish,  // the special chips that are left go off
  GBS_StartLevelAnimation,
  GBS_Unloading,
};

// What is paused. The player can only move chips while it is `BPT_None`.
enum class BoardPauseType {
  BPT_None,
  BPT_Input,
  BPT_Strategys,  // matches and strategies; steps go on
  BPT_Actions,    // steps
};

// Who requested the next refresh of the board.
enum class RefreshType { RT_None, RT_Normal, RT_Humman /* the player's swap */ };

// Messages that the board and its strategies send each other. Each message defines the meaning
// of its id, value and position.
enum class BoardValueType {
  BVT_Null,
  BVT_OnMouseDown,
  BVT_CheckGems,
  BVT_OnCellMouseLeave,
  BVT_OnCellMouseEnter,  // (-1, -1) off the map
  BVT_AllLevelStuffCleared,
  BVT_CascadesFinished,
  BVT_OutOfMoves,
  BVT_ChipGet,   // id: the chip
  BVT_ChipFall,  // some chips have begun to fall
  BVT_TileGet,   // id: the tile now, value: the tile before
  BVT_CheckLevel,
  BVT_CheckCrate,         // id: the chip
  BVT_CameraMoves,        // id: 1 when it glides, value: seconds
  BVT_GlowChipExplosion,  // id: 3 amphora, 4 bomb
  BVT_HiddenItemFound,
  BVT_CollectItem,
  BVT_CellBecomeVisibleOnMap,
  BVT_RevealVeinsOnMap,
  BVT_NewAreaUnlocked,
  BVT_ObstacleEyeButtonPress,
  BVT_FlyUsingPortal,
  BVT_UnlockObstacle,
  BVT_UnlockPortalLockedArea,
  BVT_UnlockTreasureChest,
  BVT_MouseLeaveOnUI,
  BVT_ReceiveResource,
  BVT_CaveLevelFinished,
  BVT_NoMoreMove,
  BVT_AllChipsCleared,
  BVT_PowerUpUsed,
  BVT_UpdateGemsCounter,
  BVT_EndBonus,
  BVT_OnUIClicked,
  BVT_ReturnPowerUp,
  BVT_AllLevelTilesCleared,
  BVT_CollectPortalGem,
  BVT_QuickReloadLevel,
  BVT_MouseLeaveFromUI,
  BVT_UnloadLevel,
  BVT_ShineLevelTiles,
  BVT_SaveLevel,
  BVT_RestoreLevel,
  BVT_UnlockTreasureChestByCheat,
  BVT_DepleteVeinByCheat,
  BVT_MovingToNewBoard,
  BVT_ShowPortalSlots,
  BVT_OnMouseDownOnCell,
  BVT_MoveByArrows,
  BVT_RecreateGlowingPiece,  // id: 4 amphora, 5 bomb
  BVT_CascadeWith5MatchesCreated,
  BVT_EnitreMapOpened,
};

// Marks of a cell's chip or of its tile
enum class CellAttribute {
  CA_Normal,
  CA_DontMove,
  CA_Key,
  CA_SpecialChecked,  // a blast has claimed the chip already
  CA_DontDelete,
  CA_GlowingPiece7 = 7,
  CA_GlowingPieceX,
  CA_OB_OpenOnRepair,
  CA_TC_Start,  // the middle of a treasure chest
  CA_OB_Accessible,
  CA_RV_Accessible,
  CA_NoPopup,
};

enum class BlowLineType { Horizontal, Vertical };

// The part of the map that is in play, in cells. Its bounds are inclusive, and fractions while
// the camera is zoomed out.
struct BoardRect {
  float left = 0, top = 0, right = -1, bottom = -1;

  bool operator==(const BoardRect&) const = default;
  int FirstColumn() const { return static_cast<int>(left); }
  int FirstRow() const { return static_cast<int>(top); }
  bool Contains(BoardPos at) const {
    const Vec2 p = at.ToVec2();
    return p.x >= left && p.x <= right && p.y >= top && p.y <= bottom;
  }
  BoardRect Shrunk(float byLeft, float byTop, float byRight, float byBottom) const {
    return {left + byLeft, top + byTop, right - byRight, bottom - byBottom};
  }
};

struct MatchConsts {
  static constexpr int CELL_SIZE = 76;  // pixels; a hundred make a world unit
  static constexpr int TILE_SIZE = 84;
  static constexpr int MAX_MAP_SIZE = 200;
  static constexpr int HIDDEN_AREA_INDEX = 66;
  static constexpr int ARROW_LEVELS = 10;  // the first levels show the way with an arrow

  static constexpr BoardPos TreasureChestSize{5, 3};  // around its middle
  static constexpr BoardPos ResourceVeinSize{6, 4};   // from its top left cell
  static constexpr int ResourceVeinCapacity = 50;

  // Chips: first the colours, then amphora and bomb, then gems.
  static constexpr int MaxChipsCount = 5;
  static constexpr int MaxSpecialChips = 2;
  static constexpr int MaxGemsChipCount = 1;
  static constexpr int SCT_Amphora = 6;
  static constexpr int SCT_Bomb = 7;
  static constexpr int NoChipEver = -1;
  static constexpr int ChipAvailableValue = 999;  // on a new map: any colour

  static constexpr float NewCellOffset = 1;  // world units above its cell, where a new chip appears
  static constexpr float HintTime = 5;       // seconds at rest until a hint shows
  static constexpr float CheckMatchTime = 3.5f;  // seconds between hints
  static constexpr int SwapDist = kSwipe;        // pixels of a drag that moves a chip

  static constexpr int POINTS_FOR_MATCH = 5;
  static constexpr int POINTS_FOR_ADDITIONAL_MATCH_LENGTH = 5;
  static constexpr int POINTS_FOR_TILE = 5;
  static constexpr int POINTS_FOR_DESTROY_COMPLETELE_ICE = 10;
  static constexpr int POINTS_FOR_CRACK_ICE = 2;
  static constexpr int POINTS_FOR_DESTROY_CHAIN = 5;
  static constexpr int POINTS_FOR_BOMBAMPHORA_PER_PIECE = 5;
  static constexpr int POINTS_FOR_POWERUP_PER_PIECE = 10;
  static constexpr int POINTS_FOR_BLOCKER = 5;
  static constexpr int POINTS_FOR_ITEM_IN_ROCK = 50;
  static constexpr int POINTS_FOR_MOVE_BONUS = 20;

  // Seconds that steps and their animations take.
  static constexpr float FallTime = 0.3f;
  static constexpr float SquashTime = 0.2f;
  static constexpr float SwapTime = 0.3f;
  static constexpr float FlyTogetherTime = 0.8f;
  static constexpr float TornadoTime = 4;
  static constexpr float TornadoTimePerCell = 0.8f;  // delay per cell of distance from its middle
};

// The middle of a cell in the world, where y grows upward.
inline Vec2 WorldPosOf(BoardPos at) {
  constexpr float kStep = MatchConsts::CELL_SIZE / 100.0f;
  return {static_cast<float>(at.x) * kStep, static_cast<float>(-(at.y + 1)) * kStep};
}
// The cell at a point of the world. Points up to a cell's width beyond the left and top edge of
// the map still count as its first column and row.
inline BoardPos BoardPosAt(Vec2 world) {
  constexpr float kSize = MatchConsts::CELL_SIZE;
  return {static_cast<int>((world.x * 100 + kSize / 2) / kSize),
          static_cast<int>((-world.y * 100 - kSize / 2) / kSize)};
}
