#pragma once

#include <optional>

#include "minigames/arcade/arcade_board.h"
#include "minigames/arcade/vezuveder/vezuveder_game.h"
#include "minigames/arcade/vezuveder/vezuveder_tiles.h"

// The board of the building game: handles swipes, and shows the buildings reached and the reward
// for the next one.
class VezuvederManager : public ArcadeBoard {
 public:
  VezuvederManager() : ArcadeBoard(EMinigameType::Vezuveder) {}

  void Fields(FieldVisitor& field) override;
  void Created() override;
  void Step(float seconds) override;
  void PointerDown(const PointerEvent& event) override;
  void PointerUp(const PointerEvent& event) override;

  const VezuvederGame& Game() const { return _game; }

 private:
  void StartRun() override;
  Routine Play();
  Routine Turn(Swipe swipe);
  void AddTile();

  void GetBuildingReward(int level);
  void UpdateBuildingsProgress(int level);
  Routine ChangeAnnouncement();
  void ShowNextReward();

  VezuvederGame _game;
  VezuvederTiles _tiles;
  int _nextBuilding = 0;  // that brings a reward
  Reward _nextReward;

  float _minSwipeLength = 200;  // in the board's units
  std::optional<Vec2> _firstPressPos;
  Swipe _swipe = Swipe::None;

  Ref<Object> _strip, _announcement;
  RoutineHandle _announcing;
};
