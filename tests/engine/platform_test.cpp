#include "engine/machine/platform.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "engine/machine/user_files.h"

namespace fs = std::filesystem;

TEST(Calendar, CountsEveryDayOnce) {
  struct Case {
    CalendarDate date;
    std::int64_t ticks;
  };
  const Case cases[] = {
      {{1, 1, 1, 0, 0, 0, 1}, 0},
      {{1970, 1, 1, 0, 0, 0, 4}, 621355968000000000},
      {{2020, 12, 8, 23, 59, 59, 2}, 637430687990000000},
      {{9999, 12, 31, 23, 59, 59, 5}, 3155378975990000000},
  };
  for (const Case& tried : cases) {
    EXPECT_EQ(TicksOf(tried.date), tried.ticks);
    const CalendarDate date = DateOf(tried.ticks);
    EXPECT_EQ(TicksOf(date), tried.ticks);
    EXPECT_EQ(date.year, tried.date.year);
    EXPECT_EQ(date.weekday, tried.date.weekday);
  }
  // Leap years: every fourth, but not 1900 and 2100.
  for (const auto& [year, february] : {std::pair{1900, 28}, {2000, 29}, {2024, 29}, {2100, 28}}) {
    const CalendarDate last = DateOf(TicksOf({.year = year, .month = 3}) - 1);
    EXPECT_EQ(last.month, 2);
    EXPECT_EQ(last.day, february) << year;
  }
  EXPECT_EQ(TicksOf({.year = 2023, .month = 14, .day = 30}), TicksOf({.year = 2024, .month = 3}));
}

TEST(DeviceLanguage, IsNamedInEnglish) {
  EXPECT_EQ(LanguageName("fr"), "French");
  EXPECT_EQ(LanguageName("pt_BR"), "Portuguese");
  EXPECT_EQ(LanguageName("ms-MY"), "Malay");
  EXPECT_EQ(LanguageName("xx"), "Unknown");
}

struct PreferencesTest : testing::Test {
  PreferencesTest() { fs::remove_all(folder); }
  ~PreferencesTest() override { fs::remove_all(folder); }

  Preferences Opened() const { return Preferences(file); }
  void WriteSome() {
    Preferences preferences = Opened();
    preferences.SetString("Save of Ann", text);
    preferences.SetInt("Volume", -7);
    preferences.SetString("Empty", "");
    ASSERT_TRUE(preferences.Flush());
  }

  const std::string folder = testing::TempDir() + "preferences_" + std::to_string(getpid());
  const std::string file = folder + "/profile/preferences";
  const std::string text = "line 1\nend\n" + std::string(3'000'000, 'x') + std::string(1, '\0');
};

TEST_F(PreferencesTest, ComeBackAsTheyWere) {
  WriteSome();
  Preferences preferences = Opened();
  EXPECT_TRUE(preferences.GetString("Save of Ann") == text);
  EXPECT_EQ(preferences.GetInt("Volume"), -7);
  EXPECT_TRUE(preferences.Has("Empty"));
  EXPECT_EQ(preferences.GetInt("Empty", 5), 5);  // it is a text

  preferences.Remove("Volume");
  ASSERT_TRUE(preferences.Flush());
  EXPECT_FALSE(Opened().Has("Volume"));
}

TEST_F(PreferencesTest, DamageCostsOnlyTheDamagedEntry) {
  WriteSome();
  std::string whole = ReadFileAt(file).value();
  const auto damaged = [&](std::size_t at, char letter) {
    std::string content = whole;
    content.at(at) = letter;
    std::ofstream(file) << content;
    return Opened();
  };
  EXPECT_EQ(damaged(6, 'x').GetInt("Volume"), -7) << "the damaged text before it";
  EXPECT_EQ(damaged(whole.find("number"), 'x').GetString("Save of Ann"), text);
  EXPECT_EQ(damaged(5, '9').GetInt("Volume"), -7) << "a text that seems to be longer than the file";
  EXPECT_TRUE(fs::exists(file + ".damaged-3")) << "each damaged file is kept";

  std::ofstream(file) << whole.substr(0, whole.size() - 6);
  Preferences preferences = Opened();
  EXPECT_TRUE(preferences.GetString("Save of Ann") == text);
  EXPECT_EQ(preferences.GetString(kDamagedFileKey), file + ".damaged-4");
  ASSERT_TRUE(preferences.Flush());
  EXPECT_EQ(Opened().GetInt("Volume"), -7);
  fs::resize_file(file, 60ll << 30);
  EXPECT_EQ(Opened().GetInt("Volume"), -7);
}

TEST_F(PreferencesTest, AFileThatCantBeReadStaysAsItIs) {
  fs::create_directories(file);
  Preferences preferences(file);
  EXPECT_FALSE(preferences.HasFile());
  preferences.SetInt("Volume", 3);
  preferences.Flush();
  EXPECT_TRUE(fs::is_directory(file));
}

TEST_F(PreferencesTest, ReportAFullDiskAndKeepTheOldFile) {
  WriteSome();
  Preferences preferences = Opened();
  preferences.SetInt("Volume", 3);
  fs::create_symlink("/dev/full", file + ".new");
  EXPECT_FALSE(preferences.Flush());
  EXPECT_EQ(Opened().GetInt("Volume"), -7);
  fs::remove(file + ".new");
  EXPECT_TRUE(preferences.Flush());
  EXPECT_EQ(Opened().GetInt("Volume"), 3);
}

TEST_F(PreferencesTest, SavingFailsWhereThePlayersFolderCantBeMade) {
  setenv("XDG_DATA_HOME", "/proc/none", 1);
  EXPECT_FALSE(Preferences(PlayerFolder() + "/preferences").Flush());
  unsetenv("XDG_DATA_HOME");
}

TEST_F(PreferencesTest, TheDraftOfAKilledProgramDoesNotStay) {
  fs::create_directories(folder + "/profile");
  std::ofstream(file + ".new") << std::string(9'000'000, 'x');
  WriteSome();
  EXPECT_EQ(Opened().GetInt("Volume"), -7);
  EXPECT_EQ(std::distance(fs::directory_iterator(folder + "/profile"), {}), 1);
}

// ---- The player's folder

TEST_F(PreferencesTest, TheFolderBelongsToOneProgramUntilItEnds) {
  int ends[2];
  ASSERT_EQ(pipe(ends), 0);
  const pid_t other = fork();
  if (other == 0) {
    const char taken = TakeUserFolder(folder) ? 'y' : 'n';
    while (write(ends[1], &taken, 1) == 1) pause();
  }
  char taken = 0;
  ASSERT_EQ(read(ends[0], &taken, 1), 1);
  EXPECT_EQ(taken, 'y');
  EXPECT_FALSE(TakeUserFolder(folder));
  kill(other, SIGKILL);
  waitpid(other, nullptr, 0);
  EXPECT_TRUE(TakeUserFolder(folder));
  EXPECT_TRUE(TakeUserFolder(""));
}
