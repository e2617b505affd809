#include "board/match_manager.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/services.h"
#include "board/camera/panels.h"
#include "board/cheats/match_cheats.h"
#include "board/input/board_mouse_matching_state.h"
#include "board/level/cell_builder.h"
#include "board/level/level_files.h"
#include "board/level/level_summary.h"
#include "board/level/map_reader.h"
#include "board/strategies/background_strategy.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"

using SCENE_ID = UIConsts::SCENE_ID;

namespace {

constexpr float kMostUnsaved = 40;  // seconds of play; the save then waits for the board to rest

void ReportStart(UserData& player) {
  AnalyticsService& analytics = *TheServices().analytics;
  const std::string level = LevelFiles().GetRealLevelNameByTextAssetName(player);
  const int number = player.CurrentLevelNumber;
  if (player.RestartCounter == 0) {
    analytics.Report("level_started", {{"level", level}});
    if (number > 1) {
      player.AddAnalyticsEvent(fmt::format("zz_{:03}_010_lvl{}_started", number, number));
    }
  }
  if (player.IsCurrentLevelSaved()) analytics.Report("level_resumed", {{"level", level}});
}

}  // namespace

void MatchManager::Fields(FieldVisitor& field) {
  FIELDS(_boardObject, _boardBackgroundObject, _camera, _zoomer);
}

// ---- The level opens

void MatchManager::Created() {
  GameManager& game = *GameManager::Instance();
  if (!game.IsInitialized()) {  // the scene was opened directly
    game.Initialize();
    game.Flow().SetCurrentScene(SCENE_ID::VAZUR3);
    MusicManager::InitMusicManager();
  }
  MatchCheats::InputCheatcode.clear();
  _events.On(EventManager::OnQuickRestartLevelPressed, [this] { OnQuickRestartLevelPressed(); });
  _events.On(EventManager::OnFinishLevelButtonPressed,
             [this](const EventData& data) { OnFinishLevelButtonPressed(data); });
  _events.On(EventManager::OnEventFromResurrectWindowEvent,
             [this](const EventData& data) { OnEventFromResurrectWindowEvent(data); });
  _events.On(EventManager::OnNeedSaveLevelEvent, [this] { OnNeedSaveLevelEvent(); });
  for (Event* find :
       {&EventManager::OnChronicleRuneCollectEvent, &EventManager::OnPlayObstacleUnlockAnimEvent,
        &EventManager::OnTreasureChestGiveReward}) {
    _events.On(*find, [this] { _unsaved = kMostUnsaved; });
  }
  _events.On(EventManager::OnOpenFormNeededEvent,
             [this](const EventData& request) { KeepDroppedRequest(request); });
  _events.On(EventManager::OnStopUpdateBoard, [this](const EventData& data) {
    if (_gameBoard) _gameBoard->DoNotUpdate = !data.Has("update");
  });
}

void MatchManager::Started() {
  Player().LastLevelWinTrigger = false;
  LoadMap();
}

void MatchManager::LoadMap() {
  _player = Settings().User;
  UserData& player = *_player;
  const std::string file = LevelFiles().GetLevelFile(player.GetNeededRandomLevelIndex(), player);
  const auto text = file.empty() ? std::nullopt : Resources().Text("Data/Levels/" + file);
  std::optional<Map> map = text ? ReadMap(file, *text) : std::nullopt;
  if (!map) {
    LogError("The level {} can't be played", player.CurrentLevelNumber);
    return WhenSceneStands(&MatchManager::LeaveUnplayableLevel);
  }
  _map = std::move(*map);
  Settings().OnMapLoadComplete(SummaryOf(_map, player.CurrentLevelNumber));
  BackgroundStrategy::LoadAhead(player);
  WhenSceneStands(&MatchManager::OnMapLoaded);
}

// Waits for the windows, which the level's beginning uses, and for the pictures, to avoid stutter.
void MatchManager::WhenSceneStands(void (MatchManager::*then)()) {
  constexpr float kPause = 0.1f;
  const bool lacksWindows =
      Scenes().FindComponent<WindowCreator>() && !GameManager::Flow().IsUICreatorReady();
  if (!lacksWindows && !Resources().IsLoading()) return (this->*then)();
  After(kPause, [this, then] { WhenSceneStands(then); });
}

// Tells the player why, then returns to the village.
void MatchManager::LeaveUnplayableLevel() {
  constexpr auto kDialog = UIConsts::FORM_ID::CONFIRM_WINDOW;
  const std::function<void()> leave = [] { GameManager::Flow().TransitToScene(SCENE_ID::VILLAGE); };
  EventManager::OnHideLoaderEvent.Call();
  EventManager::OnOpenFormNeededEvent.Call({{"form", kDialog},
                                            {"type", "information_dialog"},
                                            {"parameter", Localer::GetText("LevelNotOpened")},
                                            {"callbackYes", leave}});
  if (!GameManager::Flow().IsWindowOpened(kDialog)) leave();
}

void MatchManager::OnMapLoaded() {
  constexpr float kPause = 0.1f;
  if (_player != Settings().User) return LoadMap();  // the new player is in another level
  UserData& player = *_player;
  const bool isAnotherSaved = player.IsLevelSaved && !player.IsCurrentLevelSaved();
  if (isAnotherSaved) player.ClearSavedLevel();
  _view = std::make_unique<BoardSceneView>(*_boardObject, *_camera);
  _chance.Seed(static_cast<std::uint64_t>(GameRandom().Range(0, 1 << 30)));
  _gameBoard = std::make_unique<MatchBoard>(player, _chance, _view.get(), _zoomer.Get());
  _view->SetBoard(*_gameBoard);
  _zoomer->SetBoard(_gameBoard.get());
  if (AddStrategies) AddStrategies(*_gameBoard, player.IsLevelSaved, _boardBackgroundObject.Get());
  _gameBoard->MouseState = std::make_shared<BoardMouseMatchingState>(*_gameBoard);
  const LevelType type = LevelTypeOf(_map);
  CellGrid cells = BuildCells(_map);
  _gameBoard->Init(std::move(_map), std::move(cells), type);
  if (player.IsCurrentLevelSaved()) _gameBoard->SetBoardValue(BoardValueType::BVT_RestoreLevel);
  _view->ShowAllTiles();
  After(kPause, [this] { SetMapInitialized(); });
  ReportStart(player);
  TheLevelInPlay().Begin(_player);
}

void MatchManager::SetMapInitialized() {
  _mapInitialized = true;
  EventManager::OnHideLoaderEvent.Call();
  if (Player().CurrentLevelNumber == 5) EventManager::OnNeedTutor42Event.Call();
}

// ---- Each frame

void MatchManager::Step(float seconds) {
  CountTime(seconds);
  RepeatDroppedRequest();
  if (!_gameBoard || !_mapInitialized || _gameBoard->DoNotUpdate) return;
  MatchCheats::CheckMatchCheats(*_gameBoard);
  _pointer.Update(*_gameBoard, GameInput().Position(), GameInput().Held(), WhatIsUnderPointer(),
                  seconds);
  WhileBoardWorks([&] { _gameBoard->Update(seconds); });
  KeepWhatWasPlayed();
}

void MatchManager::WhileBoardWorks(const std::function<void()>& work) {
  _isBoardWorking = true;
  work();
  _isBoardWorking = false;
}

void MatchManager::LateStep(float seconds) {
  if (_view) _view->Step(seconds);
}

void MatchManager::CountTime(float seconds) {
  if (Player().TimeStop || !TheLevelInPlay().IsRunning()) return;
  _unsaved += seconds;
  _timer += seconds;
  if (_timer <= 1) return;
  _timer -= 1;
  ++Player().StartLevelTime;
}

// The program may end at any moment, and nobody wants to play the same part again.
void MatchManager::KeepWhatWasPlayed() {
  if (_unsaved < kMostUnsaved || !TheLevelInPlay().IsRunning() || !_gameBoard->IsAtRest()) return;
  Settings().Save(SaveTo::Device);
}

PointerOver MatchManager::WhatIsUnderPointer() const {
  const Vec2 at = GameInput().Position(), screen = _gameBoard->Camera().ScreenSize();
  const bool isOnScreen = Rect{0, 0, screen.x, screen.y}.Contains(at);
  if (!isOnScreen || GameManager::Flow().IsSomeWindow() || Player().TimeStop) {
    return PointerOver::Other;
  }
  if (!GameInput().IsOverUI()) return PointerOver::Board;
  const bool isSeen = !_gameBoard->IsHeld() && !IsBehindPanels(at, screen);
  return isSeen ? PointerOver::Panel : PointerOver::Other;
}

// ---- What the windows around the level ask for

// The last move may end behind a window, and the flow doesn't open a second one.
void MatchManager::KeepDroppedRequest(const EventData& request) {
  if (!_isBoardWorking || _gameBoard->BoardState != GameBoardState::GBS_Failed) return;
  if (GameManager::Flow().IsWindowOpened(request.Get<UIConsts::FORM_ID>("form"))) return;
  _droppedRequest = request;
}

void MatchManager::RepeatDroppedRequest() {
  if (!_droppedRequest || GameManager::Flow().IsSomeWindow()) return;
  const EventData request = *std::exchange(_droppedRequest, std::nullopt);
  if (TheLevelInPlay().IsRunning()) EventManager::OnOpenFormNeededEvent.Call(request);
}

void MatchManager::OnFinishLevelButtonPressed(const EventData& data) {
  constexpr int kNotReplayed = 11;  // the first levels are never replayed
  UserData& player = Player();
  if (data.Has("nextlvl")) {
    if (!TheLevelInPlay().Finish()) return;
    ++player.CurrentLevelNumber;
    ++player.randomIndex;
    const int count = LevelFiles().GetLevelsAmount();
    if (player.CurrentLevelNumber > count && player.randomIndex > count - kNotReplayed) {
      player.AddRandomLevels();
    }
    return;
  }
  LogInfo("OnFinishLevelButtonPressed Matchmanager");
  player.IsLevelFinished = false;
  if (_gameBoard) _gameBoard->FinishLevel(BoardValueType::BVT_AllLevelStuffCleared);
}

void MatchManager::OnEventFromResurrectWindowEvent(const EventData& data) {
  if (!_gameBoard) return;
  const std::string command = data.Get<std::string>("command");
  if (command == "resurrect") {
    _gameBoard->BoardState = GameBoardState::GBS_Normal;
    _gameBoard->PauseType = BoardPauseType::BPT_None;
  } else if (command == "exitorretry_resurrect") {
    BadgeStatistic& goals = _gameBoard->MatchBoardData().BadgeStatistic;
    goals.Badge = false;
    goals.GroundTilesCollected = goals.TrasureChestsOpened = goals.ResourceVeinsDepleted = 0;
    goals.ItemsInStonesCollected = goals.ClearedCrates = 0;
    _gameBoard->MatchBoardData().Scores.StarPoints = 0;
  }
}

void MatchManager::OnNeedSaveLevelEvent() {
  if (!_gameBoard || !TheLevelInPlay().IsRunning()) return;  // an earlier save stays as it is
  if (_isBoardWorking) {  // it can't be saved in the middle of a step
    After(0, [] { Settings().Save(); });
    return;
  }
  _unsaved = 0;
  _player->IsLevelSaved = true;
  WhileBoardWorks([this] { _gameBoard->SaveCurrentLevel(); });
}

void MatchManager::OnQuickRestartLevelPressed() {
  constexpr float kFadeTime = 0.3f;
  LogInfo("RESTARTING....");
  if (_gameBoard) _gameBoard->SetBoardValue(BoardValueType::BVT_QuickReloadLevel);
  After(kFadeTime, [this] {
    DropBoard();
    LoadMap();
  });
}

// ---- The end

void MatchManager::DropBoard() {
  if (_gameBoard) TheLevelInPlay().Forget();
  if (_zoomer) _zoomer->SetBoard(nullptr);
  _gameBoard = nullptr;  // may still call the view
  _view = nullptr;
  _droppedRequest.reset();
}

void MatchManager::UnInitDedezeAsync() {
  After(0, [this] {  // not in the middle of the board's step
    DropBoard();
    EventManager::OnHideLoaderEvent.Call({{"switch", true}});
    GameManager::Flow().TransitToScene(SCENE_ID::EMPTY_SCENE);
  });
}

void MatchManager::Destroyed() {
  _events.Clear();
  DropBoard();
}
