#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "board/match_board.h"
#include "data/user_data.h"

// Boards written as rows of text, all of it in play:
//
//   1 to 5  a chip          A  amphora      _  an empty cell      #  border
//   8       a gem           B  bomb         X  a crate            .  no cell
struct TextCells {
  using Rows = std::vector<std::string_view>;

  static CellGrid Read(const Rows& rows) {
    CellGrid cells(static_cast<int>(rows.front().size()), static_cast<int>(rows.size()));
    for (Cell& cell : cells) {
      const BoardPos at = cell.BoardPos;
      Set(cell, rows[static_cast<std::size_t>(at.y)][static_cast<std::size_t>(at.x)]);
    }
    return cells;
  }

  static void Set(Cell& cell, char letter) {
    if (letter == '.') return;
    cell.Visible = true;
    if (letter == '#') return cell.Parts.Add(CellPart::Edge);
    cell.AreaIndex = 0;
    cell.CellType = CellType::CT_Normal;
    cell.TileType = TileType::TT_Normal_2;
    cell.Enabled = true;
    cell.Parts.Add(CellPart::BaseTile);
    cell.Parts.Add(CellPart::MiniMapTile);
    if (letter == 'X') MakeCrate(cell);
    if (letter == 'A') cell.ChipType = MatchConsts::SCT_Amphora;
    if (letter == 'B') cell.ChipType = MatchConsts::SCT_Bomb;
    if (letter >= '1' && letter <= '8') cell.ChipType = letter - '0';
  }

  static void MakeCrate(Cell& cell) {
    if (cell.TileType > TileType::TT_Normal_2) {
      cell.ContainsUnderBlockerTile = true;
      cell.UnderBlockerTileType = cell.TileType;
    }
    cell.Enabled = false;
    cell.CellType = CellType::CT_Crate;
    cell.TileType = TileType::TT_Crate;
    cell.ChipType = MatchConsts::NoChipEver;
    cell.Parts.Add(CellPart::Blocker);
  }
};

// A board that is in play from the start and steps at sixty frames a second.
class TestBoard {
 public:
  struct Options {
    int level = 7;
    int moves = 50;
    LevelType type = LevelType::Normal;
    std::uint64_t seed = 1;
    float pixels = 100;  // for a world unit
    UserData player = {};
    std::function<void(MatchBoard&)> addStrategies = [](MatchBoard&) {};
  };

  explicit TestBoard(const TextCells::Rows& rows) : TestBoard(rows, Options()) {}
  TestBoard(const TextCells::Rows& rows, Options options)
      : _camera(rows, options.pixels),
        player(std::move(options.player)),
        random(options.seed),
        board(player, random, &view, &_camera) {
    player.CurrentLevelNumber = options.level;
    Map map;
    map.Name = "test";
    map.Properties.Add("Timer", "0:10:0");
    map.Properties.Add("StartingPoint", "0,0");
    map.Properties.Add("moveslimit", std::to_string(options.moves));
    messages = &board.AddBoardStrategy(std::make_unique<Messages>());
    options.addStrategies(board);
    board.Init(std::move(map), TextCells::Read(rows), options.type);
    board.BoardState = GameBoardState::GBS_Normal;
    board.MatchBoardData().BadgeStatistic.TotalCrates = 1;  // a goal that stays open
  }

  void Frames(int count) {
    for (int i = 0; i < count; ++i) board.Update(1.0f / 60);
  }
  bool Swap(BoardPos one, BoardPos other) {
    return board.SwapCell(board.GetCell(one), board.GetCell(other));
  }
  // Waits until nothing moves. Returns false if that takes longer than any cascade.
  bool Settle() {
    for (int frame = 0; frame < 60 * 60; ++frame) {
      if (board.RunningActions().empty() && board.RefreshType == RefreshType::RT_None) return true;
      Frames(1);
    }
    return false;
  }
  std::string Text() {
    std::string text;
    for (const Cell& cell : board.Cells()) {
      if (cell.BoardPos.x == 0 && cell.BoardPos.y > 0) text += '/';
      text += LetterOf(cell);
    }
    return text;
  }

  // Records the messages of the board to its strategies.
  struct Messages : IBoardStrategy {
    struct Match {
      RefreshType type;
      CellList cells;
    };
    std::vector<BoardValueType> values;
    std::vector<Match> matches;

    void OnSetValue(MatchBoard&, BoardValueType type, int, float, BoardPos) override {
      values.push_back(type);
    }
    void OnMatch(MatchBoard&, RefreshType type, BoardPos, const CellList& cells) override {
      matches.push_back({type, cells});
    }
    long Count(BoardValueType type) const { return std::ranges::count(values, type); }
  };
  struct View : BoardView {
    std::vector<std::string> sounds;
    void PlaySound(std::string_view name) override { sounds.emplace_back(name); }
    void ChipTaken(const Cell& cell) override {
      EXPECT_TRUE(cell.IsChip()) << "nothing to take at " << cell.BoardPos.ToString();
    }
  };

 private:
  struct WholeBoard : BoardCamera {
    WholeBoard(const TextCells::Rows& rows, float pixels)
        : _size{static_cast<int>(rows.front().size()), static_cast<int>(rows.size())},
          _pixels(pixels) {}
    Vec2 ScreenToWorld(Vec2 screen) const override {
      return Position() + (screen - ScreenSize() / 2) / _pixels;
    }
    Vec2 WorldToScreen(Vec2 world) const override {
      return (world - Position()) * _pixels + ScreenSize() / 2;
    }
    BoardRect CellsAround(BoardPos, float) const override {
      return {0, 0, static_cast<float>(_size.x - 1), static_cast<float>(_size.y - 1)};
    }
    BoardPos _size;
    float _pixels;
  };

  static char LetterOf(const Cell& cell) {
    if (cell.IsBorder()) return '#';
    if (cell.CellType == CellType::CT_Crate) return 'X';
    if (!cell.Enabled) return '.';
    if (cell.ChipType == MatchConsts::SCT_Amphora) return 'A';
    if (cell.ChipType == MatchConsts::SCT_Bomb) return 'B';
    return cell.IsChip() ? static_cast<char>('0' + cell.ChipType) : '_';
  }

  WholeBoard _camera;

 public:
  UserData player;
  Random random;
  View view;
  MatchBoard board;
  Messages* messages;  // belongs to the board
};
