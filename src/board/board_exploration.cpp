#include "board/board_exploration.h"

#include <algorithm>
#include <cmath>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/user_data.h"

namespace {

constexpr int kHiddenCellsToFind = 10;  // more than this many must have been in view
constexpr int kWholeMap = 97;           // percent; more counts as all of it
constexpr int kSkippedColumns = 1, kSkippedColumnsOnWideScreen = 2;  // at each side

bool CountsForMap(const Cell& cell) {
  return cell.CellType == CellType::CT_Normal || cell.IsBorder();
}

bool IsInHiddenArea(const Cell& cell) {
  return cell.AreaIndex == MatchConsts::HIDDEN_AREA_INDEX;
}

// A hidden area that is in sight from the start isn't found before the player does something.
bool HasPlayed(const MatchBoardData& data) {
  return data.MovesUsed > 0 || data.JumpUsed > 0;
}

bool IsRuneRock(const Cell& cell) {
  return cell.TileType == TileType::TT_ItemRock;
}

}  // namespace

void BoardExploration::CountCells() {
  _allLevelCells = static_cast<int>(std::ranges::count_if(_board.Cells(), CountsForMap));
  _hiddenAreaCells = static_cast<int>(std::ranges::count_if(_board.Cells(), IsInHiddenArea));
}

void BoardExploration::SetCellsVisibleOnMap(bool obstacle) {
  const Vec2 screen = _board.Camera().ScreenSize();
  const bool isWide = screen.x * 9 > screen.y * 16;
  const int skipped = isWide ? kSkippedColumnsOnWideScreen : kSkippedColumns;
  const BoardRect rect = _board.ActiveRect;
  _seesRune = false;
  for (int y = rect.FirstRow(); y <= static_cast<int>(rect.bottom); ++y) {
    for (int x = rect.FirstColumn() + skipped; x <= static_cast<int>(rect.right) - skipped; ++x) {
      if (Cell* cell = _board.GetCell(x, y)) DiscoverCell(*cell, obstacle);
    }
  }
  if (_board.Player().UpgradeCompass) EventManager::OnCompasArrowSpin.Call({{"spin", _seesRune}});
  if (entiremap) MapOpened();
}

void BoardExploration::DiscoverCell(Cell& cell, bool obstacle) {
  if (cell.Visible) {
    if (IsInHiddenArea(cell) && HasPlayed(_board.MatchBoardData())) DiscoverHiddenArea(cell);
    if (!cell.IsGlowingChip() && !obstacle) DiscoverParts(cell);
  } else if (cell.CellType == CellType::CT_Obstacle) {
    Show(cell, CellPart::Geometry, false);
  }
  if (obstacle) return;
  if (cell.ShowsPart(CellPart::Edge)) Show(cell, CellPart::Edge);
}

// The hidden area is found once enough of it has been in view and the middle of the screen is in
// line with one of its cells, or once all of it has been in view. Seen cells join the area in
// play, so that a save keeps count of them.
void BoardExploration::DiscoverHiddenArea(Cell& cell) {
  MatchBoardData& data = _board.MatchBoardData();
  const bool isInOtherArea =
      data.ActiveArea >= 0 && data.ActiveArea != MatchConsts::HIDDEN_AREA_INDEX;
  cell.AreaIndex = isInOtherArea ? data.ActiveArea : 0;
  bool& isFound = data.AreaData[MatchConsts::HIDDEN_AREA_INDEX].Active;
  if (isFound) return;
  const auto unseen = std::ranges::count_if(_board.Cells(), IsInHiddenArea);
  const BoardPos center = _board.CenterPos();
  const bool isInLine = center.x == cell.BoardPos.x || center.y == cell.BoardPos.y;
  if (_hiddenAreaCells - unseen <= kHiddenCellsToFind || (unseen > 0 && !isInLine)) return;
  isFound = true;
  EventManager::OnBonusGoalAchieved.Call({{"HiddenArea", true}});
  _board.CountForDailyQuest(DailyQuestType::Find_X_HiddenAreas);
}

void BoardExploration::DiscoverParts(Cell& cell) {
  BoardTutorials& tutorials = _board.Tutorials;
  if (!IsRuneRock(cell)) Show(cell, CellPart::Tile);
  Show(cell, CellPart::Blocker);
  Show(cell, CellPart::MiniMapTile);
  Show(cell, CellPart::Chest, false);
  tutorials.PlayTutor11(cell);
  if (!cell.IsPortal()) Show(cell, CellPart::Geometry);
  if (!cell.Parts.Has(CellPart::ItemInRock)) return;
  const bool isAboveLastRow = static_cast<float>(cell.BoardPos.y) < _board.ActiveRect.bottom;
  _seesRune = _seesRune || (cell.Parts.Has(CellPart::MiniMapRune) && isAboveLastRow);
  Show(cell, CellPart::MiniMapRune);
  tutorials.PlayTutor5();
  if (_board.LevelNumber() == 2) _board.Player().AddAnalyticsEvent("zz_002_060_reached_rune");
}

void BoardExploration::Show(Cell& cell, CellPart part, bool counts) {
  if (!cell.Parts.Has(part) || cell.PartsOnMiniMap.Has(part)) return;
  if (counts && !cell.IsOnMiniMap() && CountsForMap(cell)) {
    ++_board.MatchBoardData().visibleCellsOnMap;
  }
  cell.PartsOnMiniMap.Add(part);
}

void BoardExploration::OpenEntireMap() {
  for (Cell& cell : _board.Cells()) {
    if (!cell.IsGlowingChip()) {
      if (!IsRuneRock(cell)) Show(cell, CellPart::Tile);
      Show(cell, CellPart::Blocker);
      Show(cell, CellPart::MiniMapTile);
      Show(cell, CellPart::Chest, false);
      if (!cell.IsPortal()) Show(cell, CellPart::Geometry);
      Show(cell, CellPart::MiniMapRune);
    }
    if (cell.ShowsPart(CellPart::Edge)) Show(cell, CellPart::Edge);
  }
}

void BoardExploration::MapOpened() {
  if (_allLevelCells == 0) return;
  MatchBoardData& data = _board.MatchBoardData();
  const double share = 100.0 * data.visibleCellsOnMap / _allLevelCells;
  const int percent = std::min(static_cast<int>(std::nearbyint(share)), 100);
  const bool isWhole = percent > kWholeMap;
  if (isWhole) OpenEntireMap();
  data.BadgeStatistic.MapExplored = isWhole ? 100 : percent + 2;
  if (data.BadgeStatistic.MapExplored < 100) return;
  entiremap = false;
  EventManager::OnBonusGoalAchieved.Call({{"type", "entireMap"}});
}
