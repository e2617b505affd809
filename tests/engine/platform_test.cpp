#include "engine/machine/platform.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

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
  EXPECT_EQ(preferences.GetInt("Empty", 5), 5);  // of the other kind

  preferences.Remove("Volume");
  ASSERT_TRUE(preferences.Flush());
  EXPECT_FALSE(Opened().Has("Volume"));
}

TEST_F(PreferencesTest, KeepWhatACutOffFileStillHolds) {
  WriteSome();
  fs::resize_file(file, fs::file_size(file) - 6);
  Preferences preferences = Opened();
  EXPECT_TRUE(preferences.GetString("Save of Ann") == text);
  EXPECT_TRUE(fs::exists(file + ".broken"));
  ASSERT_TRUE(preferences.Flush());
  EXPECT_EQ(Opened().GetInt("Volume"), -7);

  std::ofstream(file) << "text 99999999999999999999 Save\nno";
  EXPECT_FALSE(Opened().Has("Save"));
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
