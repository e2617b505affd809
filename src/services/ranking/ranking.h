#pragma once

#include <string>
#include <vector>

struct LeaderboardData {
  int UniqueId = 0;  // the rivals have 0 to 4, the players of this device follow
  std::string Name;
  int Points = 0;
  int AvatarId = 0;
  bool IsPlayer = false;
  int Place = 0;                // from 1
  std::string FacebookId = "";  // of a friend: rivals and the players of this device have none
};

// The player among made-up rivals on one level, the best first. A tie goes to the player.
class Ranking {
 public:
  static constexpr int LIST_SIZE = 6;    // rows that a window shows
  enum class Profiles { Current, All };  // All: also other profiles with a score here

  // Rivals score fractions of `maxScores`, the score for three stars. The player's score is
  // their best so far or `runningScore`, whichever is higher.
  void Fill(int level, int maxScores, Profiles profiles, int runningScore = 0);
  void RaisePlayerTo(int points);  // never lowers

  const std::vector<LeaderboardData>& Entries() const { return _leaders; }
  int PlayersIndex() const;
  // The entries that a window shows. A player further down comes last, below the next rival.
  std::vector<LeaderboardData> Rows() const;

 private:
  void AddRivals(int level, int maxScores);
  void Sort();

  std::vector<LeaderboardData> _leaders;
  int _currentUserId = 0;  // of the previous fill
};
