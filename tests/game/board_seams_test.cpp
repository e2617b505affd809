// Where the board meets its camera, its scene and the windows around it.
#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_manager.h"
#include "board/steps/take_steps.h"
#include "data/level_in_play.h"
#include "engine/drawing/particles.h"
#include "story/tips/tutorial_consts.h"
#include "tests/game/whole_game.h"

namespace {

class BoardSeamsTest : public WholeGameTest {
 protected:
  BoardSeamsTest() { Player().Tutorials = false; }
  static MatchBoard& Board() { return *LevelBoard(); }

  // Advances to the frame in which the level's board is ready
  void BeginLevel(int level) {
    Player().CurrentLevelNumber = level;
    Flow().TransitToScene(SCENE_ID::VAZUR3);
    ASSERT_TRUE(AdvanceUntil([] { return TheLevelInPlay().IsRunning(); }));
  }

  void FreeAllRunes() {
    for (Cell& cell : Board().Cells()) {
      if (cell.TileType != TileType::TT_ItemRock || cell.CellType == CellType::CT_Rune) continue;
      Board().AddParalelAction(std::make_shared<GetTileAction>(Board(), cell));
    }
    Advance(1);
  }
};

TEST_F(BoardSeamsTest, LandIsExploredEvenIfCameraMovesInterruptEachOther) {
  Player().SetTutorialShowed(TutorialConsts::TUTORIAL_LIMIT);
  EnterLevel(3);
  Advance(6);
  const int before = Board().MatchBoardData().visibleCellsOnMap;
  for (int move = 0; move < 4; ++move) {
    EventManager::OnBoardCameraMove.Call(
        {{"board", &Board()}, {"boardPos", Board().CenterPos() + BoardPos{8, 0}}});
    Advance(0.4f);
  }
  EXPECT_GT(Board().MatchBoardData().visibleCellsOnMap, before);
}

TEST_F(BoardSeamsTest, TheCameraFollowsAgainWhateverEndsALookAtAnObstacle) {
  EnterLevel(6);
  Advance(6);
  const BoardPos start = Board().CenterPos();
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"a match", [&] { Board().Camera().ZoomCamera(start, true); }},
      {"a power-up", [] { Board().Camera().ZoomIn(); }},
      {"a chest", [&] { Board().MoveCameraToPos(start, 0.5f); }},
      {"a jump", [&] { Board().MoveCameraToPosWithZoom(start, 1); }}};
  for (const auto& [name, end] : ends) {
    for (const float look : {0.4f, 2.0f}) {  // on its way, and there
      Board().Camera().ZoomCamera(start, false);
      Advance(look);
      end();
      Advance(2.5f);
      EventManager::OnBoardCameraMove.Call(
          {{"board", &Board()}, {"boardPos", start + BoardPos{8, 0}}});
      Advance(1);
      EXPECT_GT(Board().CenterPos().x, start.x) << name << " after " << look << " s";
    }
  }
}

TEST_F(BoardSeamsTest, TheRocksAroundARuneInSightPulseUntilTheyBreakOrAreLeft) {
  const auto pulsing = [] {
    return std::ranges::count_if(Scenes().FindComponents<ParticleSystem>(), [](const auto* effect) {
      return effect->GetObject().IsActive() &&
             effect->GetObject().Name().starts_with("LastLevelTileEffectMV");
    });
  };
  const auto lookAt = [this](BoardPos place) {
    Board().MoveCameraToPos(place, 0);
    Advance(1);
  };
  EnterLevel(8);
  Advance(4);
  Tap("NoThanks");
  const BoardPos rune = std::ranges::find_if(Board().Cells(), [](const Cell& cell) {
                          return cell.Visible && cell.CellType == CellType::CT_Rune;
                        })->BoardPos;
  lookAt(rune);
  Advance(6);
  EXPECT_EQ(pulsing(), 8);
  Board().AddParalelAction(
      std::make_shared<GetTileAction>(Board(), *Board().GetCell(rune + BoardPos{1, 0})));
  Advance(1);
  EXPECT_EQ(pulsing(), 7);
  BoardPos farthest = rune;
  for (const Cell& cell : Board().Cells()) {
    const bool isFarther = std::abs(cell.BoardPos.x - rune.x) > std::abs(farthest.x - rune.x);
    if (isFarther && cell.IsChip()) farthest = cell.BoardPos;
  }
  lookAt(farthest);
  EXPECT_EQ(pulsing(), 0);
}

TEST_F(BoardSeamsTest, AJumpKeepsInPlayAllThatTheZoomShows) {
  EnterLevel(3);
  Advance(6);
  EventManager::OnPowerUpClickedEvent.Call({{"type", PowerUpType::Zoom}});
  Advance(2);
  const float extent = Board().ActiveRectExtender;
  ASSERT_GT(extent, 1);
  Board().MoveCameraToPosWithZoom(Board().CenterPos() + BoardPos{6, 0}, 2.2f);
  Advance(3);
  EXPECT_EQ(Board().ActiveRectExtender, extent);
}

TEST_F(BoardSeamsTest, ALevelBeginsWhateverDisturbsItsOpening) {
  BeginLevel(3);
  int starts = 0;
  EventListener listener;
  listener.On(EventManager::OnStopUpdateBoard,
              [&](const EventData& data) { starts += data.Has("update"); });
  EventManager::OnEyeBallClickEvent.Call({{"clicked", true}});
  EventManager::OnEyeBallClickEvent.Call();
  EventManager::OnZoomCamera.Call();
  Scenes().FindComponent<MatchCameraZoomer>()->ZoomOut(false, false);
  Advance(1.2f);
  EXPECT_EQ(starts, 1);
  EXPECT_TRUE(AdvanceUntil([] { return Board().PauseType == BoardPauseType::BPT_None; }));
}

TEST_F(BoardSeamsTest, ALevelThatIsLeftRightAfterItsLastRuneEndsOnReturn) {
  EnterLevel(3);
  Advance(6);
  FreeAllRunes();
  Flow().SceneToTransit = SCENE_ID::VAZUR3;
  Flow().TransitToScene(SCENE_ID::EMPTY_SCENE);
  Advance(0.6f);
  EXPECT_EQ(Player().CurrentLevelNumber, 3);
  EXPECT_TRUE(AdvanceUntil([] { return Player().CurrentLevelNumber == 4; }));
}

TEST_F(BoardSeamsTest, TheFirstLevelAnnouncesItsRuneBeforeItEnds) {
  Player().SetTutorialShowed("Tutorial_65");  // the first move is made
  EnterLevel(1);
  Advance(6);
  FreeAllRunes();
  ASSERT_TRUE(AdvanceUntil([] { return Flow().IsWindowOpened(FORM_ID::CONFIRM_WINDOW); }));
  EXPECT_EQ(Player().CurrentLevelNumber, 1);
  Advance(0.6f);
  Tap("confirm_window/ButtonYes");
  EXPECT_EQ(Player().CurrentLevelNumber, 2);
}

}  // namespace
