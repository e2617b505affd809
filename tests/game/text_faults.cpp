#include "tests/game/text_faults.h"

#include <fmt/format.h>

#include <regex>

#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"

namespace {

// A line is higher than its letters, and panels have a margin.
constexpr Vec2 kLeeway{8, 16};

std::string PathOf(const Object& object) {
  const Object* parent = object.Parent();
  return parent && parent->Parent() ? PathOf(*parent) + "/" + object.Name() : object.Name();
}

bool IsCutByScreen(const Label& label) {
  const Object& object = label.GetObject();
  if (object.GetInParents<Mask>()) return false;  // it scrolls
  const Vec2 size = TheDevice().ScreenSize();
  const Rect screen{0, 0, size.x, size.y}, text = label.TextBounds();
  const Vec2 left = ObjectToScreen({text.x, text.Center().y}, object);
  const Vec2 right = ObjectToScreen({text.Right(), text.Center().y}, object);
  return screen.Contains(left) != screen.Contains(right);
}

}  // namespace

std::string FaultOf(const Label& label) {
  const std::string& text = label.Text();
  if (text.size() > 2 && text.starts_with('#') && text.ends_with('#')) return "is a bare key";
  if (text.find("{0}") != std::string::npos) return "lacks its value";
  const RectLayout* rect = label.GetObject().Rect();
  if (text.empty() || !rect) return "";
  if (label.SplitsWord()) return "has a word torn apart";
  const Vec2 room = rect->Size(), size = label.TextBounds().Size();
  if (size.x <= room.x + kLeeway.x && size.y <= room.y + kLeeway.y) return "";
  return fmt::format("takes {:.0f}x{:.0f} of {:.0f}x{:.0f}", size.x, size.y, room.x, room.y);
}

std::vector<std::string> TextFaults() {
  std::vector<std::string> faults;
  for (const Label* label : Scenes().FindComponents<Label>()) {
    const Object& object = label->GetObject();
    if (AlphaOfGroups(&object) * label->Tint().a < 0.5f) continue;
    const std::string fault = IsCutByScreen(*label) ? "leaves the screen" : FaultOf(*label);
    if (fault.empty()) continue;
    faults.push_back(fmt::format("{} {}: \"{}\"", PathOf(object), fault, label->Text()));
  }
  return faults;
}

std::vector<std::string> LatinTexts() {
  static const std::regex kExcused("/Debug_|^credits/|^language_select_window/|/FriendName$");
  static const std::regex kTagsAndNames("<[^>]*>|Mira|Maximiliane|Pellomar|Facebook|Google|Apple");
  static const std::regex kWord("[A-Za-z]{2}");
  std::vector<std::string> texts;
  for (const Label* label : Scenes().FindComponents<Label>()) {
    if (!std::regex_search(std::regex_replace(label->Text(), kTagsAndNames, ""), kWord)) continue;
    const std::string path = PathOf(label->GetObject());
    if (!std::regex_search(path, kExcused)) texts.push_back(path + ": " + label->Text());
  }
  return texts;
}
