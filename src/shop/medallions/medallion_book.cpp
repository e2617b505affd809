/*
 * Tracks a player's way through one set of medallions. The sets come from data files, the progress
 * from medallionSavingData, and nothing is cached between them, so separate books on the same
 * player agree. Unlocking the last medallion writes kSetIsComplete in place of the next id;
 * PayGift and CheckCurrentMedallionsSet act only on that mark.
 */
#include "shop/medallions/medallion_book.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "app/consts.h"
#include "data/user_data.h"
#include "engine/files/named_fields.h"

namespace {

std::vector<MedallionsData> LoadSets() {
  std::vector<MedallionsData> sets;
  for (const int number : {1, 2}) {
    const auto path = fmt::format("Data/MedallionsRewards/MedallionSet_{}", number);
    // A set that can't be loaded is left out, so the list may be shorter or even empty.
    if (const auto set = Resources().Data<MedallionsData>(path)) sets.push_back(*set);
  }
  return sets;
}

}  // namespace

void MedallionsData::Medallion::Fields(FieldVisitor& field) {
  FIELDS(medallionID, medallionImage);
}

void MedallionsData::Fields(FieldVisitor& field) {
  FIELDS(MeddalionSetName, mediallionsSet);
}

MedallionBook::MedallionBook(UserData& player) : MedallionBook(player, LoadSets()) {}

MedallionBook::MedallionBook(UserData& player, std::vector<MedallionsData> sets)
    : _player(player), _sets(std::move(sets)) {
  // Sets without medallions must go before a set is begun, since BeginAnotherSet takes the first
  // medallion of the one it picks.
  std::erase_if(_sets, [](const MedallionsData& set) { return set.mediallionsSet.empty(); });
  if (_player.medallionSavingData.medallionSetName.empty()) BeginAnotherSet();
}

const MedallionsData* MedallionBook::CurrentSet() const {
  const auto set = std::ranges::find(_sets, _player.medallionSavingData.medallionSetName,
                                     &MedallionsData::MeddalionSetName);
  return set == _sets.end() ? nullptr : &*set;
}

bool MedallionBook::IsWon(std::size_t index) const {
  const auto& entries = _player.medallionSavingData.medallionSavingParameters;
  return index < entries.size() && entries[index].unlocked;
}

std::size_t MedallionBook::WonCount() const {
  // Counts the unbroken run from the start: flags true, true, false, true give 2. IsWon is false
  // past the end, which stops the loop.
  std::size_t count = 0;
  while (IsWon(count)) ++count;
  return count;
}

bool MedallionBook::IsComplete() const {
  return _player.medallionSavingData.nextMedallionID == kSetIsComplete;
}

void MedallionBook::UnlockMedallion() {
  const MedallionsData* set = CurrentSet();
  MedallionSavingData& saved = _player.medallionSavingData;
  const std::size_t next = WonCount();
  // The saved entries can differ in length from the loaded set, so both limit the index. With 4
  // medallions but 3 saved entries, a fourth unlock is refused.
  if (!set ||
      next >= std::min(set->mediallionsSet.size(), saved.medallionSavingParameters.size())) {
    return;
  }
  saved.medallionSavingParameters[next].unlocked = true;
  const bool wasLast = next + 1 == set->mediallionsSet.size();
  saved.nextMedallionID = wasLast ? kSetIsComplete : set->mediallionsSet[next + 1].medallionID;
}

// Call this only after PayGift: once the set is replaced it no longer counts as complete, and its
// gift can't be paid. Clearing the flag lets the new set pay its own.
void MedallionBook::CheckCurrentMedallionsSet() {
  if (!IsComplete()) return;
  BeginAnotherSet();
  _player.ReceivedMedallionsReward = false;
}

void MedallionBook::BeginAnotherSet() {
  if (_sets.empty()) return;
  MedallionSavingData& saved = _player.medallionSavingData;
  std::vector<const MedallionsData*> others;
  for (const MedallionsData& set : _sets) {
    if (set.MeddalionSetName != saved.medallionSetName) others.push_back(&set);
  }
  // With a single set there is no other to choose, so the same one starts again.
  if (others.empty()) others.push_back(&_sets.front());
  GameRandom().Shuffle(others);
  const MedallionsData& set = *others.front();
  saved = {set.MeddalionSetName, set.mediallionsSet.front().medallionID, {}};
  for (const auto& medallion : set.mediallionsSet) {
    saved.medallionSavingParameters.push_back({medallion.medallionID, false});
  }
}

Rewards MedallionBook::PayGift() {
  // The flag is raised only if the set is complete, because the first test cuts the second short.
  // The exchange yields the old value, so a later call returns an empty gift.
  if (!IsComplete() || std::exchange(_player.ReceivedMedallionsReward, true)) return {};
  Rewards gift;
  const auto draw = [&gift](DailyRewardType type, int from, int below) {
    gift.push_back({type, GameRandom().Range(from, below)});
  };
  draw(DailyRewardType::DRT_Gem, Consts::MEDALLIONS_GEMS_RANGE_1, Consts::MEDALLIONS_GEMS_RANGE_2);
  draw(DailyRewardType::DRT_Refill_PowerUp, Consts::MEDALLIONS_POWER_UP_REFILLS_RANGE_1,
       Consts::MEDALLIONS_POWER_UP_REFILLS_RANGE_2);
  draw(DailyRewardType::DRT_Refill_Timer, Consts::MEDALLIONS_TIME_REFILLS_RANGE_1,
       Consts::MEDALLIONS_TIME_REFILLS_RANGE_2);
  Grant(gift);
  return gift;
}
