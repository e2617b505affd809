#include "features/crate_strategy.h"

#include <array>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "board/steps/take_steps.h"
#include "data/user_data.h"

namespace {

void Hit(MatchBoard& board, Cell& crate) {
  board.AddParalelAction(std::make_shared<GetTileAction>(board, crate));
  crate.Enabled = true;
  board.AddScorePoints(crate, MatchConsts::POINTS_FOR_BLOCKER);
  if (board.LevelNumber() == 2) board.Player().AddAnalyticsEvent("zz_002_030_destroyed_crate");
}

void CheckCrate(MatchBoard& board, BoardPos beside) {
  constexpr std::array<BoardPos, 4> kNeighbours = {{{0, -1}, {-1, 0}, {1, 0}, {0, 1}}};
  for (const BoardPos offset : kNeighbours) {
    Cell* cell = board.GetCell(beside + offset);
    const bool isCrate = cell && (cell->CellType == CellType::CT_Crate ||
                                  (cell->CellType == CellType::CT_Obstacle && cell->IsBlocker()));
    if (isCrate) Hit(board, *cell);
  }
}

}  // namespace

void CrateStrategy::OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList& cells) {
  for (const Cell* cell : cells) {
    CheckCrate(board, cell->BoardPos);
    if (!cell->DestroyedWithBombOrPowerup) continue;
    if (board.LevelNumber() == 2) TryToCloseTutorial61(board);
    board.CountForDailyQuest(DailyQuestType::Destroy_X_CratesWithPowerUps);
  }
}

void CrateStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos at) {
  if (type == BoardValueType::BVT_CheckCrate) CheckCrate(board, at);
}

// ---- Level 2 teaches what bombs are for.

void CrateStrategy::TryToCloseTutorial61(MatchBoard& board) {
  EventManager::OnTutorialCloseNeededEvent.Call({{"id", "Tutorial_61"}, {"arrow", "arrow"}});
  const UserData& player = board.Player();
  if (player.IsTutorialShowed("Tutorial_61") && !player.IsTutorialShowed("Tutorial_68")) {
    PlayTutorial62(board);
  }
}

void CrateStrategy::PlayTutorial62(MatchBoard& board) {
  constexpr float kPause = 0.5f;
  board.View().HideFader("Tutorial_68");
  board.Player().SetTutorialShowed("Tutorial_68");
  After(kPause, [] {
    EventManager::OnPowerUpChangedEvent.Call({{"BombBuyButtonVisible", true}});
    EventManager::OnTutorialNeededEvent.Call({{"id", "Tutorial_62"}});
  });
}
