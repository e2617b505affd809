// The coded player in the real scene: it sees what the board offers and does the rest by touches.
#include <gmock/gmock.h>

#include <cstdlib>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/cheats/coded_player.h"
#include "board/match_manager.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/engine.h"
#include "engine/scene/scene_tree.h"
#include "game/start_game.h"
#include "features/cheats/level_windows.h"
#include "ui/base_ui_controller.h"

namespace {

class TouchingHands : public BoardHands {
 public:
  TouchingHands(Engine& engine, MatchBoard& playedBoard)
      : BoardHands(playedBoard), _engine(engine), _windows(playedBoard) {}

  void Wait() override { _engine.Advance(0.05f, 0.05f); }
  void Drag(Cell& from, Cell& to) override {
    const int moves = board.MatchBoardData().MovesUsed;
    do {  // a message may come up under the finger
      PutMessageAway();
      const Vec2 start = OnScreen(from), end = OnScreen(to);
      _engine.Drag(start.x, start.y, end.x, end.y, 0.1f);
    } while (GameManager::Flow().IsSomeWindow() && board.MatchBoardData().MovesUsed == moves);
  }
  void MoveOn(BoardPos) override {}  // the camera drifts there by itself
  bool OpenSomething() override { return _windows.OpenSomething(); }
  bool Finish() override {
 _windows.Finish();
 return true; }
  void WaitForNewChips() override { _engine.Advance(10); }

 private:
  // The game says when a level could be ended; this player goes on.
  void PutMessageAway() {
    const GameFlow& flow = GameManager::Flow();
    if (!flow.IsSomeWindow() || !flow.CurrentActiveWindow) return;
    _engine.Advance(0.5f);
    flow.CurrentActiveWindow->Get<BaseUIController>()->Hide();
    _engine.Advance(0.5f);
  }

  Vec2 OnScreen(const Cell& cell) const {
    const Vec2 at = board.Camera().WorldToScreen(WorldPosOf(cell.BoardPos));
    return {at.x, board.Camera().ScreenSize().y - at.y};
  }

  Engine& _engine;
  LevelWindows _windows;
};

class PlayedLevels : public testing::TestWithParam<int> {};

// More seeds than one take minutes: PLAYED_SEEDS=20 game_test --gtest_filter='*PlayedLevels*'
int Seeds() {
  const char* seeds = std::getenv("PLAYED_SEEDS");
  return seeds ? std::atoi(seeds) : 1;
}

TEST_P(PlayedLevels, RunToTheLastMoveByTouches) {
  std::vector<std::string> errors;
  ListenToLog([&](LogLevel level, std::string_view text) {
    if (level == LogLevel::Error) errors.emplace_back(text);
  });
  for (int seed = 1; seed <= Seeds() && !HasFailure(); ++seed) {
    Engine engine({.content = CONTENT_FOLDER,
                   .built = BUILT_FOLDER,
                   .headless = true,
                   .seed = static_cast<std::uint64_t>(seed)});
    StartGame();
    engine.Advance(4);
    Player().CurrentLevelNumber = GetParam();
    Player().SetTutorialShowed("Tutorial_65");  // on the first level
    GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VAZUR3);
    engine.Advance(6);
    MatchBoard* board = Scenes().FindComponent<MatchManager>()->GetGameBoard();
    ASSERT_TRUE(board);

    TouchingHands hands(engine, *board);
    const auto report = CodedPlayer(hands, static_cast<std::uint64_t>(seed)).Play();
    SCOPED_TRACE(fmt::format("level {}, seed {}: {}", GetParam(), seed, report.why));
    EXPECT_THAT(report.faults, testing::IsEmpty());
    EXPECT_TRUE(report.isWon || board->MatchBoardData().MoveCount == 0);
    EXPECT_THAT(errors, testing::IsEmpty());
  }
  ListenToLog({});
}

INSTANTIATE_TEST_SUITE_P(, PlayedLevels, testing::Range(1, 13));

}  // namespace
