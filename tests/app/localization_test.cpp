#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "app/localization/count_of.h"
#include "app/localization/localer.h"
#include "app/localization/localized_text.h"
#include "app/localization/localized_text_config.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"

class LocalerTest : public testing::Test {
 protected:
  void SetUp() override {
    Write("English",
          R"({"Texts": {"Greeting": "Hello, {0}{1}", "OnlyHere": "a&lt;b&gt;c&#13;d"}})");
    Write("French", R"({"Texts": {"Greeting": "Salut {0}"}})");
    Write("Polish", R"({"Texts": {"CountOf": "{1} ×{0}", "Gem": "Klejnot",
                                  "Gem_plural": "Klejnoty", "meat": "Mięso"}})");
    Resources().Open(_content, "");
  }
  void TearDown() override {
    Scenes().Clear();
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

TEST_F(LocalerTest, FindsTextsAndReplacesMissingOnesInEnglish) {
  Localer::SetLanguage("French");
  EXPECT_EQ(Localer::GetText("Greeting", "Mira"), "Salut Mira");
  EXPECT_EQ(Localer::GetText("OnlyHere"), "a<b>c\nd");
  EXPECT_EQ(Localer::GetText("Nowhere"), "#Nowhere#");
  Localer::SetLanguage("Latin");
  EXPECT_EQ(Localer::GetText("Greeting", 3), "Hello, 3{1}");
}

TEST_F(LocalerTest, CountsUseThePluralIfThereIsOneAndTheOrderOfTheLanguage) {
  Localer::SetLanguage("Polish");
  EXPECT_EQ(CountOf(1, "Gem"), "Klejnot ×1");
  EXPECT_EQ(CountOf(5, "Gem"), "Klejnoty ×5");
  EXPECT_EQ(CountOf(5, "meat"), "Mięso ×5");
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

TEST_F(LocalerTest, ALookIsKeptForOneKeyInOneLanguage) {
  const auto show = [](const char* key) {
    Object* text = Scenes().Add("Text");
    text->AddComponent<Label>();
    text->AddComponent<LocalizedText>()->SetTextID(key);
    text->AddComponent<LocalizedTextConfig>();
    Scenes().Start();
    return text;
  };
  const auto file = [] { return Resources().StreamingFile("Locales/LocalerSettings.json"); };
  LocalizedTextConfig::InitAllSettings();
  Localer::SetLanguage("English");
  const Object* edited = show("Greeting");
  const float designed = edited->Get<Label>()->FontSize();
  edited->Get<Label>()->SetFontSize(21);
  edited->Get<Label>()->SetAutoSize(12, 21);
  edited->Get<Label>()->SetTint({1, 0, 0.5f, 1});
  auto& config = *edited->Get<LocalizedTextConfig>();
  config.SaveTextSettings("French");
  config.SaveTextSettings("German");
  config.RemoveTextSettings("German");

  LocalizedTextConfig::InitAllSettings();  // as the next start finds it
  EXPECT_FALSE(config.IsLanguageSettingsSaved("German"));
  EXPECT_EQ(show("Greeting")->Get<Label>()->FontSize(), designed);
  Localer::SetLanguage("French");
  EXPECT_EQ(show("OnlyHere")->Get<Label>()->FontSize(), designed);
  const Label& french = *show("Greeting")->Get<Label>();
  EXPECT_EQ(french.FontSize(), 21);
  EXPECT_EQ(french.AutoSize(), (Vec2{12, 21}));
  EXPECT_EQ(french.Tint().b, 0.5f);

  EXPECT_TRUE(file().value_or("").starts_with(R"({"DictList":[{"Key":"Greeting","Value":"{)"));
  config.RemoveTextSettings("French");
  EXPECT_FALSE(config.IsIDSettingsSaved());
  EXPECT_FALSE(file());
}
