// The texts in all languages, against what the game asks for.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "engine/basics/utf8.h"
#include "engine/files/json.h"
#include "engine/ui/font_set.h"

using testing::IsEmpty;

namespace {

using Texts = std::map<std::string, std::string>;

// A file that can't be opened gives an empty string, which ReadTexts then reports as broken JSON.
std::string ReadFile(const std::filesystem::path& file) {
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  return text.str();
}

Texts ReadTexts(const std::filesystem::path& file) {
  const JsonDocument document(ReadFile(file));
  // A broken file is reported, but the function goes on and returns what could be read, since a
  // fatal assertion can't be used in a function that returns a value.
  EXPECT_TRUE(document.Ok()) << file << ": " << document.Error();
  Texts texts;
  document.Root().ForEach([&](const JsonValue& part) {
    if (part.Key() != "Texts") return;
    part.ForEach([&](const JsonValue& text) { texts[std::string(text.Key())] = text.String(); });
  });
  return texts;
}

// Returns the first group of each match, so the pattern must have one. The iterator refers to the
// regex and the text, so the regex is kept in a variable as long as the loop runs.
std::vector<std::string> Matches(const std::string& text, const char* pattern) {
  const std::regex regex(pattern);
  std::vector<std::string> matches;
  for (std::sregex_iterator it(text.begin(), text.end(), regex), end; it != end; ++it) {
    matches.push_back((*it)[1]);
  }
  return matches;
}

// Placeholders such as {0} and tags such as <b>, in any order.
std::multiset<std::string> Marks(const std::string& text) {
  std::multiset<std::string> marks;
  // "<b>{0}</b>" gives "<b", "{0" and "</b": the closing sign is left out. A mark that is never
  // closed reaches to the end of the text. Repeated marks count each time, so a translation that
  // uses {0} once instead of twice is found.
  for (std::size_t at = 0; (at = text.find_first_of("{<", at)) != text.npos; ++at) {
    marks.insert(text.substr(at, text.find_first_of("}>", at) - at));
  }
  return marks;
}

const std::filesystem::path kContent = CONTENT_FOLDER;

}  // namespace

TEST(Texts, ExistForEveryNamedKey) {
  const Texts english = ReadTexts(kContent / "Data/Locales/English.json");
  std::vector<std::string> missing;
  const auto check = [&](const std::string& file, const std::vector<std::string>& keys) {
    for (const std::string& key : keys) {
      if (!english.contains(key)) missing.push_back(file + ": " + key);
    }
  };
  for (const auto& entry : std::filesystem::recursive_directory_iterator(kContent)) {
    if (entry.path().extension() != ".xml") continue;
    // Collects the key of each TextID in the scenes and prefabs, along with the name of the file,
    // so that a missing key can be traced to its user.
    check(entry.path().filename(), Matches(ReadFile(entry.path()), "TextID=\"([^\"]+)\""));
  }
  check("LoadingFonData",
        Matches(ReadFile(kContent / "Data/LoadingFonData.json"), "\"text\": \"([^\"]+)\""));
  check("Quests", Matches(ReadFile(kContent / "Data/Village/Quests.json"),
                          "\"(?:Name|Description)\": \"([^\"]+)\""));
  for (const auto& entry :
       std::filesystem::recursive_directory_iterator(kContent.parent_path() / "src")) {
    if (!entry.is_regular_file()) continue;
    // The quote has to be followed by a comma or a closing parenthesis. A key that is put
    // together, as in GetText("UpgradeNames." + name), is only a beginning and is passed over.
    check(entry.path().filename(),
          Matches(ReadFile(entry.path()), "GetText\\(\\s*\"([^\"]+)\"[,)]"));
  }
  EXPECT_THAT(missing, IsEmpty());
}

TEST(Texts, TranslationsHaveAllKeysPlacesAndTags) {
  const Texts english = ReadTexts(kContent / "Data/Locales/English.json");
  std::vector<std::string> wrong;
  for (const auto& entry : std::filesystem::directory_iterator(kContent / "Data/Locales")) {
    const Texts texts = ReadTexts(entry.path());
    for (const auto& [key, text] : english) {
      if (!texts.contains(key)) wrong.push_back(entry.path().stem().string() + " lacks " + key);
    }
    for (const auto& [key, text] : texts) {
      const auto original = english.find(key);
      // The other direction: a key that English doesn't have, or marks that differ. The first
      // condition also keeps the second from reading an entry that wasn't found. English is
      // compared with itself, which does no harm.
      if (original == english.end() || Marks(text) != Marks(original->second)) {
        wrong.push_back(entry.path().stem().string() + ": " + key);
      }
    }
  }
  EXPECT_THAT(wrong, IsEmpty());
}

TEST(Texts, UseLettersThatTheFontsHave) {
  Fonts().Open(BUILT_FOLDER "/fonts");
  std::vector<std::string> unknown;
  for (const auto& entry : std::filesystem::directory_iterator(kContent / "Data/Locales")) {
    for (const auto& [key, text] : ReadTexts(entry.path())) {
      for (std::size_t at = 0; at < text.size();) {
        // NextLetter moves `at` past the letter, which may take several bytes. The start is kept
        // so that the report can quote all of them.
        const std::size_t start = at;
        const char32_t letter = NextLetter(text, at);
        // Line breaks and other control characters are not drawn, so no font needs them.
        if (letter < ' ' || Fonts().FontOf(letter) != FontSet::kNone) continue;
        unknown.push_back(entry.path().stem().string() + ": " + key + ": " +
                          text.substr(start, at - start));
      }
    }
  }
  EXPECT_THAT(unknown, IsEmpty());
}
