#include "limits.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <map>
#include <string>

#include "features/cheats/unseen_level.h"

namespace {

using Aim = MoveChooser::Aim;

constexpr int kSeeds = 20, kSeedsForScores = 3;
constexpr int kSecondsForAMove = 4;
constexpr int kMostMoves = 600;  // who needs more is stuck
constexpr int kFirstLevelWithLimits = 3;

int WinsAskedFor(int level) {
  const int percent = level <= 10 ? 90 : level <= 40 ? 75 : 50;
  return kSeeds * percent / 100;
}

struct Plays {
  int limit = 0, seconds = 0, starPoints = 0;  // of the map
  std::vector<int> moves, points;              // sorted; a play that was lost took kMostMoves
  bool isSound = true;
};

Plays Play(int number, Aim aim, int seeds, int moves) {
  Plays plays;
  for (int seed = 1; seed <= seeds; ++seed) {
    UserData player = ModestPlayer(number);
    UnseenLevel level(player, static_cast<std::uint64_t>(seed));
    MatchBoardData& data = level.Board().MatchBoardData();
    plays.limit = data.MovesLimit;
    plays.seconds = level.Board().Timer;
    plays.starPoints = data.Scores.StarPointsNeeded.back();
    data.MoveCount = data.MovesLimit = moves;
    const CodedPlayer::Report report = level.Play(aim);
    plays.moves.push_back(report.isWon ? report.moves : kMostMoves);
    plays.points.push_back(report.points);
    for (const std::string& fault : report.faults) {
      fmt::print("level {}, seed {}: {}\n", number, seed, fault);
      plays.isSound = false;
    }
    if (report.isWon || moves < kMostMoves) continue;
    fmt::print("level {}, seed {}: stuck at {} with {}\n", number, seed,
               level.Board().CenterPos().ToString(), report.why);
  }
  std::ranges::sort(plays.moves);
  std::ranges::sort(plays.points);
  return plays;
}

int At(const std::vector<int>& sorted, std::size_t percent) {
  return sorted[(sorted.size() - 1) * percent / 100];
}

int RoundedUp(int value, int step) {
  return (value + step - 1) / step * step;
}

void PrintHead() {
  fmt::print("level  limit  clock  3 stars   won   moves: least  median  most\n");
}

bool Judge(int level, const Plays& plays) {
  const auto won = std::ranges::count_if(plays.moves, [&](int m) { return m <= plays.limit; });
  const bool hasTime =
      level < kFirstLevelWithLimits || plays.seconds >= plays.limit * kSecondsForAMove;
  const bool isOk = plays.isSound && hasTime && won >= WinsAskedFor(level);
  fmt::print("{:5}  {:5}  {:2}:{:02}  {:7}  {:2}/{}  {:12}  {:6}  {:4}{}\n", level, plays.limit,
             plays.seconds / 60, plays.seconds % 60, plays.starPoints, won, kSeeds,
             plays.moves.front(), At(plays.moves, 50), plays.moves.back(), isOk ? "" : "  FAILS");
  std::fflush(stdout);
  return isOk;
}

// The coded player wastes no move, and people like to look around and to dig: the first levels give
// three times what it mostly needs for the runes, the last ones not quite twice as much.
int LimitFor(int level, const std::vector<int>& moves) {
  const int percent = level <= 6 ? 300 : level <= 10 ? 250 : level <= 40 ? 200 : 180;
  return RoundedUp(std::max(At(moves, 50) * percent / 100, At(moves, 90) * 11 / 10), 5);
}

void WriteProperties(int level, const std::map<std::string, std::string>& properties) {
  const std::string file = fmt::format("{}/levels/level_{}.txt", CONTENT_FOLDER, level);
  std::string text;
  std::ifstream input(file);
  for (std::string line; std::getline(input, line);) {
    const auto found = properties.find(line.substr(0, line.find(':')));
    text += (found == properties.end() ? line : found->first + ": " + found->second) + '\n';
  }
  std::ofstream(file) << text;
}

}  // namespace

bool CheckLimits(const std::vector<int>& levels) {
  PrintHead();
  bool isOk = true;
  for (const int level : levels) isOk &= Judge(level, Play(level, Aim::Runes, kSeeds, kMostMoves));
  return isOk;
}

bool SetLimits(const std::vector<int>& levels) {
  PrintHead();
  bool isOk = true;
  for (const int level : levels) {
    Plays plays = Play(level, Aim::Runes, kSeeds, kMostMoves);
    if (level >= kFirstLevelWithLimits) {
      plays.limit = LimitFor(level, plays.moves);
      plays.seconds = RoundedUp(plays.limit * kSecondsForAMove, 30);
    }
    // Three stars are for who clears the map about as well as the coded player. The first three
    // levels end with their last rune.
    const Aim aim = level <= kFirstLevelWithLimits ? Aim::Runes : Aim::WholeMap;
    const int points = At(Play(level, aim, kSeedsForScores, plays.limit).points, 50);
    plays.starPoints = RoundedUp(points * 9 / 10, 100);
    WriteProperties(level,
                    {{"moveslimit", std::to_string(plays.limit)},
                     {"Timer", fmt::format("0:{}:{}", plays.seconds / 60, plays.seconds % 60)},
                     {"scores", std::to_string(plays.starPoints)}});
    isOk &= Judge(level, plays);
  }
  return isOk;
}
