#include "features/way_point_strategy.h"

#include <algorithm>
#include <map>
#include <utility>

#include "app/events/event_manager.h"
#include "board/camera/panels.h"
#include "board/lesson_places.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "features/blocks.h"

namespace {

using PointType = WayPointData::WayPointType;

// Lessons that guide the player instead of the arrow: to the first crates and the first tool.
constexpr std::pair<int, std::string_view> kLeadingLessons[] = {{2, "Tutorial_61"},
                                                                {4, "Tutorial_28"}};

bool IsLessonNext(MatchBoard& board) {
  const UserData& player = board.Player();
  return player.Tutorials && std::ranges::any_of(kLeadingLessons, [&](const auto& lesson) {
           return lesson.first == board.LevelNumber() && !player.IsTutorialShowed(lesson.second);
         });
}

// The first crates hide the first key. Null if it was found, or in another level.
const Cell* FindFirstKey(MatchBoard& board) {
  constexpr std::string_view kCrates = "Tutorial_68";
  if (board.LevelNumber() != PlaceOf(kCrates).level) return nullptr;
  const CellList crates = CellsOf(board, kCrates);
  const auto key = std::ranges::find(crates, ItemType::gold_treasure_chest_key, &Cell::HiddenItem);
  return key == crates.end() ? nullptr : *key;
}

// Whether the cell has a chip, or will have one once the way is cleared.
bool IsLand(const Cell& cell) {
  return cell.Visible &&
         (cell.Enabled || cell.IsBlocker() || cell.CellType == CellType::CT_Obstacle);
}

void ShowTutorialTip(bool isOn) {
  const Event& event =
      isOn ? EventManager::OnTutorialNeededEvent : EventManager::OnTutorialCloseNeededEvent;
  event.Call({{"id", "Tutorial_39"}});
}

}  // namespace

void WayPointStrategy::OnInit(MatchBoard& board) {
  _board = &board;
  if (!_reloaded) board.MatchBoardData().WayPointDatas = ReadWayPoints(board.MapData());
  _events.On(EventManager::OnShowObstaclePopupEvent,
             [this](const EventData& data) { RememberPopUp(data.Get<int>("obstacleId", -1)); });
  _events.On(EventManager::OnMoveUsedEvent, [this] { MoveUsed(); });
  _events.On(EventManager::OnDestroyItemRock, [] { ShowTutorialTip(false); });
}

const WayPoints& WayPointStrategy::Points() const {
  return _board->MatchBoardData().WayPointDatas;
}

// ---- Events

void WayPointStrategy::RememberPopUp(int obstacleId) {
  const ObstacleUnlockingData* obstacle = _board->MatchBoardData().ObstaclesData.Find(obstacleId);
  if (!obstacle) return;
  for (WayPointData& point : _board->MatchBoardData().WayPointDatas) {
    if (Contains(obstacle->Cells, point.PointPos)) point.PopUpClicked = true;
  }
  _untilPlan = 0;
}

void WayPointStrategy::OnSetValue(MatchBoard&, BoardValueType type, int, float, BoardPos) {
  constexpr float kRest = 3;  // nobody follows an arrow while an item flies or an area opens
  if (type == BoardValueType::BVT_HiddenItemFound || type == BoardValueType::BVT_NewAreaUnlocked)
    _rest = kRest;
}

void WayPointStrategy::MoveUsed() {
  constexpr int kPatience = 10;
  if (!_board->Player().IsTutorialShowed("Tutorial_5") || ++_movesCounted < kPatience) return;
  if (!_board->itemsInRock.empty()) ShowTutorialTip(true);
}

// ---- Where to go

const Cell* WayPointStrategy::GetTheMainTarget() {
  const Cell* rune = NearestRune();
  if (rune && IsInSight(*rune)) return rune;
  if (const Cell* key = FindFirstKey(*_board)) return key;
  if (rune) return rune;
  const WayPointData* obstacle = NextObstacle();
  if (!obstacle) return nullptr;
  const Cell* tool = obstacle->PopUpClicked ? _board->GetCell(obstacle->OBItem) : nullptr;
  return tool && tool->HiddenItem != ItemType::None ? tool : _board->GetCell(obstacle->PointPos);
}

const Cell* WayPointStrategy::NearestRune() {  // in open land
  const Cell* nearest = nullptr;
  const auto distance = [at = _board->CenterPos()](const Cell* to) {
    return to->BoardPos.DistanceTo(at);
  };
  for (const Cell* rune : _board->itemsInRock) {
    if (rune->Visible && (!nearest || distance(rune) < distance(nearest))) nearest = rune;
  }
  return nearest;
}

// In the order that the level's author gave them
const WayPointData* WayPointStrategy::NextObstacle() {
  const WayPointData* next = nullptr;
  for (const WayPointData& point : Points()) {
    if (point.pointType != PointType::Obstacle || (next && next->Order <= point.Order)) continue;
    for (const auto& [id, obstacle] : _board->MatchBoardData().ObstaclesData) {
      if (!obstacle.Unlocked && Contains(obstacle.Cells, point.PointPos)) next = &point;
    }
  }
  return next;
}

bool WayPointStrategy::IsInSight(const Cell& cell) const {
  return IsClearOfPanels(_board->Camera(), WorldPosOf(cell.BoardPos), {100, 50, 100, 0});
}

// Whether the player could touch a chip there.
bool WayPointStrategy::IsInReach(const Cell& cell) const {
  const BoardCamera& camera = _board->Camera();
  return IsClearOfPanels(camera.WorldToScreen(WorldPosOf(cell.BoardPos)), camera.ScreenSize());
}

// Whether something else guides the player, or something is opening.
bool WayPointStrategy::IsPlayerBusy() const {
  const MatchBoardData& data = _board->MatchBoardData();
  const auto isOpening = [](const auto& obstacle) { return obstacle.second.Unlocking; };
  return !_board->Tutorials.IsPlayerFree() || data.IsChestWorks ||
         std::ranges::any_of(data.ObstaclesData, isOpening);
}

// Players who have zoomed out see the way themselves.
bool WayPointStrategy::IsArrowWanted() const {
  const auto knowsTool = [this] {
    return std::ranges::any_of(Points(), &WayPointData::PopUpClicked);
  };
  return _board->LevelNumber() <= MatchConsts::ARROW_LEVELS && _board->Player().DirectionArrow &&
         _rest <= 0 && !_board->Camera().IsZoomedOut() && (!IsLessonNext(*_board) || knowsTool());
}

// A cell on the way to `place`, a little beyond the edge of the screen. Searches the land from
// `place` to where the player can match chips. Returns `place` if no way leads there yet.
const Cell* WayPointStrategy::NextOnTheWayTo(const Cell& place) {
  constexpr int kAhead = 3;  // steps; more would point past corners, where there is no land
  constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
  std::map<const Cell*, const Cell*> next{{&place, &place}};  // the step from a cell to the place
  std::vector<const Cell*> land{&place};
  for (std::size_t i = 0; i < land.size(); ++i) {
    const Cell* at = land[i];
    if (at->Enabled && IsInReach(*at)) {
      for (int step = 0; at != &place && (step < kAhead || IsInReach(*at)); ++step) at = next[at];
      return at;
    }
    for (const BoardPos side : kSides) {
      const Cell* beside = _board->GetCell(at->BoardPos + side);
      if (beside && IsLand(*beside) && next.emplace(beside, at).second) land.push_back(beside);
    }
  }
  return &place;
}

void WayPointStrategy::GetTheRightWayToMove() {
  constexpr float kPlanTime = 20;
  _untilPlan = kPlanTime;
  _target = GetTheMainTarget();
  _next = _target ? NextOnTheWayTo(*_target) : nullptr;
  _board->View().ShowTheWay(_next);
}

void WayPointStrategy::Update(MatchBoard& board, float seconds) {
  constexpr float kPause = 1;  // more may follow
  FeatureStrategy::Update(board, seconds);
  _rest = std::max(_rest - seconds, IsPlayerBusy() ? kPause : 0);
  _untilPlan -= seconds;
  if (!IsArrowWanted()) {
    if (std::exchange(_target, nullptr)) board.View().ShowTheWay(nullptr);
    _untilPlan = 0;
    return;
  }
  const auto isInSight = [this] { return _target && IsInSight(*_target); };
  const bool hasCome = _next != _target && IsInReach(*_next);
  if (_untilPlan <= 0 || (hasCome && !isInSight())) GetTheRightWayToMove();
  HintAtRune(isInSight() && _target->CellType == CellType::CT_Rune ? _target : nullptr);
  if (isInSight()) board.View().ShowTheWay(nullptr);
}

void WayPointStrategy::HintAtRune(const Cell* rune) {
  if (std::exchange(_hintedRune, rune) == rune) return;
  if (!rune) {
    _untilPlan = 0;  // plans the way back to it
    return _board->View().HintAtRocks({});
  }
  CellList around = CellsOfBlock(*_board, rune->BoardPos - BoardPos{1, 1}, {3, 3});
  std::erase(around, rune);
  _board->View().HintAtRocks(around);
}
