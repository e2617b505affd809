#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/math.h"
#include "story/tips/tutorial_consts.h"

class Object;

// How the game asks for a tip. All of it is harmless in a scene that shows no tips.
//
//   ShowTip(TutorialConsts::TUTORIAL_83, {.at = button, .onlyClickable = {{"WindMillButton"}}});
//   ...
//   CloseTip(TutorialConsts::TUTORIAL_83);
struct TipOptions {
  Object* at = nullptr;  // what it points at; without it, the tip stands where its row says
  Vec2 offset = {};
  Object* parent = nullptr;  // else the canvas
  std::function<void()> onClose = {};
  // While the tip is on the screen only the buttons of these names answer (see kNoButton). A tip
  // that doesn't show blocks nothing.
  std::optional<std::vector<std::string>> onlyClickable = {};
  std::string name = {};  // in place of {0} in its text
  bool destroyWithObject = false;
};
inline const std::vector<std::string> kNoButton;

// Whether it is on the screen now. Otherwise it waits for its turn, or was seen already, or the
// player wants no tips.
bool ShowTip(std::string_view id, const TipOptions& options = {});
void CloseTip(std::string_view id);

bool IsTipShowing(std::string_view id);  // holds count too
bool IsAnyTipShowing();
void PauseTips(bool paused);  // what is asked for meanwhile is forgotten

// A lesson keeps other tips waiting under an id of its own.
void HoldTips(std::string_view id);
void ReleaseTips(std::string_view id);

// Whether a lesson darkens the screen, and the end of that.
bool HasTutorialFader();
void CloseTutorialFader();

// Also for the tips that come again until the player has done what they ask.
void MarkTipSeenForGood(std::string_view id);

bool WasTipSeen(std::string_view id);
