#pragma once

#include "engine/basics/random.h"

struct DoubleResouceTimer;
struct UserData;

// What the player is offered after the start banner: one of these at most.
enum class PreLevelOffer { None, FreezerIntroduction, Survey, PowerUps };

PreLevelOffer ChoosePreLevelOffer(const UserData& player, const DoubleResouceTimer& bonuses,
                                  bool isSurveyReady, Random& random);

// Doubled resources or a stopped clock, bought before the level was saved.
bool IsBonusRunning(const DoubleResouceTimer& bonuses);
