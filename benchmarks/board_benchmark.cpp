/*
 * Measures a match board in play and the loading of a level map. The play benchmark builds a field
 * in code, then alternates moves and updates on one board, which carries its state from iteration
 * to iteration. The two map benchmarks share one text: the first does just the parsing, decoding
 * and inflating, the second reads the map and builds its cells, so that their times can be
 * compared.
 */
#include <benchmark/benchmark.h>
#include <zlib.h>

#include <fstream>
#include <pugixml.hpp>
#include <sstream>

#include "board/level/cell_builder.h"
#include "board/level/map_reader.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/files/base64.h"

namespace {

// One large field of chips within a border
CellGrid LargeField(int width, int height) {
  CellGrid cells(width, height);
  for (Cell& cell : cells) {
    const auto [x, y] = cell.BoardPos;
    cell.Visible = true;
    if (x == 0 || y == 0 || x == width - 1 || y == height - 1) {
      // The outermost ring gets an edge and nothing else, which leaves 58 x 58 = 3,364 normal
      // cells in a 60 x 60 field.
      cell.Parts.Add(CellPart::Edge);
      continue;
    }
    cell.AreaIndex = 0;
    cell.CellType = CellType::CT_Normal;
    cell.TileType = TileType::TT_Normal_2;
    cell.ChipType = MatchConsts::ChipAvailableValue;
    cell.Enabled = true;
  }
  return cells;
}

void MakeAMove(MatchBoard& board) {
  const CellList moves = board.MatchCore.GetCanMatch(board.ActiveRect);
  // Without a possible match the call ends in a reshuffle, and the swap waits for a later frame
  // with no running actions.
  if (moves.empty()) return board.Reshuffle();
  board.SwapCell(moves[0], moves[1]);
}

// Goal: a second of play, with a move whenever the board is at rest, in less than a millisecond.
void PlayOneSecond(benchmark::State& state) {
  UserData player;
  player.CurrentLevelNumber = 20;
  Random random;
  MatchBoard board(player, random);
  Map map;
  map.Properties.Add("Timer", "0:10:0");
  map.Properties.Add("StartingPoint", "30,30");
  board.Init(std::move(map), LargeField(60, 60), LevelType::Normal);
  // The same board is played in all iterations, so its moves must not run out.
  board.MatchBoardData().InfiniteMoves = true;
  board.BoardState = GameBoardState::GBS_Normal;
  for (auto _ : state) {
    for (int frame = 0; frame < 60; ++frame) {
      if (board.RunningActions().empty()) MakeAMove(board);
      board.Update(1 / 60.0f);
    }
  }
  state.counters["moves"] = board.MatchBoardData().MovesUsed;
}
BENCHMARK(PlayOneSecond)->Unit(benchmark::kMillisecond);

const std::string& LargestMap() {
  static const std::string text = [] {
    std::ostringstream read;
    read << std::ifstream(CONTENT_FOLDER "/Data/Levels/level_12.tmx").rdbuf();
    return read.str();
  }();
  return text;
}

// The unavoidable part of loading. Goal: loading takes at most 3 times as long.
void ParseAndInflateLargestMap(benchmark::State& state) {
  for (auto _ : state) {
    pugi::xml_document document;
    document.load_buffer(LargestMap().data(), LargestMap().size());
    for (pugi::xml_node layer : document.document_element().children("layer")) {
      // A cell takes 4 bytes: a layer of 100 x 50 cells inflates to 20,000.
      const uLong cells = layer.attribute("width").as_uint() * layer.attribute("height").as_uint();
      const std::string packed = *FromBase64(layer.child_value("data"));
      std::string bytes(cells * 4, '\0');
      // Goes in as the room available and comes back as the length written.
      uLongf size = bytes.size();
      uncompress(reinterpret_cast<Bytef*>(bytes.data()), &size,
                 reinterpret_cast<const Bytef*>(packed.data()), packed.size());
      benchmark::DoNotOptimize(bytes);
    }
  }
}
BENCHMARK(ParseAndInflateLargestMap);

void LoadLargestMap(benchmark::State& state) {
  for (auto _ : state) {
    const auto map = ReadMap("level_12", LargestMap());
    benchmark::DoNotOptimize(BuildCells(*map));
  }
}
BENCHMARK(LoadLargestMap);

}  // namespace
