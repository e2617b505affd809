/*
 * Turns the text of a level file into a LevelSource, or throws a LevelError. ReadLevelSource runs
 * a Reader over the lines: header lines fill the properties, obstacles, items and islands, and
 * after a line "map" each line becomes a row of cells. FindBlocks can cut out the blocks only once
 * the rows are padded to one rectangle, since it finds cells by width and height. The start is
 * checked last, so one that lies under a block is refused as closed. BlockAt, Property and Start
 * then answer questions about the finished level.
 */
#include "level_source.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

struct BlockForm {
  char mark;  // first character of its cells
  SourceBlock::Kind kind;
  int width, height;
};
// The sizes are exactly what FindBlocks demands. The marks must stay out of kGrounds, because
// ReadRow accepts any character after a mark.
constexpr BlockForm kBlockForms[] = {{'O', SourceBlock::Obstacle, 6, 4},
                                     {'V', SourceBlock::Vein, 6, 4},
                                     {'C', SourceBlock::Chest, 5, 3}};
// Room for the rim: map_maker.cpp places rim pieces only on cells of the map, so land in the last
// written row or column needs cells beyond it.
constexpr int kMargin = 4;
constexpr std::string_view kGrounds = " .dgst?DGS";
constexpr std::string_view kTops = " xomR123-=ab";

// Reads "3,4" as x 3, y 4. An empty text keeps -1,-1, which LevelSource::At treats as a closed
// cell outside the map.
BoardPos PlaceOf(const std::string& text) {
  BoardPos at{-1, -1};
  char comma = 0;
  std::istringstream(text) >> at.x >> comma >> at.y;
  return at;
}

struct Reader {
  LevelSource level;
  int line = 0;

  template <class... Args>
  [[noreturn]] void Refuse(fmt::format_string<Args...> reason, Args&&... args) const {
    throw LevelError{fmt::format("{}, line {}: {}", level.name, line,
                                 fmt::format(reason, std::forward<Args>(args)...))};
  }

  // The whole text must be one number: "3x" stops the parse before the end and is refused, and so
  // is the empty text left when "obstacle:" lacks its number.
  int Number(std::string_view text) const {
    int number = 0;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
    if (result.ec != std::errc() || result.ptr != text.data() + text.size()) {
      Refuse("\"{}\" is not a number", text);
    }
    return number;
  }

  // "obstacle 1: river item", "items 0: OB_raft" and "moveslimit: 40"
  void ReadHeader(const std::string& text) {
    const std::size_t colon = text.find(':');
    if (colon == std::string::npos) Refuse("\"{}\" has no colon", text);
    std::istringstream key(text.substr(0, colon)), value(text.substr(colon + 1));
    std::string name, number;
    key >> name >> number;
    if (name == "obstacle") {
      SourceObstacle obstacle{Number(number), "", ""};
      value >> obstacle.type >> obstacle.action;
      level.obstacles.push_back(obstacle);
    } else if (name == "items" || name == "crates") {
      SourceItems items{Number(number), name == "crates", {}};
      for (std::string item; value >> item;) items.items.push_back(item);
      level.items.push_back(items);
    } else if (name == "island") {
      for (std::string at; value >> at;) level.islands.push_back({Number(number), PlaceOf(at)});
    } else {
      // Any other name becomes a property of the map. Its value keeps inner spaces; only those
      // right after the colon are skipped.
      std::string rest;
      std::getline(value >> std::ws, rest);
      level.properties.emplace_back(name, rest);
    }
  }

  // A row of the map: two characters per cell.
  void ReadRow(const std::string& text) {
    // In a row of odd length the last cell has nothing on top, so a space at the end of a line may
    // be left out.
    for (std::size_t i = 0; i < text.size(); i += 2) {
      const SourceCell cell{text[i], i + 1 < text.size() ? text[i + 1] : ' '};
      const bool isBlock =
          std::ranges::find(kBlockForms, cell.ground, &BlockForm::mark) != std::end(kBlockForms);
      const bool isCell = kGrounds.find(cell.ground) != std::string_view::npos &&
                          kTops.find(cell.top) != std::string_view::npos;
      if (!isBlock && !isCell) {
        Refuse("column {}: \"{}{}\" is no cell", i / 2, cell.ground, cell.top);
      }
      rows.back().push_back(cell);
    }
  }

  // The first cell found of each block is its upper left corner.
  void FindBlocks() {
    const auto at = [&](BoardPos pos) -> SourceCell& {
      return level.cells[static_cast<std::size_t>(pos.y * level.width + pos.x)];
    };
    for (BoardPos pos; pos.y < level.height; ++pos.y) {
      for (pos.x = 0; pos.x < level.width; ++pos.x) {
        // A copy, because the loop below clears this very cell first and still compares the others
        // with it.
        const SourceCell mark = at(pos);
        for (const BlockForm& form : kBlockForms) {
          if (form.mark != mark.ground) continue;
          const SourceBlock block{form.kind, mark.top, pos, form.width, form.height};
          for (int i = 0; i < block.width * block.height; ++i) {
            const BoardPos part = pos + BoardPos{i % block.width, i / block.width};
            const SourceCell cell = level.At(part);
            // level.At gives a closed cell beyond the edges, so a block that sticks out fails
            // here, before at() would index outside the cells.
            if (cell.ground != mark.ground || cell.top != mark.top) {
              throw LevelError{fmt::format("{}, cell {}: the block {}{} should cover {} x {} cells",
                                           level.name, part.ToString(), mark.ground, mark.top,
                                           block.width, block.height)};
            }
            // Keeps the scan from finding the block again. A patch of 12 x 4 equal obstacle cells
            // thus becomes two blocks.
            at(part) = {};
          }
          level.blocks.push_back(block);
        }
      }
    }
  }

  std::vector<std::vector<SourceCell>> rows;
};

}  // namespace

LevelSource ReadLevelSource(const std::string& file) {
  Reader reader;
  LevelSource& level = reader.level;
  level.name = std::filesystem::path(file).stem().string();
  std::ifstream input(file);
  bool isInMap = false;
  for (std::string text; std::getline(input, text);) {
    ++reader.line;
    if (isInMap) {
      reader.rows.emplace_back();
      reader.ReadRow(text);
    } else if (text == "map") {
      isInMap = true;
    } else if (!text.empty() && text[0] != '#') {
      reader.ReadHeader(text);
    }
  }
  // "level_12" gives 12. A name without '_' is read whole, since npos + 1 is 0.
  level.number = reader.Number(std::string_view(level.name).substr(level.name.rfind('_') + 1));

  // Add a margin of closed cells on the right and below.
  for (const auto& row : reader.rows) level.width = std::max(level.width, int(row.size()));
  level.width += kMargin;
  level.height = static_cast<int>(reader.rows.size()) + kMargin;
  reader.rows.resize(static_cast<std::size_t>(level.height));
  for (auto& row : reader.rows) {
    // Fills short rows with closed cells, so that y * width + x finds each cell.
    row.resize(static_cast<std::size_t>(level.width));
    level.cells.insert(level.cells.end(), row.begin(), row.end());
  }
  reader.FindBlocks();
  if (level.At(level.Start()).IsClosed()) {
    reader.Refuse("StartingPoint {} is a closed cell", level.Start().ToString());
  }
  return level;
}

// The pointer leads into `blocks`, so it is good only while that vector stays unchanged.
const SourceBlock* LevelSource::BlockAt(BoardPos at) const {
  const auto found = std::ranges::find_if(blocks, [&](const auto& b) { return b.Contains(at); });
  return found == blocks.end() ? nullptr : &*found;
}

// The first of several equal keys wins, and a missing key gives an empty string.
std::string LevelSource::Property(std::string_view key) const {
  const auto found = std::ranges::find(properties, key, [](const auto& p) { return p.first; });
  return found == properties.end() ? std::string() : found->second;
}

BoardPos LevelSource::Start() const {
  return PlaceOf(Property("StartingPoint"));
}
