#pragma once

struct UserData;

// Called when a level begins: moves on to the village's next minigame, if the player was told
// about the current one.
void UpdateVillageMinigame(UserData& player);
