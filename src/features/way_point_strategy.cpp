#include "features/way_point_strategy.h"

#include <algorithm>
#include <utility>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/basics/log.h"
#include "features/blocks.h"

namespace {

using PointType = WayPointData::WayPointType;

constexpr float kPlanTime = 20;     // seconds until the way is planned anew
constexpr float kFindPause = 1.5f;  // nobody follows an arrow while an item flies

// Lessons that lead the player themselves: to the first crates, and to the first tool.
constexpr std::pair<int, std::string_view> kLeadingLessons[] = {{2, "Tutorial_61"},
                                                                {4, "Tutorial_28"}};

bool IsLessonNext(MatchBoard& board) {
  const UserData& player = board.Player();
  return player.Tutorials && std::ranges::any_of(kLeadingLessons, [&](const auto& lesson) {
           return lesson.first == board.LevelNumber() && !player.IsTutorialShowed(lesson.second);
         });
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
  _show = board.LevelNumber() <= MatchConsts::ARROW_LEVELS;
  if (!_reloaded) board.MatchBoardData().WayPointDatas = ReadWayPoints(board.MapData());

  _events.On(EventManager::OnShowObstaclePopupEvent,
             [this](const EventData& data) { RememberPopUp(data.Get<int>("obstacleId", -1)); });
  _events.On(EventManager::OnStopUpdateBoard, [this](const EventData& data) {
    if (data.Has("update")) StopUpdateBoard();
  });
  _events.On(EventManager::OnMapMoveEvent, [this] { HideArrow(); });
  _events.On(EventManager::OnBoardCameraMove, [this](const EventData& data) {
    if (!data.Has("MoveCameraThrowHole")) return;
    if (data.Get<bool>("MoveCameraThrowHole")) return HideArrow();
    _showArrow = true;
    if (_isArrowNeeded) GetTheRightWayToMove();
  });
  _events.On(EventManager::OnMoveUsedEvent, [this] { MoveUsed(); });
  _events.On(EventManager::OnDestroyItemRock, [] { ShowTutorialTip(false); });
  _events.On(EventManager::OnToggleValueChanged, [this](const EventData& data) {
    if (!data.Get<bool>("value")) return HideArrow();
    _showArrow = true;
    GetTheRightWayToMove();
  });
  _events.On(EventManager::OnStopWaypointArrow, [this](const EventData& data) {
    if (!data.Has("show")) return;
    _show = data.Get<bool>("show");
    if (!_show) _board->View().ShowTheWay(nullptr);
  });
}

const WayPoints& WayPointStrategy::Points() const {
  return _board->MatchBoardData().WayPointDatas;
}

// ---- What happens around it

void WayPointStrategy::RememberPopUp(int obstacleId) {
  if (_board->LevelNumber() > MatchConsts::ARROW_LEVELS) return;
  _isArrowNeeded = true;
  _waitsForLesson = false;
  _board->View().ShowTheWay(nullptr);
  MatchBoardData& data = _board->MatchBoardData();
  const ObstacleUnlockingData* obstacle = data.ObstaclesData.Find(obstacleId);
  if (!obstacle) return;
  for (WayPointData& point : data.WayPointDatas) {
    if (Contains(obstacle->Cells, point.PointPos)) point.PopUpClicked = true;
  }
}

// Play begins, or goes on.
void WayPointStrategy::StopUpdateBoard() {
  _waitsForLesson = IsLessonNext(*_board);
  _isArrowNeeded = _board->LevelNumber() <= MatchConsts::ARROW_LEVELS && !_waitsForLesson;
  if (Points().empty()) return;
  _showArrow = true;
  if (!_waitsForLesson) GetTheRightWayToMove();
}

void WayPointStrategy::HideArrow() {
  _showArrow = false;
  _timer = 0;
  _board->View().ShowTheWay(nullptr);
}

void WayPointStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) {
  if (type != BoardValueType::BVT_HiddenItemFound) return;
  board.View().ShowTheWay(nullptr);
  _pause = kFindPause;
}

void WayPointStrategy::MoveUsed() {
  constexpr int kPatience = 10;
  if (!_isCounting) {
    _isCounting = _board->Player().IsTutorialShowed("Tutorial_5");
    _movesCounted = 0;
  }
  if (!_isCounting || ++_movesCounted < kPatience) return;
  if (!_board->itemsInRock.empty()) ShowTutorialTip(true);
}

// ---- Where to go

const WayPointData* WayPointStrategy::GetTheMainTarget() {
  if (const WayPointData* rune = NearestRuneInSight()) return rune;
  const WayPointData* obstacle = NextObstacle();
  if (!obstacle || !obstacle->PopUpClicked) return obstacle;
  const Cell* tool = _board->GetCell(obstacle->OBItem);
  if (!tool || tool->HiddenItem == ItemType::None) return obstacle;
  return Nearest(Points(), tool->BoardPos, [this](const WayPointData& point) {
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

// With a margin for the panels at the screen's edges
bool WayPointStrategy::IsPointVisible(const WayPointData& point) const {
  constexpr float kLeft = 100, kRight = 50, kTop = 100;
  const BoardCamera& camera = _board->Camera();
  const Vec2 corner = camera.WorldToCanvas(camera.ScreenToWorld({0, 0}));
  const Vec2 at = camera.WorldToCanvas(WorldPosOf(point.PointPos));
  return at.x >= corner.x + kLeft && at.x <= -corner.x - kRight && at.y >= corner.y &&
         at.y <= -corner.y - kTop;
}

void WayPointStrategy::GetTheRightWayToMove() {
  _timer = 0;
  const WayPointData* target = _board->Player().DirectionArrow ? GetTheMainTarget() : nullptr;
  _showArrow = _hasTarget = target;
  const Cell* start = _board->FindtheClosestWaypoint();
  const WayPointData* from = start ? FindWayPointAt(Points(), start->BoardPos) : nullptr;
  if (!target) return _board->View().ShowTheWay(nullptr);
  if (!from || !_show) return;

  const WayPoints path = FindPath(Points(), *from, *target);
  if (path.empty()) {
    LogWarning("THE LIST IS EMPTY");
    _hasTarget = false;
    return _board->View().ShowTheWay(nullptr);
  }
  const auto hidden =
      std::ranges::find_if(path, [this](const auto& point) { return !IsPointVisible(point); });
  _mainPoint = *target;
  _nodePoint = hidden == path.end() ? path.back() : *hidden;
  _board->View().ShowTheWay(_board->GetCell(_nodePoint.PointPos));
}

void WayPointStrategy::Update(MatchBoard& board, float seconds) {
  FeatureStrategy::Update(board, seconds);
  if (_waitsForLesson && !IsLessonNext(board)) StopUpdateBoard();
  if (!_show || !_isArrowNeeded || !_showArrow || !board.Player().DirectionArrow) return;
  if (_pause > 0) {
    _pause -= seconds;
    if (_pause <= 0) GetTheRightWayToMove();
    return;
  }
  _timer += seconds;
  if (_timer > kPlanTime && !board.Camera().IsZoomedOut()) GetTheRightWayToMove();
  if (!_hasTarget) return;
  if (IsPointVisible(_mainPoint)) {
    if (_mainPoint.pointType == PointType::Rune) HintAtRune(&_mainPoint);
    return board.View().ShowTheWay(nullptr);
  }
  const bool hasLostRune = _hintedRune >= 0;
  HintAtRune(nullptr);
  if (hasLostRune || IsPointVisible(_nodePoint)) GetTheRightWayToMove();
}

void WayPointStrategy::HintAtRune(const WayPointData* rune) {
  const int id = rune ? rune->id : -1;
  if (std::exchange(_hintedRune, id) == id) return;
  if (!rune) return _board->View().HintAtRocks({});
  CellList around = CellsOfBlock(*_board, rune->PointPos - BoardPos{1, 1}, {3, 3});
  std::erase(around, _board->GetCell(rune->PointPos));
  _board->View().HintAtRocks(around);
}
