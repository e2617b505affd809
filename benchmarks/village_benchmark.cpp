#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/engine.h"
#include "engine/scene/scene_tree.h"
#include "game/start_game.h"

namespace {

using SCENE_ID = UIConsts::SCENE_ID;

constexpr float kFrame = 1 / 60.0f;

double Milliseconds(clockid_t clock) {
  timespec time;
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// All is built, and nothing is left to tell or to teach.
void StartWithWholeVillage(Engine& engine) {
  StartGame();
  engine.Advance(4);
  UserData& player = Player();
  player.CurrentLevelNumber = 10;
  player.Tutorials = false;
  player.TutorialsShowed = {"Intro", "Outro", "SM.Unlock"};
  player.SetDialogShowed("IntroDialogue");
  player.RefreshDailyRewardsTable();
  player.DailyRewardWindowShowed = true;
  for (const UpgradeItem& building : Catalogue().UpgradesData.UpgradeItems) {
    Settings().SetUpgradeProgress(building.Name, QPlayerSettings::kBuilt);
  }
}

// What the processor spends on a frame of the scene, with its drawing.
double FrameTimeIn(SCENE_ID scene, Engine& engine) {
  constexpr int kFrames = 30;
  GameManager::Flow().TransitToScene(scene);
  engine.Advance(12);
  engine.PixelAt(0, 0);
  const double start = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
  for (int i = 0; i < kFrames; ++i) {
    engine.Frame(kFrame);
    engine.PixelAt(0, 0);  // without a display, a frame is drawn only when somebody looks at it
  }
  return (Milliseconds(CLOCK_PROCESS_CPUTIME_ID) - start) / kFrames;
}

// Goal: at most 1.5 times a board at rest.
void VillageAgainstBoard(benchmark::State& state) {
  Engine engine({.content = CONTENT_FOLDER, .built = BUILT_FOLDER, .headless = true, .seed = 1});
  StartWithWholeVillage(engine);
  for (auto _ : state) {
    const double village = FrameTimeIn(SCENE_ID::VILLAGE, engine);
    const double board = FrameTimeIn(SCENE_ID::VAZUR3, engine);
    state.counters["village_ms"] = village;
    state.counters["board_ms"] = board;
    state.counters["ratio"] = village / board;
  }
}
BENCHMARK(VillageAgainstBoard)->Unit(benchmark::kMillisecond)->Iterations(1);

// Goal: once the fade is over, no frame takes more than 16 ms of the game's own thread.
void ComeBackFromLevel(benchmark::State& state) {
  Engine engine({.content = CONTENT_FOLDER,
                 .built = BUILT_FOLDER,
                 .width = 320,  // drawing without a graphics card takes its time
                 .height = 180,
                 .headless = true,
                 .seed = 1});
  StartWithWholeVillage(engine);
  for (auto _ : state) {
    GameManager::Flow().TransitToScene(SCENE_ID::VAZUR3);
    engine.Advance(12);
    Player().WinLevel = true;
    GameManager::Flow().TransitToScene(SCENE_ID::VILLAGE);
    double inFade = 0, afterFade = 0;
    for (int frame = 0; frame < 6 * 60; ++frame) {
      const double start = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
      engine.Frame(kFrame);
      double& longest = frame < 66 ? inFade : afterFade;  // it takes 1.1 s
      longest = std::max(longest, Milliseconds(CLOCK_THREAD_CPUTIME_ID) - start);
    }
    state.counters["in_fade_ms"] = inFade;
    state.counters["after_fade_ms"] = afterFade;
  }
}
BENCHMARK(ComeBackFromLevel)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
