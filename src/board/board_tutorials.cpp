#include "board/board_tutorials.h"

#include <array>
#include <span>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/lists.h"
#include "data/user_data.h"

namespace {

constexpr float kFocusTime = 0.85f;  // seconds until the camera stands on what a tip is about
constexpr int kFirstObstacle = 1, kSecondObstacle = 2;

// Digits are colours; a dot leaves the chip that the map has.
struct ChipLayout {
  BoardPos corner;
  std::span<const std::string_view> rows;
};
constexpr std::array<std::string_view, 8> kLevel1Chips{"41214", "12141", "24214", "13423",
                                                       "21241", "43124", "1241.", "41321"};
constexpr std::array<std::string_view, 10> kLevel2Chips{".312413", ".241342", ".424231", ".431342",
                                                        "3142124", "2323413", ".214342", "..42123",
                                                        "...1241", "....432"};
constexpr ChipLayout kLevel1{{10, 8}, kLevel1Chips}, kLevel2{{46, 8}, kLevel2Chips};

struct CellRange {
  BoardPos from, to;  // both included
};

// The cells around the first crates of level 2
constexpr std::array<CellRange, 7> kCratePath{{{{45, 13}, {45, 13}},
                                               {{44, 14}, {46, 14}},
                                               {{45, 15}, {47, 15}},
                                               {{46, 16}, {48, 16}},
                                               {{47, 17}, {49, 17}},
                                               {{48, 18}, {50, 18}},
                                               {{49, 19}, {50, 19}}}};
constexpr BoardPos kCrateFocus{47, 16}, kFirstCrate{48, 18};

constexpr std::array<CellRange, 2> kRiver{{{{25, 45}, {31, 48}}, {{25, 49}, {32, 49}}}};
constexpr std::array<CellRange, 1> kGate{{{{35, 25}, {42, 31}}}};
constexpr std::array<CellRange, 1> kBridge{{{{51, 11}, {56, 18}}}};
constexpr std::array<CellRange, 1> kLevel4Field{{{{8, 9}, {15, 12}}}};

CellList CellsOf(MatchBoard& board, std::span<const CellRange> ranges) {
  CellList cells;
  for (const auto& [from, to] : ranges) {
    for (int x = from.x; x <= to.x; ++x) {
      for (int y = from.y; y <= to.y; ++y) {
        if (Cell* cell = board.GetCell(x, y)) cells.push_back(cell);
      }
    }
  }
  return cells;
}

void Tip(std::string_view tutorial, EventData details = {}) {
  details.Set("id", tutorial);
  EventManager::OnTutorialNeededEvent.Call(details);
}

}  // namespace

// An obstacle that the camera shows to the player once, while the rest of the board is dark.
struct BoardTutorials::ObstacleTip {
  int level;
  std::string_view tutorial;
  int obstacle;
  std::span<const CellRange> lit;
};

void BoardTutorials::MakeChipsForTutorial() {
  const int level = _board.LevelNumber();
  if (level != 1 && level != 2) return;
  const auto& [corner, rows] = level == 1 ? kLevel1 : kLevel2;
  for (int y = 0; y < static_cast<int>(rows.size()); ++y) {
    const std::string_view row = rows[static_cast<std::size_t>(y)];
    for (int x = 0; x < static_cast<int>(row.size()); ++x) {
      const char chip = row[static_cast<std::size_t>(x)];
      Cell* cell = _board.GetCell(corner + BoardPos{x, y});
      if (chip != '.' && cell && cell->IsChip()) _board.SetChip(*cell, chip - '0');
    }
  }
}

bool BoardTutorials::IsFirstMatchOver() const {
  return !IsNew("Tutorial_65") && (_board.LevelNumber() != 2 || !IsNew("Tutorial_69"));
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
         !_board.Player().TimeStop && !_board.HasTutorialFader && !_board.Camera().IsZooming();
}

void BoardTutorials::MatchTaken() {
  UserData& player = _board.Player();
  const int moves = _board.MatchBoardData().MovesUsed;
  switch (_board.LevelNumber()) {
    case 1:
      if (moves >= 1 && IsNew("Tutorial_65")) {
        player.AddAnalyticsEvent("zz_001_040_first_match_made");
        EndFirstMove("Tutorial_65", "Tutorial_2");
        _board.AddParalelAction(std::make_shared<ExecuteAction>([] { Tip("Tutorial_3"); }, 2.0f));
      }
      if (moves == 10) player.AddAnalyticsEvent("zz_001_050_10_matches_made");
      return;
    case 2:
      if (moves >= 1 && IsNew("Tutorial_69")) EndFirstMove("Tutorial_69", "Tutorial_40");
      return;
    case 4:
      if (moves > 24 && IsNew("Tutorial_28")) Tip("Tutorial_18");
      return;
    default:
      return;
  }
}

void BoardTutorials::EndFirstMove(std::string_view tutorial, std::string_view tip) {
  _board.View().HideFader(tutorial);
  _board.Player().SetTutorialShowed(std::string(tutorial));
  EventManager::OnTutorialCloseNeededEvent.Call({{"id", tip}});
}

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
  constexpr BoardPos kLookout{15, 13}, kChest{16, 12};
  if (_board.LevelNumber() != 2 || at.BoardPos != kLookout || _board.ActiveRectExtender != 1 ||
      !IsNew("Tutorial_11")) {
    return;
  }
  const Cell* chest = _board.GetCell(kChest);
  if (!chest || !chest->Parts.Has(CellPart::Chest)) return;
  _board.Player().AddAnalyticsEvent("zz_002_040_reached_chest");
  // It tells where the key is, which is no news to one who has been led here with it.
  const bool hadKey = !IsNew("Tutorial_67") ||
                      Contains(_board.Player().ObstacleItems, ItemType::gold_treasure_chest_key);
  if (!hadKey) Tip("Tutorial_11", {{"cell", kChest}, {"part", CellPart::Chest}});
}

void BoardTutorials::PlayTutor20(const Cell& near) {
  constexpr int kShieldPiece = 5, kReach = 6;
  constexpr float kDistance = 5;  // cells
  for (int dx = -kReach; dx <= kReach; ++dx) {
    for (int dy = -kReach; dy <= kReach; ++dy) {
      const Cell* cell = _board.GetCell(near.BoardPos + BoardPos{dx, dy});
      if (!cell || cell->ChipType != kShieldPiece || !cell->Visible || !cell->VisibleOnMiniMap ||
          cell->BoardPos.DistanceTo(near.BoardPos) > kDistance) {
        continue;
      }
      Tip("Tutorial_20", {{"cell", cell->BoardPos}});
      return;
    }
  }
}

void BoardTutorials::PlayTutor61() {
  if (_board.LevelNumber() != 2 || _board.MatchBoardData().MovesUsed == 0 ||
      !IsNew("Tutorial_61") || _isCrateInFocus) {
    return;
  }
  const BoardRect rect = _board.ActiveRect;
  const Cell* crate = nullptr;  // the one farthest to the upper left
  for (int y = std::max(rect.FirstRow() + 1, kFirstCrate.y); y <= static_cast<int>(rect.bottom);
       ++y) {
    for (int x = std::max(rect.FirstColumn() + 1, kFirstCrate.x); x <= static_cast<int>(rect.right);
         ++x) {
      const Cell* cell = _board.GetCell(x, y);
      const bool isCrate =
          cell && cell->Parts.Has(CellPart::Blocker) && cell->TileType == TileType::TT_Crate;
      if (isCrate && !crate) crate = cell;
    }
  }
  if (!crate) return;
  _isCrateInFocus = true;
  _board.MoveCameraToPos(kCrateFocus, kFocusTime, {}, true, [this, crate] {
    _board.View().ShowFader("Tutorial_68", CellsOf(_board, kCratePath));
    Tip("Tutorial_61",
        {{"cell", crate->BoardPos}, {"part", CellPart::Blocker}, {"offset", Vec2{50, 30}}});
    _board.Player().SetTutorialShowed("Tutorial_61");
    _board.View().ShowHandOverBomb();
  });
}

void BoardTutorials::PlayTutorOBTutorials(const Cell& obstacle) {
  struct FirstSight {
    BoardPos at;
    std::string_view tip;
    float delay;
    ObstacleTip focus;
  };
  static const std::array<FirstSight, 3> kFirstSights{
      {{{25, 48}, "Tutorial_45", 1, {5, "Tutorial_70", kFirstObstacle, kRiver}},
       {{38, 31}, "Tutorial_74", 0, {5, "Tutorial_71", kSecondObstacle, kGate}},
       {{53, 18}, "Tutorial_78", 0, {6, "Tutorial_80", kSecondObstacle, kBridge}}}};
  for (const FirstSight& sight : kFirstSights) {
    if (sight.focus.level != _board.LevelNumber() || sight.at != obstacle.BoardPos) continue;
    const int id = sight.focus.obstacle;
    if (!IsLocked(id) || !IsPlayerFree() || ::Contains(_obstaclesShown, id)) return;
    _obstaclesShown.push_back(id);
    if (!IsNew(sight.focus.tutorial)) return;
    _board.AddParalelAction(std::make_shared<ExecuteAction>(
        [this, &sight, id] {
          if (IsNew(sight.focus.tutorial)) Tip(sight.tip, {{"obstacle", id}});
        },
        sight.delay));
    LookAtObstacle(sight.focus);
    if (sight.delay > 0) EventManager::OnTutorialCloseNeededEvent.Call({{"id", "Tutorial_24"}});
  }
}

void BoardTutorials::LookAtObstacle(const ObstacleTip& tip, std::function<void()> then) {
  const auto* obstacle = _board.MatchBoardData().ObstaclesData.Find(tip.obstacle);
  if (!obstacle) return;
  // The player stays in this area, although the obstacle belongs to the one behind it.
  _board.MatchBoardData().PrevArea = _board.MatchBoardData().ActiveArea;
  const bool wasNew = IsNew(tip.tutorial);
  _board.MoveCameraToPos(obstacle->Center, kFocusTime, {}, true, [this, tip, then, wasNew] {
    // A quick player has done it while the camera was on its way.
    if (!IsLocked(tip.obstacle) || IsNew(tip.tutorial) != wasNew) return;
    _board.View().ShowFader(tip.tutorial, CellsOf(_board, tip.lit));
    if (then) then();
  });
  _board.Camera().ZoomIn();
}

void BoardTutorials::OnTutorMoveEventNeeded() {
  _board.Player().SetTutorialShowed("Tutorial_77");
  LookAtObstacle({5, "Tutorial_77", kFirstObstacle, kRiver}, [] {
    Tip("Tutorial_73", {{"obstacle", kFirstObstacle}});
  });
}

void BoardTutorials::CreateFaderOnLvl4() {
  if (_board.LevelNumber() != 4 || !IsNew("Tutorial_66") || !IsLocked(kFirstObstacle)) return;
  // Only clearing the rocks ends the dark.
  const std::string& tool = _board.MatchBoardData().ObstaclesData.Find(kFirstObstacle)->Item;
  if (!::Contains(_board.Player().ObstacleItems, GameData::GetInventoryItemFromString(tool)))
    return;
  _board.View().ShowFader("Tutorial_66", CellsOf(_board, kLevel4Field));
}
