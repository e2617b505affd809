#pragma once

// Makes this folder's components and services known to the game.
void ConnectMinigames();
