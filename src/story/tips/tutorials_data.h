#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/files/fields.h"

// How one tip stands and behaves.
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
  int HelpPageToOpen = 0;       // the page of the help that tells more, from 1; 0: there is none
  bool ShowHelpWindow = false;  // kept with the row
  std::string Name;             // in place of {0} in its text
  int Rotation = -1;  // where the bubble lies: 0 right, 1 above, 2 left, 3 below; -1 as fits
  bool IgnoreClamp = false;
  bool IsSpecialPosNeeded = false;  // the bubble is moved sideways by SpecialXPosition
  float SpecialXPosition = 0;
  bool IgnoreTutorialsCount = false;  // it doesn't wait for other tips
  bool isObjChild = false;            // it shares its object's parent and anchors
  bool dontHideByTimer = false;
  bool WaitsForPlayer = false;  // it stays until the player has done what it asks
  int Patience = 0;             // or has made so many moves instead; 0: for ever
  bool SeenOnceRead = false;    // although it comes again until then

  void Fields(FieldVisitor& field);
};

struct TutorialsData {
  std::vector<TutorialItem> Tutorials;

  TutorialItem GetTutorialItem(std::string_view id) const;  // a blank one for an unknown id
  void Fields(FieldVisitor& field) { field("Tutorials", Tutorials); }
};
