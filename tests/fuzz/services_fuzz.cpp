#include <spdlog/spdlog.h>

#include "data/game_data.h"
#include "data/save_codec.h"
#include "engine/machine/http.h"
#include "services/account/playfab_data.h"
#include "services/net/http_backend.h"
#include "services/net/json_values.h"
#include "services/remote_tuner.h"

// What a tuning server or the accounts' server may answer, and what an account may hold.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
  static const GameData defaults = [] {
    spdlog::set_level(spdlog::level::off);
    GameData data;
    data.XMLshopItemsData[ShopItemType::BagOfGems] = {};
    data.XMLPowerUpData[PowerUpType::Bomb] = {};
    return data;
  }();
  const std::string text(bytes, bytes + size);
  HttpBackend::Parse({200, "", text});
  PlayfabData::Decode(text, text);
  const std::string half = GZipHelper::Compress(text);
  if (auto copy = PlayfabData::Decode(half, half)) copy->KeepLevelInProgressOf(UserData());
  if (const auto values = JsonValues::Parse(text)) {
    GameData catalogue;
    HandleRemoteUpdate(*values, defaults, catalogue);
  }
  return 0;
}
