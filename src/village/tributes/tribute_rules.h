#pragma once

#include "data/save_records.h"

class Random;

// The current player's tributes: thirty that open a building each, then made-up ones for gems.

void StartTributeTrack();  // a new player gets the buildings whose tributes ask for nothing

bool IsWagonHome();       // a level was won since it left
bool HasWagonReturned();  // the same, and it has left at all
bool IsWheelBroken();     // a quest keeps it from leaving
bool IsTributeReady();    // the wagon is home, and all that is asked for is there
bool CanSendTribute();    // it is ready, and the wagon can leave

// Takes the items and makes the next tribute due. False, and nothing changes, unless it can be
// sent.
bool SendTribute(Random& random);

// With a `previous` one, it asks for nothing twice, nothing of that one, and never for the journal.
TributeElement GenerateRandomTribute(const TributeElement* previous, Random& random);
int RewardOf(const std::vector<TributeItem>& items);  // gems
