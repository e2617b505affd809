#pragma once

#include <unordered_map>
#include <vector>

#include "board/cell.h"
#include "board/view/chip_motion.h"
#include "board/view/picture_pool.h"

class SpriteRenderer;

// The pictures of the chips, and how they move. A chip that was taken, or flies to another one,
// has left its cell and moves on until it disappears.
class ChipPictures {
 public:
  explicit ChipPictures(PicturePool& pool) : _pool(pool) {}

  void Show(const Cell& cell);  // the chip that the cell has now, at rest
  void Hide(const Cell& cell);
  void Step(float seconds);

  void Fall(const Cell& from, const Cell& to);
  void Land(const Cell& cell);
  // `gate`: how far above the cell's middle it comes into sight, in world units.
  void DropIn(const Cell& cell, float height, bool fadesIn, float gate, float delay = 0);
  void Swap(const Cell& cell1, const Cell& cell2, bool andBack);
  void Exchange(const Cell& cell1, const Cell& cell2);
  void Take(const Cell& cell);
  void FlyTogether(const CellList& chips, const Cell& to);
  void Appear(const Cell& cell) { Start(cell, {ChipMotion::Appear}); }
  void Shove(const Cell& cell, Vec2 way, float delay);     // an explosion nearby shakes it
  void Beckon(const Cell& cell, Vec2 way, float seconds);  // 0: it stops
  void CarryOff(const Cell& cell, const Cell& center, float delay);

  void Hover(const Cell& cell, bool isOver);
  void Select(const Cell& cell, bool isSelected);
  void Tremble(const Cell& cell);  // while it is highlighted
  void Fade(const Cell& cell, float alpha, float seconds);
  void KeepUnseen(const Cell& cell, float seconds);  // whatever chip is or arrives there

 private:
  struct Chip {
    Ref<Object> object;
    Ref<SpriteRenderer> sprite;
    Vec2 home;  // the middle of its cell
    ChipMotion motion;
    float gate = 0;  // see DropIn; 0: there is none
    float lift = 0, liftTo = 0;
    float selectedFor = -1;  // seconds; negative: it is not selected
    bool trembles = false;
    float alpha = 1, alphaTo = 1, fadeSpeed = 0;
    float unseenFor = 0;      // seconds, see KeepUnseen
    bool landsLater = false;  // it is still dropping in, and lands afterwards
    bool isAtRest = false;    // and drawn that way
  };
  struct Flight {
    Chip chip;
    Vec2 to;
    std::vector<Vec2> shape;
    float fullTime = 0, time = 0;
  };

  Chip Make(const Cell& cell, Vec2 home);
  Chip* Find(const Cell& cell);
  Chip TakeAway(const Cell& cell);  // its picture no longer belongs to a cell
  void Put(const Cell& cell, Chip chip);
  void Start(const Cell& cell, ChipMotion motion);
  void Release(Chip& chip);
  static void Advance(Chip& chip, float seconds);
  static void Draw(Chip& chip);
  static bool Advance(Flight& flight, float seconds);

  PicturePool& _pool;
  std::unordered_map<int, Chip> _chips;    // by their cell's id
  std::unordered_map<int, float> _unseen;  // for how many seconds, by the cell's id
  int _selected = -1;                      // the cell's id
  std::vector<Chip> _leaving;
  std::vector<Flight> _flights;
};
