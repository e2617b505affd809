#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/named_fields.h"

struct UserData;

// One entry of the catalogue. Several may share an id: the released level and one under test.
struct LevelFileData {
  enum class LevelFileState { none, Live, Testing };

  std::string file;  // its name in Data/Levels
  int ID = 0;
  LevelFileState state = LevelFileState::none;

  void Fields(FieldVisitor& field) { FIELDS(file, ID, state); }
};

// Data/Levels/LevelFiles
struct LevelsContainerSO {
  int levelsAmount = 0;
  std::vector<LevelFileData> levels;

  void Fields(FieldVisitor& field) { FIELDS(levelsAmount, levels); }
};

// Knows the file of each level. A level's number is its place among the released ones, from 1.
class LevelFilesController {
 public:
  static constexpr std::string_view levelsPath = "Data/Levels/LevelFiles";

  // Remote settings, to try new versions of released levels.
  struct Testing {
    bool levelTestingEnabled = false;
    std::string testLevels;  // their ids, with anything between them
  };
  std::function<Testing()> remoteValues = [] { return Testing(); };

  void LoadLevels();
  void SetLevels(LevelsContainerSO levels);
  int GetLevelsAmount() const { return static_cast<int>(_currentLevels.size()); }

  // The file to load for a level; "" if there is none. A level beyond the last one replays an
  // earlier one, which the player's record remembers.
  std::string GetLevelFile(int id, UserData& player) const;
  std::string GetLevelFileByID(int place, UserData& player) const;
  std::string GetTestLevelAsset(int id) const;
  std::string GetRealLevelNameByTextAssetName(UserData& player) const;

  static std::vector<int> GetNumbersListFromString(std::string_view text);

 private:
  std::string LevelAt(int place) const;

  LevelsContainerSO _levels;
  std::vector<std::string> _currentLevels;  // the released files, sorted by id
};

LevelFilesController& LevelFiles();

void ConnectLevelFiles();  // called once, before the game starts
