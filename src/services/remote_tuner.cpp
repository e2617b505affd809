#include "services/remote_tuner.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>

#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/remote_tuning.h"
#include "data/store_products.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"
#include "services/net/checked_record.h"

using Tuned = QRemoteTuningVariables;

namespace {

// ---- Plain values

template <class T>
struct PlainKey {
  std::string_view name;
  T* value;
  T fallback = *value;
};

const PlainKey<int> kNumbers[] = {
    {"Lvl_Interstitial_NonOrganic_GP", &Tuned::LevelInterstitialRemoteNonOrganic},
    {"Lvl_Interstitial_Organic_GP", &Tuned::LevelInterstitialRemoteOrganic},
    {"MillButtonAppearing", &Tuned::MillButtonAppearing},
    {"LevelNumberToRequestGameReview", &Tuned::levelNumberToRequestGameReview},
    {"FreezePowerupTime", &Tuned::FreezePowerupTime},
    {"FreezePrice1", &Tuned::FreezePrice1},
    {"FreezePrice4", &Tuned::FreezePrice4},
    {"FreezerStartLevel", &Tuned::FreezerStartLevel},
    {"VezuvederAppearingLevel", &Tuned::VezuvederAppearingLevel},
    {"SuperSaleStartLevel", &Tuned::SuperSaleStartLevel},
    {"SuperSaleInterval", &Tuned::SuperSaleInterval},
    {"SuperSaleOutOfMoves", &Tuned::SuperSaleOutOfMoves},
    {"RovivAraziAppearingLevel", &Tuned::RovivAraziAppearingLevel},
    {"VillageMinigamesLevel", &Tuned::VillageMinigamesLevel},
    {"VezuvederResetTime", &Tuned::VezuvederResetTime},
    {"VezuvederExtraGamePrice", &Tuned::VezuvederExtraGamePrice},
    {"RovivAraziResetTime", &Tuned::RovivAraziResetTime},
    {"RovivAraziExtraGamePrice", &Tuned::RovivAraziExtraGamePrice},
};
const PlainKey<std::int64_t> kDates[] = {
    {"EndChristmasEventDate", &Tuned::EndChristmasEventDate},
    {"StartChristmasEventDate", &Tuned::StartChristmasEventDate},
    {"SnowEndTime", &Tuned::SnowEndTime},
};
constexpr std::pair<std::string_view, int GameData::*> kCatalogueNumbers[] = {
    {"SkipMiniGamePrice", &GameData::SkipMiniGamePrice},
    {"FreeSpinTimerLength", &GameData::FreeSpinTimerLength},
    {"FreezePowerupTime", &GameData::FreezePowerupTime},
    {"SurveyRewardStartLvl", &GameData::SurveyRewardStartLvl},
    {"SurveyRewardFrequency1st", &GameData::SurveyRewardFrequency1st},
    {"SurveyRewardFrequency2nd", &GameData::SurveyRewardFrequency2nd},
    {"SurveyGemsRewardStartLvl", &GameData::SurveyGemsRewardStartLvl},
    {"SurveyGemsRewardFrequency1st", &GameData::SurveyGemsRewardFrequency1st},
    {"SurveyGemsRewardFrequency2nd", &GameData::SurveyGemsRewardFrequency2nd},
    {"SurveyOutOfMovesStartLvl", &GameData::SurveyOutOfMovesStartLvl},
    {"SurveyOutOfMovesFrequency1st", &GameData::SurveyOutOfMovesFrequency1st},
    {"SurveyOutOfMovesFrequency2nd", &GameData::SurveyOutOfMovesFrequency2nd},
};

// The tuned values, and the names among them that nothing has used yet.
struct TunedValues {
  const StringMap& all;
  std::set<std::string_view> unknown;

  explicit TunedValues(const StringMap& values) : all(values) {
    for (const auto& [key, text] : values) unknown.insert(key);
  }
  const std::string* Find(std::string_view key) {
    unknown.erase(key);
    const auto found = all.find(key);
    return found == all.end() ? nullptr : &found->second;
  }
};

void ReportBroken(std::string_view key, std::string_view fault) {
  LogWarning("The tuned value {} can't be used: {}", key, fault);
}

// Returns "" if there is none.
template <class T>
std::string_view FaultOf(const T& value) {
  if constexpr (std::same_as<T, int> || std::same_as<T, float>) {
    // Sums of larger numbers would overflow.
    if (!(value >= 0 && value <= 1e6f)) return "a number that is missing, negative or too large";
  } else if constexpr (std::same_as<T, std::int64_t>) {
    constexpr std::int64_t k1970 = 62135596800 * kTicksPerSecond;
    if (value != 0 && value < k1970) return "a date that isn't given in ticks";
  }
  return "";
}

template <class T>
T ReadPlain(TunedValues& values, std::string_view key, T fallback) {
  const std::string* text = values.Find(key);
  if (!text) return fallback;
  T value{};
  const bool isRead = FieldType<T>::FromText(value, *text);
  const std::string_view fault = isRead ? FaultOf(value) : "the wrong kind of value";
  if (fault.empty()) return value;
  ReportBroken(key, fault);
  return fallback;
}

// ---- Records. Fields that the text leaves out keep their values.

struct RS_ShopItem : ShopItemData {
  void Fields(FieldVisitor& field) {
    FIELDS(Cost, Gem, Wood, Stone, Gold);
    field("RefillPowerUp", RefillPowerup);
    field("RefillTimer", RefillTimer);
  }
};

struct RS_PowerupItem : PowerUpData {
  void Fields(FieldVisitor& field) {
    field("RefillCost", GemsCosts);
    field("Capacity", Capacity);
  }
};

struct RS_GemsInChestItem : Vec2 {
  void Fields(FieldVisitor& field) {
    field("MinAmount", x);
    field("MaxAmount", y);
  }
};

struct RS_Resurrect : decltype(GameData::ResurrectCost) {
  void Fields(FieldVisitor& field) {
    FIELDS(Minutes, Moves);
    field("Cost", Gems);
  }
};

struct RS_UpgradeItem {
  int g = 0, w = 0, s = 0;

  void Fields(FieldVisitor& field) { FIELDS(g, w, s); }
};

struct RS_RedeemItem : RedeemItem {
  void Fields(FieldVisitor& field) {
    field("C", Code);
    field("A", Amount);
    field("Ads", Ads);
    field("I", Item);
  }
};

// A sale whose item is still a text, so that an unknown name spoils only this entry.
struct RS_SaleItem : SuperSaleItem {
  std::string itemName;

  RS_SaleItem() { CostNew = -1; }  // a forgotten price must not give anything away

  void Fields(FieldVisitor& field) {
    field("Id", Id);
    field("ShopItemType", itemName);
    FIELDS(MarketItemName, CostNew, StartTimestamp, EndTimestamp, Gem, Wood, Stone, Gold,
           RefillPowerup, RefillTimer);
  }
};

struct FaultFinder final : FieldVisitor {
  std::string fault;

  void Field(std::string_view name, void* value, const FieldOps& ops) override {
    Look<int>(name, value, ops);
    Look<float>(name, value, ops);
    Look<std::int64_t>(name, value, ops);
  }
  template <class T>
  void Look(std::string_view name, const void* value, const FieldOps& ops) {
    if (&ops != &FieldOpsOf<T>()) return;
    const std::string_view found = FaultOf(*static_cast<const T*>(value));
    if (!found.empty()) fault = fmt::format("\"{}\" is {}", name, found);
  }
};

// Returns `record` with the fields that the text names, or nullopt if any of them can't be used:
// a new price without its new amount would be worse than none.
template <class Record>
std::optional<Record> ReadRecord(std::string_view key, const JsonValue& json, Record record) {
  FaultFinder finder;
  finder.fault = ReadChecked(json, record);
  if (finder.fault.empty()) record.Fields(finder);
  if (finder.fault.empty()) return record;
  ReportBroken(key, finder.fault);
  return std::nullopt;
}

template <class Record>
std::optional<Record> ReadRecord(std::string_view key, const std::string& text, Record record) {
  return ReadRecord(key, JsonDocument(text).Root(), std::move(record));
}

// Records separated by commas; the brackets around them are optional.
template <class Record>
std::vector<Record> ReadList(std::string_view key, const std::string& text) {
  const JsonDocument json(text.starts_with('[') ? text : "[" + text + "]");
  std::vector<Record> records;
  if (!json.Ok()) {
    ReportBroken(key, json.Error());
    return records;
  }
  json.Root().ForEach([&](const JsonValue& entry) {
    if (auto record = ReadRecord(key, entry, Record())) records.push_back(std::move(*record));
  });
  return records;
}

// ---- The catalogue. These return false for a name that it doesn't have.

bool UpdateShopItemsData(GameData& data, const std::string& key, std::string_view name,
                         const std::string& text) {
  const auto type = EnumFromName<ShopItemType>(name);
  auto& items = type == ShopItemType::FlashSale ? data.FlashSaleData : data.XMLshopItemsData;
  ShopItemData* item = items.Find(type);
  if (!item) return false;
  if (const auto tuned = ReadRecord(key, text, RS_ShopItem{*item})) *item = *tuned;
  return true;
}

bool UpdatePowerUpsData(GameData& data, const std::string& key, std::string_view name,
                        const std::string& text) {
  PowerUpData* powerUp = data.XMLPowerUpData.Find(EnumFromName<PowerUpType>(name));
  if (!powerUp) return false;
  const auto tuned = ReadRecord(key, text, RS_PowerupItem{*powerUp});
  if (tuned && tuned->Capacity == 0) {
    ReportBroken(key, "the capacity must not be 0");
  } else if (tuned) {
    *powerUp = *tuned;
  }
  return true;
}

bool UpdateUpgradeItemsData(GameData& data, const std::string& key, std::string_view name,
                            const std::string& text) {
  const UpgradeName building = GameData::GetUpgradeFromString(name);
  if (building == UpgradeName::None) return false;
  const std::vector<int> price = data.UpgradesData.GetUpgrade(building).Price;
  const auto tuned = ReadRecord(key, text, RS_UpgradeItem{price.at(0), price.at(1), price.at(2)});
  if (tuned) data.UpgradesData.UpdatePrice(name, tuned->g, tuned->w, tuned->s);
  return true;
}

bool UpdateGemsInChestData(GameData& data, const std::string& key, std::string_view,
                           const std::string& text) {
  const auto tuned = ReadRecord(key, text, RS_GemsInChestItem{data.GemsInChest});
  if (tuned && tuned->x > tuned->y) {
    ReportBroken(key, "the minimum is above the maximum");
  } else if (tuned) {
    data.GemsInChest = *tuned;
  }
  return true;
}

bool ResurrectData(GameData& data, const std::string& key, std::string_view,
                   const std::string& text) {
  if (const auto tuned = ReadRecord(key, text, RS_Resurrect{data.ResurrectCost})) {
    data.ResurrectCost = *tuned;
  }
  return true;
}

// By the part of a key before its dot; the name of an entry follows the dot.
constexpr std::pair<std::string_view, decltype(&ResurrectData)> kAppliers[] = {
    {"Shop_v2", UpdateShopItemsData},    {"PowerUp", UpdatePowerUpsData},
    {"Upgrade", UpdateUpgradeItemsData}, {"GemsInTreasureChest", UpdateGemsInChestData},
    {"Resurrect", ResurrectData},
};

void UpdateRecords(TunedValues& values, const GameData& defaults, GameData& data) {
  data.XMLshopItemsData = defaults.XMLshopItemsData;
  data.FlashSaleData = defaults.FlashSaleData;
  data.XMLPowerUpData = defaults.XMLPowerUpData;
  data.UpgradesData = defaults.UpgradesData;
  data.GemsInChest = defaults.GemsInChest;
  data.ResurrectCost = defaults.ResurrectCost;
  for (const auto& [key, text] : values.all) {
    const std::size_t point = key.find('.');
    for (const auto& [family, apply] : kAppliers) {
      if (key.substr(0, point) != family) continue;
      if (apply(data, key, key.substr(point + 1), text)) values.unknown.erase(key);
    }
  }
}

void UpdateRedeemCodes(TunedValues& values, GameData& data) {
  data.RedeemData.clear();
  const auto add = [&data](std::string_view key, const std::string& text) {
    for (const RedeemItem& code : ReadList<RS_RedeemItem>(key, text)) {
      const auto known = std::ranges::find(data.RedeemData, code.Code, &RedeemItem::Code);
      if (known == data.RedeemData.end()) data.RedeemData.push_back(code);
    }
  };
  for (const char* key : {"RedeemCodes1", "RedeemCodes2", "RedeemCodes3", "RedeemCodes4"}) {
    if (const std::string* text = values.Find(key)) add(key, *text);
  }
  if (!values.all.contains("RedeemCodes4")) add("promoCodes", Online().settings.promoCodes);
}

// ---- Sales

bool IsSoldFor(std::string_view name, float price, const GameData& data) {
  return std::ranges::any_of(ProductTable::Load().products, [&](const StoreProduct& product) {
    return EqualsIgnoringCase(product.name, name) &&
           std::abs(PriceOf(product, data) - static_cast<double>(price)) < 0.005;
  });
}

// Returns why nobody can buy it at its price, or "". A super sale needs the Id of one of the
// game's own, each of which is for one kind of player.
template <class Sale>
std::string FaultOfSale(const RS_SaleItem& sale, const GameData& data,
                        const std::vector<Sale>& own) {
  if (!data.XMLshopItemsData.Find(sale.ShopItemType)) {
    return fmt::format("ItemType={} not defined", sale.itemName);
  }
  if constexpr (std::same_as<Sale, SuperSaleItem>) {
    if (std::ranges::count(own, sale.Id, &Sale::Id) == 0) {
      return fmt::format("no super sale has the Id \"{}\"", sale.Id);
    }
  } else {
    if (sale.StartTimestamp >= sale.EndTimestamp) return "it ends before it begins";
    if (sale.CostNew == 0) return "";  // a gift, which needs no store
  }
  if (IsSoldFor(sale.MarketItemName, sale.CostNew, data)) return "";
  return fmt::format("Products.json has no \"{}\" for {:.2f}", sale.MarketItemName, sale.CostNew);
}

template <class Sale>
std::vector<Sale> ReadSales(TunedValues& values, std::string_view key, const GameData& data,
                            const std::vector<Sale>& own) {
  const std::string* text = values.Find(key);
  std::vector<RS_SaleItem> entries = ReadList<RS_SaleItem>(key, text ? *text : "");
  std::vector<Sale> sales;
  for (RS_SaleItem& entry : entries) {
    entry.ShopItemType = EnumFromName<ShopItemType>(entry.itemName);
    const std::string fault = FaultOfSale(entry, data, own);
    fault.empty() ? sales.push_back(entry) : ReportBroken(key, fault);
  }
  return entries.empty() ? own : sales;
}

void UpdateGame(TunedValues& values) {
  GameManager* game = GameManager::Instance();
  if (!game) return;
  game->CheckGameVersion(ReadPlain(values, "LatestVersionAndroid", std::string(Consts::VERSION)));
  const std::int64_t now = LocalTicks();
  game->ChristmasQuestIsAvailable = ReadPlain(values, "ChristmasQuestAvailable", true) &&
                                    Tuned::StartChristmasEventDate < now &&
                                    now < Tuned::EndChristmasEventDate;
  game->HalloweenQuestIsAvailable = false;
  game->LevelToStartInterstitials = Tuned::LevelInterstitialRemoteOrganic;
}

}  // namespace

void HandleRemoteUpdate(const StringMap& texts, const GameData& defaults, GameData& catalogue) {
  TunedValues values(texts);
  UpdateRecords(values, defaults, catalogue);
  for (const auto& [key, member] : kCatalogueNumbers) {
    catalogue.*member = ReadPlain(values, key, defaults.*member);
  }
  UpdateRedeemCodes(values, catalogue);
  catalogue.TimedSaleItems = ReadSales(values, "TimedSales", catalogue, defaults.TimedSaleItems);
  catalogue.SuperSaleItems = ReadSales(values, "SuperSales", catalogue, defaults.SuperSaleItems);

  for (const auto& key : kDates) *key.value = ReadPlain(values, key.name, key.fallback);
  if (Tuned::StartChristmasEventDate >= Tuned::EndChristmasEventDate) {
    ReportBroken("EndChristmasEventDate", "Christmas ends before it begins");
    for (const auto& key : kDates) *key.value = key.fallback;
  }
  for (const auto& key : kNumbers) *key.value = ReadPlain(values, key.name, key.fallback);
  Tuned::TimedSalesBonus = ReadPlain(values, "TimedSalesBonus", false);
  UpdateGame(values);
  for (const std::string_view key : values.unknown) ReportBroken(key, "there is no such name");
  LogInfo("Updated remote settings: levelNumberToRequestGameReview is {}",
          Tuned::levelNumberToRequestGameReview);
}

void StartRemoteTuning() {
  const auto apply = [defaults = std::make_shared<const GameData>(Catalogue())] {
    HandleRemoteUpdate(Online().tuning->Values(), *defaults, Catalogue());
  };
  Online().tuning->Fetch([apply](IRemoteValues::Origin origin) {
    switch (origin) {
      case IRemoteValues::Origin::Default:
        return LogInfo("No Setting Loaded this session; using default values");
      case IRemoteValues::Origin::Cached:
        return LogInfo(
            "No settings loaded this session; using cached values from a previous session.");
      case IRemoteValues::Origin::Remote:
        LogInfo("New Settings loaded this session; update values accordingly");
        return apply();
    }
  });
  apply();
}
