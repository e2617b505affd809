#include "app/safe_area.h"

#include <algorithm>

#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

namespace {

Vec2 ScreenSize(const Device& device) {
  return {static_cast<float>(device.screenWidth), static_cast<float>(device.screenHeight)};
}

const SafeAreaTable::Screen* FindScreen(const Device& device, const SafeAreaTable& table) {
  const auto screen =
      std::ranges::find(table.screens, ScreenSize(device), &SafeAreaTable::Screen::size);
  if (screen == table.screens.end()) return nullptr;
  const std::string maker = device.model.substr(0, device.model.find(' '));
  const auto found = std::ranges::find(screen->makers, maker, &SafeAreaTable::Maker::name);
  return found != screen->makers.end() && !found->models.empty() ? &*screen : nullptr;
}

}  // namespace

Rect SafeAreaOf(const Device& device, const SafeAreaTable& table) {
  const Vec2 screen = ScreenSize(device);
  if (const SafeAreaTable::Screen* known = FindScreen(device, table)) {
    return {0, 0, known->safeSize.x, screen.y};
  }
  return {device.safeArea.x, 0, device.safeArea.w, screen.y};
}

float NotchInset(const Device& device, const Rect& safeArea) {
  return std::max(0.0f, (ScreenSize(device).x - safeArea.w) / 2);
}

Vec2 CheckScreenSafeArea::GetOffsetForNotchedScreen() const {
  const auto table = Resources().Data<SafeAreaTable>("Data/SafeAreaData");
  const Canvas* canvas = GetObject().GetInParents<Canvas>();
  const RectLayout* rect = GetObject().Rect();
  if (!_moveX || !table || !canvas || !rect) return {};
  const Device& device = TheDevice();
  const float inset = NotchInset(device, SafeAreaOf(device, *table)) / canvas->ScaleFactor();
  return {rect->AnchorMax().x == 1 ? -inset : inset, 0};
}

void CheckScreenSafeArea::Started() {
  RectLayout* rect = GetObject().Rect();
  if (rect) rect->SetAnchoredPosition(rect->AnchoredPosition() + GetOffsetForNotchedScreen());
}
