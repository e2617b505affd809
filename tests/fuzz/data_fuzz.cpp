#include <spdlog/spdlog.h>

#include <algorithm>

#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "data/save_codec.h"
#include "engine/platform.h"

// The first byte says what the rest is: a save string, the text inside of one, or a data file.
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
      "Data/Map/levelsbacksdata", "Data/Shop/shopitemsdata", "Data/Dialogs/dialogsdata",
      "Data/PowerUps",            "Data/Splines",            "Data/ItemsData",
      "Data/Badges/badgesdata",
  };
  if (const std::size_t kind = bytes[0] % 16; kind < std::size(kFiles)) {
    GameData().LoadFile(kFiles[kind], text);
  } else if (kind == std::size(kFiles)) {
    Settings().LoadSettingsFromString(text);
  } else if (Settings().LoadSettingsFromString(GZipHelper::Compress(text))) {
    Settings().SaveLocal();
  }
  return 0;
}
