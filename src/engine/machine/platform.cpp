#include "engine/machine/platform.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <optional>

#include "engine/basics/log.h"
#include "engine/machine/user_files.h"

namespace {

// ---- Device

struct Language {
  std::string_view code, name;
};

// The names that phones report. The game chooses its language by them, even if players use other
// names: a Croatian phone starts in English.
constexpr Language kLanguages[] = {
    {"af", "Afrikaans"},  {"ar", "Arabic"},     {"be", "Belarusian"},    {"bg", "Bulgarian"},
    {"ca", "Catalan"},    {"cs", "Czech"},      {"da", "Danish"},        {"de", "German"},
    {"el", "Greek"},      {"en", "English"},    {"es", "Spanish"},       {"et", "Estonian"},
    {"eu", "Basque"},     {"fi", "Finnish"},    {"fo", "Faroese"},       {"fr", "French"},
    {"he", "Hebrew"},     {"hi", "Hindi"},      {"hr", "SerboCroatian"}, {"hu", "Hungarian"},
    {"id", "Indonesian"}, {"in", "Indonesian"}, {"is", "Icelandic"},     {"it", "Italian"},
    {"ja", "Japanese"},   {"ko", "Korean"},     {"lt", "Lithuanian"},    {"lv", "Latvian"},
    {"ms", "Malay"},      {"nb", "Norwegian"},  {"nl", "Dutch"},         {"nn", "Norwegian"},
    {"no", "Norwegian"},  {"pl", "Polish"},     {"pt", "Portuguese"},    {"ro", "Romanian"},
    {"ru", "Russian"},    {"sk", "Slovak"},     {"sl", "Slovenian"},     {"sr", "SerboCroatian"},
    {"sv", "Swedish"},    {"th", "Thai"},       {"tr", "Turkish"},       {"uk", "Ukrainian"},
    {"vi", "Vietnamese"}, {"zh", "Chinese"},
};

std::string SystemLocale() {
  std::string locale = "en_US";
  if (SDL_Locale* locales = SDL_GetPreferredLocales()) {
    if (locales[0].language) {
      locale = locales[0].language;
      if (locales[0].country) locale = locale + "_" + locales[0].country;
    }
    SDL_free(locales);
  }
  return locale;
}

bool HasNetwork() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return true;
  bool found = false;
  for (const ifaddrs* at = all; at && !found; at = at->ifa_next) {
    const bool up = (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
    found = up && at->ifa_addr &&
            (at->ifa_addr->sa_family == AF_INET || at->ifa_addr->sa_family == AF_INET6);
  }
  freeifaddrs(all);
  return found;
}

// `field` is where the system shows characters that are being composed, and what a phone's keyboard
// must not cover.
void OpenKeyboard(const Rect& field) {
  int height = 0;  // in window units, which may be several pixels each
  if (SDL_Window* window = SDL_GetKeyboardFocus()) SDL_GetWindowSize(window, nullptr, &height);
  const auto screenHeight = static_cast<float>(TheDevice().screenHeight);
  const auto toWindow = [scale = static_cast<float>(height) / screenHeight](float pixels) {
    return static_cast<int>(pixels * scale);
  };
  const SDL_Rect place{toWindow(field.x), toWindow(screenHeight - field.Top()), toWindow(field.w),
                       toWindow(field.h)};
  SDL_SetTextInputRect(&place);
  SDL_StartTextInput();
}

std::string CopiedText() {
  char* const copied = SDL_GetClipboardText();
  std::string text = copied ? copied : "";
  SDL_free(copied);
  return text;
}

// ---- Calendar

using Days = std::chrono::sys_days;

// Days from the start of the year 1 to the start of 1970.
constexpr std::int64_t kDaysTo1970 =
    -Days(std::chrono::year(1) / std::chrono::January / 1).time_since_epoch().count();

std::int64_t SystemUniversalTicks() {
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, kTicksPerSecond>>;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return std::chrono::duration_cast<Ticks>(now).count() + kDaysTo1970 * kTicksPerDay;
}

std::int64_t SystemLocalTicks() {
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  return SystemUniversalTicks() + local.tm_gmtoff * kTicksPerSecond;
}

}  // namespace

Device::Device()
    : platform(SDL_GetPlatform()),
      isOnline([] { return true; }),
      openPage([](const std::string& address) { LogInfo("Would open {}", address); }),
      minimise([] { LogInfo("Would go to the background"); }),
      quit([] {
        SDL_Event event{};
        event.type = SDL_QUIT;
        SDL_PushEvent(&event);
      }),
      showPointer([](bool) {}),
      openKeyboard([](const Rect&) {}),
      closeKeyboard([] {}),
      copiedText([] { return std::string(); }) {}

Device& TheDevice() {
  static Device device;
  return device;
}

void ConnectDevice() {
  Device& device = TheDevice();
  device.locale = SystemLocale();
  device.language = LanguageName(device.locale);
  device.isOnline = HasNetwork;
  device.openPage = [](const std::string& address) {
    if (SDL_OpenURL(address.c_str()) != 0) LogError("Can't open {}: {}", address, SDL_GetError());
  };
  device.minimise = [] {
    if (SDL_Window* window = SDL_GetKeyboardFocus()) SDL_MinimizeWindow(window);
  };
  device.showPointer = [](bool shown) { SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE); };
  device.openKeyboard = OpenKeyboard;
  device.closeKeyboard = SDL_StopTextInput;
  device.copiedText = CopiedText;
  SDL_StopTextInput();  // on a desktop it starts automatically, and would take the game's keys
}

std::string PlayerFolder() {
  // This one can't be created either, so the player is told that nothing can be saved.
  constexpr const char* kNowhere = "/dev/null/thornvex";
  char* const found = SDL_GetPrefPath(nullptr, "thornvex");
  if (!found) LogError("There is no folder to save the game in: {}", SDL_GetError());
  const std::string folder = found ? found : kNowhere;
  SDL_free(found);
  return folder;
}

std::string LanguageName(std::string_view locale) {
  const std::string_view code = locale.substr(0, locale.find_first_of("_-"));
  for (const Language& language : kLanguages) {
    if (language.code == code) return std::string(language.name);
  }
  return "Unknown";
}

WallClock& TheWallClock() {
  static WallClock clock{SystemLocalTicks, SystemUniversalTicks};
  return clock;
}

std::int64_t LocalTicks() {
  return TheWallClock().local();
}

std::int64_t UniversalTicks() {
  return TheWallClock().universal();
}

CalendarDate DateOf(std::int64_t ticks) {
  std::int64_t day = ticks / kTicksPerDay, rest = ticks % kTicksPerDay;
  if (rest < 0) --day, rest += kTicksPerDay;
  const Days days{std::chrono::days(day - kDaysTo1970)};
  const std::chrono::year_month_day date(days);
  const int seconds = static_cast<int>(rest / kTicksPerSecond);
  return {.year = int(date.year()),
          .month = static_cast<int>(unsigned(date.month())),
          .day = static_cast<int>(unsigned(date.day())),
          .hour = seconds / 3600,
          .minute = seconds / 60 % 60,
          .second = seconds % 60,
          .weekday = static_cast<int>(std::chrono::weekday(days).c_encoding())};
}

std::int64_t TicksOf(const CalendarDate& date) {
  // Adding months and days lets a caller count past the end of a month or a year.
  const auto month =
      std::chrono::year(date.year) / std::chrono::January + std::chrono::months(date.month - 1);
  const auto days = Days(month / 1).time_since_epoch().count() + kDaysTo1970 + date.day - 1;
  const std::int64_t seconds = date.hour * 3600 + date.minute * 60 + date.second;
  return days * kTicksPerDay + seconds * kTicksPerSecond;
}

// ---- Preferences
//
// The file holds one entry per line, "number 1 Vibration" or "text 6 SystemLanguage"; a text
// follows its line, with that many bytes. "end" shows that the file is complete.

namespace {

std::optional<std::string_view> TakeLine(std::string_view& rest) {
  const std::size_t end = rest.find('\n');
  if (end == std::string_view::npos) return std::nullopt;
  const std::string_view line = rest.substr(0, end);
  rest.remove_prefix(end + 1);
  return line;
}

}  // namespace

Preferences& Prefs() {
  static Preferences preferences;
  return preferences;
}

// A file that exists but can't be read must not be replaced: this run saves nothing.
void Preferences::Open(std::string file) {
  const std::scoped_lock lock(_writing, _guard);
  _file = std::move(file);
  _entries.clear();
  _changed = true;  // so that the first `Flush` shows whether the file can be written
  if (_file.empty()) return;
  const auto content = ReadFileAt(_file);
  if (!content && errno != ENOENT && errno != ENOTDIR) return _file.clear();
  if (!content || Read(*content)) return;
  const std::string copy = KeepCopyOf(_file);
  LogError("{} is damaged: {} entries could be read; it is kept as {}", _file, _entries.size(),
           copy);
  _entries.push_back({std::string(kDamagedFileKey), copy, 0, true});
}

// Takes every complete entry. Returns false if the file is damaged.
bool Preferences::Read(std::string_view content) {
  bool isWhole = true;
  while (const auto line = TakeLine(content)) {
    if (*line == "end" && content.empty()) return isWhole;
    const bool isText = line->starts_with("text ");
    const char* const lineEnd = line->data() + line->size();
    int number = 0;
    const auto parsed = std::from_chars(line->data() + line->find(' ') + 1, lineEnd, number);
    const bool isEntry = (isText || line->starts_with("number ")) && parsed.ec == std::errc() &&
                         parsed.ptr != lineEnd && *parsed.ptr == ' ';
    const std::size_t length = isText && number >= 0 ? static_cast<std::size_t>(number) : 0;
    const bool hasText = number >= 0 && content.size() > length && content[length] == '\n';
    if (!isEntry || (isText && !hasText)) {
      isWhole = false;
      continue;
    }
    const std::string key(parsed.ptr + 1, lineEnd);
    _entries.push_back({key, std::string(content.substr(0, length)), isText ? 0 : number, isText});
    if (isText) content.remove_prefix(length + 1);
  }
  return false;
}

bool Preferences::Write(const std::string& file, const std::vector<Entry>& entries) {
  std::string text;
  for (const Entry& entry : entries) {
    if (entry.isText) {
      text += fmt::format("text {} {}\n", entry.text.size(), entry.key);
      text += entry.text;
      text += '\n';
    } else {
      text += fmt::format("number {} {}\n", entry.number, entry.key);
    }
  }
  return WriteFileAt(file, text + "end\n");
}

// Sets `errno` if it fails.
bool Preferences::Flush() {
  const std::lock_guard writing(_writing);
  std::unique_lock lock(_guard);
  if (!_changed || _file.empty()) return true;
  const std::vector<Entry> entries = _entries;
  _changed = false;
  lock.unlock();

  if (Write(_file, entries)) return true;
  const int problem = errno;
  LogError("Can't write {}: {}", _file, std::strerror(problem));
  lock.lock();
  _changed = true;
  errno = problem;
  return false;
}

const Preferences::Entry* Preferences::Find(std::string_view key) const {
  const auto found = std::find_if(_entries.begin(), _entries.end(),
                                  [key](const Entry& entry) { return entry.key == key; });
  return found == _entries.end() ? nullptr : &*found;
}

bool Preferences::Has(std::string_view key) const {
  const std::lock_guard lock(_guard);
  return Find(key) != nullptr;
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) const {
  const std::lock_guard lock(_guard);
  const Entry* entry = Find(key);
  return entry && entry->isText ? entry->text : std::string(fallback);
}

int Preferences::GetInt(std::string_view key, int fallback) const {
  const std::lock_guard lock(_guard);
  const Entry* entry = Find(key);
  return entry && !entry->isText ? entry->number : fallback;
}

void Preferences::Set(std::string_view key, bool isText, std::string_view text, int number) {
  const std::lock_guard lock(_guard);
  Entry* entry = const_cast<Entry*>(Find(key));
  if (!entry) {
    entry = &_entries.emplace_back();
    entry->key = key;
  } else if (entry->isText == isText && entry->text == text && entry->number == number) {
    return;
  }
  entry->text = text;
  entry->number = number;
  entry->isText = isText;
  _changed = true;
}

void Preferences::SetString(std::string_view key, std::string_view value) {
  Set(key, true, value, 0);
}

void Preferences::SetInt(std::string_view key, int value) {
  Set(key, false, {}, value);
}

void Preferences::Remove(std::string_view key) {
  const std::lock_guard lock(_guard);
  if (std::erase_if(_entries, [key](const Entry& entry) { return entry.key == key; })) {
    _changed = true;
  }
}

void Preferences::RemoveAll() {
  const std::lock_guard lock(_guard);
  _changed = _changed || !_entries.empty();
  _entries.clear();
}
