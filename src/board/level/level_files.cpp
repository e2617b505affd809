/*
 * Chooses the file to load for a level number. SetLevels reduces the catalogue to the released
 * files in the order of their ids, and lookups go by the place in that list, while _levels keeps
 * the whole catalogue for the entries under test. GetLevelFile falls back to a drawn level when
 * the number finds no file, and a test entry may replace what was found. The catalogue has to be
 * loaded before lookups, which ConnectLevelFiles arranges for the start.
 */
#include "board/level/level_files.h"

#include <algorithm>

#include "app/consts.h"
#include "app/services.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/files/resources.h"

using LevelFileState = LevelFileData::LevelFileState;

void LevelFilesController::LoadLevels() {
  const auto levels = Resources().Data<LevelsContainerSO>(levelsPath);
  if (!levels) {
    LogError("LevelsContainerSO is null");
    return;
  }
  SetLevels(*levels);
}

void LevelFilesController::SetLevels(LevelsContainerSO levels) {
  _levels = std::move(levels);
  std::vector<LevelFileData> released;
  for (const LevelFileData& level : _levels.levels) {
    if (level.state != LevelFileState::Live) continue;
    if (level.ID > Consts::LEVELS_COUNT) {
      LogError("{}: level {} is beyond Consts::LEVELS_COUNT", levelsPath, level.ID);
      continue;
    }
    // The first Live entry with an id stays, so the order of the catalogue decides between
    // duplicates.
    if (std::ranges::find(released, level.ID, &LevelFileData::ID) != released.end()) {
      LogError("{}: level {} is listed twice", levelsPath, level.ID);
      continue;
    }
    released.push_back(level);
  }
  std::ranges::sort(released, {}, &LevelFileData::ID);
  // Ids 2, 5 and 9 become places 1, 2 and 3.
  _currentLevels.clear();
  for (const LevelFileData& level : released) _currentLevels.push_back(level.file);
}

std::string LevelFilesController::GetLevelFile(int id, UserData& player) const {
  LogInfo("GetLevelFIle: ID = {}", id);
  // An id below 1 passes this test but finds no file, so it too goes on to a drawn level.
  if (id <= GetLevelsAmount()) {
    if (std::string file = GetLevelFileByID(id, player); !file.empty()) return file;
  }
  constexpr int kFirstReplayed = 11;  // the levels before it teach the game
  const int count = GetLevelsAmount();
  const int place = count > kFirstReplayed ? GameRandom().Range(kFirstReplayed, count)
                                           : GameRandom().Range(1, count + 1);
  std::string file = GetLevelFileByID(place, player);
  // Without released levels the player's record stays untouched.
  if (file.empty()) return file;
  const auto current = static_cast<std::size_t>(std::max(0, player.CurrentLevelNumber - 1));
  // The draw is noted under the player's current level, counted from 0: level 41 writes entry 40,
  // if the list is that long.
  if (current < player.randomlevels.size()) player.randomlevels[current] = place;
  if (player.IsLevelSaved) player.ClearSavedLevel();
  return file;
}

std::string LevelFilesController::GetLevelFileByID(int place, UserData& player) const {
  std::string file = LevelAt(place);
  if (file.empty()) {
    LogWarning("GetLevelFileByID(): Level file is null");
    return file;
  }
  if (!remoteValues().levelTestingEnabled) return file;
  std::string test = GetTestLevelAsset(place);
  if (test.empty()) return file;
  // A saved level is cleared when the test file takes its place; once the flag is set, later saves
  // are kept.
  if (!player.IsCurrentLevelTested && player.IsLevelSaved) {
    player.ClearSavedLevel();
    player.IsCurrentLevelTested = true;
  }
  return test;
}

// Needs both the id in testLevels and an entry in the state Testing. Otherwise it gives "", and
// the caller keeps the released file.
std::string LevelFilesController::GetTestLevelAsset(int id) const {
  const std::vector<int> tested = GetNumbersListFromString(remoteValues().testLevels);
  if (std::ranges::find(tested, id) == tested.end()) return {};
  for (const LevelFileData& level : _levels.levels) {
    if (level.ID == id && level.state == LevelFileState::Testing) return level.file;
  }
  return {};
}

// Reports have always used the name of the next level's file.
std::string LevelFilesController::GetRealLevelNameByTextAssetName(UserData& player) const {
  const int id = player.GetNeededRandomLevelIndex();
  const std::string file = LevelAt(id + 1);
  if (!file.empty()) return file;
  return fmt::format("level not found at collection. Probably the index is out of range. Index: {}",
                     id);
}

// Every run of digits is a number and all else separates: "12, 7;30" gives 12, 7 and 30, and "-5"
// gives 5.
std::vector<int> LevelFilesController::GetNumbersListFromString(std::string_view text) {
  constexpr int kLargest = 100'000'000;
  std::vector<int> numbers;
  bool isInNumber = false;
  for (char c : text) {
    const bool isDigit = c >= '0' && c <= '9';
    if (isDigit && !isInNumber) numbers.push_back(0);
    // Capping before the multiplication keeps the value at 1,000,000,009 or less, which fits an
    // int however many digits follow.
    if (isDigit) numbers.back() = std::min(numbers.back(), kLargest) * 10 + (c - '0');
    isInNumber = isDigit;
  }
  return numbers;
}

std::string LevelFilesController::LevelAt(int place) const {
  if (place < 1 || place > GetLevelsAmount()) return {};
  return _currentLevels[static_cast<std::size_t>(place - 1)];
}

LevelFilesController& LevelFiles() {
  static LevelFilesController files;
  return files;
}

void ConnectLevelFiles() {
  AtStart(StartStep::LevelFiles, [] {
    LevelFiles().LoadLevels();
    // Has to follow LoadLevels, which fills the list that is counted here.
    Catalogue().LevelFilesCount = LevelFiles().GetLevelsAmount();
  });
}
