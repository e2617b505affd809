#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <algorithm>
#include <ctime>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/loading/loader_splash.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/engine.h"
#include "engine/scene/scene_tree.h"
#include "game/start_game.h"
#include "ui/base_ui_controller.h"

namespace {

EngineOptions ScreenOf(int width, int height) {
  return {.content = CONTENT_FOLDER,
          .built = BUILT_FOLDER,
          .width = width,
          .height = height,
          .headless = true,
          .seed = 1};
}

// Returns the board in play, past the level's banner, without tips or an offer.
MatchBoard& StartLevel(Engine& engine, int level) {
  StartGame();
  engine.Advance(4);
  Player().Tutorials = false;
  Player().CurrentLevelNumber = level;
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VAZUR3);
  while (!LevelBoard()) engine.Advance(0.1f);
  LevelData().doubleResouceTimerData.WindowShowed = true;
  engine.Advance(10);
  // The very first frames that are drawn set up the graphics driver.
  for (int frame = 0; frame < 10; ++frame) engine.Frame(1 / 60.0f);
  return *LevelBoard();
}

// Mean processor time of a frame, including drawing, in seconds
double TimeFrames(Engine& engine, int count) {
  const std::clock_t start = std::clock();
  for (int i = 0; i < count; ++i) {
    engine.Frame(1 / 60.0f);
    engine.PixelAt(0, 0);  // without a display, a frame is drawn only when a pixel is read
  }
  return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / count;
}

double ThreadTime() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The longest frame, in ms, of each scene change that players make often.
void ChangeScenes(benchmark::State& state) {
  using SCENE_ID = UIConsts::SCENE_ID;
  Engine engine(ScreenOf(320, 180));  // drawing without a graphics card is slow
  StartGame();
  for (int frame = 0; frame < 5 * 60; ++frame) engine.Frame(1 / 60.0f);
  Player().CurrentLevelNumber = 10;
  for (auto _ : state) {
    for (const SCENE_ID next :
         {SCENE_ID::VILLAGE, SCENE_ID::VAZUR3, SCENE_ID::VILLAGE, SCENE_ID::MAINMENU}) {
      const SCENE_ID from = GameManager::Flow().GetCurrentScene();
      GameManager::Flow().TransitToScene(next);
      double longest = 0;
      for (int frame = 0; frame < 6 * 60; ++frame) {
        const double start = ThreadTime();
        engine.Frame(1 / 60.0f);
        longest = std::max(longest, ThreadTime() - start);
      }
      state.counters[fmt::format("{}-{}", NameOf(from), NameOf(next))] = longest;
    }
  }
}
BENCHMARK(ChangeScenes)->Unit(benchmark::kMillisecond)->Iterations(1);

// Half a second in the middle of a cascade, against the same board at rest. The squarest screen
// shows the most cells.
void CascadeAgainstRest(benchmark::State& state) {
  Engine engine(ScreenOf(1440, 1080));
  MatchBoard& board = StartLevel(engine, 10);
  board.MatchBoardData().InfiniteMoves = true;

  constexpr int kFrames = 30;
  double rest = 0, cascade = 0;
  for (auto _ : state) {
    engine.Advance(4);
    rest += TimeFrames(engine, kFrames);
    for (int row = 0; row < 3; ++row) board.MatchOnCheat();
    engine.Advance(0.35f);  // the first chips were taken
    cascade += TimeFrames(engine, kFrames);
  }
  const double runs = static_cast<double>(state.iterations());
  state.counters["rest_ms"] = rest / runs * 1000;
  state.counters["cascade_ms"] = cascade / runs * 1000;
  state.counters["ratio"] = cascade / rest;
}
BENCHMARK(CascadeAgainstRest)->Unit(benchmark::kMillisecond)->Iterations(10);

// A frame with all panels of the level, against one with the bare board.
void DisplayAgainstBareBoard(benchmark::State& state) {
  Engine engine(ScreenOf(1920, 1080));
  StartLevel(engine, 10);
  Object& display = *Scenes().Find("/UICanvas/match_3_main_menu");
  double with = 0, without = 0;
  for (auto _ : state) {
    display.SetActive(true);
    with += TimeFrames(engine, 10);
    display.SetActive(false);
    without += TimeFrames(engine, 10);
  }
  state.counters["ratio"] = with / without;
}
BENCHMARK(DisplayAgainstBareBoard)->Unit(benchmark::kMillisecond)->Iterations(5);

// The longest frame, in ms, while the overview of a large, fully explored level opens.
void OpenOverview(benchmark::State& state) {
  Engine engine(ScreenOf(320, 180));
  StartLevel(engine, 12).Exploration.OpenEntireMap();
  for (int frame = 0; frame < 180; ++frame) engine.Frame(1 / 60.0f);  // the map is painted
  double longest = 0;
  for (auto _ : state) {
    for (int frame = 0; frame < 60; ++frame) {
      const double start = ThreadTime();
      if (frame == 0) OpenWindow(UIConsts::FORM_ID::SUPER_MAP_WINDOW);
      engine.Frame(1 / 60.0f);
      longest = std::max(longest, ThreadTime() - start);
    }
  }
  state.counters["longest_ms"] = longest;
}
BENCHMARK(OpenOverview)->Unit(benchmark::kMillisecond)->Iterations(1);

// How long a save in play holds up its frame on the largest map, in ms. Goal: a small part of the
// 7 ms that a frame has on a fast screen.
void SaveInPlay(benchmark::State& state) {
  Engine engine(ScreenOf(320, 180));
  StartLevel(engine, 82);
  double longest = 0;
  for (auto _ : state) {
    const double start = ThreadTime();
    Settings().Save(SaveTo::Device);
    longest = std::max(longest, ThreadTime() - start);
    engine.Advance(0.1f);
  }
  state.counters["longest_ms"] = longest;
}
BENCHMARK(SaveInPlay)->Unit(benchmark::kMillisecond)->Iterations(20);

// Everything is built, and no story, reward or lesson is left to show.
void LeaveForWholeVillage() {
  UserData& player = Player();
  player.TutorialsShowed = {"Intro", "Outro", "SM.Unlock"};
  player.SetDialogShowed("IntroDialogue");
  player.RefreshDailyRewardsTable();
  player.DailyRewardWindowShowed = true;
  for (const UpgradeItem& building : Catalogue().UpgradesData.UpgradeItems) {
    Settings().SetUpgradeProgress(building.Name, QPlayerSettings::kBuilt);
  }
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE);
}

// A frame of the whole village, against a board at rest. Goal: a ratio of at most 1.5.
void VillageAgainstBoard(benchmark::State& state) {
  Engine engine(ScreenOf(1920, 1080));
  StartLevel(engine, 10);
  TimeFrames(engine, 2);  // the first frame sends the pictures to the renderer
  const double board = TimeFrames(engine, 30);
  LeaveForWholeVillage();
  engine.Advance(10);
  TimeFrames(engine, 2);
  double village = 0;
  for (auto _ : state) village = TimeFrames(engine, 30);
  state.counters["village_ms"] = village * 1000;
  state.counters["ratio"] = village / board;
}
BENCHMARK(VillageAgainstBoard)->Unit(benchmark::kMillisecond)->Iterations(1);

bool IsVillageSeen() {
  return Scenes().FindByTag("VillageScript") && !Scenes().FindComponent<LoaderSplash>()->IsShown();
}

// The longest frame, in ms, on the way home from a level: behind the fade and the loading card,
// and once the village is visible. Goal for the second: at most 16.
void ComeBackFromLevel(benchmark::State& state) {
  Engine engine(ScreenOf(320, 180));
  StartLevel(engine, 10);
  LeaveForWholeVillage();
  Player().WinLevel = true;
  double inFade = 0, afterFade = 0;
  for (auto _ : state) {
    for (int frame = 0; frame < 10 * 60; ++frame) {
      double& longest = IsVillageSeen() ? afterFade : inFade;
      const double start = ThreadTime();
      engine.Frame(1 / 60.0f);
      longest = std::max(longest, ThreadTime() - start);
    }
  }
  state.counters["in_fade_ms"] = inFade;
  state.counters["after_fade_ms"] = afterFade;
}
BENCHMARK(ComeBackFromLevel)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
