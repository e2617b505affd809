#pragma once

#include <functional>
#include <memory>

struct UserData;

// Tracks the state of the level on the screen, and what saves contain of it. Any save of the
// player includes the level as it is then, so that none combines old cells with new amounts.
//
// The resources collected in it are added to the player's stock in every save, and when it is
// left or won, but not while play goes on.
class LevelInPlay {
 public:
  enum class State {
    None,      // no board, or its level was left: the record stays as it is
    Running,   // saves include its board
    Dropped,   // given up; its board is still visible
    Finished,  // the player has the next level's number; the next save records the win
    Won,       // the win is recorded
  };

  void Begin(std::shared_ptr<UserData> player);  // when its board is ready
  bool Finish();                                 // returns false unless it was running
  void Leave();                                  // the player may return to it later
  void TakeUpAgain();                            // continues a dropped level after all
  void Forget() { *this = {}; }                  // when its board is destroyed

  State GetState() const { return _state; }
  bool IsRunning() const { return _state == State::Running; }

  // Calls `write` while the record contains what must be saved.
  void Store(const std::function<void()>& write);

  // ---- Called by the player's record
  bool NoteWin(const UserData& player);  // returns false if the win was already recorded
  void NoteCleared(const UserData& player);

 private:
  void BringRecordUpToDate();
  void RecordWin();

  State _state = State::None;
  std::shared_ptr<UserData> _player;
};

LevelInPlay& TheLevelInPlay();
