#pragma once

// Registers munch match, Bloomsday and poker solitaire.
void ConnectTableGames();
