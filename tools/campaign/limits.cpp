#include "limits.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <fstream>
#include <map>
#include <string>

#include "features/cheats/unseen_level.h"

namespace {

using Aim = MoveChooser::Aim;
using Skill = CodedPlayer::Skill;

// Plays per level. With fewer, luck would outweigh the map.
constexpr int kSeedsOfOrdinary = 120, kSeedsOfBest = 20, kSeedsForScores = 3;
constexpr int kSecondsForAMove = 4;
constexpr int kMostMoves = 600;  // a player who needs more is stuck
constexpr int kFirstLevelWithLimits = 3;

// The percentage of plays that an ordinary player should win. The last level of a chapter may
// take several tries, and the one after it is easy again. Beginners hardly ever lose.
int WinsAskedFor(int level) {
  constexpr int kLastLesson = 7;
  constexpr std::array kFinales{30, 48, 66, 90, 112};
  if (level <= kLastLesson) return 97;
  if (std::ranges::count(kFinales, level) > 0) return 70;
  if (std::ranges::count(kFinales, level - 1) > 0) return 90;
  return level <= 30 ? 90 : level <= 66 ? 85 : 80;
}

struct Plays {
  int limit = 0, seconds = 0, starPoints = 0;  // of the map
  std::vector<int> moves, points;              // sorted; a lost play counts as kMostMoves
  bool isSound = true;
};

Plays Play(int number, Aim aim, Skill skill, int seeds, int moves) {
  Plays plays;
  for (int seed = 1; seed <= seeds; ++seed) {
    UserData player = ModestPlayer(number);
    UnseenLevel level(player, static_cast<std::uint64_t>(seed));
    MatchBoardData& data = level.Board().MatchBoardData();
    plays.limit = data.MovesLimit;
    plays.seconds = level.Board().Timer;
    plays.starPoints = data.Scores.StarPointsNeeded.back();
    data.MoveCount = data.MovesLimit = moves;
    const CodedPlayer::Report report = level.Play(aim, skill);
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

// Plays for the runes, with as many moves as it takes.
Plays PlayFor(int level, Skill skill) {
  const int seeds = skill == Skill::Ordinary ? kSeedsOfOrdinary : kSeedsOfBest;
  return Play(level, Aim::Runes, skill, seeds, kMostMoves);
}

// The value that this percentage of the plays doesn't exceed
int At(const std::vector<int>& sorted, int percent) {
  return sorted[(sorted.size() * static_cast<std::size_t>(percent) + 99) / 100 - 1];
}

int RoundedUp(int value, int step) {
  return (value + step - 1) / step * step;
}

void PrintHead() {
  fmt::print(
      "                              ordinary player            best player\n"
      "level  limit  clock  3 stars   won  asked  median  most   won  median  most\n");
}

std::string Summary(const Plays& plays, int limit, int asked) {
  const auto won = std::ranges::count_if(plays.moves, [&](int moves) { return moves <= limit; });
  return fmt::format("{:3}%{}  {:6}  {:4}", won * 100 / std::ssize(plays.moves),
                     asked > 0 ? fmt::format("  {:4}%", asked) : "", At(plays.moves, 50),
                     plays.moves.back());
}

bool Judge(int level, const Plays& ordinary, const Plays& best) {
  constexpr int kLeeway = 5;  // any change to the game changes which chips fall
  const int limit = ordinary.limit, asked = WinsAskedFor(level);
  const bool hasTime =
      level < kFirstLevelWithLimits || ordinary.seconds >= limit * kSecondsForAMove;
  const bool isOk =
      ordinary.isSound && best.isSound && hasTime && At(ordinary.moves, asked - kLeeway) <= limit;
  fmt::print("{:5}  {:5}  {:2}:{:02}  {:7}  {}  {}{}\n", level, limit, ordinary.seconds / 60,
             ordinary.seconds % 60, ordinary.starPoints, Summary(ordinary, limit, asked),
             Summary(best, limit, 0), isOk ? "" : "  FAILS");
  std::fflush(stdout);
  return isOk;
}

int LimitFor(int level, const std::vector<int>& movesOfOrdinaryPlayer) {
  return RoundedUp(At(movesOfOrdinaryPlayer, WinsAskedFor(level)), 5);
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
  for (const int level : levels)
    isOk &= Judge(level, PlayFor(level, Skill::Ordinary), PlayFor(level, Skill::Best));
  return isOk;
}

bool SetLimits(const std::vector<int>& levels) {
  PrintHead();
  bool isOk = true;
  for (const int level : levels) {
    Plays plays = PlayFor(level, Skill::Ordinary);
    if (level >= kFirstLevelWithLimits) {
      plays.limit = LimitFor(level, plays.moves);
      plays.seconds = RoundedUp(plays.limit * kSecondsForAMove, 30);
    }
    // Three stars are for players who clear the map about as well as the coded player. The
    // first three levels end with their last rune.
    const Aim aim = level <= kFirstLevelWithLimits ? Aim::Runes : Aim::WholeMap;
    const int points = At(Play(level, aim, Skill::Best, kSeedsForScores, plays.limit).points, 50);
    plays.starPoints = RoundedUp(points * 9 / 10, 100);
    WriteProperties(level,
                    {{"moveslimit", std::to_string(plays.limit)},
                     {"Timer", fmt::format("0:{}:{}", plays.seconds / 60, plays.seconds % 60)},
                     {"scores", std::to_string(plays.starPoints)}});
    isOk &= Judge(level, plays, PlayFor(level, Skill::Best));
  }
  return isOk;
}
