#include "services/remote_tuner.h"

#include <algorithm>
#include <optional>

#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/remote_tuning.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"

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

// No price or amount is negative, or so large that sums of them overflow.
bool AreAmounts(std::initializer_list<double> amounts) {
  return std::ranges::all_of(amounts, [](double amount) { return amount >= 0 && amount <= 1e6; });
}

void ReportBroken(std::string_view key) {
  LogWarning("The tuned value {} can't be used", key);
}

template <class T>
T ReadPlain(const StringMap& values, std::string_view key, T fallback) {
  const auto found = values.find(key);
  if (found == values.end()) return fallback;
  T value{};
  bool isSound = FieldType<T>::FromText(value, found->second);
  if constexpr (std::same_as<T, int>) isSound = isSound && AreAmounts({double(value)});
  if (!isSound) ReportBroken(key);
  return isSound ? value : fallback;
}

// ---- Records. A field that the text lacks is 0.

struct RS_ShopItem {
  float Cost = 0;
  int Gem = 0, Wood = 0, Stone = 0, Gold = 0, RefillPowerUp = 0, RefillTimer = 0;

  void Fields(FieldVisitor& field) {
    FIELDS(Cost, Gem, Wood, Stone, Gold, RefillPowerUp, RefillTimer);
  }
};

struct RS_PowerupItem {
  int RefillCost = 0, Capacity = 0;

  void Fields(FieldVisitor& field) { FIELDS(RefillCost, Capacity); }
};

struct RS_GemsInChestItem {
  int MinAmount = 0, MaxAmount = 0;

  void Fields(FieldVisitor& field) { FIELDS(MinAmount, MaxAmount); }
};

struct RS_Resurrect {
  int Minutes = 0, Moves = 0, Cost = 0;

  void Fields(FieldVisitor& field) { FIELDS(Minutes, Moves, Cost); }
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

  void Fields(FieldVisitor& field) {
    field("Id", Id);
    field("ShopItemType", itemName);
    FIELDS(MarketItemName, CostNew, StartTimestamp, EndTimestamp, Gem, Wood, Stone, Gold,
           RefillPowerup, RefillTimer);
  }
};

struct AmountCheck final : FieldVisitor {
  bool isSound = true;

  void Field(std::string_view, void* value, const FieldOps& ops) override {
    if (&ops == &FieldOpsOf<int>()) isSound &= AreAmounts({double(*static_cast<int*>(value))});
    if (&ops == &FieldOpsOf<float>()) isSound &= AreAmounts({*static_cast<float*>(value)});
  }
};

template <class Record>
std::optional<Record> ReadRecord(std::string_view key, const JsonValue& json) {
  Record record;
  AmountCheck check;
  check.isSound = json.IsObject();
  FromJson(json, record);
  record.Fields(check);
  if (check.isSound) return record;
  ReportBroken(key);
  return std::nullopt;
}

template <class Record>
std::optional<Record> ReadRecord(std::string_view key, const std::string& text) {
  const JsonDocument json(text);
  if (json.Ok()) return ReadRecord<Record>(key, json.Root());
  ReportBroken(key);
  return std::nullopt;
}

// Records parted by commas; the brackets around them may be left out.
template <class Record>
std::vector<Record> ReadList(const StringMap& values, std::string_view key,
                             const std::string& fallback = {}) {
  const auto found = values.find(key);
  const std::string& text = found == values.end() ? fallback : found->second;
  const JsonDocument json(text.starts_with('[') ? text : "[" + text + "]");
  std::vector<Record> records;
  if (!json.Ok()) {
    ReportBroken(key);
    return records;
  }
  json.Root().ForEach([&](const JsonValue& entry) {
    if (auto record = ReadRecord<Record>(key, entry)) records.push_back(std::move(*record));
  });
  return records;
}

// ---- The catalogue

void UpdateShopItemsData(GameData& data, const std::string& key, std::string_view name,
                         const std::string& text) {
  const auto type = EnumFromName<ShopItemType>(name);
  auto& items = type == ShopItemType::FlashSale ? data.FlashSaleData : data.XMLshopItemsData;
  ShopItemData* item = items.Find(type);
  const auto tuned = ReadRecord<RS_ShopItem>(key, text);
  if (!item || !tuned) return;
  item->Cost = tuned->Cost;
  item->Gem = tuned->Gem;
  item->Wood = tuned->Wood;
  item->Stone = tuned->Stone;
  item->Gold = tuned->Gold;
  item->RefillPowerup = tuned->RefillPowerUp;
  item->RefillTimer = tuned->RefillTimer;
}

void UpdatePowerUpsData(GameData& data, const std::string& key, std::string_view name,
                        const std::string& text) {
  PowerUpData* powerUp = data.XMLPowerUpData.Find(EnumFromName<PowerUpType>(name));
  const auto tuned = ReadRecord<RS_PowerupItem>(key, text);
  if (!powerUp || !tuned) return;
  if (tuned->Capacity == 0) return ReportBroken(key);  // a meter's fill is a share of it
  powerUp->GemsCosts = tuned->RefillCost;
  powerUp->Capacity = tuned->Capacity;
}

void UpdateUpgradeItemsData(GameData& data, const std::string& key, std::string_view name,
                            const std::string& text) {
  if (const auto tuned = ReadRecord<RS_UpgradeItem>(key, text)) {
    data.UpgradesData.UpdatePrice(name, tuned->g, tuned->w, tuned->s);
  }
}

void UpdateGemsInChestData(GameData& data, const std::string& key, std::string_view,
                           const std::string& text) {
  const auto tuned = ReadRecord<RS_GemsInChestItem>(key, text);
  if (!tuned) return;
  if (tuned->MinAmount > tuned->MaxAmount) return ReportBroken(key);
  data.GemsInChest = {float(tuned->MinAmount), float(tuned->MaxAmount)};
}

void ResurrectData(GameData& data, const std::string& key, std::string_view,
                   const std::string& text) {
  if (const auto tuned = ReadRecord<RS_Resurrect>(key, text)) {
    data.ResurrectCost = {float(tuned->Minutes), float(tuned->Moves), float(tuned->Cost)};
  }
}

// By what stands before a key's point; the name of an entry follows it.
constexpr std::pair<std::string_view, decltype(&ResurrectData)> kAppliers[] = {
    {"Shop_v2", UpdateShopItemsData},    {"PowerUp", UpdatePowerUpsData},
    {"Upgrade", UpdateUpgradeItemsData}, {"GemsInTreasureChest", UpdateGemsInChestData},
    {"Resurrect", ResurrectData},
};

void UpdateRecords(const StringMap& values, const GameData& defaults, GameData& data) {
  data.XMLshopItemsData = defaults.XMLshopItemsData;
  data.FlashSaleData = defaults.FlashSaleData;
  data.XMLPowerUpData = defaults.XMLPowerUpData;
  data.UpgradesData = defaults.UpgradesData;
  data.GemsInChest = defaults.GemsInChest;
  data.ResurrectCost = defaults.ResurrectCost;
  for (const auto& [key, text] : values) {
    const std::size_t point = key.find('.');
    for (const auto& [family, apply] : kAppliers) {
      if (key.substr(0, point) == family) apply(data, key, key.substr(point + 1), text);
    }
  }
}

void UpdateRedeemCodes(const StringMap& values, GameData& data) {
  data.RedeemData.clear();
  for (const int list : {1, 2, 3, 4}) {
    const std::string fallback = list == 4 ? Online().settings.promoCodes : "";
    for (const RedeemItem& code :
         ReadList<RS_RedeemItem>(values, fmt::format("RedeemCodes{}", list), fallback)) {
      const auto known = std::ranges::find(data.RedeemData, code.Code, &RedeemItem::Code);
      if (known == data.RedeemData.end()) data.RedeemData.push_back(code);
    }
  }
}

template <class Sale>
std::vector<Sale> ReadSales(const StringMap& values, std::string_view key, const GameData& data,
                            const std::vector<Sale>& fallback) {
  std::vector<RS_SaleItem> entries = ReadList<RS_SaleItem>(values, key);
  if (entries.empty()) return fallback;
  std::vector<Sale> sales;
  for (RS_SaleItem& entry : entries) {
    entry.ShopItemType = EnumFromName<ShopItemType>(entry.itemName);
    if (data.XMLshopItemsData.Find(entry.ShopItemType)) {
      sales.push_back(entry);
    } else {
      LogWarning("ItemType={} not defined", entry.itemName);
    }
  }
  return sales;
}

void UpdateGame(const StringMap& values) {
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

void HandleRemoteUpdate(const StringMap& values, const GameData& defaults, GameData& catalogue) {
  UpdateRecords(values, defaults, catalogue);
  for (const auto& [key, member] : kCatalogueNumbers) {
    catalogue.*member = ReadPlain(values, key, defaults.*member);
  }
  UpdateRedeemCodes(values, catalogue);
  catalogue.TimedSaleItems = ReadSales(values, "TimedSales", catalogue, defaults.TimedSaleItems);
  catalogue.SuperSaleItems = ReadSales(values, "SuperSales", catalogue, defaults.SuperSaleItems);

  for (const auto& key : kDates) *key.value = ReadPlain(values, key.name, key.fallback);
  for (const auto& key : kNumbers) *key.value = ReadPlain(values, key.name, key.fallback);
  Tuned::TimedSalesBonus = ReadPlain(values, "TimedSalesBonus", false);
  UpdateGame(values);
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
