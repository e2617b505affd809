#pragma once

#include <cstdint>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/math.h"

// The device that the game runs on. Tests and the command line set its values; until
// `ConnectDevice` it only logs what it would do.
struct Device {
  Device();

  std::string language = "English";  // English name of the system's language, or "Unknown"
  std::string locale = "en_US";
  std::string platform;  // "Android", "Linux"
  std::string model = "Desktop";
  int screenWidth = 1920, screenHeight = 1080;
  Vec2 ScreenSize() const { return {float(screenWidth), float(screenHeight)}; }
  Rect safeArea{0, 0, 1920, 1080};  // free of notches and rounded corners; pixels
  float dotsPerInch = 100;

  std::function<bool()> isOnline;
  std::function<void(const std::string& address)> openPage;
  std::function<void()> minimise;
  std::function<void()> quit;                   // ends the program after this frame
  std::function<void(bool shown)> showPointer;  // the mouse's arrow
  // While the player types into a field (screen pixels), a phone shows its keyboard beside it.
  std::function<void(const Rect& field)> openKeyboard;
  std::function<void()> closeKeyboard;
  std::function<std::string()> copiedText;  // the clipboard, for pasting
};
Device& TheDevice();
void ConnectDevice();        // uses the system's language and the real screen
std::string PlayerFolder();  // the system's folder for the player's files
std::string LanguageName(std::string_view locale);  // "Portuguese" for "pt_BR"

// Moments in ticks of 100 ns since the year 1, as in save records. Tests set their own clocks.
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

// Strings and integers that outlive the program. They are written to a temporary file, which then
// replaces the old one. Texts may be megabytes long, so they are written unescaped. Any thread may
// use them without waiting for one that writes the file.
class Preferences {
 public:
  Preferences() = default;
  explicit Preferences(std::string file) { Open(std::move(file)); }

  void Open(std::string file);  // "": kept in memory only
  bool HasFile() const { return !_file.empty(); }
  bool Has(std::string_view key) const;  // keys are one line
  std::string GetString(std::string_view key, std::string_view fallback = {}) const;
  int GetInt(std::string_view key, int fallback = 0) const;
  void SetString(std::string_view key, std::string_view value);
  void SetInt(std::string_view key, int value);
  void Remove(std::string_view key);
  void RemoveAll();
  bool Flush();  // logs an error and returns false if it can't write

 private:
  struct Entry {
    std::string key, text;
    int number = 0;
    bool isText = false;
  };
  const Entry* Find(std::string_view key) const;
  void Set(std::string_view key, bool isText, std::string_view text, int number);
  bool Read(std::string_view file);
  static bool Write(const std::string& file, const std::vector<Entry>& entries);

  std::mutex _writing;  // held by whoever reads or writes the file
  std::string _file;
  mutable std::mutex _guard;  // guards the members below
  std::vector<Entry> _entries;
  bool _changed = false;
};
Preferences& Prefs();
