#pragma once

// Joins the parts of the game and enters its first scene. Only this function knows all of them:
// each folder registers its components and the services that others use.
void StartGame();
