#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/math.h"
#include "story/tips/tutorial_consts.h"

class Object;

// How the game requests a tip. These functions do nothing in a scene without tips.
//
//   ShowTip(TutorialConsts::TUTORIAL_83, {.at = button, .onlyClickable = {{"WindMillButton"}}});
//   ...
//   CloseTip(TutorialConsts::TUTORIAL_83);
struct TipOptions {
  Object* at = nullptr;  // what it points at; if null, the tip's row sets its place
  Vec2 offset = {};
  Object* parent = nullptr;  // the canvas if null
  std::function<void()> onClose = {};
  // While the tip is visible, only buttons with these names respond (see kNoButton).
  std::optional<std::vector<std::string>> onlyClickable = {};
  std::string name = {};  // replaces {0} in its text
  bool destroyWithObject = false;
};
inline const std::vector<std::string> kNoButton;

// Returns whether the tip is showing now. If not, it waits for its turn, was seen already, or
// the player has switched tips off.
bool ShowTip(std::string_view id, const TipOptions& options = {});
void CloseTip(std::string_view id);

bool IsTipShowing(std::string_view id);  // or held by HoldTips
bool IsAnyTipShowing();
void PauseTips(bool paused);  // requests made while paused are dropped

// During a lesson, keeps other tips waiting, under an id of its own.
void HoldTips(std::string_view id);
void ReleaseTips(std::string_view id);

// Whether a lesson darkens the screen, and how to end that.
bool HasTutorialFader();
void CloseTutorialFader();

// Records even tips that otherwise return until the player has done what they ask.
void MarkTipSeenForGood(std::string_view id);

bool WasTipSeen(std::string_view id);
