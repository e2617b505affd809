#include "features/cheats/unseen_level.h"

#include <algorithm>
#include <string>
#include <utility>

#include "board/level/cell_builder.h"
#include "board/level/map_reader.h"
#include "engine/files/resources.h"
#include "features/cheats/level_windows.h"
#include "features/level_strategies.h"

namespace {

class UnseenHands : public BoardHands {
 public:
  explicit UnseenHands(MatchBoard& playedBoard) : BoardHands(playedBoard), _windows(playedBoard) {}

  bool OpenSomething() override { return _windows.OpenSomething(); }
  bool UsePowerUp(BoardPos at) override { return _windows.UsePowerUp(at); }
  bool Finish() override {
    _windows.Finish();
    return true;
  }

 private:
  LevelWindows _windows;
};

}  // namespace

UnseenLevel::UnseenLevel(UserData& player, std::uint64_t seed)
    : _seed(seed), _random(seed), _board(player, _random) {
  player.SetTutorialShowed("Tutorial_65");  // the lesson of the first match
  const std::string name = "level_" + std::to_string(player.CurrentLevelNumber);
  Map map = ReadMap(name, Resources().Text("Data/Levels/" + name).value()).value();
  CellGrid cells = BuildCells(map);
  AddLevelStrategies(_board, false);
  _board.Init(std::move(map), std::move(cells), LevelType::Normal);
  while (_board.BoardState == GameBoardState::GBS_StartLevelAnimation) _board.Update(0.05f);
}

CodedPlayer::Report UnseenLevel::Play(MoveChooser::Aim aim, CodedPlayer::Skill skill,
                                      const MoveChooser::Target* target) {
  UnseenHands hands(_board);
  return CodedPlayer(hands, _seed, aim, skill, target).Play();
}

UserData ModestPlayer(int level) {
  constexpr int kBombFrom = 2, kLightningFrom = 20, kLevelsForBetterChips = 22, kBestChips = 3;
  UserData player;
  player.CurrentLevelNumber = level;
  if (level >= kBombFrom) player.PowerUpsState[PowerUpType::Bomb] = 1;
  if (level >= kLightningFrom) player.PowerUpsState[PowerUpType::Lightning] = 1;
  for (const ResourceType chip : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
    player.ChipUpgrades[static_cast<int>(chip)] =
        std::min(level / kLevelsForBetterChips, kBestChips);
  }
  return player;
}
