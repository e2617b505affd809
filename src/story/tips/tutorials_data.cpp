#include "story/tips/tutorials_data.h"

#include <algorithm>
#include <cctype>

void TutorialItem::Fields(FieldVisitor& field) {
  field("Id", Id);
  field("X", X);
  field("Y", Y);
  field("IsArrow", IsArrow);
  field("Align", Align);
  field("Type", Type);
  field("Delay", Delay);
  field("Comment", Comment);
  field("CloseOnAnyClick", CloseOnAnyClick);
  field("Offset", Offset);
  field("HelpPageToOpen", HelpPageToOpen);
  field("ShowHelpWindow", ShowHelpWindow);
  field("Name", Name);
  field("Rotation", Rotation);
  field("IgnoreClamp", IgnoreClamp);
  field("IsSpecialPosNeeded", IsSpecialPosNeeded);
  field("SpecialXPosition", SpecialXPosition);
  field("IgnoreTutorialsCount", IgnoreTutorialsCount);
  field("isObjChild", isObjChild);
  field("dontHideByTimer", dontHideByTimer);
  field("WaitsForPlayer", WaitsForPlayer);
  field("SeenOnceRead", SeenOnceRead);
}

TutorialItem TutorialsData::GetTutorialItem(std::string_view id) const {
  const auto lower = [](unsigned char letter) { return std::tolower(letter); };
  for (const TutorialItem& item : Tutorials) {
    if (std::ranges::equal(item.Id, id, {}, lower, lower)) return item;
  }
  return {};
}
