#include <gmock/gmock.h>

#include "board/map_reader.h"
#include "engine/resources.h"
#include "tests/board/coded_player.h"
#include "tests/features/feature_fixture.h"
#include "tests/features/level_windows.h"

namespace {

struct Level {
  Level(int number, UserData start) : player(std::move(start)), random(1), board(player, random) {
    Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
    if (Catalogue().XMLObstaclesData.empty()) Catalogue().Load();
    player.CurrentLevelNumber = number;
    const std::string name = fmt::format("level_{}", number);
    Map map = ReadMap(name, Resources().Text("Data/Levels/" + name).value()).value();
    AddLevelStrategies(board, player.IsLevelSaved);
    CellGrid cells = BuildCells(map);
    board.Init(std::move(map), std::move(cells), LevelType::Normal);
    if (player.IsCurrentLevelSaved()) board.SetBoardValue(BoardValueType::BVT_RestoreLevel);
    while (board.BoardState == GameBoardState::GBS_StartLevelAnimation) board.Update(0.05f);
  }

  UserData player;
  Random random;
  MatchBoard board;
};

// All that a player would notice, and what decides how play goes on
std::vector<std::string> StateOf(MatchBoard& board) {
  std::vector<std::string> state;
  for (const Cell& cell : board.Cells()) {
    state.push_back(fmt::format(
        "{} chip {} ice {} chain {} tile {} type {} item {} area {}{}{}{}{}{} outlines {}",
        cell.BoardPos.ToString(), cell.ChipType, cell.Ice, cell.Chain,
        static_cast<int>(cell.TileType), static_cast<int>(cell.CellType),
        static_cast<int>(cell.HiddenItem), cell.AreaIndex, cell.Visible ? " visible" : "",
        cell.Enabled ? " enabled" : "", cell.Locked ? " locked" : "", cell.IsOpened ? " open" : "",
        cell.ShowsPart(CellPart::Geometry) ? " drawn" : "", cell.HighLightsCount));
  }
  const MatchBoardData& data = board.MatchBoardData();
  const BadgeStatistic& goals = data.BadgeStatistic;
  for (const auto& [id, obstacle] : data.ObstaclesData) {
    state.push_back(fmt::format("obstacle {} {}", id, obstacle.Unlocked));
  }
  for (const TreasureChest& chest : data.TreasureChestsData) {
    state.push_back(fmt::format("chest {} {}", chest.Id, chest.IsOpened));
  }
  for (const ResourceVein& vein : data.ResourceVeinsData) {
    state.push_back(fmt::format("vein {} {}", vein.Id, vein.Capacity));
  }
  state.push_back(fmt::format("items {} of {}, runes {} of {}, crates {} of {}, {} buried",
                              goals.CollectedItems, goals.TotalItems, goals.ItemsInStonesCollected,
                              goals.ItemsInStonesTotal, goals.ClearedCrates, goals.TotalCrates,
                              board.itemsInRock.size()));
  return state;
}

}  // namespace

// Everything that the features have done to a level is there when the player comes back.
TEST(SavedLevels, ComeBackWithAllTheirFeatures) {
  for (const int number : {6, 8, 10}) {
    SCOPED_TRACE(number);
    Level first(number, {});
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

    Level second(number, first.player);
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
