#pragma once

// Munch match, Bloomsday and poker solitaire.
void ConnectTableGames();
