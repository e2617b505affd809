#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "app/localization/localer.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"

class LocalerTest : public testing::Test {
 protected:
  void SetUp() override {
    Write("English",
          R"({"Texts": {"Greeting": "Hello, {0}{1}", "OnlyHere": "a&lt;b&gt;c&#13;d"}})");
    Write("French", R"({"Texts": {"Greeting": "Salut {0}"}})");
    Resources().Open(_content, "");
  }
  void TearDown() override {
    Prefs().RemoveAll();
    TheDevice() = {};
    std::filesystem::remove_all(_content);
  }

 private:
  void Write(const std::string& language, const std::string& text) {
    std::filesystem::create_directories(_content + "/Data/Locales");
    std::ofstream(_content + "/Data/Locales/" + language + ".json") << text;
  }
  const std::string _content = testing::TempDir() + "localer_" + std::to_string(getpid());
};

TEST_F(LocalerTest, FindsTextsAndHelpsOutInEnglish) {
  Localer::SetLanguage("French");
  EXPECT_EQ(Localer::GetText("Greeting", "Mira"), "Salut Mira");
  EXPECT_EQ(Localer::GetText("OnlyHere"), "a<b>c\nd");
  EXPECT_EQ(Localer::GetText("Nowhere"), "#Nowhere#");
  Localer::SetLanguage("Latin");
  EXPECT_EQ(Localer::GetText("Greeting", 3), "Hello, 3{1}");
}

TEST_F(LocalerTest, StartsInTheLanguageOfTheDevice) {
  const struct {
    const char *language, *locale, *chosen;
  } kCases[] = {{"French", "fr_FR", "French"},
                {"Chinese", "zh_CN", "English"},
                {"Croatian (HR)", "hr", "English"},
                {"", "MS_my", "Malay"},
                {"", "xx_XX", "English"}};
  for (const auto& test : kCases) {
    TheDevice().language = test.language;
    TheDevice().locale = test.locale;
    Localer::SetSystemLanguage();
    EXPECT_EQ(Localer::GetSystemLanguage(), test.chosen) << test.language << test.locale;
  }
}
