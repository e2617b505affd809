#pragma once

#include <string>
#include <string_view>

#include "data/game_enums.h"
#include "engine/basics/math.h"

// How the host window frames a board. Buttons are on the frame's lower edge.
struct MinigameFrame {
  Vec2 size{1424, 834};
  float scale = 1;
  Vec2 closeButton{684, 392};
  float buttonsY = -432;
  float buttonsApart = 340;
  bool isShown = true;     // false: the board brings its own
  bool hasButtons = true;  // reset and instructions
};

// Describes a kind of minigame to the host, the menu and the village.
struct MinigameKind {
  EMinigameType type;
  std::string_view name;   // in requests to the host
  std::string_view title;  // key of the text on the frame's ribbon; "": no ribbon
  MinigameFrame frame = {};

  std::string Bundle() const;                                        // of its board
  bool CanBeWon() const { return type < EMinigameType::Vezuveder; }  // arcade games only end
};

const MinigameKind* FindMinigameKind(EMinigameType type);  // null for `None`
EMinigameType GetMiniGame(std::string_view name);          // `None` for an unknown name
// Only for village games. Puzzles of a level are named after what they open, and return "".
std::string GetMinigameName(EMinigameType type);

// Opens the host window with a village game.
void OpenMinigame(EMinigameType type, int level);

// The puzzles that take turns in the village.
struct VillageMinigame {
  EMinigameType type;
  std::string_view introDialogue, firstWinDialogue;
  std::string_view bubble;    // key of its host's words
  std::string_view portrait;  // of that host
};
const VillageMinigame* FindVillageMinigame(EMinigameType type);  // null for any other kind
int VillageMinigameReward();  // gems; the same until the next puzzle's turn
