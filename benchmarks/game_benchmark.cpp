#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <ctime>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/match_manager.h"
#include "data/player_settings.h"
#include "engine/engine.h"
#include "engine/scene/scene_tree.h"
#include "game/start_game.h"

namespace {

// Mean time that the processor spends on a frame, with its drawing.
double TimeFrames(Engine& engine, int count) {
  const std::clock_t start = std::clock();
  for (int i = 0; i < count; ++i) {
    engine.Frame(1 / 60.0f);
    engine.PixelAt(0, 0);  // without a display, a frame is drawn only when somebody looks at it
  }
  return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / count;
}

double ThreadTime() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The longest frame, in ms, of the changes of the scene that a player makes again and again. The
// loading screen covers the first one into a level.
void ChangeScenes(benchmark::State& state) {
  using SCENE_ID = UIConsts::SCENE_ID;
  Engine engine({.content = CONTENT_FOLDER,
                 .built = BUILT_FOLDER,
                 .width = 320,  // drawing without a graphics card takes its time
                 .height = 180,
                 .headless = true,
                 .seed = 1});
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
  Engine engine({.content = CONTENT_FOLDER,
                 .built = BUILT_FOLDER,
                 .width = 1440,
                 .height = 1080,
                 .headless = true,
                 .seed = 1});
  StartGame();
  engine.Advance(4);
  Player().CurrentLevelNumber = 10;
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VAZUR3);
  engine.Advance(8);
  MatchBoard& board = *Scenes().FindComponent<MatchManager>()->GetGameBoard();
  board.MatchBoardData().InfiniteMoves = true;

  constexpr int kFrames = 30;
  double rest = 0, cascade = 0;
  for (auto _ : state) {
    engine.Advance(4);
    rest += TimeFrames(engine, kFrames);
    for (int row = 0; row < 3; ++row) board.MatchOnCheat();
    engine.Advance(0.35f);  // the first chips have gone
    cascade += TimeFrames(engine, kFrames);
  }
  const double runs = static_cast<double>(state.iterations());
  state.counters["rest_ms"] = rest / runs * 1000;
  state.counters["cascade_ms"] = cascade / runs * 1000;
  state.counters["ratio"] = cascade / rest;
}
BENCHMARK(CascadeAgainstRest)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
