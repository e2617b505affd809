#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "data/board_records.h"

// A level as people write it; content/levels/README.md explains the format.

struct SourceCell {
  char ground = ' ';  // ' ' is closed
  char top = ' ';     // what is on the ground

  bool IsClosed() const { return ground == ' '; }
  bool IsHidden() const { return std::string_view("?DGS").find(ground) != std::string_view::npos; }
  bool IsRune() const { return top == 'R'; }
  bool IsBare() const { return (ground == '.' || ground == '?') && top == ' '; }
};

// Something that covers a rectangle of cells.
struct SourceBlock {
  enum Kind { Obstacle, Vein, Chest } kind = Obstacle;
  char type = ' ';  // the obstacle's number, the vein's resource, the chest's lock
  BoardPos at;      // its upper left cell
  int width = 0, height = 0;

  bool Contains(BoardPos cell) const {
    return cell.x >= at.x && cell.y >= at.y && cell.x < at.x + width && cell.y < at.y + height;
  }
};

struct SourceObstacle {
  int id = 0;
  std::string type;    // "river"
  std::string action;  // what opens it: "item"
};

struct SourceItems {
  int area = 0;
  bool isInCrates = false;
  std::vector<std::string> items;
};

// Land that only a jump reaches
struct SourceIsland {
  int area = 0;  // that it appears with
  BoardPos at;   // any of its cells
};

struct LevelSource {
  std::string name;  // of the file
  int number = 0;
  std::vector<std::pair<std::string, std::string>> properties;  // of the map
  std::vector<SourceObstacle> obstacles;
  std::vector<SourceItems> items;
  std::vector<SourceIsland> islands;
  std::vector<SourceBlock> blocks;
  int width = 0, height = 0;
  std::vector<SourceCell> cells;  // row by row; those under blocks are closed

  SourceCell At(BoardPos at) const {
    const bool isInside = at.x >= 0 && at.y >= 0 && at.x < width && at.y < height;
    return isInside ? cells[static_cast<std::size_t>(at.y * width + at.x)] : SourceCell{};
  }
  const SourceBlock* BlockAt(BoardPos at) const;
  std::string Property(std::string_view key) const;
  BoardPos Start() const;
};

struct LevelError {
  std::string reason;  // with level and place
};

// Throws a LevelError that names the line.
LevelSource ReadLevelSource(const std::string& file);
