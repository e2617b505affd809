#pragma once

#include <string_view>

#include "board/cell.h"

class MatchBoard;
struct UserData;

// The first levels begin by showing a move, and wait until the player makes it.
struct FirstMove {
  int level;
  std::string_view lesson, tip;
};
const FirstMove* FirstMoveToShow(int level, const UserData& player);  // null if none is due

// The first levels teach the player: their chips start in a fixed order, and new things in view
// bring up tips and a fader that leaves only some cells lit.
class BoardTutorials {
 public:
  explicit BoardTutorials(MatchBoard& board) : _board(board) {}

  void MakeChipsForTutorial();  // levels 1 and 2
  bool IsFirstMatchOver() const;
  bool IsPlayerFree() const;
  void ShowFirstMove();
  void MatchTaken();
  void SpecialChipMade(const Cell& cell);
  void LevelTileTaken(const Cell& cell);

  // ---- While the map is discovered
  void PlayTutor5();                 // a rune is in view
  void PlayTutor11(const Cell& at);  // a chest may be in view, next to this cell

  void TeachWhatIsInView();            // crates or an obstacle, once the player is free
  void PlayTutor20(const Cell& near);  // after a jump: a piece of a shield is near
  void ShowFirstChest();               // level 2: there is a key for it
  void ShowFirstRocks();               // level 4: there is a tool for them
  void OnTutorMoveEventNeeded();       // level 5: there is enough wood for the obstacle

 private:
  bool IsNew(std::string_view tutorial) const;
  bool IsLocked(int obstacle) const;
  void PlayTutor61();
  void PointAtMap();
  void TeachObstacle(int id, std::string_view lesson, const CellList& lit, std::string_view tip);
  void EndFirstMove(const FirstMove& move);

  MatchBoard& _board;
};
