#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/files/fields.h"

// Where a tip appears, and how it behaves.
struct TutorialItem {
  std::string Id;
  float X = 0, Y = 0;  // on the canvas, for a tip that points at no object
  bool IsArrow = false;
  std::string Align;  // of such a tip: see PlaceAtCoordinates
  std::string Type;   // "TT_Normal": placed once; "TT_ManualPos": follows its object
  float Delay = 0;
  std::string Comment;
  bool DestroyWithObject = false;  // set by each request
  bool CloseOnAnyClick = false;
  Vec2 Offset;
  int HelpPageToOpen = 0;       // the help page that explains more, from 1; 0: none
  bool ShowHelpWindow = false;  // not used
  std::string Name;             // replaces {0} in its text
  int Rotation = -1;  // side of the bubble: 0 right, 1 above, 2 left, 3 below; -1 where it fits
  bool IgnoreClamp = false;
  bool IsSpecialPosNeeded = false;  // the bubble is moved sideways by SpecialXPosition
  float SpecialXPosition = 0;
  bool IgnoreTutorialsCount = false;  // it doesn't wait for other tips
  bool isObjChild = false;            // it shares its object's parent and anchors
  bool dontHideByTimer = false;
  bool WaitsForPlayer = false;  // it stays until the player has done what it asks
  int Patience = 0;             // or has made this many moves; 0: no limit
  bool SeenOnceRead = false;    // recorded once read, even if it is in TutorialsNeverRecorded

  void Fields(FieldVisitor& field);
};

struct TutorialsData {
  std::vector<TutorialItem> Tutorials;

  TutorialItem GetTutorialItem(std::string_view id) const;  // a blank one for an unknown id
  void Fields(FieldVisitor& field) { field("Tutorials", Tutorials); }
};
