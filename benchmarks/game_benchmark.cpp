#include <benchmark/benchmark.h>

#include <ctime>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/match_manager.h"
#include "data/player_settings.h"
#include "engine/engine.h"
#include "engine/scene_tree.h"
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
