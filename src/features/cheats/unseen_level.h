#pragma once

#include <cstdint>

#include "board/cheats/coded_player.h"
#include "data/user_data.h"

// The player's current level with all its features and without a scene, for the coded player.
class UnseenLevel {
 public:
  UnseenLevel(UserData& player, std::uint64_t seed);

  CodedPlayer::Report Play(MoveChooser::Aim aim,
                           CodedPlayer::Skill skill = CodedPlayer::Skill::Best,
                           const MoveChooser::Target* target = nullptr);
  MatchBoard& Board() { return _board; }

 private:
  std::uint64_t _seed;
  Random _random;
  MatchBoard _board;
};

// The player that the limits of a level are made for: has just spent everything on a building,
// and has fewer bonuses than most players at that level.
UserData ModestPlayer(int level);
