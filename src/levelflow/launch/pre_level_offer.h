#pragma once

#include "engine/basics/random.h"

struct DoubleResouceTimer;
struct UserData;

// What meets the player when the banner has gone: one of these at most.
enum class PreLevelOffer { None, FreezerIntroduction, Survey, PowerUps };

PreLevelOffer ChoosePreLevelOffer(const UserData& player, const DoubleResouceTimer& bonuses,
                                  bool isSurveyReady, Random& random);

// Doubled resources or a stopped clock, bought before the level was saved.
bool IsBonusRunning(const DoubleResouceTimer& bonuses);
