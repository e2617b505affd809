#pragma once

#include <functional>

#include "app/ui_consts.h"

// The ways out of a level that windows share.

void EnterScene(UIConsts::SCENE_ID scene);

// Leaves at once, and saves in the background.
void SaveAndGoHome();

// Gives up the attempt and enters the scene; the next attempt starts from the level's beginning.
// If saving fails, the player can go home all the same, but not restart: the level goes on with
// everything that the player had before this call, and `stayed` runs.
void GiveUpAttempt(UIConsts::SCENE_ID next, std::function<void()> stayed = {});
