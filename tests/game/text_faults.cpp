/*
 * Measures the labels of the running scenes and reports those whose text doesn't fit, is cut by
 * the screen or isn't translated. For the first two, a label is filled with each text of its
 * family in turn, measured, and given its own text back. Families are found by patterns over the
 * English keys, but hold the texts of the current language, so the language has to be set before
 * anything is checked. They are read once per language and kept until the program ends. Reports
 * name a label by its path in the scene.
 */
#include "tests/game/text_faults.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <regex>

#include "app/localization/localer.h"
#include "engine/files/json.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"

namespace {

// A line is higher than its letters, and panels have a margin.
constexpr Vec2 kLeeway{8, 16};

// Leaves out the topmost object: a label "Text" in "Panel" below a root gives "Panel/Text". The
// patterns in LatinTexts that begin with ^ rely on this. An object without a parent gives its own
// name.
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
  // Compares the two ends of the text at half its height. One end inside and one outside means
  // that the edge of the screen runs through it. A text wholly outside, as on a panel that waits
  // beside the screen, doesn't count as cut.
  return screen.Contains(left) != screen.Contains(right);
}

// Patterns of keys, for texts that share a label.
constexpr const char* kFamilies[] = {
    "QUESTS.(Title(?!Text_21)|RandomQuest).*",  // "A Gift" is on a button as well
    "QUESTS.(Description|RandomDescription).*",
    "UpgradeNames.(?!Shop).*",  // that word is a title as well
    "UpgradesDescription.*",
    "UpgradeBonusDescr.*",
    "DIALOGS.(?!Skip).*",
    "UI.DR_Message.*",
    "UI.DR_.*_X_.*",
    "DR_ExitReminder[0-9]",
    "FW_Monolog.*",
    "StatsTip.*",
    "HelpPage.*",
    "BombLesson.*",
    "BonusGoal[.](?!dirt|grass|sand|resourcesProgress).*",
    "OutOfTime_(AllRunes|GoOn|Description.*)",
    "Connect[.](Damaged|NotReached|OtherProgress|SignedIn|Why)",
    "Instructions.*",
    "(INTRO|OUTRO).Slide.*",
    "SurveyOffer.*",
    ".*_video",
    "OB_.*",
    "ShopItemName.*(Gems|Pack)",
};

using Family = std::vector<std::string>;

// Gives one family for each pattern, in the order of kFamilies. A key has to match a pattern as a
// whole. The keys come from the English file and their texts from the current language.
std::vector<Family> ReadFamilies() {
  std::vector<std::string> keys;
  const JsonDocument english(Resources().Text("Data/Locales/English").value());
  english.Root().ForEach([&](const JsonValue& part) {
    if (part.Key() != "Texts") return;
    part.ForEach([&](const JsonValue& text) { keys.emplace_back(text.Key()); });
  });
  std::vector<Family> families;
  for (const char* pattern : kFamilies) {
    const std::regex regex(pattern);
    Family& family = families.emplace_back();
    for (const std::string& key : keys) {
      if (std::regex_match(key, regex)) family.push_back(Localer::GetText(key, 20));
    }
  }
  return families;
}

// Makes texts equal that differ in their numbers alone: "Win 5 gems" and "Win 20 gems" both become
// "Win  gems". A label that already shows a value can thus be matched with its family.
std::string WithoutDigits(std::string text) {
  std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
  return text;
}

// All texts of the text's family, or just the text itself if it has none.
Family KinOf(const std::string& text) {
  // Reading the families means matching all keys with all patterns, so it is done at the first
  // question in each language and not for every label.
  static std::map<std::string, std::vector<Family>> byLanguage;
  auto& families = byLanguage[Localer::GetSystemLanguage()];
  if (families.empty()) families = ReadFamilies();
  const std::string words = WithoutDigits(text);
  // The first family with the text wins. A word that is also used elsewhere would bring a whole
  // family into a label it was never meant for, which is why some patterns leave out single keys.
  for (const Family& family : families) {
    const auto isIt = [&](const std::string& kin) { return WithoutDigits(kin) == words; };
    if (std::ranges::any_of(family, isIt)) return family;
  }
  return {text};
}

}  // namespace

std::string FaultOf(const Label& label) {
  const std::string& text = label.Text();
  // More than two characters, so a text of just "#" or "##" isn't taken for a key.
  if (text.size() > 2 && text.starts_with('#') && text.ends_with('#')) return "is a bare key";
  if (text.find("{0}") != std::string::npos) return "lacks its value";
  const RectLayout* rect = label.GetObject().Rect();
  // The two checks above need no rectangle, so they come first and hold for labels without one.
  if (text.empty() || !rect) return "";
  if (label.SplitsWord()) return "has a word split between lines";
  const Vec2 room = rect->Size(), size = label.TextBounds().Size();
  // In a rectangle of 200x40, a text of 208x56 still passes. One of 209x56 is reported as "takes
  // 209x56 of 200x40".
  if (size.x <= room.x + kLeeway.x && size.y <= room.y + kLeeway.y) return "";
  return fmt::format("takes {:.0f}x{:.0f} of {:.0f}x{:.0f}", size.x, size.y, room.x, room.y);
}

std::vector<std::string> TextFaults() {
  std::vector<std::string> faults;
  for (Label* label : Scenes().FindComponents<Label>()) {
    const Object& object = label->GetObject();
    // Skips what is mostly faded out. The groups' alpha and the label's own are multiplied: 0.8
    // and 0.6 give 0.48, which is skipped.
    if (AlphaOfGroups(&object) * label->Tint().a < 0.5f) continue;
    // A copy, as the label's text is replaced in the loop and this one has to be put back at the
    // end. Pictures and later checks must find the label as it was.
    const std::string shown = label->Text();
    for (const std::string& text : KinOf(shown)) {
      label->SetText(text);
      const std::string fault = IsCutByScreen(*label) ? "leaves the screen" : FaultOf(*label);
      if (!fault.empty())
        faults.push_back(fmt::format("{} {}: \"{}\"", PathOf(object), fault, text));
    }
    label->SetText(shown);
  }
  return faults;
}

std::vector<std::string> LatinTexts() {
  static const std::regex kExcused("/Debug_|^credits/|^language_select_window/|/FriendName$");
  static const std::regex kTagsAndNames(
      "<[^>]*>|Thornvex|Mira|Maximiliane|Pellomar|Facebook|Google|Apple");
  static const std::regex kWord("[A-Za-z]{2}");
  std::vector<std::string> texts;
  for (const Label* label : Scenes().FindComponents<Label>()) {
    // Tags and names are cut out before the search, so a text with a name in it is still reported
    // if another Latin word remains. It takes two letters in a row: the x in "x5" is no word.
    if (!std::regex_search(std::regex_replace(label->Text(), kTagsAndNames, ""), kWord)) continue;
    const std::string path = PathOf(label->GetObject());
    if (!std::regex_search(path, kExcused)) texts.push_back(path + ": " + label->Text());
  }
  return texts;
}
