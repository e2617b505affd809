#pragma once

#include <string_view>

#include "app/ui_consts.h"

class Object;

// What the village's panels and pop-ups have in common.

constexpr float kPanelTime = UIConsts::SHOW_TWEEN_TIME / 2;  // of their slides and fades

Object* NextLevelButton();
// Whether a tip or dialogue may open: not during a press, which is meant for the button that it
// hits, nor while the player leaves the village or a lesson blocks the way out.
bool HasRoomToSpeak();
void ShowHud(bool isShown);  // all that slides away for a window; takes no touches if hidden

// For objects that have a CanvasGroup.
void FadeAndDestroy(Object& object, float seconds);

// A small panel with the text of a key, placed relative to its parent's middle.
Object* GetTipPanel(Vec2 place, Object* parent, std::string_view textKey);
void HideTipPanel(Object* panel);  // may be null
