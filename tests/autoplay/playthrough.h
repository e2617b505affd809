#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "autoplay/screen_player.h"
#include "engine/basics/log.h"
#include "engine/engine.h"
#include "engine/time/clock.h"
#include "tests/app/test_calendar.h"
#include "tests/autoplay/manners.h"
#include "tests/autoplay/memories.h"

// All are 1080 high. The seed chooses one, and 1 takes the first.
constexpr int kScreenWidths[] = {1920, 2340, 1440};

// One player's game, over any number of program starts. The calendar runs with the game's clock,
// so that a seed gives the same play on any day. A warning or an error in the log fails the
// test; PLAY_LOG=1 shows the other lines too.
class Playthrough {
 public:
  enum class End { Quit, Kill };  // a program that is killed saves nothing more

  // `profile`: a user folder to go on from; it is not changed.
  explicit Playthrough(std::uint64_t seed, const std::filesystem::path& profile = {});
  ~Playthrough();

  LogLevel complaint = LogLevel::Warning;  // the lowest level that fails the test
  bool mayEndOnce = false;                 // the coded player says yes, even to leaving the game

  Engine& engine() { return *_engine; }
  void StartAgain(End end, double hoursLater = 0);
  // Lets the coded player play. If it gets stuck, the test fails and names a picture.
  bool PlayUntil(const std::function<bool()>& isThere,
                 MoveChooser::Aim aim = MoveChooser::Aim::Runes);
  double Seconds() const;  // on the game's clock, since the first start
  const Memories& Seen() const { return _seen; }

 private:
  void Start();
  void Hear(std::string_view line, bool isComplaint);
  Routine Watch();

  std::uint64_t _seed;
  Random _pace;  // of frames and of background work
  int _width;
  std::filesystem::path _folder;
  double _earlierSeconds = 0, _secondsAway = 0;
  TestCalendar _calendar{[this] { return Seconds() + _secondsAway; }};
  std::vector<std::string> _lastLines, _complaints;
  Memories _seen;
  Manners _manners;
  std::unique_ptr<Engine> _engine;
  RoutineHandle _watching;
  int _pictures = 0;
};

// A number from the environment, for longer runs than the usual ones.
int NumberFromEnvironment(const char* name, int fallback);
