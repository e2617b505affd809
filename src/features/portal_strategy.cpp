#include "features/portal_strategy.h"

#include <algorithm>

#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/basics/log.h"

namespace {

constexpr int kGem = MatchConsts::MaxChipsCount + MatchConsts::MaxSpecialChips + 1;
constexpr std::string_view kArrowTip = "portal_arrow";

// Whether nothing can fall lower than this cell.
bool IsGemCellBottom(MatchBoard& board, const Cell& cell) {
  const Cell* below = board.GetCell(cell.BoardPos + BoardPos{0, 1});
  return below && !below->IsChip() && !below->Enabled && !below->IsBlocker();
}

bool CanHideGem(MatchBoard& board, const Cell& cell) {
  return cell.IsChip() && !cell.IsGem() && cell.CellType == CellType::CT_Normal && !cell.IsHeld() &&
         !IsGemCellBottom(board, cell);
}

}  // namespace

void PortalStrategy::OnInit(MatchBoard& board) {
  _board = &board;
  ReadPortals();
  const UserData& player = board.Player();
  for (PortalData& portal : _portals) {
    if (player.IsCurrentLevelSaved()) {
      const int* gems = player.SavedActiveLevelData.BoardData.PortalsData.Find(portal.Id);
      if (gems) portal.CollectedGems = *gems;
    } else {
      HideGems(portal);
    }
  }
  for (const PortalData& portal : _portals) {
    if (IsOpen(portal)) UnlockPortal(portal, true);
  }
}

void PortalStrategy::ReadPortals() {
  constexpr int kFirstId = 1000;
  for (const Layer& layer : _board->MapData().Layers) {
    if (layer.NameWithoutIndex != "Portal") continue;
    PortalData portal;
    portal.LinkedAreaIndex = layer.Properties.GetPropertyAsInt("LinkedAreaIndex");
    portal.GemsAreaIndex = layer.Properties.GetPropertyAsInt("GemsAreaIndex");
    portal.SlotsCount = layer.Properties.GetPropertyAsInt("GemsCount");
    portal.Id = portal.GemsAreaIndex + kFirstId;
    if (_board->MatchBoardData().ObstaclesData.Contains(portal.Id)) _portals.push_back(portal);
  }
}

void PortalStrategy::HideGems(const PortalData& portal) {
  CellList cells;
  for (Cell& cell : _board->Cells()) {
    if (cell.AreaIndex == portal.GemsAreaIndex && CanHideGem(*_board, cell)) cells.push_back(&cell);
  }
  _board->Chance().Shuffle(cells);
  const auto gems = static_cast<std::size_t>(portal.SlotsCount);
  if (cells.size() < gems) {
    LogError("Level {}: area {} has no room for the {} gems of its portal", _board->LevelNumber(),
             portal.GemsAreaIndex, gems);
  }
  cells.resize(std::min(cells.size(), gems));
  for (Cell* cell : cells) _board->SetChip(*cell, kGem);
  if (!cells.empty()) {
    _board->MatchBoardData().AreaData[portal.GemsAreaIndex].PortalGems +=
        static_cast<int>(cells.size());
  }
}

// ---- Portals

PortalData* PortalStrategy::GetPortalDataFromObstacle(int id) {
  const auto found = std::ranges::find(_portals, id, &PortalData::Id);
  return found == _portals.end() ? nullptr : &*found;
}

PortalData* PortalStrategy::GetPortalForCell(const Cell& cell) {
  const auto found = std::ranges::find_if(_portals, [&cell](const PortalData& portal) {
    return portal.GemsAreaIndex == cell.AreaIndex && !portal.IsFull();
  });
  return found == _portals.end() ? nullptr : &*found;
}

// The other end: the portal that leads here, or else the one in the area that this one leads to.
const PortalData* PortalStrategy::GetLinkedPortal(const PortalData& portal) const {
  auto found = std::ranges::find(_portals, portal.GemsAreaIndex, &PortalData::LinkedAreaIndex);
  if (found == _portals.end()) {
    found = std::ranges::find(_portals, portal.LinkedAreaIndex, &PortalData::GemsAreaIndex);
  }
  return found == _portals.end() ? nullptr : &*found;
}

const ObstacleUnlockingData& PortalStrategy::ObstacleOf(const PortalData& portal) const {
  return *_board->MatchBoardData().ObstaclesData.Find(portal.Id);
}

// An end without slots opens together with the other one.
bool PortalStrategy::IsOpen(const PortalData& portal) const {
  if (portal.SlotsCount > 0) return portal.IsFull();
  const PortalData* linked = GetLinkedPortal(portal);
  return !linked || linked->IsFull();
}

// ---- Messages

void PortalStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int id, float,
                                BoardPos at) {
  switch (type) {
    case BoardValueType::BVT_OnMouseDown:
      return Press();
    case BoardValueType::BVT_CheckGems:
      return CheckGems();
    case BoardValueType::BVT_CollectPortalGem:
      if (Cell* cell = board.GetCell(at)) CollectPortalGem(*cell);
      return;
    case BoardValueType::BVT_FlyUsingPortal:
      if (const PortalData* portal = GetPortalDataFromObstacle(id)) FlyUsingPortal(*portal);
      return;
    case BoardValueType::BVT_ShowPortalSlots:
      if (const PortalData* portal = GetPortalDataFromObstacle(id)) ShowSlots(*portal);
      return;
    case BoardValueType::BVT_SaveLevel:
      for (const PortalData& portal : _portals) {
        board.Player().SavedActiveLevelData.BoardData.PortalsData[portal.Id] = portal.CollectedGems;
      }
      return;
    default:
      return;
  }
}

// ---- Gems

// A gem that is still falling or being swapped calls this again when it arrives.
void PortalStrategy::CheckGems() {
  for (Cell& cell : _board->Cells()) {
    if (cell.IsGem() && !cell.Locked && _board->IsCellInActiveRect(cell) &&
        IsGemCellBottom(*_board, cell)) {
      CollectPortalGem(cell);
    }
  }
}

void PortalStrategy::CollectPortalGem(Cell& cell) {
  constexpr float kFlightTime = 1, kRefreshDelay = 0.1f;
  PortalData* portal = GetPortalForCell(cell);
  if (!portal || !cell.IsGem()) return;
  _board->View().ItemFound(cell, ItemType::Gem, kFlightTime);
  _board->SetChip(cell, 0);
  --_board->MatchBoardData().AreaData[cell.AreaIndex].PortalGems;
  ++portal->CollectedGems;
  ShowSlots(*portal);
  if (portal->IsFull()) {
    AfterOrAtSave(kFlightTime, [this, portal] { UnlockPortal(*portal, false); });
  }
  After(kRefreshDelay, [this] { _board->SetMustRefresh(RefreshType::RT_Normal); });
  _board->UpdateBoardStatistic(false);
}

void PortalStrategy::ShowSlots(const PortalData& portal) {
  if (portal.SlotsCount == 0) return;
  _board->View().PortalGemsShown(ObstacleOf(portal), portal.CollectedGems, portal.SlotsCount);
}

// Now and then arrows under the gems remind the player where they must go.
void PortalStrategy::Update(MatchBoard& board, float seconds) {
  FeatureStrategy::Update(board, seconds);
  const FieldAreaData* area = board.MatchBoardData().ActiveAreaData();
  if (!area || area->PortalGems <= 0) return;
  _gemsEffectTimer += seconds;
  if (_gemsEffectTimer < _gemsEffectTime) return;
  _gemsEffectTimer = 0;
  _gemsEffectTime =
      static_cast<float>(board.Chance().Range(GEMS_EFFECT_DELAY_MIN, GEMS_EFFECT_DELAY_MAX));
  ShowWayOfGems();
}

void PortalStrategy::ShowWayOfGems() {
  constexpr float kEffectTime = 1.5f;
  for (const Cell& gem : _board->Cells()) {
    if (!gem.IsGem() || !_board->IsCellInActiveRect(gem)) continue;
    const Cell* below = _board->GetCell(gem.BoardPos + BoardPos{0, 1});
    if (below && below->IsChip() && !below->IsGem()) {
      _board->View().ShowEffect("Arrow_fall", *below, kEffectTime);
    }
  }
}

// ---- Opening

void PortalStrategy::UnlockPortal(const PortalData& portal, bool quiet) {
  constexpr float kEffectTime = 3;
  const PortalData* linked = GetLinkedPortal(portal);
  for (const PortalData* end : {&portal, linked}) {
    if (!end || !IsOpen(*end)) continue;
    _board->SetBoardValue(BoardValueType::BVT_UnlockObstacle, end->Id);
    if (!quiet) {
      _board->View().ShowEffect("Portal", *_board->GetCell(ObstacleOf(*end).Center), kEffectTime);
    }
  }
  UnlockArea(portal.GemsAreaIndex, portal, quiet);
  UnlockArea(portal.LinkedAreaIndex, linked ? *linked : portal, quiet);
  if (quiet) return;
  _board->View().PlaySound("portal_activate");
  if (!_board->Player().IsTutorialShowed(kArrowTip)) {
    _board->View().PointAtPortal(_board->GetCell(ObstacleOf(portal).Center));
  }
}

void PortalStrategy::UnlockArea(int area, const PortalData& end, bool quiet) {
  constexpr BoardPos kAtOnce{1, 1};
  const bool isClosed = std::ranges::any_of(_board->Cells(), [area](const Cell& cell) {
    return cell.AreaIndex == area && cell.IsInClosedArea();
  });
  if (!isClosed) return;
  _board->SetBoardValue(BoardValueType::BVT_UnlockPortalLockedArea, end.Id,
                        static_cast<float>(area), quiet ? kAtOnce : BoardPos::Zero);
}

// ---- Travelling

void PortalStrategy::Press() {
  const Cell* cell = _board->CellOnMouse;
  if (!cell || cell->CellType != CellType::CT_Obstacle || cell->IsChip()) return;
  const PortalData* portal = GetPortalDataFromObstacle(cell->Obstacleid);
  if (!portal || !IsOpen(*portal) || _board->MatchBoardData().IsChestWorks) return;
  _board->View().PlaySound("portal_use");
  _board->SetBoardValue(BoardValueType::BVT_FlyUsingPortal, portal->Id);
}

void PortalStrategy::FlyUsingPortal(const PortalData& portal) {
  constexpr float kFlightTime = 1, kTipDelay = 1.5f;
  constexpr int kLevelOfTip = 9;
  const PortalData* linked = GetLinkedPortal(portal);
  if (!linked || !IsOpen(portal)) return;
  _board->MoveCameraToPos(ObstacleOf(*linked).Center, kFlightTime);
  _board->SetBoardValue(BoardValueType::BVT_MovingToNewBoard);
  After(kFlightTime,
        [this, area = portal.LinkedAreaIndex] { _board->MoveCameraToArea(area, kFlightTime); });
  After(2 * kFlightTime, [this] {
    _board->UpdateBoardStatistic(true);
    _board->SetBoardValue(BoardValueType::BVT_ShineLevelTiles);
  });

  UserData& player = _board->Player();
  if (!player.IsTutorialShowed(kArrowTip)) {
    player.SetTutorialShowed(std::string(kArrowTip));
    _board->View().PointAtPortal(nullptr);
  }
  if (_board->LevelNumber() == kLevelOfTip && !player.IsTutorialShowed("28")) {
    After(kTipDelay, [this] { _board->View().ShowTutorial("28"); });
  }
}
