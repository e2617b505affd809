#include "features/obstacles_strategy.h"

#include <algorithm>
#include <array>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "features/blocks.h"
#include "features/obstacle_setup.h"

namespace {

constexpr float kBlinkPause = 5;

// How long an obstacle takes to give way, and when its sound starts.
struct GivingWay {
  std::string_view type;
  float soundDelay, seconds;
};
constexpr float kPuzzleSoundDelay = 0.3f, kPuzzleTime = 0.05f;
constexpr std::array<GivingWay, 9> kGivingWay = {{{"woodbridge", 0.2f, 2},
                                                  {"stonebridge", 0.2f, 2},
                                                  {"gate", 0.2f, 1.55f},
                                                  {"rockpile", 0.8f, 3},
                                                  {"forest", 0.6f, 2.8f},
                                                  {"lians", 0.6f, 2.7f},
                                                  {"river", 0.6f, 0.05f},
                                                  {"cave", 0.2f, 0.05f},
                                                  {"", 0, 0.5f}}};

// The last entry is for all other types.
GivingWay GivingWayOf(const ObstacleUnlockingData& obstacle) {
  const auto found = std::ranges::find(kGivingWay, obstacle.Type, &GivingWay::type);
  GivingWay way = found == kGivingWay.end() ? kGivingWay.back() : *found;
  if (obstacle.Required == "minigame") {
    way.soundDelay = kPuzzleSoundDelay;
    way.seconds = kPuzzleTime;
  }
  return way;
}

struct UnlockReport {
  int level;
  std::string_view type, event;
};
constexpr std::array<UnlockReport, 9> kReports = {
    {{5, "woodbridge", "zz_005_020_unlock_bridge"},
     {5, "forest", "zz_005_045_unlock_forest"},
     {6, "watermill", "zz_006_020_unlock_mill"},
     {6, "river", "zz_006_030_unlock_river"},
     {8, "rockpile", "zz_008_040_unlock_stones"},
     {8, "lians", "zz_008_050_unlock_obstacle_vines"},
     {9, "fortwall", "zz_009_020_unlock_wall"},
     {10, "gate", "zz_010_020_unlock_gate"},
     {10, "stonebridge", "zz_010_030_unlock_stonebridge"}}};

void SendAnalytics(UserData& player, const ObstacleUnlockingData& obstacle) {
  for (const UnlockReport& report : kReports) {
    if (report.level != player.CurrentLevelNumber || report.type != obstacle.Type) continue;
    player.AddAnalyticsEvent(std::string(report.event));
  }
}

bool BecomesPlayable(const Cell& cell) {
  return cell.TileAttributes.Has(CellAttribute::CA_OB_OpenOnRepair) && !cell.IsBorder() &&
         cell.TileType > TileType::TT_Normal_1;
}

bool CanBeUnlocked(const UserData& player, const ObstacleUnlockingData& obstacle) {
  return obstacle.Type != "portal" &&
         Contains(player.ObstacleItems, GameData::GetInventoryItemFromString(obstacle.Item));
}

bool HasEnoughResources(const UserData& player, const ObstacleUnlockingData& obstacle) {
  if (obstacle.Type == "portal") return false;
  if (obstacle.Required == "minigame") return true;
  return AsksForResources(obstacle) &&
         player.Resources.Get(obstacle.Price.resource) >= static_cast<float>(obstacle.Price.amount);
}

}  // namespace

void ObstaclesStrategy::OnInit(MatchBoard& board) {
  _board = &board;
  _popups.SetBoard(board);
  ListenToWindows();
  SetUpObstacles(board);
  const UserData& player = board.Player();
  if (!player.IsCurrentLevelSaved()) return CheckUnlockedAreaForObstacles(0);
  // Comes before any obstacle is shown, so that open ones get no padlock.
  for (const int id : player.SavedActiveLevelData.BoardData.OpenedObstacles) {
    if (ObstacleUnlockingData* obstacle = Find(id)) obstacle->Unlocked = true;
  }
  CheckUnlockedAreaForObstacles(0);
  RestoreOpened();
}

void ObstaclesStrategy::ListenToWindows() {
  const auto id = [](const EventData& data) { return data.Get<int>("obstacleId", -1); };
  _events.On(EventManager::OnObstacleItemUsedEvent, [this, id](const EventData& data) {
    _popups.Block(true);
    _itemToRemoveAfterUnlock =
        GameData::GetInventoryItemFromString(data.Get<std::string>("itemName"));
    MoveBoardToObstacle(id(data));
  });
  _events.On(EventManager::OnPlayObstacleUnlockAnimEvent, [this, id](const EventData& data) {
    CreateUnlockingSequence(id(data), data.Has("noAnim"), data.Get("covered", 0.0f));
  });
  _events.On(EventManager::OnObstacleMoveButtonClickedEvent, [this, id](const EventData& data) {
    const ObstacleUnlockingData* obstacle = Find(id(data));
    if (!obstacle || _board->MatchBoardData().IsChestWorks) return;
    _board->SetBoardValue(BoardValueType::BVT_ObstacleEyeButtonPress, 0, 0, obstacle->Center);
    _popups.Close();
    _popups.KeepMoveButtonAway(1);
  });
  _events.On(EventManager::OnShowLevelTilesClearedNotify, [this](const EventData& data) {
    constexpr float kPause = 3;
    if (data.Get<NotifyType>("Type") != NotifyType::BoardCleared) return;
    After(kPause, [this] { BlinkPadlocks(); });
  });
  _events.On(EventManager::OnHideObstaclePopupEvent, [this] { _popups.Closed(); });
  _events.On(EventManager::OnHideOBPopUpEvent, [this] { _popups.Closed(); });
  _events.On(EventManager::OnResourceCollectedEvent, [this] {
    ForEachInArea(_board->MatchBoardData().ActiveArea, [this](ObstacleUnlockingData& obstacle) {
      if (obstacle.Unlocked) return;
      obstacle.EnoughResources = HasEnoughResources(_board->Player(), obstacle);
    });
  });
}

void ObstaclesStrategy::RestoreOpened() {
  for (const int id : _board->Player().SavedActiveLevelData.BoardData.OpenedObstacles) {
    ObstacleUnlockingData* obstacle = Find(id);
    if (!obstacle) continue;
    ShowOpened(*_board, obstacle->Cells, false);
    for (Cell* cell : obstacle->Cells) {
      cell->Visible = true;
      UpdateVisible(*_board, *cell);
    }
    UnlockLockedArea(*obstacle, id, false);
  }
}

ObstacleUnlockingData* ObstaclesStrategy::Find(int id) {
  return _board->MatchBoardData().ObstaclesData.Find(id);
}

template <class F>
void ObstaclesStrategy::ForEachInArea(int area, F&& call) {
  for (auto& [id, obstacle] : _board->MatchBoardData().ObstaclesData) {
    if (obstacle.ConnectedAreas.contains(area)) call(obstacle);
  }
}

// ---- Updates and board messages

void ObstaclesStrategy::Update(MatchBoard& board, float seconds) {
  FeatureStrategy::Update(board, seconds);
  _popups.Update(seconds);
  if (!_blinkPadlock) return;
  _lockedBlinkTimer += seconds;
  if (_lockedBlinkTimer < kBlinkPause) return;
  _lockedBlinkTimer = 0;
  ForEachInArea(board.MatchBoardData().ActiveArea, [&](const ObstacleUnlockingData& obstacle) {
    if (obstacle.BlinkingLock) board.View().PadlockBlinks(obstacle);
  });
}

void ObstaclesStrategy::OnMatch(MatchBoard& board, RefreshType type, BoardPos lastCell,
                                const CellList&) {
  BoardCamera& camera = board.Camera();
  if (!_zoomed || type != RefreshType::RT_Humman || !camera.IsZoomedOut() ||
      camera.HasPowerUpZoom()) {
    return;
  }
  camera.ZoomCamera(lastCell, true);
  _zoomed = false;
}

void ObstaclesStrategy::OnSetValue(MatchBoard&, BoardValueType type, int id, float value,
                                   BoardPos at) {
  switch (type) {
    case BoardValueType::BVT_OnMouseDownOnCell:
      return _popups.Press(at);
    case BoardValueType::BVT_ObstacleEyeButtonPress:
      return LookAt(at);
    case BoardValueType::BVT_UnlockObstacle:
      if (const auto* obstacle = id == -1 ? FindObstacleAt(*_board, at) : Find(id)) {
        CreateUnlockingSequence(obstacle->Id);
      }
      return;
    case BoardValueType::BVT_UnlockPortalLockedArea:
      if (const auto* obstacle = Find(id)) {
        UnlockLockedArea(*obstacle, static_cast<int>(value), at == BoardPos::Zero);
      }
      return;
    default:
      return;
  }
}

// ---- Looking at an obstacle

void ObstaclesStrategy::MoveBoardToObstacle(int id) {
  constexpr float kMoveTime = 0.85f, kZoomDelay = 0.5f;
  const ObstacleUnlockingData* obstacle = Find(id);
  if (!obstacle) return;
  _board->Camera().ZoomOutToObstacle();
  After(kZoomDelay, [this] { _zoomed = true; });
  _board->MoveCameraToPos(obstacle->Center, kMoveTime, {}, true);
}

void ObstaclesStrategy::LookAt(BoardPos at) {
  const ObstacleUnlockingData* obstacle = FindObstacleAt(*_board, at);
  if (!obstacle) return;
  if (obstacle->Type == "portal") {
    return _board->SetBoardValue(BoardValueType::BVT_FlyUsingPortal, obstacle->Id);
  }
  const int here = _board->MatchBoardData().ActiveArea;
  const bool leadsAway =
      std::ranges::any_of(obstacle->ConnectedAreas, [here](int area) { return area != here; });
  if (!leadsAway) return;
  if (!_board->Camera().HasPowerUpZoom()) _board->Camera().ZoomCamera(obstacle->Center, false);
  After(0.5f, [this] { _zoomed = true; });
  After(1, [this] {
    _board->UpdateBoardStatistic(true);
    _board->SetBoardValue(BoardValueType::BVT_ShineLevelTiles);
  });
  After(2, [this] { _board->RecalcActiveArea(); });
  _lockedBlinkTimer = 0;
}

// When the rest of the area is cleared, the padlocks that the player has a tool for blink.
void ObstaclesStrategy::BlinkPadlocks() {
  ForEachInArea(_board->MatchBoardData().ActiveArea, [this](ObstacleUnlockingData& obstacle) {
    const bool isClosed = !obstacle.Unlocked && !obstacle.Unlocking;
    if (!isClosed || !CanBeUnlocked(_board->Player(), obstacle)) return;
    obstacle.BlinkingLock = _blinkPadlock = true;
  });
}

// ---- Opening

// `covered`: seconds until the solved puzzle uncovers the obstacle.
void ObstaclesStrategy::CreateUnlockingSequence(int id, bool noAnim, float covered) {
  constexpr float kLookDelay = 0.8f;
  ObstacleUnlockingData* obstacle = Find(id);
  if (!obstacle || obstacle->Unlocking || obstacle->Unlocked) return;
  obstacle->Unlocking = true;
  const bool isPortal = obstacle->Type == "portal";
  const GivingWay way = GivingWayOf(*obstacle);
  if (!isPortal) {
    _popups.Block(true);
    _lockedBlinkTimer = 0;
    After(covered,
          [this, obstacle, way] { _board->View().ObstacleGivesWay(*obstacle, way.seconds); });
    After(covered + way.soundDelay, [this, obstacle] {
      if (!obstacle->UnlockSound.empty()) _board->View().PlaySound(obstacle->UnlockSound);
    });
  }
  AfterOrAtSave(covered + way.seconds, [this, obstacle, isPortal, noAnim] {
    UnlockObstacle(*obstacle);
    if (!isPortal) UnlockLockedArea(*obstacle, obstacle->Id, true);
    ShowOpened(*_board, obstacle->Cells, true);
    if (!noAnim) return;
    After(kLookDelay, [this, obstacle] {
      MoveBoardToObstacle(obstacle->Id);
      _popups.Close();
      _popups.KeepMoveButtonAway(1);
    });
  });
}

void ObstaclesStrategy::UnlockObstacle(ObstacleUnlockingData& obstacle) {
  constexpr float kPopupPause = 2, kRefreshPause = 2.21f;
  _lockedBlinkTimer = 0;
  _popups.Close();
  After(kPopupPause, [this] { _popups.Block(false); });
  After(kRefreshPause, [this] {
    _board->SetMustRefresh(RefreshType::RT_Normal);
    _board->Exploration.SetCellsVisibleOnMap(false);  // the camera may show more by now
  });
  Pay(obstacle);
  if (obstacle.Type == "forest") obstacle.Center.y += 2;
  if (obstacle.Type == "rockpile") obstacle.Center.y += 1;
  obstacle.BlinkingLock = obstacle.Unlocking = false;
  obstacle.Unlocked = true;
  _popups.KeepMoveButtonAway(0.5f);
  for (Cell* cell : obstacle.Cells) {
    if (!BecomesPlayable(*cell)) continue;
    if (cell->Parts.Has(CellPart::Blocker)) {
      cell->TileType = cell->BlockerType;
      if (cell->TileType == TileType::TT_Crate) cell->CellType = CellType::CT_Crate;
    } else {
      _board->MatchCore.InitChipAsFalling(*cell);
    }
  }
  SendAnalytics(_board->Player(), obstacle);
}

// May go negative: saving adds it to the player's stock.
void ObstaclesStrategy::Pay(const ObstacleUnlockingData& obstacle) {
  const auto [resource, amount] = obstacle.Price;
  if (amount == 0) return;
  UserData& player = _board->Player();
  float& collected = player.SavedActiveLevelData.BoardData.CollectedResources[resource];
  // A bridge opened by a tool or a puzzle costs wood as well, but no more than there is.
  collected = std::max(collected - static_cast<float>(amount), -player.Resources.Get(resource));
  const int total = static_cast<int>(collected) + static_cast<int>(player.Resources.Get(resource));
  EventManager::OnResourceCollectedEvent.Call({{"type", resource}, {"amount", total}});
}

void ObstaclesStrategy::UnlockLockedArea(const ObstacleUnlockingData& obstacle, int area,
                                         bool animated) {
  MatchBoardData& data = _board->MatchBoardData();
  for (Cell* cell : obstacle.Cells) {
    if (!BecomesPlayable(*cell)) continue;
    cell->Locked = false;
    cell->Enabled = cell->Visible = true;
    if (cell->AreaIndex != data.ActiveArea) UpdateVisible(*_board, *cell, animated);
    if (!cell->IsBlocker()) continue;
    cell->Enabled = false;
    cell->CellType = CellType::CT_Crate;
  }
  for (Cell& cell : _board->Cells()) {
    if (cell.AreaIndex != area) continue;
    cell.Locked = false;
    cell.Visible = true;
    UpdateVisible(*_board, cell, animated && _board->IsCellInActiveRect(cell));
    if (cell.CanContainItem()) ++data.ValidTiles;
  }
  _board->SetMustRefresh(RefreshType::RT_Normal);
  CheckUnlockedAreaForObstacles(area);
  _board->SetBoardValue(BoardValueType::BVT_NewAreaUnlocked, area);
  RemoveItemAfterUnlock();
  if (animated) _board->Exploration.SetCellsVisibleOnMap(false);
}

// Shows the obstacles around an open area, closed ones with a padlock.
void ObstaclesStrategy::CheckUnlockedAreaForObstacles(int area) {
  ForEachInArea(area, [this, area](const ObstacleUnlockingData& obstacle) {
    for (Cell* cell : obstacle.Cells) {
      if (cell->AreaIndex == area) {
        cell->Visible = true;
        UpdateVisible(*_board, *cell);
      } else {
        cell->HiddenParts.Remove(CellPart::Geometry);
        _board->View().TileChanged(*cell);
      }
    }
    if (obstacle.Type == "portal") {
      After(0, [this, id = obstacle.Id] {
        _board->SetBoardValue(BoardValueType::BVT_ShowPortalSlots, id);
      });
    } else if (!obstacle.Unlocked && !obstacle.Unlocking) {
      _board->View().ObstacleShown(obstacle);
    }
  });
}

void ObstaclesStrategy::RemoveItemAfterUnlock() {
  const ItemType item = std::exchange(_itemToRemoveAfterUnlock, ItemType::None);
  if (item == ItemType::None) return LogInfo("Item is None");
  if (!RemoveOne(_board->Player().ObstacleItems, item)) LogInfo("Item not found");
}
