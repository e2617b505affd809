#pragma once

#include <functional>
#include <memory>

struct UserData;

// Knows how far the level on the screen has come, and what a save holds of it. Whoever saves the
// player saves the level as it is in that moment, so that no save has old cells beside new amounts.
//
// Its takings belong to the stock in every stored save and once it is left or won, but never in the
// record while play goes on.
class LevelInPlay {
 public:
  enum class State {
    None,      // no board, or one that was left: the record stays as it is
    Running,   // a save holds its board
    Dropped,   // given up; its board is still seen
    Finished,  // the player has the next level's number; a save records the win
    Won,       // recorded
  };

  void Begin(std::shared_ptr<UserData> player);  // its board stands
  bool Finish();                                 // false unless it was running
  void Leave();                                  // for the player to come back to
  void TakeUpAgain();                            // it was dropped, and goes on after all
  void Forget() { *this = {}; }                  // its board is gone

  State GetState() const { return _state; }
  bool IsRunning() const { return _state == State::Running; }

  // Calls `write` while the record holds what is to be stored.
  void Store(const std::function<void()>& write);

  // ---- Told by the player's record
  bool NoteWin(const UserData& player);  // false when this level's win is recorded already
  void NoteCleared(const UserData& player);

 private:
  void BringRecordUpToDate();
  void RecordWin();

  State _state = State::None;
  std::shared_ptr<UserData> _player;
};

LevelInPlay& TheLevelInPlay();
