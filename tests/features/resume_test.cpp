#include <fmt/format.h>
#include <gmock/gmock.h>

#include "board/cheats/coded_player.h"
#include "features/cheats/level_windows.h"
#include "tests/features/feature_fixture.h"

namespace {

// Everything that a player would notice, or that affects further play
std::vector<std::string> StateOf(MatchBoard& board) {
  std::vector<std::string> state;
  for (const Cell& cell : board.Cells()) {
    state.push_back(fmt::format(
        "{} chip {} ice {} chain {} tile {} type {} item {} area {}{}{}{}{}{}{} outlines {} of {}",
        cell.BoardPos.ToString(), cell.ChipType, cell.Ice, cell.Chain,
        static_cast<int>(cell.TileType), static_cast<int>(cell.CellType),
        static_cast<int>(cell.HiddenItem), cell.AreaIndex, cell.Visible ? " visible" : "",
        cell.Enabled ? " enabled" : "", cell.Locked ? " locked" : "", cell.IsOpened ? " open" : "",
        cell.ShowsPart(CellPart::Geometry) ? " drawn" : "", cell.IsOnMiniMap() ? " on map" : "",
        cell.HighLightsCount, cell.HighlightedCells.size()));
  }
  const MatchBoardData& data = board.MatchBoardData();
  const BadgeStatistic& goals = data.BadgeStatistic;
  for (const auto& [id, obstacle] : data.ObstaclesData) {
    state.push_back(
        fmt::format("obstacle {} {} for {}", id, obstacle.Unlocked, obstacle.Price.amount));
  }
  for (const TreasureChest& chest : data.TreasureChestsData) {
    state.push_back(fmt::format("chest {} {}", chest.Id, chest.IsOpened));
  }
  for (const ResourceVein& vein : data.ResourceVeinsData) {
    state.push_back(fmt::format("vein {} {}", vein.Id, vein.Capacity));
  }
  std::vector<ItemType> bag = board.Player().ObstacleItems;
  std::ranges::sort(bag);
  for (const ItemType item : bag) {
    state.push_back(fmt::format("in the bag: {}", NameOf(item)));
  }
  state.push_back(fmt::format("items {} of {}, runes {} of {}, crates {} of {}, {} buried",
                              goals.CollectedItems, goals.TotalItems, goals.ItemsInStonesCollected,
                              goals.ItemsInStonesTotal, goals.ClearedCrates, goals.TotalCrates,
                              board.itemsInRock.size()));
  return state;
}

// Leaves the level after every third move, while chips are still moving.
class RestlessHands : public BoardHands {
 public:
  RestlessHands(MatchBoard& playedBoard, Random& chance)
      : BoardHands(playedBoard), _windows(playedBoard), _chance(chance) {}

  void Drag(Cell& from, Cell& to) override {
    constexpr int kMovesInAVisit = 3, kLongestWait = 40;
    BoardHands::Drag(from, to);
    if (++_moves < kMovesInAVisit) return;
    for (int waits = _chance.Range(0, kLongestWait); waits > 0; --waits) Wait();
    MoveOn(from.BoardPos);
    if (board.BoardState != GameBoardState::GBS_Normal) return;
    board.Player().IsLevelSaved = true;
    board.SaveCurrentLevel();
    left = StateOf(board);
    board.BoardState = GameBoardState::GBS_Failed;  // stops the coded player
  }
  bool OpenSomething() override { return _windows.OpenSomething(); }
  bool Finish() override {
    _windows.Finish();
    return true;
  }

  std::vector<std::string> left;  // empty if the level was played to its end

 private:
  LevelWindows _windows;
  Random& _chance;
  int _moves = 0;
};

}  // namespace

// Everything that the features have done to a level is still there when the player returns.
TEST(SavedLevels, ComeBackWithAllTheirFeatures) {
  for (const int number : {6, 8, 10}) {
    SCOPED_TRACE(number);
    ShippedLevel first(number, {});
    EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", 1}});
    for (int i = 0; i < 100; ++i) first.board.Update(0.05f);
    for (const TreasureChest& chest : first.board.MatchBoardData().TreasureChestsData) {
      if (!first.board.GetCell(chest.Pos)->Visible) continue;
      EventManager::OnChestKeyUsedEvent.Call({{"chestId", chest.Id}, {"revude", true}});
    }
    first.board.MatchBoardData().MoveCount = 12;
    BoardHands hands(first.board);
    EXPECT_THAT(CodedPlayer(hands, 1).Play().faults, testing::IsEmpty());
    first.board.BoardState = GameBoardState::GBS_Normal;
    first.board.MatchBoardData().MoveCount = 50;
    first.board.SaveCurrentLevel();
    first.player.IsLevelSaved = true;
    const std::vector<std::string> before = StateOf(first.board);

    ShippedLevel second(number, first.player, 2);
    const std::vector<std::string> after = StateOf(second.board);
    ASSERT_EQ(before.size(), after.size());
    int differences = 0;
    for (std::size_t i = 0; i < before.size() && differences < 8; ++i) {
      if (before[i] == after[i]) continue;
      ADD_FAILURE() << before[i] << "\n" << after[i];
      ++differences;
    }
    BoardHands moreHands(second.board);
    EXPECT_THAT(CodedPlayer(moreHands, 2).Play().faults, testing::IsEmpty());
  }
}

TEST(SavedLevels, FreeACrateThatWasJustBeingHit) {
  ShippedLevel first(23, {});
  const auto crate = std::ranges::find_if(first.board.Cells(), [](const Cell& cell) {
    return cell.Visible && cell.CellType == CellType::CT_Crate;
  });
  ASSERT_NE(crate, first.board.Cells().end());
  crate->Locked = true;  // until the morning star hits it
  first.board.SaveCurrentLevel();
  first.player.IsLevelSaved = true;
  ShippedLevel second(23, first.player);
  EXPECT_FALSE(second.board.GetCell(crate->BoardPos)->Locked);
}

TEST(SavedLevels, CanBeWonWithManyInterruptions) {
  GameRandom().Seed(1);  // the same run, whatever test ran before
  Random chance(1);
  UserData player;
  std::vector<std::string> left;
  for (std::uint64_t visit = 1; visit == 1 || !left.empty(); ++visit) {
    SCOPED_TRACE(visit);
    ShippedLevel level(7, std::move(player));
    if (visit > 1) {
      ASSERT_THAT(StateOf(level.board), testing::ContainerEq(left));
    }

    RestlessHands hands(level.board, chance);
    const CodedPlayer::Report report = CodedPlayer(hands, visit).Play();
    ASSERT_THAT(report.faults, testing::IsEmpty());
    left = hands.left;
    EXPECT_TRUE(report.isWon || !left.empty()) << report.why;
    player = level.player;
  }
}
