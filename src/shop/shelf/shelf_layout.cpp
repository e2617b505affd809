#include "shop/shelf/shelf_layout.h"

namespace {

constexpr float kFirstRow = 112, kRowHeight = 220, kRowPadding = 6, kColumnPadding = 8;
constexpr float kTreasurePackOffset = -114;

}  // namespace

ShelfLayout::ShelfLayout(const std::vector<Slot>& slots) {
  bool isSecond = false;
  for (const Slot& slot : slots) {
    const float y = kFirstRow - (isSecond ? kRowHeight + kRowPadding : 0);
    places.push_back({width + kColumnPadding + slot.width / 2,
                      y + (slot.isTreasurePack ? kTreasurePackOffset : 0)});
    const bool closesColumn = isSecond || slot.isTreasurePack || &slot == &slots.back();
    if (closesColumn) width += slot.width + kColumnPadding;
    isSecond = !closesColumn;
  }
  width += kColumnPadding;
}
