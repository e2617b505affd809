#include "services/ranking/ranking.h"

#include <algorithm>

#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_settings.h"

namespace {

int BestScore(const UserData& user, int level) {
  const MapPointData* record = user.MapPointsData.Find(std::to_string(level));
  return record ? record->MaxPoints : 0;
}

// No rival has the player's avatar.
int RivalsAvatar(int rival, int playersAvatar, int playersId) {
  if (rival != playersAvatar) return rival;
  if (rival % 2 == 0) return 6;
  return playersId % 2 == 0 ? 5 : 7;
}

}  // namespace

void Ranking::Fill(int level, int maxScores, Profiles profiles, int runningScore) {
  _leaders.clear();
  AddRivals(level, maxScores);
  int id = Consts::FAKE_ACCAUNTS_COUNT;
  for (const auto& [name, user] : Settings().Users) {
    const bool isPlayer = user->Name == Player().Name;
    const int points = std::max(BestScore(*user, level), isPlayer ? runningScore : 0);
    if (!isPlayer && (profiles == Profiles::Current || points <= 0)) continue;
    if (isPlayer) _currentUserId = id;
    _leaders.push_back({id++, user->Name, points, user->AvatarId, isPlayer});
  }
  Sort();
}

void Ranking::AddRivals(int level, int maxScores) {
  const std::vector<FakePointsData>& levels = Catalogue().XMLfakePointsData;
  if (level < 1 || levels.empty()) return;
  // After the last level, levels repeat with the same rivals.
  const FakePointsData& rivals = levels[static_cast<std::size_t>(level - 1) % levels.size()];
  int rival = 0;
  for (const float percent : rivals.Percentages) {
    _leaders.push_back({rival, Localer::GetText("FakePlayer_" + std::to_string(rival)),
                        static_cast<int>(percent * static_cast<float>(maxScores) / 100),
                        RivalsAvatar(rival, Player().AvatarId, _currentUserId)});
    if (++rival == Consts::FAKE_ACCAUNTS_COUNT) return;
  }
}

void Ranking::RaisePlayerTo(int points) {
  for (LeaderboardData& entry : _leaders) {
    if (entry.IsPlayer) entry.Points = std::max(entry.Points, points);
  }
  Sort();
}

void Ranking::Sort() {
  std::ranges::stable_sort(_leaders, std::greater(), [](const LeaderboardData& entry) {
    return std::pair(entry.Points, entry.IsPlayer);
  });
  int place = 0;
  for (LeaderboardData& entry : _leaders) entry.Place = ++place;
}

int Ranking::PlayersIndex() const {
  return static_cast<int>(std::ranges::find(_leaders, true, &LeaderboardData::IsPlayer) -
                          _leaders.begin());
}

std::vector<LeaderboardData> Ranking::Rows() const {
  std::vector<LeaderboardData> rows = _leaders;
  if (const int player = PlayersIndex(); player >= LIST_SIZE) {
    rows.erase(rows.begin() + LIST_SIZE - 2, rows.begin() + player - 1);
  }
  if (rows.size() > LIST_SIZE) rows.resize(LIST_SIZE);
  return rows;
}
