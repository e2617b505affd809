#pragma once

#include <algorithm>
#include <vector>

#include "data/board_records.h"
#include "engine/basics/random.h"

namespace minigames {

// One value for each cell of a rectangle.
template <class T>
class Grid {
 public:
  Grid() = default;
  Grid(int columns, int rows, const T& value = {})
      : _columns(columns), _rows(rows), _cells(static_cast<std::size_t>(columns * rows), {value}) {}

  int Columns() const { return _columns; }
  int Rows() const { return _rows; }
  bool Contains(BoardPos at) const {
    return at.x >= 0 && at.x < _columns && at.y >= 0 && at.y < _rows;
  }
  T& operator[](BoardPos at) { return _cells[Index(at)].value; }
  const T& operator[](BoardPos at) const { return _cells[Index(at)].value; }

  std::vector<BoardPos> Places() const {  // row by row
    std::vector<BoardPos> places;
    for (int i = 0; i < _columns * _rows; ++i) places.push_back({i % _columns, i / _columns});
    return places;
  }
  std::vector<BoardPos> RandomPlaces(int count, Random& random) const {  // all different
    std::vector<BoardPos> places = Places();
    random.Shuffle(places);
    places.resize(std::min(places.size(), static_cast<std::size_t>(count)));
    return places;
  }
  std::vector<BoardPos> Neighbours(BoardPos at) const {  // that share a side with it
    std::vector<BoardPos> places{
        {at.x - 1, at.y}, {at.x + 1, at.y}, {at.x, at.y - 1}, {at.x, at.y + 1}};
    std::erase_if(places, [this](BoardPos place) { return !Contains(place); });
    return places;
  }

 private:
  struct Slot {  // so that a grid of bool has real cells too
    T value;
  };
  std::size_t Index(BoardPos at) const { return static_cast<std::size_t>(at.y * _columns + at.x); }

  int _columns = 0, _rows = 0;
  std::vector<Slot> _cells;
};

// The whole numbers nearest to a point.
inline BoardPos Rounded(Vec2 point) {
  return {static_cast<int>(std::lround(point.x)), static_cast<int>(std::lround(point.y))};
}

}  // namespace minigames
