#include "story/tips/board_tips.h"

#include <algorithm>

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "board/view/board_guides.h"
#include "data/player_settings.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "story/attention.h"
#include "story/tips/arrow_script.h"
#include "story/tips/edge_arrows.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tips.h"
#include "story/tips/tutorial_fader_creator.h"
#include "story/tips/tutorial_tip.h"
#include "story/tips/tutorials.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr float kCell = MatchConsts::CELL_SIZE / 100.0f;
constexpr float kDarkness = 0.65f;

Object* Mark(Object& parent, Vec2 world, float size = kCell) {
  Object* mark = parent.Add("Mark");
  mark->MakeRect().SetSize({size, size});
  mark->SetWorldPosition(world);
  return mark;
}

// As large as the block of cells, so that the tip is beside the whole block.
Object* MarkBlock(Object& parent, const std::vector<BoardPos>& cells) {
  const auto [left, right] = std::ranges::minmax(cells, {}, &BoardPos::x);
  const auto [top, bottom] = std::ranges::minmax(cells, {}, &BoardPos::y);
  const BoardPos first{left.x, top.y}, last{right.x, bottom.y};
  Object* mark = Mark(parent, (WorldPosOf(first) + WorldPosOf(last)) / 2);
  mark->Rect()->SetSize((last - first + BoardPos{1, 1}).ToVec2() * kCell);
  return mark;
}

// Follows the part or chip that it marks, and is destroyed with it.
class CellMark : public Component {
 public:
  void MarkPart(const Cell& cell, CellPart part) { _at = cell.BoardPos, _part = part; }
  void MarkChip(const Cell& cell) { _at = cell.BoardPos, _chip = cell.ChipType; }

  void Step(float seconds) override {
    constexpr float kEagerness = 12;
    MatchBoard* board = LevelBoard();
    if (!board || !Follow(*board)) return Scenes().Destroy(&GetObject());
    GetObject().SetWorldPosition(
        Lerp(GetObject().WorldPosition(), WorldPosOf(_at), std::min(1.0f, seconds * kEagerness)));
  }

 private:
  bool Follow(MatchBoard& board) {
    const Cell* cell = board.GetCell(_at);
    if (_chip <= 0) return cell && cell->Parts.Has(_part);
    constexpr float kFarthestFall = 5;  // cells, from one frame to the next
    const Cell* nearest = nullptr;
    float distance = kFarthestFall;
    for (const Cell& other : board.Cells()) {
      if (other.ChipType != _chip || other.BoardPos.DistanceTo(_at) >= distance) continue;
      nearest = &other;
      distance = other.BoardPos.DistanceTo(_at);
    }
    if (nearest) _at = nearest->BoardPos;
    return nearest;
  }

  BoardPos _at;
  CellPart _part = CellPart::BaseTile;
  int _chip = 0;
};

// The level's first obstacle if `id` is below 0.
const ObstacleUnlockingData* ObstacleOf(MatchBoard& board, int id) {
  const auto& obstacles = board.MatchBoardData().ObstaclesData;
  return id < 0 && !obstacles.empty() ? &obstacles.begin()->second : obstacles.Find(id);
}

// Closes its tip once the obstacle is open, which a quick player may do before the tip shows.
class PadlockMark : public Component {
 public:
  void Watch(int obstacle, std::string tip) { _obstacle = obstacle, _tip = std::move(tip); }

  void Step(float /*seconds*/) override {
    MatchBoard* board = LevelBoard();
    const auto* obstacle = board ? ObstacleOf(*board, _obstacle) : nullptr;
    if (obstacle && !obstacle->Unlocked && !obstacle->Unlocking) return;
    CloseTip(_tip);
    Scenes().Destroy(&GetObject());
  }

 private:
  int _obstacle = 0;
  std::string _tip;
};

// The padlock hangs in the obstacle's middle.
Object* MarkObstacle(Object& parent, MatchBoard& board, const EventData& tip) {
  constexpr float kPadlock = 1.1f;
  const int id = tip.Get<int>("obstacle");
  const auto* obstacle = ObstacleOf(board, id);
  if (!obstacle || obstacle->Cells.empty()) return nullptr;
  Vec2 sum;
  for (const Cell* cell : obstacle->Cells) sum += WorldPosOf(cell->BoardPos);
  Object* mark = Mark(parent, sum / static_cast<float>(obstacle->Cells.size()), kPadlock);
  mark->AddComponent<PadlockMark>()->Watch(id, tip.Get<std::string>("id"));
  return mark;
}

// Chips move, so only a tip about a fixed part of a cell can wait until the cell is in sight.
bool IsTargetInSight(const EventData& tip) {
  const Ref<TutorialFaderCreator> fader = Tutorials::Instance()->CurrentFader;
  if (fader && !fader->IsShowed()) return false;  // a lesson is moving the camera
  MatchBoard* board = tip.Has("cell") ? LevelBoard() : nullptr;
  const Cell* cell = board ? board->GetCell(tip.Get<BoardPos>("cell")) : nullptr;
  return !cell || (cell->IsChip() && !tip.Has("part")) || IsInSight(WorldPosOf(cell->BoardPos));
}

}  // namespace

void BoardTips::Created() {
  _events.On(BoardGuides::OnFaderNeeded, [this](const EventData& data) { BeginLesson(data); });
  _events.On(BoardGuides::OnLessonOver,
             [this](const EventData& data) { EndLesson(data.Get<std::string>("id")); });
  _events.On(BoardGuides::OnWayChanged, [this](const EventData& data) { ShowTheWay(data); });
  _events.On(BoardGuides::OnPortalOpen, [this](const EventData& data) { PointAtPortal(data); });
  _events.On(EventManager::OnOpenFormNeededEvent, [this](const EventData& data) {
    if (_mapArrow && IsMapWindow(data)) _mapArrow->HideArrow(false);
  });
  _events.On(EventManager::OnTutorialCloseNeededEvent,
             [this](const EventData& data) { _outOfSight.Remove(data.Get<std::string>("id")); });
  _events.On(EventManager::OnQuickRestartLevelPressed, [this] { DropAll(); });
}

Object* BoardTips::MarkTarget(const EventData& request) {
  MatchBoard* board = LevelBoard();
  if (!board) return nullptr;
  if (request.Has("obstacle")) return MarkObstacle(GetObject(), *board, request);
  if (request.Has("around")) {
    return MarkBlock(GetObject(), request.Get<std::vector<BoardPos>>("around"));
  }
  const Cell* cell = request.Has("cell") ? board->GetCell(request.Get<BoardPos>("cell")) : nullptr;
  if (!cell) return nullptr;
  Object* mark = Mark(GetObject(), WorldPosOf(cell->BoardPos));
  if (request.Has("part")) {
    mark->AddComponent<CellMark>()->MarkPart(*cell, request.Get<CellPart>("part"));
  } else if (cell->IsChip()) {
    mark->AddComponent<CellMark>()->MarkChip(*cell);
  }
  return mark;
}

bool BoardTips::WaitForSight(const EventData& request) {
  if (IsTargetInSight(request)) return false;
  _outOfSight.Add(request.Get<std::string>("id"), request);
  return true;
}

void BoardTips::ShowWhatCameIntoSight() {
  for (const std::string& id : _outOfSight.Ids()) {
    if (!IsTargetInSight(_outOfSight.Get(id))) continue;
    EventManager::OnTutorialNeededEvent.Call(_outOfSight.Remove(id));
  }
}

// ---- Lessons in the dark

void BoardTips::BeginLesson(const EventData& lesson) {
  const auto id = lesson.Get<std::string>("id");
  if (id == _lesson && HasTutorialFader()) return;
  EndLesson(_lesson);
  _lesson = id;
  if (!Player().Tutorials) return;
  _litCells = GetObject().Add("LitCells");
  std::vector<Object*> lit;
  for (const BoardPos at : lesson.Get<std::vector<BoardPos>>("cells")) {
    lit.push_back(Mark(*_litCells, WorldPosOf(at)));
  }
  HoldTips(id);
  Get<Tutorials>()->CreateFader(lit, kDarkness);
}

void BoardTips::EndLesson(const std::string& id) {
  ReleaseTips(id);
  if (id.empty() || id != _lesson) return;
  CloseTutorialFader();
  Scenes().Destroy(std::exchange(_litCells, nullptr).Get());
  _lesson.clear();
}

// If a level begins by showing a move, nothing else can be touched until the move is made.
void BoardTips::HoldFirstMove() {
  const MatchBoard* board = LevelBoard();
  const bool isWaited = board && !board->Tutorials.IsFirstMatchOver() && Player().Tutorials &&
                        WhatIsOnScreen() < Attention::PopUp;
  isWaited ? _firstMove.Take() : _firstMove.Release();
}

// Moves the camera until no panel covers the lit cells, then darkens the rest. Moves it again if
// the screen changes its shape.
void BoardTips::LeadView() {
  constexpr float kLookTime = 0.85f, kNear = 0.1f;
  constexpr Margins kPanels{240, 240, 200, 200};
  MatchBoard* board = LevelBoard();
  const Ref<TutorialFaderCreator> fader = Get<Tutorials>()->CurrentFader;
  if (!_litCells || !fader || !board || board->Camera().IsMoving()) return;
  std::vector<Vec2> lit;
  for (const auto& mark : _litCells->Children()) lit.push_back(mark->WorldPosition());
  if (lit.empty()) return;
  const auto [left, right] = std::ranges::minmax(lit, {}, &Vec2::x);
  const auto [bottom, top] = std::ranges::minmax(lit, {}, &Vec2::y);
  const Vec2 low{left.x, bottom.y}, high{right.x, top.y}, middle = (low + high) / 2;
  const bool isInMiddle = Distance(board->Camera().Position(), middle) < kNear;
  if (isInMiddle || (IsInSight(low, kPanels) && IsInSight(high, kPanels))) return fader->Show();
  board->Camera().MoveTo(middle, kLookTime, [board] { board->CameraMovedToBoard(true); });
}

// Closing the fader ends its lesson.
void BoardTips::Step(float /*seconds*/) {
  HoldFirstMove();
  LeadView();
  if (LevelBoard() && WhatIsOnScreen() <= Attention::Tip)
    LevelBoard()->Tutorials.TeachWhatIsInView();
  ShowWhatCameIntoSight();
  PointAtMap();
  if (!_lesson.empty() && !HasTutorialFader()) EndLesson(std::string(_lesson));
}

void BoardTips::DropAll() {
  EndLesson(std::string(_lesson));
  _outOfSight = {};
  CloseTip("");
  ShowTheWay({});
  PointAtPortal({});
}

// ---- Arrows

void BoardTips::ShowTheWay(const EventData& way) {
  constexpr float kAlarm = 3;
  if (!way.Has("cell") || !LevelBoard()) {  // a board that is being destroyed still asks
    if (_wayArrow) _wayArrow->ForgetTarget();
    return;
  }
  if (!_wayArrow) {
    Object* object = Scenes().Make("Prefabs/UI/tips/WayPointArrowPrefab", UICanvas());
    PutBelowWindows(*object);
    _wayArrow = object->Get<WayPointArrow>();
    _wayArrow->InitTutorial();
  }
  _wayArrow->ChangeTarget(way.Get<BoardPos>("cell"), kAlarm);
}

void BoardTips::PointAtPortal(const EventData& portal) {
  if (!portal.Has("cell")) {
    if (_portalArrow) std::exchange(_portalArrow, nullptr)->HideArrow(true);
    return;
  }
  if (_portalArrow) return;
  _portalArrow = ArrowScript::CreateArrow(false, &GetObject());
  Object& arrow = _portalArrow->GetObject();
  arrow.SetName("arrow_at_portal");
  arrow.SetWorldPosition(WorldPosOf(portal.Get<BoardPos>("cell")) + MapConsts::ARROW_AT_PORTAL);
  arrow.SetScale(0.6f);
  _portalArrow->SetFromRightToLeft();
  _portalArrow->ShowArrow();
}

// The tip about the map comes with a golden arrow.
void BoardTips::PointAtMap() {
  const Ref<TutorialTip> tip = Get<Tutorials>()->CurrentTutorials.Get(TutorialConsts::TUTORIAL_35);
  const Object* flag = tip ? tip->PointsAt() : nullptr;
  if (!flag && _mapArrow) std::exchange(_mapArrow, nullptr)->HideArrow(true);
  if (!flag || _mapArrow) return;
  _mapArrow = ArrowScript::Make("YellowArrowPrefabTutorial");
  _mapArrow->GetObject().SetName("arrow_Tutor19");
  _mapArrow->AttachToObject(flag, {140, 60}, kAbove);
  _mapArrow->SetFromRightToLeft();  // from above, it would cover the map
}
