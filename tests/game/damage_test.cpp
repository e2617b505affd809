// Damaged files and answers from outside: the game refuses them, or accepts them and can still
// be played. The sanitizers report what goes wrong. DAMAGE_ROUNDS=1000 tries more, DAMAGE_SEED=7
// other faults.
#include <filesystem>

#include "data/save_codec.h"
#include "engine/machine/http.h"
#include "engine/machine/user_files.h"
#include "services/account/playfab_data.h"
#include "services/net/http_backend.h"
#include "services/net/json_values.h"
#include "services/remote_tuner.h"
#include "tests/features/feature_fixture.h"
#include "tests/game/whole_game.h"

namespace {

namespace fs = std::filesystem;

const fs::path kProfiles = CONTENT_FOLDER "/../tests/autoplay/profiles";
constexpr const char* kPlayers[] = {"level_2", "level_5", "level_22", "level_40"};

int NumberFromEnvironment(const char* name, int fallback) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : fallback;
}

template <class List>
const auto& OneOf(const List& list, Random& chance) {
  return list[static_cast<std::size_t>(chance.Range(0, static_cast<int>(std::size(list))))];
}

// Adds one fault to a text: an extreme number, a missing field, a missing piece or a wrong
// character.
void Damage(std::string& text, Random& chance) {
  constexpr const char* kNumbers[] = {"-1", "0", "7", "999", "-2147483648", "2147483647", "1e300"};
  if (text.empty()) return;
  const auto at = static_cast<std::size_t>(chance.Range(0, static_cast<int>(text.size())));
  const std::size_t number = text.find_first_of("0123456789", at);
  const std::size_t name = text.find("\":", at);
  const int kind = chance.Range(0, 10);
  if (kind < 6 && number != std::string::npos) {
    const std::size_t end = std::min(text.find_first_not_of("0123456789", number), text.size());
    text.replace(number, end - number, OneOf(kNumbers, chance));
  } else if (kind < 8 && name != std::string::npos) {
    text[name - 1] = '?';
  } else if (kind == 8) {
    text.erase(at, static_cast<std::size_t>(chance.Range(1, 300)));
  } else {
    text[at] = static_cast<char>(text[at] ^ (1 << chance.Range(0, 7)));
  }
}

std::string Damaged(std::string text, Random& chance) {
  for (int faults = chance.Range(1, 4); faults > 0; --faults) Damage(text, chance);
  return text;
}

void PlayOn(MatchBoard& board, Random& chance) {
  for (int move = 0; move < 10; ++move) {
    const BoardPos at = board.CenterPos() + BoardPos{chance.Range(-6, 6), chance.Range(-4, 4)};
    board.SwapCell(board.GetCell(at), board.GetCell(at + BoardPos{1, 0}));
    for (int frame = 0; frame < 10; ++frame) board.Update(0.05f);
  }
  board.SaveCurrentLevel();
}

// ---- What is read

void TryASave(Random& chance) {
  const Preferences kept(kProfiles / OneOf(kPlayers, chance) / "preferences");
  const std::string text = GZipHelper::Decompress(kept.GetString("Thornvex Mobile")).value();
  const bool isTaken =
      Settings().LoadSettingsFromString(GZipHelper::Compress(Damaged(text, chance)));
  Settings().LoadSettingsFromString(Damaged(kept.GetString("Thornvex Mobile"), chance));
  if (!isTaken) return;
  const int level = std::clamp(Player().CurrentLevelNumber, 1, 112);
  ShippedLevel played(level, Player(), 1);
  PlayOn(played.board, chance);
  ToJsonText(played.player);
}

void TryAMap(Random& chance) {
  const int number = chance.Range(1, 113);
  const auto text = Resources().Text(fmt::format("Data/Levels/level_{}", number)).value();
  auto map = ReadMap("damaged", Damaged(text, chance));
  if (!map) return;
  FeatureBoard level(LevelText(std::move(*map)), number, {}, 1);
  PlayOn(level.board, chance);
}

void TryAnAccount(Random& chance) {
  const Preferences kept(kProfiles / OneOf(kPlayers, chance) / "preferences");
  Settings().LoadSettingsFromString(kept.GetString("Thornvex Mobile"));
  const auto half = [&](const auto& part) {
    return GZipHelper::Compress(Damaged(ToJsonText(part), chance));
  };
  auto copy = PlayfabData::Decode(half(PlayfabData(Player(), 7, "phone")),
                                  half(PlayfabDataSecondHalf(Player())));
  if (copy) Settings().RewriteCustomUserData(*copy);
  HttpBackend::Parse({200, "",
                      Damaged(R"({"code":200,"data":{"SessionTicket":"a","PlayFabId":"b",
      "Data":{"MainData":{"Value":"x"}}}})",
                              chance)});
}

void TryTuning(Random& chance) {
  const auto values = JsonValues::Parse(Damaged(
      R"({"Shop_v2.BagOfGems":{"Cost":3},"Upgrade.Stove":"{\"g\":3}","FreezePrice1":4,
          "TimedSales":[{"ShopItemType":"BagOfGems","CostNew":1}]})",
      chance));
  GameData tuned;
  if (values) HandleRemoteUpdate(*values, Catalogue(), tuned);
}

using DamageTest = WholeGameTest;

TEST_F(DamageTest, IsRefusedOrPlayedOn) {
  const int first = NumberFromEnvironment("DAMAGE_SEED", 1);
  for (int round = 0; round < NumberFromEnvironment("DAMAGE_ROUNDS", 12); ++round) {
    SCOPED_TRACE(fmt::format("DAMAGE_SEED={}", first + round));
    Random chance(static_cast<std::uint64_t>(first + round));
    for (const auto attempt : {TryASave, TryAMap, TryAnAccount, TryTuning}) attempt(chance);
  }
  errors.clear();  // it logs what it has refused
}

// The files that the game reads when it starts
TEST(DamagedFiles, NeverKeepTheGameFromStarting) {
  constexpr std::pair<const char*, const char*> kSmallFiles[] = {
      {"notifications.json", R"({"notices":[{"id":1,"at":637430687999999999,"text":"a"}]})"},
      {"purchases.json",
       R"({"unfinished":[{"transactionId":"1","productId":"gems","note":"{}"}]})"},
      {"services.json", R"({"adverts":true,"signInId":"a","signInToken":"b"})"},
      {"tuning.json", R"({"BagOfGems":"{\"Cost\":3}","Bomb":"12"})"},
      {"google.json", R"({"id":"a","token":"b"})"}};
  const int first = NumberFromEnvironment("DAMAGE_SEED", 1);
  const fs::path folder = fs::temp_directory_path() / fmt::format("damaged-{}", getpid());
  for (int round = 0; round < NumberFromEnvironment("DAMAGE_ROUNDS", 8) / 4; ++round) {
    SCOPED_TRACE(fmt::format("DAMAGE_SEED={}", first + round));
    Random chance(static_cast<std::uint64_t>(first + round));
    fs::remove_all(folder);
    const std::string save =
        ReadFileAt(kProfiles / OneOf(kPlayers, chance) / "preferences").value();
    WriteFileAt(folder / "preferences", Damaged(save, chance));
    for (const auto& [name, text] : kSmallFiles) WriteFileAt(folder / name, Damaged(text, chance));
    Engine engine({.content = CONTENT_FOLDER,
                   .built = BUILT_FOLDER,
                   .profile = folder,
                   .headless = true,
                   .seed = 1});
    ASSERT_TRUE(engine.Ok());
    StartGame();
    engine.Advance(4, 0.05f);
    EXPECT_EQ(Scenes().CurrentScene(), "MainMenu");
  }
  Prefs().Open("");
  TakeUserFolder("");
  fs::remove_all(folder);
}

}  // namespace
