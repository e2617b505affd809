#pragma once

// Starts the level's lessons. Called once no offer covers the board.
void StartLevelLessons();
