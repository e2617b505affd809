#include "features/way_point_strategy.h"

#include <algorithm>
#include <utility>

#include "app/events/event_manager.h"
#include "board/camera/panels.h"
#include "board/lesson_places.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/basics/log.h"
#include "features/blocks.h"

namespace {

using PointType = WayPointData::WayPointType;

// Lessons that lead the player themselves: to the first crates, and to the first tool.
constexpr std::pair<int, std::string_view> kLeadingLessons[] = {{2, "Tutorial_61"},
                                                                {4, "Tutorial_28"}};

bool IsLessonNext(MatchBoard& board) {
  const UserData& player = board.Player();
  return player.Tutorials && std::ranges::any_of(kLeadingLessons, [&](const auto& lesson) {
           return lesson.first == board.LevelNumber() && !player.IsTutorialShowed(lesson.second);
         });
}

// The first crates hide the first key. Null: it is found, or this is another level.
const Cell* FindFirstKey(MatchBoard& board) {
  constexpr std::string_view kCrates = "Tutorial_68";
  if (board.LevelNumber() != PlaceOf(kCrates).level) return nullptr;
  const CellList crates = CellsOf(board, kCrates);
  const auto key = std::ranges::find(crates, ItemType::gold_treasure_chest_key, &Cell::HiddenItem);
  return key == crates.end() ? nullptr : *key;
}

// The point of a kind that lies nearest to a place
template <class T>
const WayPointData* Nearest(const WayPoints& points, BoardPos to, T fits) {
  const WayPointData* nearest = nullptr;
  for (const WayPointData& point : points) {
    const bool isNearer =
        !nearest || point.PointPos.DistanceTo(to) < nearest->PointPos.DistanceTo(to);
    if (isNearer && fits(point)) nearest = &point;
  }
  return nearest;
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

// ---- What happens around it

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

const WayPointData* WayPointStrategy::GetTheMainTarget() {
  if (const WayPointData* rune = NearestRuneInSight()) return rune;
  const WayPointData* obstacle = NextObstacle();
  if (!obstacle || !obstacle->PopUpClicked) return obstacle;
  const Cell* tool = _board->GetCell(obstacle->OBItem);
  return tool && tool->HiddenItem != ItemType::None ? PointBeside(*tool) : obstacle;
}

const WayPointData* WayPointStrategy::PointBeside(const Cell& hidden) {
  return Nearest(Points(), hidden.BoardPos, [this](const WayPointData& point) {
    const Cell* cell = _board->GetCell(point.PointPos);
    return point.pointType != PointType::Obstacle && cell && cell->Visible;
  });
}

const WayPointData* WayPointStrategy::NearestRuneInSight() {
  return Nearest(Points(), _board->CenterPos(), [this](const WayPointData& point) {
    const Cell* cell = _board->GetCell(point.PointPos);
    return point.pointType == PointType::Rune && cell && cell->Visible &&
           cell->Parts.Has(CellPart::ItemInRock);
  });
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

bool WayPointStrategy::IsPointVisible(const WayPointData& point) const {
  return IsClearOfPanels(_board->Camera(), WorldPosOf(point.PointPos), {100, 50, 100, 0});
}

// Somebody else leads the player, or something opens.
bool WayPointStrategy::IsPlayerBusy() const {
  const MatchBoardData& data = _board->MatchBoardData();
  const auto isOpening = [](const auto& obstacle) { return obstacle.second.Unlocking; };
  return !_board->Tutorials.IsPlayerFree() || data.IsChestWorks ||
         std::ranges::any_of(data.ObstaclesData, isOpening);
}

// From afar they see for themselves.
bool WayPointStrategy::IsArrowWanted() const {
  const auto knowsTool = [this] {
    return std::ranges::any_of(Points(), &WayPointData::PopUpClicked);
  };
  return _board->LevelNumber() <= MatchConsts::ARROW_LEVELS && _board->Player().DirectionArrow &&
         _rest <= 0 && !_board->Camera().IsZoomedOut() && (!IsLessonNext(*_board) || knowsTool());
}

void WayPointStrategy::GetTheRightWayToMove() {
  constexpr float kPlanTime = 20;
  _untilPlan = kPlanTime;
  _target.reset();
  const WayPointData* target = GetTheMainTarget();
  const bool isAtRune = target && target->pointType == PointType::Rune && IsPointVisible(*target);
  const Cell* key = isAtRune ? nullptr : FindFirstKey(*_board);
  if (key) target = PointBeside(*key);
  const Cell* start = _board->FindtheClosestWaypoint();
  const WayPointData* from = start ? FindWayPointAt(Points(), start->BoardPos) : nullptr;
  if (!target || !from) return _board->View().ShowTheWay(nullptr);

  WayPoints path = FindPath(Points(), *from, *target);
  if (path.empty()) {
    LogWarning("THE LIST IS EMPTY");
    return _board->View().ShowTheWay(nullptr);
  }
  if (key) path.back().PointPos = key->BoardPos;
  const auto hidden =
      std::ranges::find_if(path, [this](const auto& point) { return !IsPointVisible(point); });
  _target = path.back();
  _next = hidden == path.end() ? path.back() : *hidden;
  _board->View().ShowTheWay(_board->GetCell(_next.PointPos));
}

void WayPointStrategy::Update(MatchBoard& board, float seconds) {
  constexpr float kPause = 1;  // one thing may lead to the next
  FeatureStrategy::Update(board, seconds);
  _rest = std::max(_rest - seconds, IsPlayerBusy() ? kPause : 0);
  _untilPlan -= seconds;
  if (!IsArrowWanted()) {
    if (std::exchange(_target, std::nullopt)) board.View().ShowTheWay(nullptr);
    _untilPlan = 0;
    return;
  }
  const auto isInSight = [this] { return _target && IsPointVisible(*_target); };
  if (_untilPlan <= 0 || (_target && IsPointVisible(_next) && !isInSight())) GetTheRightWayToMove();
  HintAtRune(isInSight() && _target->pointType == PointType::Rune ? &*_target : nullptr);
  if (isInSight()) board.View().ShowTheWay(nullptr);
}

void WayPointStrategy::HintAtRune(const WayPointData* rune) {
  const int id = rune ? rune->id : -1;
  if (std::exchange(_hintedRune, id) == id) return;
  if (!rune) {
    _untilPlan = 0;  // the way back to it
    return _board->View().HintAtRocks({});
  }
  CellList around = CellsOfBlock(*_board, rune->PointPos - BoardPos{1, 1}, {3, 3});
  std::erase(around, _board->GetCell(rune->PointPos));
  _board->View().HintAtRocks(around);
}
