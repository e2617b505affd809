#pragma once

#include <string_view>

#include "app/ui_consts.h"

class Object;

// What the village's panels and pop-ups have in common.

constexpr float kPanelTime = UIConsts::SHOW_TWEEN_TIME / 2;  // of their slides and fades

Object* NextLevelButton();
// Not while a press is on its way: it means the button that it hits. Nor while the village is being
// left, or a lesson lets only its own button answer.
bool HasRoomToSpeak();
void ShowHud(bool isShown);  // all that slides away for a window. Unseen, it takes no touches.

// For objects that have a CanvasGroup.
void FadeAndDestroy(Object& object, float seconds);

// A small panel with the text of a key, at a place from its parent's middle.
Object* GetTipPanel(Vec2 place, Object* parent, std::string_view textKey);
void HideTipPanel(Object* panel);  // may be null
