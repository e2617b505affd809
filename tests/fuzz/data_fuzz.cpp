#include <spdlog/spdlog.h>

#include <algorithm>

#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "data/save_codec.h"
#include "engine/machine/platform.h"

// The first byte says what the rest is: a data file, a save string or the text inside of one, which
// is mostly just read and written again, because loading it takes far longer.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
  static const bool isReady = [] {
    spdlog::set_level(spdlog::level::off);
    Prefs().Open("");
    Settings().ResetSettings();
    return true;
  }();
  if (!isReady || size == 0) return 0;

  const std::string text(bytes + 1, bytes + size);
  constexpr const char* kFiles[] = {
      "Data/Map/levelsbacksdata",
      "Data/Shop/shopitemsdata",
      "Data/Dialogs/dialogsdata",
      "Data/PowerUps",
      "Data/Splines",
      "Data/ItemsData",
      "Data/Badges/badgesdata",
  };
  if (const std::size_t kind = bytes[0] % 16; kind < std::size(kFiles)) {
    GameData().LoadFile(kFiles[kind], text);
  } else if (kind == std::size(kFiles)) {
    Settings().LoadSettingsFromString(text);
  } else if (kind == std::size(kFiles) + 1) {
    Settings().LoadSettingsFromString(GZipHelper::Compress(text));
  } else {
    const auto check = kind % 2 == 0 ? JsonDocument::Check::All : JsonDocument::Check::None;
    try {
      UserData player;
      FromJson(JsonDocument(text, check).Root(), player);
      ToJsonText(player);
    } catch (const std::runtime_error&) {
      if (check == JsonDocument::Check::All) std::abort();
    }
  }
  return 0;
}
