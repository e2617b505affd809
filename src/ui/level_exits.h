#pragma once

#include <functional>

#include "app/ui_consts.h"

// The ways out of a level that windows share.

void EnterScene(UIConsts::SCENE_ID scene);

// Forgets the level in progress: the next attempt starts from its beginning.
void DropAttempt();

// A save that could not be written is logged. `done` comes in a later frame, perhaps in another
// scene.
void SaveProgress(std::function<void(bool success)> done = {});

// After a save that could not be written the player stays where they are, and `stayed` runs.
void SaveAndEnterScene(UIConsts::SCENE_ID scene, std::function<void()> stayed = {});
