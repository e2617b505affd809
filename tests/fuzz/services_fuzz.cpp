#include <spdlog/spdlog.h>

#include "data/game_data.h"
#include "services/net/json_values.h"
#include "services/remote_tuner.h"

// What a tuning server may answer.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
  static const GameData defaults = [] {
    spdlog::set_level(spdlog::level::off);
    GameData data;
    data.XMLshopItemsData[ShopItemType::BagOfGems] = {};
    data.XMLPowerUpData[PowerUpType::Bomb] = {};
    return data;
  }();
  if (const auto values = JsonValues::Parse({bytes, bytes + size})) {
    GameData catalogue;
    HandleRemoteUpdate(*values, defaults, catalogue);
  }
  return 0;
}
