#pragma once

#include <functional>

#include "app/ui_consts.h"

// The ways out of a level that windows share.

void EnterScene(UIConsts::SCENE_ID scene);

// The road begins at once, and the save runs beside it.
void SaveAndGoHome();

// Gives the attempt up and enters the scene: the next one starts from the level's beginning. If
// that can't be saved, home is open all the same. A restart is not: the level goes on with all that
// the player had before this call, and `stayed` runs.
void GiveUpAttempt(UIConsts::SCENE_ID next, std::function<void()> stayed = {});
