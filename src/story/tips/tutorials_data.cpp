#include "story/tips/tutorials_data.h"

#include <algorithm>
#include <cctype>

#include "engine/files/named_fields.h"

void TutorialItem::Fields(FieldVisitor& field) {
  FIELDS(Id, X, Y, IsArrow, Align, Type, Delay, Comment, CloseOnAnyClick, Offset, HelpPageToOpen,
         ShowHelpWindow, Name, Rotation, IgnoreClamp, IsSpecialPosNeeded, SpecialXPosition,
         IgnoreTutorialsCount, isObjChild, dontHideByTimer, WaitsForPlayer, Patience, SeenOnceRead);
}

TutorialItem TutorialsData::GetTutorialItem(std::string_view id) const {
  const auto lower = [](unsigned char letter) { return std::tolower(letter); };
  for (const TutorialItem& item : Tutorials) {
    if (std::ranges::equal(item.Id, id, {}, lower, lower)) return item;
  }
  return {};
}
