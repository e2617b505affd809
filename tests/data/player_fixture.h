/*
 * Gives each test a new player, a clock that the test moves through now, and a log that it can
 * search. Restart loads the saved state again, as a new start of the game would. The clock and log
 * callbacks point at the test object, so the destructor has to remove them.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/game_manager.h"
#include "app/services.h"
#include "data/game_data.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "engine/time/clock.h"

// A device without saves, the real catalogue and a clock stopped at noon.
class PlayerTest : public testing::Test {
 protected:
  PlayerTest() {
    // A static is initialised only once, so the content is loaded for the first test and shared by
    // the later ones.
    static const bool loaded = [] {
      Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
      GameManager::Instance()->Initialize();
      Catalogue().Load();
      return true;
    }();
    (void)loaded;
    TheWallClock().local = TheWallClock().universal = [this] { return now; };
    GameClock().Clear();
    Prefs().Open("");
    Prefs().RemoveAll();
    Backups().Open("");
    ThePlayerServices() = {};
    Settings() = {};
    GameRandom().Seed(1);
    Settings().ResetSettings();
    ListenToLog([this](LogLevel, std::string_view line) { log += std::string(line) + "\n"; });
  }
  ~PlayerTest() override {
    ListenToLog(nullptr);
    TheWallClock() = _clock;
  }

  static void NextFrame() {
    GameClock().BeginFrame(0.02f);
    GameClock().AdvanceTimed();
  }

  void Restart() {
    Settings() = {};
    log.clear();
    Settings().LoadLocal();
  }
  bool HasLogged(std::string_view text) const { return log.find(text) != std::string::npos; }

  std::int64_t now = TicksOf({.year = 2026, .month = 3, .day = 4, .hour = 12});
  std::string log;

 private:
  // Initialised before the constructor's body runs, so it holds the earlier clock and not the one
  // set there.
  WallClock _clock = TheWallClock();
};

constexpr std::int64_t kHour = 3600 * kTicksPerSecond;
