/*
 * Fills GameData from XML texts and from typed assets. Load walks through kLoaders and passes each
 * text it finds to LoadFile, which picks the loader by file name. A loader empties its own table,
 * then ForEach parses the text and hands over each matching element, which is stored only if none
 * of its reads complained. One bad entry therefore costs only itself, while a text that can't be
 * parsed leaves its table empty. The typed assets come afterwards and mostly replace whole
 * members.
 */
#include <algorithm>
#include <pugixml.hpp>

#include "data/game_data.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"

namespace {

// Refers to the name and text without owning them, so both must outlive it; LoadFile keeps them
// alive for the length of one loader call.
struct DataFile {
  std::string_view name;
  const std::string& text;

  std::ptrdiff_t LineAt(std::ptrdiff_t offset) const {
    const auto end = std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return 1 + std::count(text.begin(), text.begin() + end, '\n');
  }
};

// An element of a data file. Reads attributes into values. If one can't be read, it logs the
// line and marks the element as broken.
class Element {
 public:
  Element(const DataFile& file, pugi::xml_node node) : _file(file), _node(node) {}

  // A failure doesn't stop the loader, so each bad attribute of an element gets its own log entry.
  // Callers check IsBroken before they store anything.
  template <class T>
  void Required(const char* name, T& value) {
    const pugi::xml_attribute attribute = _node.attribute(name);
    if (!attribute || !FieldType<T>::FromText(value, attribute.value())) Complain(name);
  }
  template <class T>
  void Optional(const char* name, T& value) {
    // An absent attribute leaves the default in place, but one that is present and unreadable
    // still breaks the element.
    if (Has(name)) Required(name, value);
  }
  // Tests for presence only: pugixml's empty() means that there is no such attribute, so one with
  // an empty value still counts.
  bool Has(const char* name) const { return !_node.attribute(name).empty(); }
  // The comparison is case-sensitive, and a missing attribute reads as an empty string.
  bool Is(const char* name, std::string_view value) const {
    return _node.attribute(name).value() == value;
  }

  bool IsBroken() const { return _isBroken; }
  pugi::xml_node Node() const { return _node; }
  void Complain(std::string_view name) {
    _isBroken = true;
    LogError("{} line {}: '{}' is missing or wrong in <{}>", _file.name,
             _file.LineAt(_node.offset_debug()), name, _node.name());
  }

 private:
  const DataFile& _file;
  pugi::xml_node _node;
  bool _isBroken = false;
};

// Calls `read` for every element of that name, at any depth.
template <class Read>
void ForEach(const DataFile& file, const std::string& name, Read read) {
  // The document owns the nodes, so an Element or node must not be kept after `read` returns.
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(file.text.data(), file.text.size());
  if (!result) {
    LogError("{} line {}: {}", file.name, file.LineAt(result.offset), result.description());
    return;
  }
  for (const pugi::xpath_node& found : document.select_nodes(("/descendant::" + name).c_str())) {
    Element element(file, found.node());
    read(element);
  }
}

template <class T>
void LoadAsset(std::string_view file, T& asset) {
  // Without data the asset keeps its present value.
  if (const auto data = Resources().Data<T>(file)) asset = *data;
}

void LoadMapData(GameData& data, const DataFile& file) {
  data.XMLmapData = {};
  ForEach(file, "zone", [&](Element& element) {
    MapLevelsBackData range;
    element.Required("id", range.Id);
    element.Required("pointA", range.PointA);
    element.Required("pointB", range.PointB);
    element.Required("backid", range.BackId);
    if (!element.IsBroken()) data.XMLmapData.BacksData.push_back(range);
  });
}

void LoadShopItemsData(GameData& data, const DataFile& file) {
  data.XMLshopItemsData = {};
  ForEach(file, "item", [&](Element& element) {
    ShopItemData item;
    // The file supplies no reduced price, so items start at -1 instead of the struct's 0.
    item.ReducedPrice = -1;
    element.Required("id", item.Id);
    element.Required("cost", item.Cost);
    element.Required("gem", item.Gem);
    element.Required("stone", item.Stone);
    element.Required("wood", item.Wood);
    element.Required("gold", item.Gold);
    element.Required("refillpowerup", item.RefillPowerup);
    element.Required("refilltimer", item.RefillTimer);
    // These three flags are set by presence alone; their values are not read.
    item.BestDeal = element.Has("bestdeal");
    item.RemoveAds = element.Has("removead");
    item.MostPopular = element.Has("popular");
    if (!element.IsBroken()) data.XMLshopItemsData[item.Id] = item;
  });
}

void LoadDialogsData(GameData& data, const DataFile& file) {
  data.XMLdialogsData = {};
  ForEach(file, "speeches", [&](Element& element) {
    DialogsData dialog;
    element.Required("name", dialog.Name);
    element.Optional("backid", dialog.BackId);
    // A dialog can be skipped unless the attribute is there with a value other than lower-case
    // "true".
    dialog.CanSkip = !element.Has("canskip") || element.Is("canskip", "true");
    // Each child becomes a speech, whatever its name. Nothing is required of it: missing texts
    // stay empty, the bubble is "big" and the place is 0.
    for (pugi::xml_node node : element.Node().children()) {
      const auto text = [&](const char* name) { return std::string(node.attribute(name).value()); };
      dialog.Speeches.push_back({.text = text("text"),
                                 .bubbleSize = node.attribute("bubblesize").as_string("big"),
                                 .add = text("add"),
                                 .speaker = text("speaker"),
                                 .side = text("side"),
                                 .portrait = text("portrait"),
                                 .place = node.attribute("place").as_int(),
                                 .quest = text("quest"),
                                 .reward = text("reward")});
    }
    // Keyed by name, so a later dialog of the same name replaces the earlier one.
    if (!element.IsBroken()) data.XMLdialogsData[dialog.Name] = dialog;
  });
}

void LoadPowerUpsData(GameData& data, const DataFile& file) {
  data.XMLPowerUpData = {};
  ForEach(file, "powerup", [&](Element& element) {
    PowerUpData powerUp;
    element.Required("type", powerUp.Type);
    element.Optional("gemsCosts", powerUp.GemsCosts);
    element.Optional("capacity", powerUp.Capacity);
    powerUp.AttachIconToCursor = element.Is("attachIconToCursor", "True");
    powerUp.RunWithoutClick = element.Is("runWithoutClick", "True");
    if (!element.IsBroken()) data.XMLPowerUpData[powerUp.Type] = powerUp;
  });
}

void LoadSplineData(GameData& data, const DataFile& file) {
  data.XMLSplineData = {};
  ForEach(file, "Spline", [&](Element& element) {
    std::vector<Vec2> points;
    for (pugi::xml_node point : element.Node().child("APoint").children("PointF")) {
      Vec2 at;
      if (!FieldType<float>::FromText(at.x, point.child_value("X")) ||
          !FieldType<float>::FromText(at.y, point.child_value("Y"))) {
        // One bad point drops the whole spline, since a gap would change its shape. The loop still
        // goes on, so further bad points are logged too.
        element.Complain("PointF");
      }
      points.push_back(at);
    }
    if (!element.IsBroken()) data.XMLSplineData[element.Node().child_value("Name")] = points;
  });
}

void LoadItemsData(GameData& data, const DataFile& file) {
  // Clearing matters on a reload: AddItem appends to the lists by hiding place, which would
  // otherwise keep the old entries.
  data.XMLItemsData = {};
  ForEach(file, "Item", [&](Element& element) {
    CollectibleItemData item;
    element.Required("type", item.ItemType);
    item.InSilverTreasureChests = element.Is("silvertc", "True");
    item.InGoldTreasureChests = element.Is("goldtc", "True");
    item.InGroundTiles = element.Is("ground", "True");
    item.InRocks = element.Is("rocks", "True");
    item.InCrates = element.Is("crates", "True");
    if (!element.IsBroken()) data.XMLItemsData.AddItem(item);
  });
}

void LoadObstaclesData(GameData& data, const DataFile& file) {
  data.XMLObstaclesData = {};
  ForEach(file, "Obstacle", [&](Element& element) {
    std::string type;
    ObstacleKindData kind;
    element.Required("type", type);
    element.Required("itemName", kind.ItemName);
    element.Required("unlockSound", kind.UnlockSound);
    if (!element.IsBroken()) data.XMLObstaclesData[type] = kind;
  });
}

void LoadBadgesData(GameData& data, const DataFile& file) {
  data.XMLbadgesData = {};
  ForEach(file, "stage", [&](Element& element) {
    BadgeStage stage;
    element.Required("needed", stage.needed);
    element.Required("reward", stage.reward);
    // Stages keep the order of the file; nothing sorts them by the badges needed.
    if (!element.IsBroken()) data.XMLbadgesData.push_back(stage);
  });
}

// Matches the shape of the asset, where the list sits under the key "Levels"; Load then moves the
// list out.
struct FakePoints {
  std::vector<FakePointsData> Levels;
  void Fields(FieldVisitor& field) { field("Levels", Levels); }
};

// Each name is both the resource that Load asks for and the key that LoadFile compares, so the two
// must stay equal. The order is free, because each loader fills a table of its own.
constexpr struct {
  std::string_view file;
  void (*load)(GameData& data, const DataFile& file);
} kLoaders[] = {
    {"Data/Map/levelsbacksdata", LoadMapData},
    {"Data/Shop/shopitemsdata", LoadShopItemsData},
    {"Data/Dialogs/dialogsdata", LoadDialogsData},
    {"Data/PowerUps", LoadPowerUpsData},
    {"Data/Splines", LoadSplineData},
    {"Data/ItemsData", LoadItemsData},
    {"Data/Obstacles", LoadObstaclesData},
    {"Data/Badges/badgesdata", LoadBadgesData},
};

}  // namespace

void GameData::LoadFile(std::string_view file, const std::string& xml) {
  const auto loader =
      std::ranges::find(kLoaders, file, [](const auto& entry) { return entry.file; });
  // A name without a loader is ignored and changes nothing.
  if (loader != std::end(kLoaders)) loader->load(*this, {file, xml});
}

void GameData::Load() {
  for (const auto& loader : kLoaders) {
    // If the text can't be had, the loader isn't called, and the table keeps what it held.
    if (const auto text = Resources().Text(loader.file)) LoadFile(loader.file, *text);
  }
  ShopItemData flashSale;
  flashSale.Id = ShopItemType::FlashSale;
  flashSale.Gem = Consts::FLASH_SALE_AMOUNT;
  flashSale.Cost = Consts::FLASH_SALE_COST;
  // The flash sale comes from constants, not from a file. The whole map is replaced, so this is
  // its one entry after a load.
  FlashSaleData = {{flashSale.Id, flashSale}};

  LoadAsset("Data/Village/Quests", QuestsData);
  LoadAsset("Data/Village/Upgrades", UpgradesData);
  LoadAsset("Data/Village/Bonuses", BonusesData);
  LoadAsset("Data/Village/Tributes", TributesData);
  // The type is spelled out so that *this is taken as its base: only the members of CatalogueLists
  // are assigned. Deduction would pick GameData, and the assignment would then cover the tables
  // loaded above.
  LoadAsset<CatalogueLists>("Data/Catalogue", *this);
  FakePoints points;
  LoadAsset("Data/FakePoints", points);
  // Moved even when the asset is absent, so in that case the list ends up empty instead of keeping
  // its old levels.
  XMLfakePointsData = std::move(points.Levels);
}
