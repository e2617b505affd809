#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/events/event_manager.h"
#include "board/level/cell_builder.h"
#include "board/level/map_reader.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/files/resources.h"
#include "features/level_strategies.h"

// A level's map written as text, layer by layer. Each character of a layer is a tile with
// properties; dots and spaces are empty.
//
//   LevelText level;
//   level.Layer("Main", {"____", "_gg_"}, {{'_', {{"cell_type", "empty"}}}, ...});
class LevelText {
 public:
  using Properties = std::vector<std::pair<std::string_view, std::string_view>>;
  using Rows = std::vector<std::string_view>;
  using Letters = std::vector<std::pair<char, Properties>>;

  LevelText() {
    _map.TileSets.emplace_back();
    _map.TileSets[0].Tiles.reserve(200);  // layers point to them
    Set("Timer", "0:10:0");
    Set("StartingPoint", "0,0");
  }

  explicit LevelText(Map map) : _map(std::move(map)) {}

  void Set(std::string_view name, std::string_view value) { _map.Properties.Add(name, value); }

  void Layer(const std::string& name, const Rows& rows, const Letters& letters,
             const Properties& properties = {}) {
    ::Layer& layer = _map.Layers.emplace_back();
    const std::size_t dash = name.find('-');
    layer.Name = name;
    layer.NameWithoutIndex = name.substr(0, dash);
    if (dash != std::string::npos) layer.Index = std::stoi(name.substr(dash + 1));
    _map.Width = layer.Width = static_cast<int>(rows.front().size());
    _map.Height = layer.Height = static_cast<int>(rows.size());
    for (const auto& [key, value] : properties) layer.Properties.Add(key, value);

    std::vector<std::pair<char, const Tile*>> tiles;
    for (const auto& [letter, tileProperties] : letters) {
      Tile& tile = _map.TileSets[0].Tiles.emplace_back();
      tile.CurrentID = static_cast<int>(_map.TileSets[0].Tiles.size()) - 1;
      for (const auto& [key, value] : tileProperties) tile.Properties.Add(key, value);
      tiles.emplace_back(letter, &tile);
    }
    for (const std::string_view row : rows) {
      for (const char letter : row) {
        const auto found = std::ranges::find(tiles, letter, &std::pair<char, const Tile*>::first);
        layer.Tiles.push_back({found == tiles.end() ? nullptr : found->second});
      }
    }
  }

  // The ground of an area: _ floor, d dirt, g grass, s sand, X a crate
  void Ground(const std::string& name, const Rows& rows, const Properties& properties = {}) {
    Layer(name, rows,
          {{'_', {{"cell_type", "empty"}}},
           {'d', {{"cell_type", "dirt"}}},
           {'g', {{"cell_type", "grass"}}},
           {'s', {{"cell_type", "sand"}}},
           {'X', {{"cell_type", "crate"}}}},
          properties);
  }

  Map Take() { return std::move(_map); }

 private:
  Map _map;
};

// Records the calls of an event
class HeardEvents {
 public:
  explicit HeardEvents(Event& event) {
    _listener.On(event, [this](const EventData& data) { calls.push_back(data); });
  }
  std::vector<EventData> calls;

 private:
  EventListener _listener;
};

// A level with all its features, without a scene. All cells are in play.
class FeatureBoard {
 public:
  explicit FeatureBoard(LevelText level, int levelNumber = 7, UserData start = {},
                        std::uint64_t seed = 1, std::unique_ptr<IBoardStrategy> more = nullptr)
      : player(std::move(start)), random(seed), board(player, random, &view, &_camera) {
    player.CurrentLevelNumber = levelNumber;
    player.SetTutorialShowed("Tutorial_65");
    Map map = level.Take();
    _camera.size = {map.Width, map.Height};
    AddLevelStrategies(board, player.IsLevelSaved);
    if (more) board.AddBoardStrategy(std::move(more));
    CellGrid cells = BuildCells(map);
    board.Init(std::move(map), std::move(cells), LevelType::Normal);
    if (player.IsCurrentLevelSaved()) board.SetBoardValue(BoardValueType::BVT_RestoreLevel);
    for (int i = 0; i < 300 && board.BoardState != GameBoardState::GBS_Normal; ++i) Frames(1);
  }

  Cell& At(int x, int y) { return *board.GetCell(x, y); }
  MatchBoardData& Data() { return board.MatchBoardData(); }
  BadgeStatistic& Goals() { return Data().BadgeStatistic; }
  float Collected(ResourceType resource) {
    return player.SavedActiveLevelData.BoardData.CollectedResources.Get(resource);
  }

  void Frames(int count) {
    for (int i = 0; i < count; ++i) board.Update(1.0f / 60);
  }
  void Seconds(float seconds) { Frames(static_cast<int>(seconds * 60 + 0.5f)); }
  // The player's match takes these chips
  void Match(const CellList& cells) { board.OnMatch(RefreshType::RT_Humman, {}, cells); }
  void Press(BoardPos at) {
    board.MousePos = board.Camera().WorldToScreen(WorldPosOf(at));
    Frames(1);
    board.SetBoardValue(BoardValueType::BVT_OnMouseDownOnCell, 0, 0, at);
  }

  struct View : BoardView {
    std::vector<std::string> sounds;
    std::vector<std::pair<std::string, BoardPos>> effects;
    const Cell* way = nullptr;
    void PlaySound(std::string_view name) override { sounds.emplace_back(name); }
    void ShowEffect(std::string_view name, const Cell& at, float) override {
      effects.emplace_back(name, at.BoardPos);
    }
    void ShowTheWay(const Cell* to) override { way = to; }
  };

 private:
  struct WholeBoard : BoardCamera {
    BoardPos size;
    BoardRect CellsAround(BoardPos, float) const override {
      return {0, 0, static_cast<float>(size.x - 1), static_cast<float>(size.y - 1)};
    }
  };
  WholeBoard _camera;

 public:
  UserData player;
  Random random;
  View view;
  MatchBoard board;
};

// A level of the game with all its features, without a scene, ready to be played.
struct ShippedLevel {
  ShippedLevel(int number, UserData start, std::uint64_t seed = 1, BoardCamera* camera = nullptr)
      : player(std::move(start)), random(seed), board(player, random, nullptr, camera) {
    Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
    Catalogue().Load();  // other tests change it
    player.CurrentLevelNumber = number;
    const std::string name = "level_" + std::to_string(number);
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
