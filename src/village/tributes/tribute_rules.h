#pragma once

#include "data/save_records.h"

class Random;

// The current player's tributes: thirty that open a building each, then random ones for gems.

void StartTributeTrack();  // a new player gets the buildings whose tributes ask for nothing

bool IsWagonHome();       // a level was won since it left
bool HasWagonReturned();  // the same, but false if it never left
bool IsWheelBroken();     // a quest keeps it from leaving
bool IsTributeReady();    // the wagon is home, and the player has all required items
bool CanSendTribute();    // it is ready, and the wagon can leave

// Takes the items and makes the next tribute due. Returns false and changes nothing if it can't
// be sent.
bool SendTribute(Random& random);

// Asks for runes and a few different items. Given a `previous` tribute, leaves out its items and
// the journal.
TributeElement GenerateRandomTribute(const TributeElement* previous, Random& random);
int RewardOf(const std::vector<TributeItem>& items);  // gems
