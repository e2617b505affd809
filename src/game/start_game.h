#pragma once

// Joins the parts of the game and enters its first scene. This is the one place that knows them
// all: each folder hands in its components and the services that others ask for.
void StartGame();
