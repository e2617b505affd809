#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

// The device that the game runs on. Tests and the command line set what it answers.
struct Device {
  std::string language = "English";  // English name of the system's language
  std::string locale = "en_US";
  std::string model = "Desktop";
  int screenWidth = 1920, screenHeight = 1080;
  Rect safeArea{0, 0, 1920, 1080};  // free of notches and rounded corners; pixels
  float dotsPerInch = 100;
  bool online = true;

  std::function<void(const std::string& address)> openPage;
  std::function<void()> minimise;
  std::function<void()> quit;  // ends the program after this frame
};
Device& TheDevice();

// Moments in ticks of 100 ns since the year 1, as save records hold them. Tests pass their own
// clocks.
constexpr std::int64_t kTicksPerSecond = 10'000'000;
constexpr std::int64_t kTicksPerDay = 86400 * kTicksPerSecond;
struct WallClock {
  std::function<std::int64_t()> local, universal;
};
WallClock& TheWallClock();
std::int64_t LocalTicks();
std::int64_t UniversalTicks();
struct CalendarDate {
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, weekday = 0;  // 0: Sunday
};
CalendarDate DateOf(std::int64_t ticks);
std::int64_t TicksOf(const CalendarDate& date);

// Strings and integers that outlive the program, apart from the player's save. Written whole to a
// temporary file that then takes the old one's place.
class Preferences {
 public:
  void Open(std::string file);  // "": kept in memory only
  bool Has(std::string_view key) const;
  std::string GetString(std::string_view key, std::string_view fallback = {}) const;
  int GetInt(std::string_view key, int fallback = 0) const;
  void SetString(std::string_view key, std::string_view value);
  void SetInt(std::string_view key, int value);
  void Remove(std::string_view key);
  void RemoveAll();
  bool Flush();  // false, and a log line, when the file could not be written

 private:
  struct Entry {
    std::string key, text;
    int number = 0;
    bool isText = false;
  };
  Entry* Find(std::string_view key) const;
  Entry& Make(std::string_view key);

  std::string _file;
  std::vector<Entry> _entries;
  bool _changed = false;
};
Preferences& Prefs();
