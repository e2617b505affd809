#include "board/board_tutorials.h"

#include <algorithm>
#include <array>

#include "app/events/event_manager.h"
#include "board/lesson_places.h"
#include "board/match_board.h"
#include "data/level_time.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "engine/scene/scene_tree.h"

namespace {

constexpr int kFirstObstacle = 1, kSecondObstacle = 2;

constexpr std::array<FirstMove, 2> kFirstMoves{
    {{1, "Tutorial_65", "Tutorial_2"}, {2, "Tutorial_69", "Tutorial_40"}}};

// An obstacle that is shown to the player once, while the rest of the board is dark.
struct FirstSight {
  std::string_view tip, lesson;
  int obstacle;
};
constexpr std::array<FirstSight, 3> kFirstSights{{{"Tutorial_45", "Tutorial_70", kFirstObstacle},
                                                  {"Tutorial_74", "Tutorial_71", kSecondObstacle},
                                                  {"Tutorial_78", "Tutorial_80", kSecondObstacle}}};

void Tip(std::string_view tutorial, EventData details = {}) {
  details.Set("id", tutorial);
  EventManager::OnTutorialNeededEvent.Call(details);
}

}  // namespace

const FirstMove* FirstMoveToShow(int level, const UserData& player) {
  const auto isDue = [&](const FirstMove& move) {
    return move.level == level && !player.IsTutorialShowed(move.lesson);
  };
  const auto found = std::ranges::find_if(kFirstMoves, isDue);
  return found == kFirstMoves.end() ? nullptr : &*found;
}

void BoardTutorials::MakeChipsForTutorial() {
  for (const auto& [at, colour] : ChipsOfLesson(_board.LevelNumber())) {
    Cell* cell = _board.GetCell(at);
    if (cell && cell->IsChip()) _board.SetChip(*cell, colour);
  }
}

bool BoardTutorials::IsFirstMatchOver() const {
  return !FirstMoveToShow(_board.LevelNumber(), _board.Player());
}

bool BoardTutorials::IsNew(std::string_view tutorial) const {
  return !_board.Player().IsTutorialShowed(tutorial);
}

bool BoardTutorials::IsLocked(int obstacle) const {
  const auto* found = _board.MatchBoardData().ObstaclesData.Find(obstacle);
  return found && !found->Unlocked && !found->Unlocking;
}

// Play has begun, and nothing else has the player's attention.
bool BoardTutorials::IsPlayerFree() const {
  return _board.BoardState == GameBoardState::GBS_Normal && !_board.DoNotUpdate &&
         !_board.Player().TimeStop && _board.IsViewFree() && !_board.Camera().IsZooming();
}

// ---- The first moves

void BoardTutorials::ShowFirstMove() {
  constexpr float kHintTime = 24 * 60 * 60;  // in practice, the move ends it
  const FirstMove* move = FirstMoveToShow(_board.LevelNumber(), _board.Player());
  if (!move || _board.MatchBoardData().MovesUsed > 0) return;
  const CellList lit = CellsOf(_board, move->lesson);
  const auto hasMoved = [&](const LessonChip& laid) {
    const Cell* cell = _board.GetCell(laid.at);
    return ::Contains(lit, cell) && cell->ChipType != laid.colour;
  };
  // An automatic match may have moved the chips of the lesson.
  if (std::ranges::any_of(ChipsOfLesson(move->level), hasMoved)) MakeChipsForTutorial();
  _board.View().ShowFader(move->lesson, lit);
  const LessonPlace& swapped = PlaceOf(move->lesson);
  const Cell *from = _board.GetCell(swapped.from), *to = _board.GetCell(swapped.to);
  if (from && to) _board.View().SwapHinted(*from, *to, kHintTime);
  Tip(move->tip, {{"cell", PlaceOf(move->tip).from}, {"part", CellPart::BaseTile}});
}

void BoardTutorials::MatchTaken() {
  const int level = _board.LevelNumber(), moves = _board.MatchBoardData().MovesUsed;
  const FirstMove* move = FirstMoveToShow(level, _board.Player());
  // Even after an automatic match, which may have taken the chips of the move.
  if (move && (moves >= 1 || TimeStopHold::IsLesson())) EndFirstMove(*move);
  if (level == 1 && moves == 10) {
    _board.Player().AddAnalyticsEvent("zz_001_050_10_matches_made");
  }
  if (level == 4 && moves > 24 && IsNew("Tutorial_28")) Tip("Tutorial_18");
}

void BoardTutorials::EndFirstMove(const FirstMove& move) {
  _board.View().HideFader(move.lesson);
  _board.Player().SetTutorialShowed(std::string(move.lesson));
  EventManager::OnTutorialCloseNeededEvent.Call({{"id", move.tip}});
  if (move.level != 1) return;
  _board.Player().AddAnalyticsEvent("zz_001_040_first_match_made");
  Tip("Tutorial_3");  // at once: the next lesson is waiting
}

// ---- What comes into view

void BoardTutorials::SpecialChipMade(const Cell& cell) {
  if (!IsNew("Tutorial_4")) return;
  Tip("Tutorial_4", {{"cell", cell.BoardPos}, {"destroyWithObject", true}});
}

void BoardTutorials::LevelTileTaken(const Cell& cell) {
  if (_board.LevelNumber() != 5 || cell.AreaIndex != 0 || !IsNew("14")) return;
  _board.View().ShowTutorial("14");
  if (!_board.Player().Tutorials) _board.Player().SetTutorialShowed("37");
}

void BoardTutorials::PlayTutor5() {
  const int level = _board.LevelNumber();
  if (!IsFirstMatchOver()) return;  // one thing at a time
  if (level > 2 || (!IsNew("Tutorial_5") && (level != 2 || !IsNew("Tutorial_55")))) return;
  const BoardRect rect = _board.ActiveRect;
  for (int y = rect.FirstRow() + 3; y < static_cast<int>(rect.bottom); ++y) {
    for (int x = rect.FirstColumn() + 3; x < static_cast<int>(rect.right); ++x) {
      const Cell* cell = _board.GetCell(x, y);
      if (!cell || !cell->Parts.Has(CellPart::ItemInRock)) continue;
      const bool isFirst = IsNew("Tutorial_5");
      Tip(isFirst ? "Tutorial_5" : "Tutorial_55",
          {{"cell", cell->BoardPos}, {"part", CellPart::ItemInRock}, {"destroyWithObject", true}});
      if (level == 1) _board.Player().AddAnalyticsEvent("zz_001_060_rune_text_shown");
      return;
    }
  }
}

void BoardTutorials::PlayTutor11(const Cell& at) {
  if (_board.LevelNumber() != 2 || at.BoardPos != PlaceOf("Tutorial_11").from ||
      _board.ActiveRectExtender != 1 || !IsNew("Tutorial_11") || IsNew("Tutorial_68")) {
    return;  // the crates come first
  }
  const Cell* chest = _board.GetCell(at.BoardPos + BoardPos{1, -1});
  if (!chest || !chest->Parts.Has(CellPart::Chest)) return;
  _board.Player().AddAnalyticsEvent("zz_002_040_reached_chest");
  const auto hidesKey = [](const Cell& cell) {
    return cell.HiddenItem == ItemType::gold_treasure_chest_key;
  };
  if (std::ranges::any_of(_board.Cells(), hidesKey)) {
    Tip("Tutorial_11", {{"cell", chest->BoardPos}, {"part", CellPart::Chest}});
  }
}

void BoardTutorials::PlayTutor20(const Cell& near) {
  constexpr int kShieldPiece = 5, kReach = 6;
  constexpr float kDistance = 5;  // cells
  for (int dx = -kReach; dx <= kReach; ++dx) {
    for (int dy = -kReach; dy <= kReach; ++dy) {
      const Cell* cell = _board.GetCell(near.BoardPos + BoardPos{dx, dy});
      if (!cell || cell->ChipType != kShieldPiece || !cell->Visible || !cell->IsOnMiniMap() ||
          cell->BoardPos.DistanceTo(near.BoardPos) > kDistance) {
        continue;
      }
      Tip("Tutorial_20", {{"cell", cell->BoardPos}});
      return;
    }
  }
}

void BoardTutorials::TeachWhatIsInView() {
  if (!IsPlayerFree()) return;
  PlayTutor61();
  PointAtMap();
  for (const FirstSight& sight : kFirstSights) {
    const LessonPlace& place = PlaceOf(sight.tip);
    if (place.level != _board.LevelNumber() || !IsLocked(sight.obstacle)) continue;
    const Cell* cell = _board.GetCell(place.from);
    const bool isInView =
        cell && _board.IsCellInActiveRect(*cell) && cell->ShowsPart(CellPart::Geometry);
    if (!isInView || !IsNew(sight.lesson)) continue;
    TeachObstacle(sight.obstacle, sight.lesson, CellsOf(_board, sight.lesson), sight.tip);
  }
}

// Moves the view to the first crates. A hand then points from the bomb to them.
void BoardTutorials::PlayTutor61() {
  constexpr float kFocusTime = 0.85f;
  constexpr BoardPos kWayOfHand{-1, -2};  // keeps the hand's way in view too
  if (_board.LevelNumber() != 2 || _board.MatchBoardData().MovesUsed == 0 ||
      !IsNew("Tutorial_68") || !_board.Player().Tutorials) {
    return;
  }
  const CellList crates = CellsOf(_board, "Tutorial_68");
  const auto isInView = [this](const Cell* cell) {
    return cell->IsBlocker() && _board.IsCellInActiveRect(*cell);
  };
  if (std::ranges::none_of(crates, isInView)) return;
  _board.MoveCameraToPos(crates.front()->BoardPos + kWayOfHand, kFocusTime, {}, true,
                         [this] { _board.View().ShowHandOverBomb(); });
}

void BoardTutorials::TeachObstacle(int id, std::string_view lesson, const CellList& lit,
                                   std::string_view tip) {
  if (_board.Camera().IsZoomedOut()) _board.Camera().ZoomIn();
  _board.View().ShowFader(lesson, lit);
  Tip(tip, {{"obstacle", id}});
}

void BoardTutorials::OnTutorMoveEventNeeded() {
  TeachObstacle(kFirstObstacle, "Tutorial_77", CellsOf(_board, "Tutorial_70"), "Tutorial_73");
}

void BoardTutorials::ShowFirstRocks() {
  TeachObstacle(kFirstObstacle, "Tutorial_66", CellsOf(_board, "Tutorial_66"), "Tutorial_28");
}

void BoardTutorials::ShowFirstChest() {
  const auto& chests = _board.MatchBoardData().TreasureChestsData;
  if (chests.empty() || chests.front().IsOpened) return;
  EventManager::OnHideTreasureChestPopupEvent.Call();
  _board.View().ShowFader("Tutorial_67", chests.front().Cells);
  Tip("Tutorial_63", {{"cell", chests.front().Pos}, {"part", CellPart::BaseTile}});
}

// In level 5, once an obstacle is open and the player has seen the land behind it.
void BoardTutorials::PointAtMap() {
  const auto isOpen = [](const auto& obstacle) { return obstacle.second.Unlocked; };
  if (_board.LevelNumber() != 5 || !IsNew("Tutorial_35") || _board.Camera().IsZoomedOut() ||
      std::ranges::none_of(_board.MatchBoardData().ObstaclesData, isOpen)) {
    return;
  }
  Tip("Tutorial_35", {{"obj", Scenes().Find("/UICanvas/match_3_main_menu/Map/LevelNameFlag")}});
}
