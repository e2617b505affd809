#pragma once

#include <memory>
#include <optional>

#include "app/events/event.h"
#include "board/camera/match_camera_zoomer.h"
#include "board/input/board_pointer.h"
#include "board/match_board.h"
#include "board/view/board_scene_view.h"
#include "engine/scene/component.h"

// Runs one level in its scene, from the moment the scene opens until it is left: loads the map,
// builds the board with all its strategies, passes touches on and steps the board.
class MatchManager : public Component {
 public:
  void Created() override;
  void Started() override;
  void Step(float seconds) override;
  void LateStep(float seconds) override;
  void Destroyed() override;
  void Fields(FieldVisitor& field) override;

  // Adds the strategies to a new board. Set by the features, which the board must not depend on.
  static inline void (*AddStrategies)(MatchBoard& board, bool reloaded,
                                      Object* background) = nullptr;

  MatchBoard* GetGameBoard() const { return _gameBoard.get(); }  // null while there is none
  // Destroys the board, and leaves for the empty scene.
  void UnInitDedezeAsync();

 private:
  void LoadMap();
  void WhenSceneStands(void (MatchManager::*then)());
  void LeaveUnplayableLevel();
  void OnMapLoaded();
  void SetMapInitialized();
  void DropBoard();
  void WhileBoardWorks(const std::function<void()>& work);
  void CountTime(float seconds);
  void KeepWhatWasPlayed();
  PointerOver WhatIsUnderPointer() const;
  void KeepDroppedRequest(const EventData& request);
  void RepeatDroppedRequest();

  void OnFinishLevelButtonPressed(const EventData& data);
  void OnEventFromResurrectWindowEvent(const EventData& data);
  void OnNeedSaveLevelEvent();
  void OnQuickRestartLevelPressed();

  Ref<Object> _boardObject, _boardBackgroundObject;
  Ref<Camera> _camera;
  Ref<MatchCameraZoomer> _zoomer;
  Map _map;                           // loaded, until the board takes it
  std::shared_ptr<UserData> _player;  // the board's, even if another profile is active by now
  std::unique_ptr<BoardSceneView> _view;
  Random _chance;  // the board's own, so that random effects don't change how a level goes
  std::unique_ptr<MatchBoard> _gameBoard;
  BoardPointer _pointer;
  std::optional<EventData> _droppedRequest;  // a window that the end of a lost level needs
  float _timer = 0;                          // of the current second
  float _unsaved = 0;                        // seconds of play
  bool _mapInitialized = false, _isBoardWorking = false;
  EventListener _events;
};
