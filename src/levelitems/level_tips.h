#pragma once

#include <string>

#include "app/events/event_data.h"
#include "story/tips/tips.h"

// How the bar, the bag and the pop-ups take part in the tips of the first levels.

bool IsOnLevel(int level);
bool WasTipSeen(const std::string& id);
bool IsTipOnScreen(const std::string& id);

void AskForTip(const std::string& id, EventData details = {});

// A lesson darkens the board and keeps other tips away, until the player does what it asks for.
bool IsBoardDarkened();
void EndLesson(const std::string& id);
void DropTipHold(const std::string& id);
