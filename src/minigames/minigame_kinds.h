#pragma once

#include <string>
#include <string_view>

#include "data/game_enums.h"
#include "engine/basics/math.h"

// How the host window wraps a board. Buttons stand on the frame's lower edge.
struct MinigameFrame {
  Vec2 size{1424, 834};
  float scale = 1;
  Vec2 closeButton{684, 392};
  float buttonsY = -432;
  float buttonsApart = 340;
  bool isShown = true;     // false: the board brings its own
  bool hasButtons = true;  // reset and instructions
};

// What the host, the menu and the village know of one kind of minigame.
struct MinigameKind {
  EMinigameType type;
  std::string_view name;   // by which the host is asked for it
  std::string_view title;  // key of the text on the frame's ribbon; "": no ribbon
  MinigameFrame frame = {};

  std::string Bundle() const;                                        // of its board
  bool CanBeWon() const { return type < EMinigameType::Vezuveder; }  // arcade games only end
};

const MinigameKind* FindMinigameKind(EMinigameType type);  // null for `None`
EMinigameType GetMiniGame(std::string_view name);          // `None` for an unknown name
// Of the games of the village. The puzzles of a level go by the name of what they open, and give
// "".
std::string GetMinigameName(EMinigameType type);

// Asks for the host window with a game of the village.
void OpenMinigame(EMinigameType type, int level);

// The puzzles that take turns in the village.
struct VillageMinigame {
  EMinigameType type;
  std::string_view introDialogue, firstWinDialogue;
  std::string_view bubble;    // key of what its host says
  std::string_view portrait;  // of that host
};
const VillageMinigame* FindVillageMinigame(EMinigameType type);  // null for any other kind
int VillageMinigameReward();  // gems: a promise, which holds until the next one's turn
