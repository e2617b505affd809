#pragma once

struct UserData;

// With each level that begins, the village's minigame of the day gives way to the next kind: but
// only once the player has been told of the one that goes.
void UpdateVillageMinigame(UserData& player);
