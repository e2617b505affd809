#pragma once

#include "data/board_records.h"
#include "levelitems/popups/board_pop_up.h"

// Offers to open a chest, with a key from the bag or by its puzzle. The board opens it.
class TreasureChestPopUpUIController : public BoardPopUp {
 public:
  void Created() override;
  void ReInit() override;

 private:
  void Open(const EventData& request);
  void TCButtonOkOnClick();
  void UseKey() const;
  void FlyKey(Vec2 from) const;

  int _chestId = -1;
  bool _needsKey = false, _flipped = false;
  BoardPos _chestCenterCell;
};
