#include "levelitems/lessons/level_lessons.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "board/view/match_anim_fabrik.h"
#include "data/player_settings.h"
#include "engine/scene/object.h"
#include "levelitems/level_tips.h"
#include "story/attention.h"
#include "story/tips/edge_arrows.h"
#include "ui/pieces/canvas_places.h"

namespace {

using Tips = TutorialConsts;

Routine ShowGlowLesson() {
  constexpr float kDelay = 3;
  co_await Seconds(kDelay);
  co_await Until([] { return WhatIsOnScreen() < Attention::Lesson; });
  MatchAnimFabrik::InstantiateObjectWithName("GlowCellsTutor", UICanvas());
}

Routine PointAtVein(BoardPos cell, std::vector<BoardPos> whole) {
  co_await Until([cell] {
    return IsInSight(WorldPosOf(cell), {250, 250, 125, 125}) &&
           LevelBoard()->GetCell(cell)->Visible;
  });
  EventManager::OnTutorialNeededEvent.Call(
      {{"id", Tips::TUTORIAL_24}, {"cell", cell}, {"around", whole}});
}

// Waits until the vein is in sight.
void PointAtFirstVein() {
  constexpr std::size_t kMiddleCell = 12;
  const auto& level = Player().MatchBoardData();
  if (!level) return;
  const auto vein = std::ranges::find_if_not(level->ResourceVeinsData, &ResourceVein::IsEmpty);
  if (vein == level->ResourceVeinsData.end() || vein->Cells.empty()) return;
  const CellList& cells = vein->Cells;
  const BoardPos cell = cells[std::min(kMiddleCell, cells.size() - 1)]->BoardPos;
  std::vector<BoardPos> whole;
  for (const Cell* part : cells) whole.push_back(part->BoardPos);
  GameClock().Run(PointAtVein(cell, whole), UICanvas());
}

}  // namespace

void StartLevelLessons() {
  if (IsOnLevel(7) && !WasTipSeen(Tips::TUTORIAL_SPARKLES)) {
    GameClock().Run(ShowGlowLesson(), UICanvas());
  }
  if (IsOnLevel(8) && !WasTipSeen(Tips::TUTORIAL_33)) {
    EventManager::OnTutor33Event.Call();
  } else if (Player().CurrentLevelNumber > 4 && !WasTipSeen(Tips::TUTORIAL_24)) {
    PointAtFirstVein();
  }
}
