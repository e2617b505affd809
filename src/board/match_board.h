#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/events/event.h"
#include "app/qaction.h"
#include "board/board_exploration.h"
#include "board/board_tutorials.h"
#include "board/board_view.h"
#include "board/camera/board_camera.h"
#include "board/input/board_mouse_state.h"
#include "board/level/map.h"
#include "board/match_board_data.h"
#include "board/rules/match_strategy.h"
#include "board/strategies/board_strategy.h"

struct UserData;

// The board of one level. It runs all rules by itself; a scene only shows it and passes touches
// on. Its owner calls `Update` each frame:
//
//   MatchBoard board(player, random);
//   board.AddBoardStrategy(std::make_unique<StatisticStrategy>());
//   board.Init(std::move(map), std::move(cells), LevelType::Normal);
//
// It also runs its own steps, such as a falling chip or a pause before the next message.
class MatchBoard : public QActionWorker {
 public:
  // The view and the camera must outlive the board. Without them, it runs unseen.
  MatchBoard(UserData& player, Random& random, BoardView* view = nullptr,
             BoardCamera* camera = nullptr);
  ~MatchBoard() override;

  template <class T>
  T& AddBoardStrategy(std::unique_ptr<T> strategy) {
    T& added = *strategy;
    _strategies.push_back(std::move(strategy));
    return added;
  }
  void Init(Map map, CellGrid cells, LevelType levelType);
  void UnInit();  // stops everything that runs; the destructor calls it too

  void Update(float seconds);
  // Requests a refresh of the board in the next frame.
  void SetMustRefresh(::RefreshType type);

  // ---- Messages to the strategies, in their order
  void SetBoardValue(BoardValueType type, int id = 0, float value = 0, BoardPos at = {});
  void OnMatch(::RefreshType type, BoardPos lastCell, const CellList& cells);

  // ---- Parts
  const Map& MapData() const { return _map; }
  CellGrid& Cells() { return _cells; }
  Cell* GetCell(int x, int y) { return _cells.Get(x, y); }
  Cell* GetCell(BoardPos at) { return _cells.Get(at); }
  int GetCellId(int x, int y);  // its chip, or -1 when it holds none
  ::MatchBoardData& MatchBoardData() { return *_data; }
  UserData& Player() { return _player; }
  int LevelNumber() const { return _levelNumber; }  // that it was built for
  BoardPos StartingPoint() const;                   // where a new level begins
  BoardView& View() { return *_view; }
  BoardCamera& Camera() { return *_camera; }
  Random& Chance() { return _random; }

  // ---- Changes of a cell that the player sees
  void SetChip(Cell& cell, int chip);  // at once; 0 takes the chip away
  void BreakIce(Cell& cell, int layers = 1);
  void BreakChain(Cell& cell);
  void CountForDailyQuest(DailyQuestType type, int count = 1);

  // ---- Moves
  bool SwapCell(Cell* cell1, Cell* cell2);  // false when it is refused
  bool SetSelectCell(Cell* cell);           // null selects nothing
  Cell* GetSelectCell() { return _selCell; }
  bool HasMoves() const;  // or time, in a timed game
  void UseMove();
  void BlowSpecialChip(Cell& cell);  // goes off at the next refresh
  void MatchOnCheat();
  void Reshuffle();
  void AddScorePoints(const Cell& cell, int points, bool useOffset = false);
  void ResetCascadeCounter() { _cascadeCounter = 0; }

  // ---- The level's end
  void FinishLevel(BoardValueType finishCommand);
  void UpdateBoardStatistic(bool checkLevelTileOnly);
  void SaveCurrentLevel();
  bool IsAtRest() const;  // a save would change nothing that the player sees

  // ---- The part in play, around the middle of the screen
  void RecalcActiveArea();
  bool IsCellInActiveRect(const Cell& cell) const { return ActiveRect.Contains(cell.BoardPos); }
  // The player controls the view: no lesson is running, and the camera isn't moving to a place.
  bool IsViewFree() const;
  BoardPos CenterPos() const { return BoardPosAt(_camera->Position()); }
  Cell* GetCellOnPoint(Vec2 screen) { return GetCell(BoardPosAt(_camera->ScreenToWorld(screen))); }
  // `obstacle`: the camera moves to an obstacle, and discovers little on the way.
  void MoveCameraToPos(BoardPos at, float seconds, Vec2 offset = {}, bool obstacle = false,
                       std::function<void()> arrived = {});
  // Moves to the area's center and makes the area active. Does nothing if it has no cells.
  void MoveCameraToArea(int area, float seconds);
  void MoveCameraToPosWithZoom(BoardPos at, float seconds, Vec2 offset = {});
  void CameraMovedToBoard(bool obstacle);
  Cell* FindTheNearesValidCell(BoardPos at);  // for a jump: there is room to play around it
  Cell* FindtheClosestWaypoint();
  BoardPos GetExistantCells(BoardPos at) const;  // the nearest position inside the map

  // ---- State
  GameBoardState BoardState = GameBoardState::GBS_StartLevelAnimation;
  BoardPauseType PauseType = BoardPauseType::BPT_None;
  ::RefreshType RefreshType = ::RefreshType::RT_None;  // pending
  bool DoNotUpdate = false;                            // the scene doesn't step the board
  // Running steps that move or take chips. The board is at rest while it is 0.
  int FallCount = 0;
  int RemovedChipsCount = 0;     // chips that were taken and not replaced yet
  bool MatchHandled = false;     // the first match after the player's swap was handled
  BoardRect ActiveRect;          // the part in play
  float ActiveRectExtender = 1;  // larger while the camera is zoomed out
  // Special chips that go off at the next refresh, and swapped chips that will match. A cell
  // may be listed twice; each removal takes one entry.
  CellList JustSwapedCells;
  void RemoveFromJustSwaped(const Cell& cell);

  // ---- The pointer
  Vec2 MousePos{-1e6f, -1e6f};  // screen pixels; far off the map until the pointer has moved
  bool MousePressed = false;
  Cell* CellOnMouse = nullptr;
  std::shared_ptr<BoardMouseStateBase> MouseState;  // copy it before a call, which may replace it

  // A window or lesson has the player's attention, and clocks are paused.
  bool IsHeld() const;

  // ---- Power-ups
  PowerUpType ActivePowerUp = PowerUpType::None;  // in the player's hand
  std::vector<PowerUpType> activePowerUps;        // at work
  bool IsPowerupDragging = false;
  QActionWorker PowerUpWorker;
  bool IsPowerUpStriking() const;  // not counting those that last for a while

  // ---- The level
  int Timer = 0;  // seconds allowed
  int Difficulty = 1;
  std::string BonusGoal, BonusGoalText;
  CellList itemsInRock;
  MatchStrategy MatchCore;
  BoardExploration Exploration;
  BoardTutorials Tutorials;

 private:
  void DealChips();
  void InitAreas();
  void CountValidTiles();
  CellList WindowCells();  // of the part in play, without its last row and column
  void TrackPointer();
  bool MustRefresh() const;
  void Refresh();
  void ComeToRest();
  void CloseCascade();
  void CheckOutOfMoves();
  void CheckChallengeWon();
  void ClearSelection();
  void DropWhatIsHeld();
  void ReshuffleChips();
  bool CanReshuffle(const Cell& cell) const;
  void CheckCollectedRunesAmount();
  void RemindOfGoals();
  bool LevelGoalsProgressChanged();
  void PreRefresh();

  UserData& _player;
  int _levelNumber = 0;
  Random& _random;
  BoardView* _view;
  BoardCamera* _camera;
  BoardCamera _ownCamera;  // for a board without a scene
  Map _map;
  CellGrid _cells;
  std::shared_ptr<::MatchBoardData> _data;
  std::vector<std::unique_ptr<IBoardStrategy>> _strategies;
  EventListener _events;

  Cell* _selCell = nullptr;
  BoardPos _lastSelCel;  // where the player's last swap began
  int _cascadeCounter = 0;
  bool _outOfMovesPending = false;
  BoardValueType _finishBoardCommand = BoardValueType::BVT_AllLevelStuffCleared;
  // Levels 2 to 5 remind a player who makes no progress of the level's goals.
  bool _remindsOfGoals = false;
  int _movesSinceReminder = 0;
  float _lastBadgePoints = 0;
};
