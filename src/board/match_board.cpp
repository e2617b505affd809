#include "board/match_board.h"

#include <algorithm>
#include <cstdio>

#include "app/events/event_manager.h"
#include "data/level_resources.h"
#include "data/level_time.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"

namespace {

constexpr int kDefaultMoves = 100;
constexpr int kMatchesOfLongCascade = 8;
constexpr float kOutOfMovesDelay = 0.7f;
constexpr float kChallengeWonDelay = 1;

BoardView unseen;

int OrDefault(int value, int fallback) {
  return value == 0 ? fallback : value;
}

bool CountsForArea(const Cell& cell) {
  return cell.IsChip() || cell.IsBlocker() || cell.TileType != TileType::TT_None;
}

bool CanHover(const Cell* cell) {
  return cell && !cell->Locked && cell->Enabled && cell->IsChip() && !cell->IsHeld();
}

}  // namespace

FieldAreaData* MatchBoardData::ActiveAreaData() {
  return AreaData.Find(std::max(ActiveArea, 0));
}

MatchBoard::MatchBoard(UserData& player, Random& random, BoardView* view, BoardCamera* camera)
    : MatchCore(*this, random),
      Exploration(*this),
      Tutorials(*this),
      _player(player),
      _levelNumber(player.CurrentLevelNumber),
      _random(random),
      _view(view ? view : &unseen),
      _camera(camera ? camera : &_ownCamera),
      _data(std::make_shared<::MatchBoardData>()) {
  _player.SetMatchBoardData(_data, &_data->BadgeStatistic);
}

MatchBoard::~MatchBoard() {
  UnInit();
}

BoardPos MatchBoard::StartingPoint() const {
  const std::string text = _map.Properties.GetPropertyAsString("StartingPoint");
  BoardPos at;
  if (std::sscanf(text.c_str(), "%d,%d", &at.x, &at.y) != 2) {
    LogWarning("A level's starting point reads \"{}\" instead of column,row", text);
  }
  return at;
}

void MatchBoard::Init(Map map, CellGrid cells, LevelType levelType) {
  _levelNumber = _player.CurrentLevelNumber;
  _map = std::move(map);
  _cells = std::move(cells);

  const PropertyCollection& properties = _map.Properties;
  _data->LevelType = levelType;
  _data->Scores = ScoresData(properties.GetPropertyAsInt("scores"));
  _data->MoveCount = _data->MovesLimit =
      OrDefault(properties.GetPropertyAsInt("moveslimit"), kDefaultMoves);
  BonusGoal = properties.GetPropertyAsString("BonusGoal");
  Difficulty = OrDefault(properties.GetPropertyAsInt("Difficulty"), 1);
  Timer = _map.SecondsToPlay().value_or(0);
  _player.ObstacleItems.clear();
  _player.LastLevelWinTrigger = false;
  _data->SessionData = {
      {"levelname", _map.Name}, {"levelnumber", std::to_string(LevelNumber())}, {"iswin", "0"}};

  const bool isResumed = _player.IsCurrentLevelSaved();
  if (!isResumed) {
    _player.SavedActiveLevelData = {};
    BeginLevelResources(_player);
    _player.SetNewTimer(Timer, Difficulty);
    _player.StartLevelTime = _player.SavedTimeForLevel = 0;
    _player.TimeEnded = _player.resetLevel = false;
  }
  const int moves = isResumed ? _player.SavedActiveLevelData.BoardData.MoveCount : _data->MoveCount;
  EventManager::OnChangeMovesEvent.Call({{"force", ""}, {"count", moves}});

  _data->Initialized = true;
  DealChips();
  InitAreas();
  Exploration.CountCells();
  Tutorials.MakeChipsForTutorial();
  if (isResumed) {
    RecalcActiveArea();
  } else {
    MoveCameraToPos(StartingPoint(), 0);
  }
  for (const auto& strategy : _strategies) strategy->OnInit(*this);
  if (!isResumed) CountValidTiles();
  SetBoardValue(BoardValueType::BVT_CheckLevel);

  _events.On(EventManager::OnCalculateMap, [this] { Exploration.MapOpened(); });
  _events.On(EventManager::OnMapCollectEvent, [this] { Exploration.OpenEntireMap(); });
  _events.On(EventManager::OnChronicleRuneCollectEvent, [this] { CheckCollectedRunesAmount(); });
  _events.On(EventManager::OnMapMoveEvent, [this] { MatchCore.DelayHint(); });
  CheckCollectedRunesAmount();
}

void MatchBoard::DealChips() {
  for (Cell& cell : _cells) {
    if (_data->LevelType != LevelType::Challenge) {
      MatchCore.InitChipAsFalling(cell);
    } else if (cell.ChipType == MatchConsts::ChipAvailableValue) {
      cell.ChipType = MatchConsts::NoChipEver;
    }
  }
}

void MatchBoard::InitAreas() {
  for (const Cell& cell : _cells) {
    if (cell.AreaIndex < 0 || !CountsForArea(cell)) continue;
    FieldAreaData& area = _data->AreaData[cell.AreaIndex];
    const auto [x, y] = cell.BoardPos;
    area.Index = cell.AreaIndex;
    area.BoundRectTL = {std::min(area.BoundRectTL.x, x), std::min(area.BoundRectTL.y, y)};
    area.BoundRectRB = {std::max(area.BoundRectRB.x, x), std::max(area.BoundRectRB.y, y)};
    area.CalcCenter();
  }
}

// Areas that open later add their tiles then.
void MatchBoard::CountValidTiles() {
  _data->ValidTiles = static_cast<int>(std::ranges::count_if(
      _cells, [](const Cell& cell) { return cell.AreaIndex == 0 && cell.CanContainItem(); }));
}

void MatchBoard::UnInit() {
  if (BoardState == GameBoardState::GBS_Unloading) return;
  BoardState = GameBoardState::GBS_Unloading;
  _events.Clear();
  _camera->Stop();
  PowerUpWorker.ResetActions();  // may add steps to the board
  ResetActions();
  SetBoardValue(BoardValueType::BVT_UnloadLevel);
  for (const auto& strategy : _strategies) strategy->OnUnInit();
  _strategies.clear();
  MouseState = nullptr;
  // The records outlive the cells.
  for (auto& [id, obstacle] : _data->ObstaclesData) obstacle.Cells.clear();
  for (TreasureChest& chest : _data->TreasureChestsData) chest.Cells.clear();
  for (ResourceVein& vein : _data->ResourceVeinsData) vein.Cells.clear();
}

// ---- Each frame

void MatchBoard::Update(float seconds) {
  TrackPointer();
  if (PauseType != BoardPauseType::BPT_Strategys) {
    if (MustRefresh()) Refresh();
    MatchCore.Update(seconds);
    for (const auto& strategy : _strategies) strategy->Update(*this, seconds);
  }
  if (PauseType == BoardPauseType::BPT_Actions) return;
  UpdateActions(seconds);
  PowerUpWorker.UpdateActions(seconds);
}

void MatchBoard::TrackPointer() {
  Cell* now = GetCellOnPoint(MousePos);
  Cell* before = std::exchange(CellOnMouse, now);
  if (now == before) return;
  if (before) {
    SetBoardValue(BoardValueType::BVT_OnCellMouseLeave, 0, 0, before->BoardPos);
    _view->ChipHovered(*before, false);
  }
  if (CanHover(now) && !MousePressed) _view->ChipHovered(*now, true);
  SetBoardValue(BoardValueType::BVT_OnCellMouseEnter, 0, 0, now ? now->BoardPos : BoardPos{-1, -1});
}

void MatchBoard::SetMustRefresh(::RefreshType type) {
  if (RefreshType != RefreshType::RT_Humman) RefreshType = type;
}

bool MatchBoard::MustRefresh() const {
  const bool isPlaying = BoardState == GameBoardState::GBS_Normal ||
                         BoardState == GameBoardState::GBS_BlowingAllBeforeFinish;
  return isPlaying && RefreshType != RefreshType::RT_None;
}

bool MatchBoard::IsViewFree() const {
  return !TimeStopHold::IsLesson() && !_camera->IsMoving();
}

bool MatchBoard::IsHeld() const {
  return _player.TimeStop || TimeStopHold::IsLesson();
}

bool MatchBoard::IsPowerUpStriking() const {
  return PowerUpWorker.RunningActions().size() > activePowerUps.size();
}

// Saves hold only resting chips, so everything in motion is played out at once: swaps, cascades,
// striking power-ups. Lasting power-ups go on.
void MatchBoard::ComeToRest() {
  constexpr float kFrame = 1 / 20.0f;
  constexpr int kLongestCascade = 20 * 60;  // frames
  const auto isMoving = [&] { return FallCount > 0 || MustRefresh() || IsPowerUpStriking(); };
  for (int frame = 0; frame < kLongestCascade && isMoving(); ++frame) {
    if (MustRefresh()) Refresh();
    UpdateActions(kFrame);
    if (IsPowerUpStriking()) PowerUpWorker.UpdateActions(kFrame);
  }
}

// One link of a cascade. Each step that it starts requests the next refresh when it ends; the
// cascade is over when nothing matches and nothing moves.
void MatchBoard::Refresh() {
  RecalcActiveArea();
  CellList taken;
  MatchCore.CheckBoard(taken);
  if (!taken.empty()) {
    OnMatch(RefreshType, _lastSelCel, taken);
    if (RefreshType == RefreshType::RT_Humman) MatchHandled = true;
  } else if (FallCount == 0) {
    JustSwapedCells.clear();  // the camera may have moved on before they could match
    CloseCascade();
    CheckOutOfMoves();
    CheckChallengeWon();
  }
  RefreshType = RefreshType::RT_None;
  RecalcActiveArea();
}

void MatchBoard::CloseCascade() {
  const bool hadBadge = _data->BadgeStatistic.Badge;
  _data->CheckBadge();
  if (BoardState == GameBoardState::GBS_BlowingAllBeforeFinish) {
    if (MatchCore.IsFieldContainsBombsOrAmphoras()) {
      MatchCore.BlowAllBombsBeforeFinish();
    } else {
      FinishLevel(_finishBoardCommand);
    }
    return;
  }
  if (!hadBadge && _data->BadgeStatistic.Badge) return;
  const int matches = std::exchange(_cascadeCounter, 0);
  if (matches >= 1) SetBoardValue(BoardValueType::BVT_CascadesFinished);
  if (matches >= kMatchesOfLongCascade) {
    SetBoardValue(BoardValueType::BVT_CascadeWith5MatchesCreated);
  }
}

void MatchBoard::CheckOutOfMoves() {
  if (HasMoves() || BoardState != GameBoardState::GBS_Normal || _outOfMovesPending) return;
  _outOfMovesPending = true;
  AddParalelAction(std::make_shared<ExecuteAction>(
      [this] {
        _outOfMovesPending = false;
        // Whatever still moves, and power-ups at work, may yet win the level.
        const bool isSmashing = Contains(activePowerUps, PowerUpType::Morningstar);
        const bool isOver = !HasMoves() && FallCount == 0 && !IsPowerUpStriking() && !isSmashing;
        if (!isOver) return SetMustRefresh(RefreshType::RT_Normal);
        DropWhatIsHeld();
        SetBoardValue(BoardValueType::BVT_OutOfMoves);
      },
      kOutOfMovesDelay));
}

void MatchBoard::CheckChallengeWon() {
  if (_data->LevelType != LevelType::Challenge) return;
  const bool isEmpty = std::ranges::none_of(WindowCells(), &Cell::IsChip);
  if (!isEmpty) return;
  PauseType = BoardPauseType::BPT_Input;
  BoardState = GameBoardState::GBS_Win;
  AddParalelAction(std::make_shared<ExecuteAction>(
      [this] { SetBoardValue(BoardValueType::BVT_AllChipsCleared); }, kChallengeWonDelay));
}

// ---- Messages

void MatchBoard::SetBoardValue(BoardValueType type, int id, float value, BoardPos at) {
  // Steps that end with the level must not send messages.
  const bool isOver = BoardState == GameBoardState::GBS_Unloading;
  if (isOver && type != BoardValueType::BVT_UnloadLevel) return;
  for (const auto& strategy : _strategies) strategy->OnSetValue(*this, type, id, value, at);
}

void MatchBoard::OnMatch(::RefreshType type, BoardPos lastCell, const CellList& cells) {
  for (const auto& strategy : _strategies) strategy->OnMatch(*this, type, lastCell, cells);
  ++_cascadeCounter;
  _view->PlaySound("match_create_" +
                   std::to_string(std::min(_cascadeCounter, kMatchesOfLongCascade)));
}

// ---- Cells

int MatchBoard::GetCellId(int x, int y) {
  const Cell* cell = GetCell(x, y);
  return cell && cell->IsChip() ? cell->ChipType : -1;
}

void MatchBoard::SetChip(Cell& cell, int chip) {
  cell.ChipType = chip;
  cell.ChipAttributes.Clear();
  if (cell.IsChip()) cell.ContainedChip = true;
  _view->ChipChanged(cell);
}

void MatchBoard::BreakIce(Cell& cell, int layers) {
  cell.Ice -= layers;
  if (!cell.IsHeld()) cell.Parts.Remove(CellPart::Blocker);
  _view->IceChanged(cell);
}

void MatchBoard::BreakChain(Cell& cell) {
  --cell.Chain;
  if (!cell.IsHeld()) cell.Parts.Remove(CellPart::Blocker);
  _view->ChainChanged(cell);
}

void MatchBoard::RemoveFromJustSwaped(const Cell& cell) {
  const auto found = std::ranges::find(JustSwapedCells, &cell);
  if (found != JustSwapedCells.end()) JustSwapedCells.erase(found);
}
