// Levels as a player meets them: in their scene, and through touches only.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/level/level_files.h"
#include "board/level/tile_look.h"
#include "board/level_board.h"
#include "board/match_manager.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particles.h"
#include "engine/engine.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"
#include "game/start_game.h"
#include "hud/docks/heart_dock.h"
#include "tests/app/test_calendar.h"

using testing::IsEmpty;

namespace {

class BoardSceneTest : public testing::Test {
 protected:
  BoardSceneTest() {
    ListenToLog([this](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors.emplace_back(text);
    });
    StartGame();
    engine.Advance(4);
  }
  ~BoardSceneTest() override {
    EXPECT_THAT(errors, IsEmpty());
    ListenToLog(nullptr);
  }

  void EnterLevel(int level) {
    Player().CurrentLevelNumber = level;
    Player().SetTutorialShowed("Tutorial_65");  // any first move will do
    GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VAZUR3);
    engine.Advance(6);
    LevelData().doubleResouceTimerData.WindowShowed = true;  // no offer
    engine.Advance(2);  // until the banner is gone and the camera is near
    if (Object* greeting = Scenes().Find("RivevaruPopup(Clone)")) Scenes().DestroyNow(greeting);
  }

  static MatchBoard& Board() { return *LevelBoard(); }

  void Drag(const Cell& from, const Cell& to) {
    const BoardCamera& camera = Board().Camera();
    const float height = camera.ScreenSize().y;
    const Vec2 start = camera.WorldToScreen(WorldPosOf(from.BoardPos));
    const Vec2 end = camera.WorldToScreen(WorldPosOf(to.BoardPos));
    engine.Drag(start.x, height - start.y, end.x, height - end.y, 0.1f);
  }

  void WaitForRest() {
    for (int i = 0; i < 100 && (Board().FallCount > 0 || i < 4); ++i) engine.Advance(0.25f);
    EXPECT_EQ(Board().FallCount, 0);
  }

  static std::vector<int> Chips() {
    std::vector<int> chips;
    for (const Cell& cell : Board().Cells()) chips.push_back(cell.ChipType);
    return chips;
  }

  // Every visible chip must be on the board, and no effect may be left over.
  static void ExpectOnlyItsChips() {
    std::set<BoardPos, bool (*)(BoardPos, BoardPos)> places(
        [](BoardPos a, BoardPos b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
    for (const auto& picture : Scenes().Find("/Board")->Children()) {
      if (!picture->IsActive()) continue;
      if (!picture->Name().starts_with("Chip_")) {
        const bool isEffect = picture->Get<ParticleSystem>() != nullptr;
        const bool isOutline = picture->Name().ends_with("_outline(Clone)") ||
                               picture->Name().starts_with("LastLevelTileEffectMV");
        EXPECT_TRUE(!isEffect || isOutline) << picture->Name();
        continue;
      }
      const BoardPos at = BoardPosAt(picture->Position());
      const Cell* cell = Board().GetCell(at);
      EXPECT_TRUE(places.insert(at).second) << "two chips at " << at.ToString();
      EXPECT_TRUE(cell && picture->Name().starts_with("Chip_" + std::to_string(cell->ChipType)));
    }
    EXPECT_FALSE(places.empty());
  }

  TestCalendar calendar;
  Engine engine{{.content = CONTENT_FOLDER, .built = BUILT_FOLDER, .headless = true, .seed = 3}};
  std::vector<std::string> errors;
};

TEST_F(BoardSceneTest, ADragSwapsChipsOnlyWhenTheyMatch) {
  EnterLevel(1);
  const std::vector<int> before = Chips();
  const CellList move = Board().MatchCore.GetCanMatch(Board().ActiveRect);
  ASSERT_GE(move.size(), 2u);

  Cell* corner = Board().GetCell(move[0]->BoardPos);
  // Any two neighbours that don't match when swapped
  for (Cell& cell : Board().Cells()) {
    Cell* right = Board().GetCell(cell.BoardPos + BoardPos{1, 0});
    if (!Board().IsCellInActiveRect(cell) || !MatchStrategy::CanSwap(&cell, right)) continue;
    std::swap(cell.ChipType, right->ChipType);
    const bool matches = !Board().MatchCore.GetMachedCells().empty();
    std::swap(cell.ChipType, right->ChipType);
    if (matches) continue;
    corner = &cell;
    break;
  }
  Drag(*corner, *Board().GetCell(corner->BoardPos + BoardPos{1, 0}));
  WaitForRest();
  EXPECT_EQ(Chips(), before);
  EXPECT_EQ(Board().MatchBoardData().MovesUsed, 0);

  Drag(*move[0], *move[1]);
  WaitForRest();
  EXPECT_NE(Chips(), before);
  EXPECT_EQ(Board().MatchBoardData().MovesUsed, 1);
}

TEST_F(BoardSceneTest, ALevelIsAsItWasWhenThePlayerComesBack) {
  EnterLevel(1);
  const CellList move = Board().MatchCore.GetCanMatch(Board().ActiveRect);
  ASSERT_GE(move.size(), 2u);
  Drag(*move[0], *move[1]);
  WaitForRest();
  const std::vector<int> before = Chips();
  const int moves = Board().MatchBoardData().MoveCount;
  const int seconds = Player().StartLevelTime;

  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE);
  engine.Advance(6);
  EXPECT_LE(Player().StartLevelTime, seconds + 1) << "the loading screen is not play time";
  EXPECT_EQ(GameManager::Flow().GetCurrentScene(), UIConsts::SCENE_ID::VILLAGE);
  EnterLevel(1);
  EXPECT_EQ(Chips(), before);
  EXPECT_EQ(Board().MatchBoardData().MoveCount, moves);
}

TEST_F(BoardSceneTest, ALevelIsPausedWhileAnotherProgramIsInFront) {
  EnterLevel(1);
  const int seconds = Player().StartLevelTime;
  Scenes().FocusChanged(false);
  engine.Advance(10);
  EXPECT_EQ(Player().StartLevelTime, seconds);
  Scenes().FocusChanged(true);
  engine.Advance(3);
  EXPECT_GT(Player().StartLevelTime, seconds);
}

TEST_F(BoardSceneTest, CollectedResourcesAreKeptIfThePlayerLooksAwayWhileLeaving) {
  EnterLevel(1);
  Player().SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Gold] = 5;
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE);
  Scenes().FocusChanged(false);
  engine.Advance(0.1f);
  Scenes().FocusChanged(true);
  engine.Advance(6);
  EXPECT_EQ(GameManager::Flow().GetCurrentScene(), UIConsts::SCENE_ID::VILLAGE);
  EXPECT_EQ(Player().Resources[ResourceType::Gold], 5);
}

TEST_F(BoardSceneTest, ALevelIsSavedEvenIfTheVillageHasNotShownTheLastWin) {
  Player().WinLevel = true;
  EnterLevel(2);
  Scenes().FocusChanged(false);
  EXPECT_TRUE(Player().IsCurrentLevelSaved());
}

TEST_F(BoardSceneTest, AnotherLevelsSaveTakesNothingFromThisOne) {
  Player().IsLevelSaved = true;
  Player().SavedLevel = 3;
  EnterLevel(6);
  const auto isTool = [](const Cell& cell) { return NameOf(cell.HiddenItem).starts_with("OB_"); };
  EXPECT_TRUE(std::ranges::any_of(Board().Cells(), isTool));
}

TEST_F(BoardSceneTest, WindowsLearnWhatALevelHolds) {
  EnterLevel(6);
  const MatchLevelInfo* level = Settings().LevelsInfo.Find(6);
  ASSERT_TRUE(level);
  EXPECT_EQ(level->RocksCount, Board().MatchBoardData().BadgeStatistic.ItemsInStonesTotal);
}

TEST_F(BoardSceneTest, CascadesLeaveNothingBehind) {
  Settings().SetTutorials(false);  // a lesson would want its own move
  EnterLevel(2);
  Board().MatchBoardData().InfiniteMoves = true;
  for (int i = 0; i < 100; ++i) {
    const CellList move = Board().MatchCore.GetCanMatch(Board().ActiveRect.Shrunk(4, 4, 2, 2));
    if (move.size() < 2) break;
    Drag(*move[0], *move[1]);
    WaitForRest();
  }
  engine.Advance(3);
  EXPECT_GT(Board().MatchBoardData().MovesUsed, 50);
  ExpectOnlyItsChips();
}

TEST_F(BoardSceneTest, PowerUpsLeaveNothingBehind) {
  using enum PowerUpType;
  EnterLevel(6);  // which begins with chips all over the screen
  for (const PowerUpType type : {Zoom, Wind, Boots, Tornado, Bomb, Lightning, Morningstar, Bomb}) {
    EventManager::OnPowerUpClickedEvent.Call({{"type", type}});
    engine.Advance(0.3f);
    engine.Touch(GameRandom().Range(500.0f, 1400.0f), GameRandom().Range(250.0f, 600.0f));
  }
  engine.Advance(20);
  WaitForRest();
  // Some are ignored, as another power-up is still in hand.
  EXPECT_GE(Board().MatchBoardData().UsedPowerupsHistory.size(), 6u);
  EXPECT_EQ(Board().ActivePowerUp, None);
  EXPECT_EQ(Scenes().Find("CursorController")->ChildCount(), 1u);  // the dowsing rod
  ExpectOnlyItsChips();
}

TEST_F(BoardSceneTest, TheCameraFollowsMatchesOnlyWhereThereIsMoreToSee) {
  const auto wayAfterAMatch = [this](int level) {
    EnterLevel(level);
    const Vec2 before = Board().Camera().Position();
    const CellList move = Board().MatchCore.GetCanMatch(Board().ActiveRect.Shrunk(2, 3, 1, 1));
    Drag(*move[0], *move[1]);
    engine.Advance(3);
    return (Board().Camera().Position() - before).Length();
  };
  EXPECT_EQ(wayAfterAMatch(1), 0);
  EXPECT_GT(wayAfterAMatch(3), 0.2f);
}

TEST_F(BoardSceneTest, AllVisibleCellsAreInPlayInAWindowOfAnyShape) {
  constexpr float kHalfACell = MatchConsts::CELL_SIZE / 200.0f, kDrift = kHalfACell - 0.02f;
  EnterLevel(3);
  engine.Advance(1);  // until it has zoomed in
  const BoardPos middle = Board().CenterPos();
  Board().MoveCameraToPos(middle, 0, {kDrift, kDrift});  // shows the most above and to the right
  for (const int width : {2340, 1920, 1540, 1440, 1026, 648}) {
    engine.Resize(width, 1080);
    engine.Advance(0.1f);
    const BoardRect part = Board().ActiveRect;
    EXPECT_EQ(part, Board().Camera().CellsAround(middle, 1)) << width;
    const BoardPos beyond{static_cast<int>(part.right) + 1, static_cast<int>(part.top) - 1};
    const Vec2 corner = WorldPosOf(beyond) + Vec2{kHalfACell, kHalfACell};
    EXPECT_GT(corner.x, Camera::Main()->View().Right()) << width;
    EXPECT_GT(corner.y, Camera::Main()->View().Top()) << width;
  }
}

TEST_F(BoardSceneTest, TheBoardFitsAWindowThatChangesDuringAZoom) {
  EnterLevel(3);
  engine.Advance(2);  // until it has zoomed in
  const float near = Camera::Main()->Size();
  Board().Camera().ComeCloser();
  engine.Advance(0.1f);
  engine.Resize(648, 1080);
  engine.Advance(0.1f);
  Board().Camera().ZoomIn();
  engine.Advance(0.5f);
  engine.Resize(1920, 1080);
  engine.Advance(1);
  EXPECT_FLOAT_EQ(Camera::Main()->Size(), near);
}

TEST_F(BoardSceneTest, TheEndOfAZoomKeepsTheArea) {
  EnterLevel(5);
  engine.Advance(2);  // until it has zoomed in
  Board().MoveCameraToArea(2, 0);
  Board().Camera().ZoomIn();
  engine.Advance(1.1f);
  EXPECT_EQ(Board().MatchBoardData().ActiveArea, 2);
}

TEST_F(BoardSceneTest, TheLandscapeFillsAWindowThatGrowsWhenTheBoardHasStopped) {
  EnterLevel(3);
  engine.Advance(2);  // until it has zoomed in
  Board().DoNotUpdate = true;
  engine.Resize(648, 1080);
  engine.Advance(0.1f);
  const auto* landscape = Scenes().Find("BoardBackground")->GetInChildren<SpriteRenderer>();
  EXPECT_GT(landscape->Area().Size().y * landscape->GetObject().Scale().y,
            Camera::Main()->View().Size().y);
}

TEST_F(BoardSceneTest, APlayerChosenWhileTheMapLoadsGetsTheirOwnMap) {
  Settings().AddUser("Mira", false);
  Player().CurrentLevelNumber = 6;
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VAZUR3);
  while (!Settings().LevelsInfo.Find(6)) engine.Advance(0.02f, 0.02f);
  ASSERT_FALSE(LevelBoard());
  Settings().ChangeUser("Mira");
  engine.Advance(6);
  EXPECT_EQ(Board().MapData().Name, LevelFiles().GetLevelFile(1, Player()));
}

TEST_F(BoardSceneTest, TheRimFitsTheLandBeforeAndAfterAnObstacleOpens) {
  const auto isLand = [](BoardPos at) {
    const Cell* cell = Board().GetCell(at);
    return cell && (cell->ShowsPart(CellPart::BaseTile) || cell->ShowsPart(CellPart::Geometry));
  };
  const auto expectRimAround = [&](BoardPos middle) {
    const auto pictures = Scenes().Find("/Board")->GetAllInChildren<SpriteRenderer>(false);
    for (int i = 0; i < 11 * 9; ++i) {
      const BoardPos at = middle + BoardPos{i % 11 - 5, i / 11 - 4};
      std::vector<std::string> wanted, shown;
      if (const auto piece = isLand(at) ? std::nullopt : RimPieceAt(at, isLand)) {
        wanted.push_back(LookOf(Board().MapData(), *piece, at).Sprite);
      }
      for (const auto* picture : pictures) {
        if (picture->SortingLayer() == "Borders" &&
            picture->GetObject().Position() == WorldPosOf(at)) {
          shown.push_back("art/board/tiles/" + picture->GetSprite()->Name());
        }
      }
      EXPECT_EQ(shown, wanted) << at.ToString();
    }
  };
  const auto seenRimAround = [](BoardPos middle, float leastAlpha) {
    std::set<std::string> seen;
    for (const auto* picture : Scenes().Find("/Board")->GetAllInChildren<SpriteRenderer>(false)) {
      const BoardPos at = BoardPosAt(picture->GetObject().Position());
      const bool isNear = std::abs(at.x - middle.x) <= 5 && std::abs(at.y - middle.y) <= 4;
      if (isNear && picture->SortingLayer() == "Borders" &&
          ShownColor(picture->GetObject()).a >= leastAlpha) {
        seen.insert(at.ToString());
      }
    }
    return seen;
  };
  for (const int level : {14, 18}) {  // crossed sideways, and downward
    SCOPED_TRACE(level);
    EnterLevel(level);
    const BoardPos middle = Board().MatchBoardData().ObstaclesData[1].Center;
    Board().MoveCameraToPos(middle, 0);
    engine.Advance(0.5f);
    expectRimAround(middle);
    EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", 1}});
    for (int frame = 0; frame < 4 * 20; ++frame) {
      const std::set<std::string> before = seenRimAround(middle, 1);
      engine.Advance(0.05f, 0.05f);
      const std::set<std::string> after = seenRimAround(middle, 0.5f);
      EXPECT_TRUE(std::ranges::includes(after, before)) << "cut off in frame " << frame;
    }
    ASSERT_TRUE(Board().MatchBoardData().ObstaclesData[1].Unlocked);
    expectRimAround(middle);
  }
}

TEST_F(BoardSceneTest, AnObstacleOpensBelowItsChipsAndThenLooksLikeAnyOpenOne) {
  const auto picturesOn = [](const ObstacleUnlockingData& obstacle) {
    std::multiset<std::string> shown;
    for (const auto* picture : Scenes().Find("/Board")->GetAllInChildren<SpriteRenderer>(false)) {
      const Object& object = picture->GetObject();
      const BoardPos at = BoardPosAt(object.Position());
      const bool isIn = std::ranges::any_of(
          obstacle.Cells, [at](const Cell* cell) { return cell->BoardPos.DistanceTo(at) < 2; });
      if (!isIn || !picture->SortingLayer().starts_with("Obstacles")) continue;
      shown.insert(fmt::format("{} at {} {}, turned {:.1f}, size {} {}, alpha {}, order {}",
                               picture->GetSprite()->Name(), object.Position().x,
                               object.Position().y, object.Rotation(), object.Scale().x,
                               object.Scale().y, picture->Tint().a, picture->SortingOrder()));
    }
    return shown;
  };
  const auto seenChips = [](const ObstacleUnlockingData& obstacle) {
    int seen = 0;
    for (const auto* picture : Scenes().Find("/Board")->GetAllInChildren<SpriteRenderer>(false)) {
      const BoardPos at = BoardPosAt(picture->GetObject().Position());
      const bool isIn = std::ranges::any_of(
          obstacle.Cells, [at](const Cell* cell) { return cell->BoardPos == at; });
      if (isIn && picture->GetObject().Name().starts_with("Chip_") && picture->Tint().a > 0) ++seen;
    }
    return seen;
  };
  struct Case {
    int level;
    bool isBuiltFirst;  // blow by blow
  };
  for (const auto& [level, isBuiltFirst] : {Case{85, true}, Case{29, false}, Case{24, false}}) {
    SCOPED_TRACE(level);
    EnterLevel(level);
    const ObstacleUnlockingData& obstacle = Board().MatchBoardData().ObstaclesData[1];
    Board().MoveCameraToPos(obstacle.Center, 0);
    engine.Advance(0.5f);
    const std::size_t closed = picturesOn(obstacle).size();
    std::size_t last = closed;
    EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", 1}});
    for (int i = 0; i < 60 && !obstacle.Unlocked; ++i) {
      last = picturesOn(obstacle).size();
      engine.Advance(0.05f, 0.05f);
    }
    ASSERT_TRUE(obstacle.Unlocked);
    EXPECT_EQ(last > closed, isBuiltFirst);
    engine.Advance(0.1f, 0.05f);
    EXPECT_TRUE(isBuiltFirst || seenChips(obstacle) == 0) << "there is no ground below them yet";

    engine.Advance(3, 0.05f);
    EXPECT_GE(seenChips(obstacle), 12);
    const auto opened = picturesOn(obstacle);
    for (const Cell* cell : obstacle.Cells) Board().View().TileChanged(*cell);
    EXPECT_EQ(opened, picturesOn(obstacle));
  }
}

TEST_F(BoardSceneTest, TheRimMatchesTheSeason) {
  for (const auto& [level, season] : {std::pair{48, ""}, {49, "winter"}, {13, "autumn"}}) {
    EnterLevel(level);
    std::set<std::string> seasons;
    for (const auto* picture : Scenes().Find("/Board")->GetAllInChildren<SpriteRenderer>(false)) {
      const std::string name = picture->GetSprite() ? picture->GetSprite()->Name() : "";
      if (name == "borders_sheet_4") seasons.insert("");  // green leaves
      const std::size_t end = name.find("_sheet_");
      if (name.starts_with("winter") || name.starts_with("autumn"))
        seasons.insert(name.substr(0, end));
    }
    EXPECT_THAT(seasons, testing::ElementsAre(season)) << level;
  }
}

TEST_F(BoardSceneTest, AChipThatFallsLeavesWhatItsCellShows) {
  EnterLevel(10);
  Cell *cell = Board().GetCell(19, 33), *below = Board().GetCell(19, 34);
  Board().SetChip(*cell, 8);  // never matches
  Board().SetSelectCell(cell);
  cell->Highlighted = true;  // a power-up aims at it
  Board().View().HighlightChanged(*cell);
  for (int x = 18; x <= 20; ++x) Board().SetChip(*Board().GetCell(x, 34), 4);
  Board().SetMustRefresh(RefreshType::RT_Normal);
  engine.Advance(1);
  WaitForRest();
  ASSERT_EQ(below->ChipType, 8);
  const auto isAtRest = [](const Cell* at) {
    const Vec2 home = WorldPosOf(at->BoardPos);
    for (const auto& picture : Scenes().Find("/Board")->Children()) {
      const bool isThere = picture->IsActive() && picture->Name().starts_with("Chip_") &&
                           (picture->Position() - home).Length() < 0.1f;
      if (isThere) return std::pair{picture->Scale() == Vec2(1, 1), picture->Position() == home};
    }
    return std::pair{false, true};  // no chip is there
  };
  EXPECT_EQ(isAtRest(below), std::pair(true, true));
  EXPECT_EQ(isAtRest(cell), std::pair(false, false)) << "the next chip pulses and trembles";
}

TEST_F(BoardSceneTest, NoCardIsOpenOnceTheMovesRunOut) {
  EnterLevel(12);
  engine.Advance(4);
  Board().MoveCameraToPos({36, 7}, 0);  // a closed way lies in the lower left corner
  int openCards = 1;
  EventListener listener;
  listener.On(EventManager::OnShowObstaclePopupEvent, [&] { ++openCards; });
  listener.On(EventManager::OnHideObstaclePopupEvent, [&] { openCards = 0; });
  Board().MatchBoardData().MoveCount = 0;
  Board().SetMustRefresh(RefreshType::RT_Normal);
  engine.Advance(1);
  EXPECT_EQ(openCards, 0);
}

TEST_F(BoardSceneTest, AHintEndsWithTheNextMove) {
  EnterLevel(1);
  const CellList moves = Board().MatchCore.GetCanMatch(Board().ActiveRect);
  ASSERT_GE(moves.size(), 4u);
  const auto outlines = [] {
    return std::ranges::count_if(Scenes().Find("/Board")->Children(), [](const auto& picture) {
      return picture->IsActive() && picture->Name().starts_with("BaseTile_1_outline");
    });
  };
  Board().View().SwapHinted(*moves[2], *moves[3], 60);
  EXPECT_EQ(outlines(), 2);
  Drag(*moves[0], *moves[1]);
  engine.Advance(0.5f);
  EXPECT_EQ(outlines(), 0);
}

TEST_F(BoardSceneTest, ARestartLeavesNothingOfTheOldBoard) {
  EnterLevel(1);
  EventManager::OnQuickRestartLevelPressed.Call();
  engine.Advance(4);
  ExpectOnlyItsChips();
}

TEST_F(BoardSceneTest, TheListOfLevelsStartsTheLastOne) {
  LevelsContainerSO levels;
  for (int id = 1; id <= 112; ++id) {
    levels.levels.push_back({"level_7", id, LevelFileData::LevelFileState::Live});
  }
  LevelFiles().SetLevels(levels);
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::DEBUG_LEVELLIST);
  engine.Advance(6);
  engine.Drag(960, 900, 960, 100);
  engine.Advance(2);
  engine.Touch(1280, 1030);  // the lower right corner of the list
  engine.Advance(6);
  EXPECT_EQ(Player().CurrentLevelNumber, 112);
  EXPECT_FALSE(Chips().empty());
}

TEST_F(BoardSceneTest, AFullDiskKeepsNobodyFromPlaying) {
  engine.Advance(2);  // the game asks for a name
  Prefs().Open("/dev/null/preferences");
  GameInput().FeedText("Mira");
  engine.Advance(0.1f);
  GameInput().FeedKey("Return", true);
  engine.Advance(0.5f);
  Settings().WaitForSaves();
  engine.Advance(3);
  EXPECT_EQ(Scenes().CurrentScene(), "VillageScene");
  EXPECT_FALSE(errors.empty());
  errors.clear();
}

TEST_F(BoardSceneTest, WithAFullDiskALevelIsNotRestartedButLeft) {
  EnterLevel(1);
  Prefs().Open("/dev/null/preferences");
  Player().ObstacleItems = {ItemType::lantern};
  auto& takings = Player().SavedActiveLevelData.BoardData.CollectedResources;
  takings[ResourceType::Gold] = 33;
  const auto confirm = [&](const char* question) {
    EventManager::OnOpenFormNeededEvent.Call(
        {{"form", UIConsts::FORM_ID::CONFIRM_WINDOW}, {"type", question}});
    engine.Advance(0.6f);
    GameManager::Flow().CurrentActiveWindow->Send("ButtonYesOnClick");
    engine.Advance(0.1f);
    Settings().WaitForSaves();
    engine.Advance(6);
  };
  confirm("confirm_restart");
  EXPECT_EQ(Scenes().CurrentScene(), "GameBoardScene");
  EXPECT_EQ(Player().ObstacleItems, std::vector{ItemType::lantern});
  EXPECT_EQ(takings[ResourceType::Gold], 33);
  const Ref<HeartDock> lives = Scenes().FindComponent<HeartDock>();
  EXPECT_EQ(lives->GetObject().Find("CountText")->Get<Label>()->Text(), "5");
  Scenes().FocusChanged(false);
  EXPECT_TRUE(Player().IsCurrentLevelSaved());
  Scenes().FocusChanged(true);
  confirm("confirm_quit");
  EXPECT_EQ(Scenes().CurrentScene(), "VillageScene");
  EXPECT_FALSE(errors.empty());
  errors.clear();
}

TEST_F(BoardSceneTest, ALevelWithoutAMapLeadsBackToTheVillage) {
  LevelFiles().SetLevels({1, {{"nowhere", 1, LevelFileData::LevelFileState::Live}}});
  EnterLevel(1);
  ASSERT_TRUE(GameManager::Flow().IsWindowOpened(UIConsts::FORM_ID::CONFIRM_WINDOW));
  GameManager::Flow().CurrentActiveWindow->Send("ButtonYesOnClick");
  engine.Advance(6);
  EXPECT_EQ(Scenes().CurrentScene(), "VillageScene");
  EXPECT_FALSE(errors.empty());
  errors.clear();
}

}  // namespace
