#include "tests/autoplay/playthrough.h"

#include <gtest/gtest.h>
#include <spdlog/spdlog.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "autoplay/finger.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/time/clock.h"
#include "engine/time/side_work.h"
#include "game/start_game.h"

namespace fs = std::filesystem;

namespace {

constexpr std::size_t kLinesKept = 15;
constexpr float kFrameLengths[] = {1 / 144.f, 1 / 60.f, 1 / 60.f, 1 / 45.f, 1 / 30.f, 0.05f, 0.1f};

void Copy(const fs::path& from, const fs::path& to) {
  fs::remove_all(to);
  fs::copy(from, to, fs::copy_options::recursive);
}

}  // namespace

Playthrough::Playthrough(std::uint64_t seed, const fs::path& profile)
    : _seed(seed),
      _pace(seed),
      _width(kScreenWidths[(seed - 1) % std::size(kScreenWidths)]),
      _folder(fs::temp_directory_path() / fmt::format("thornvex-{}-{}", getpid(), seed)) {
  fs::remove_all(_folder);
  fs::create_directories(_folder);
  if (!profile.empty()) Copy(profile, _folder / "user");
  if (!std::getenv("PLAY_LOG")) spdlog::set_level(spdlog::level::warn);
  ListenToLog([this](LogLevel level, std::string_view line) { Hear(line, level >= complaint); });
  Start();
}

Playthrough::~Playthrough() {
  _engine.reset();
  ListenToLog(nullptr);
  Prefs().Open("");
  fs::remove_all(_folder);
}

void Playthrough::Start() {
  _engine = std::make_unique<Engine>(EngineOptions{.content = CONTENT_FOLDER,
                                                   .built = BUILT_FOLDER,
                                                   .profile = _folder / "user",
                                                   .width = _width,
                                                   .headless = true,
                                                   .seed = _seed});
  _seed += 1000;
  _engine->VaryFrames(
      [this] { return kFrameLengths[_pace.Range(0, int(std::size(kFrameLengths)))]; });
  TheSideWorkPace().framesLate = [this] { return _pace.Range(0, 20); };
  StartGame();
  _watching = GameClock().Run(Watch());
  _engine->Advance(1, 0.05f);
}

void Playthrough::StartAgain(End end, double hoursLater) {
  _seen.BreakOff();
  Settings().WaitForSaves();
  if (end == End::Kill) Copy(_folder / "user", _folder / "as killed");
  const double seconds = Seconds();
  _engine.reset();
  _earlierSeconds = seconds;
  _secondsAway += hoursLater * 3600;
  Prefs().Flush();
  Prefs().Open("");
  if (end == End::Kill) Copy(_folder / "as killed", _folder / "user");
  Hear(end == End::Kill ? "is killed and started again" : "is ended and started again", false);
  Start();
}

bool Playthrough::PlayUntil(const std::function<bool()>& isThere, MoveChooser::Aim aim) {
  if (ScreenPlayer(*_engine, ++_seed, aim).PlayUntil(isThere)) return true;
  if (_engine->IsEnding() && std::exchange(mayEndOnce, false)) {
    StartAgain(End::Quit);
    return PlayUntil(isThere, aim);
  }
  const fs::path picture = _folder.string() + "-stuck.png";
  _engine->SavePicture(picture);
  ADD_FAILURE() << "The play has ended early, see " << picture;
  return false;
}

double Playthrough::Seconds() const {
  return _earlierSeconds + GameClock().UnscaledTime();
}

Routine Playthrough::Watch() {
  for (;; co_await NextFrame()) {
    const float seconds = GameClock().UnscaledDelta();
    _seen.Look(seconds);
    const std::string fault = _manners.Look(seconds);
    if (fault.empty()) continue;
    const std::string picture = fmt::format("{}-{}.png", _folder.string(), ++_pictures);
    _engine->SavePicture(picture);
    Hear(fmt::format("{}: {}, see {}", Situation(), fault, picture), true);
  }
}

void Playthrough::Hear(std::string_view line, bool isComplaint) {
  _seen.Hear(line);
  if (_lastLines.size() == kLinesKept) _lastLines.erase(_lastLines.begin());
  _lastLines.emplace_back(line);
  if (!isComplaint || std::ranges::count(_complaints, line) > 0) return;
  _complaints.emplace_back(line);
  ADD_FAILURE() << fmt::format("The log ends in a complaint:\n  {}", fmt::join(_lastLines, "\n  "));
}

int NumberFromEnvironment(const char* name, int fallback) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : fallback;
}
