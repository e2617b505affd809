#include "features/item_placement.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <string_view>

#include "board/match_board.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "features/blocks.h"
#include "features/item_kinds.h"

namespace {

using Items = std::vector<ItemType>;

constexpr int kMostItemsInBag = 25;  // more would be hard to keep track of
constexpr int kFirstLevelWithRandomCells = 5, kFirstLevelWithRandomItems = 6;

bool IsGroundForItem(TileType tile) {
  return (tile >= TileType::TT_Ground && tile <= TileType::TT_Sand) || tile == TileType::TT_Dirt ||
         tile == TileType::TT_TopDirt;
}

bool IsBlockerForItem(TileType tile, CellType type) {
  return tile == TileType::TT_Dirt || tile == TileType::TT_TopDirt ||
         (tile == TileType::TT_Crate && type == CellType::CT_Crate);
}

template <class T>
bool CanHideItem(const T& cell) {
  return IsGroundForItem(cell.TileType) || IsBlockerForItem(cell.TileType, cell.CellType);
}

bool IsSeasonal(ItemType item) {
  return item == ItemType::special_item_candy_cane || item == ItemType::special_item_pumpkin;
}

bool IsFree(const Cell& cell) {
  return cell.HiddenItem == ItemType::None;
}

bool IsItemNear(MatchBoard& board, const Cell& cell) {
  const CellList around = CellsOfBlock(board, cell.BoardPos - BoardPos{1, 1}, {3, 3});
  return !std::ranges::all_of(around, [](const Cell* near) { return IsFree(*near); });
}

void RemoveNeighbours(CellList& cells, const Cell& taken) {
  std::erase_if(cells, [at = taken.BoardPos](const Cell* cell) {
    const BoardPos away = cell->BoardPos - at;
    return std::abs(away.x) <= 1 && std::abs(away.y) <= 1;
  });
}

// Column by column: the order in which missing keys are hidden.
template <class F>
void ForEachColumn(CellGrid& cells, F&& call) {
  for (int x = 0; x < cells.Width(); ++x) {
    for (int y = 0; y < cells.Height(); ++y) call(*cells.Get(x, y));
  }
}

class Placement {
 public:
  Placement(MatchBoard& board, const ItemCounts& needed)
      : _board(board), _data(board.MatchBoardData()), _needed(needed) {}

  void Run() {
    for (const Layer& layer : _board.MapData().Layers) HideItemsOfLayer(layer);
    FindFreeCells();
    if (_data.LevelType != LevelType::Normal) return;
    ChooseItems();
    const Items& chestItems = Catalogue().XMLItemsData.ItemsInSilverTreasureChest;
    FillChests(chestItems);
    CellList cells = ChooseCells();
    HideSeasonalItems(cells);
    FillGround(cells);
    for (Cell* cell : _cellsWithItems) Outline(*cell);
  }

 private:
  void Hide(Cell& cell, ItemType item) {
    cell.HiddenItem = item;
    _cellsWithItems.push_back(&cell);
    if (IsCollectibleItem(item)) ++_data.BadgeStatistic.TotalItems;
  }

  // ---- Items that the map names

  Items ItemsOfLayer(const Layer& layer) {
    Items items;
    for (const auto& [name, value] : layer.Properties) {
      if (!name.starts_with("putitem")) continue;
      const std::string item = value == "treasure_chest_key" ? "gold_treasure_chest_key" : value;
      const ItemType type = GameData::GetInventoryItemFromString(item);
      if (type == ItemType::None) {
        LogError("BoardItemsStrategy: ItemPlacingBatchData error item name <{}>", value);
      } else {
        items.push_back(type);
      }
    }
    return items;
  }

  void HideItemsOfLayer(const Layer& layer) {
    constexpr std::array<std::string_view, 4> kLayers = {"Main", "New", "Blockers", "HiddenArea"};
    if (!std::ranges::count(kLayers, std::string_view(layer.NameWithoutIndex))) return;
    const Items items = ItemsOfLayer(layer);
    if (items.empty()) return;
    const int area = layer.Name == "HiddenArea" ? MatchConsts::HIDDEN_AREA_INDEX : layer.Index;
    CellList cells = CellsOfArea(area, layer.NameWithoutIndex == "Blockers");
    for (const ItemType item : items) {
      if (KindOf(item) == ItemKind::Tool) _data.MandatoryItems.push_back(item);
      if (cells.empty()) {
        LogWarning("Layer {} has no room for {}", layer.Name,
                   GameData::GetStringFromInventoryItem(item));
        continue;
      }
      Cell& cell = *_board.Chance().Pick(cells);
      Hide(cell, item);
      LeadToTool(cell, item);
      RemoveNeighbours(cells, cell);
    }
  }

  // Levels 2 and 4 teach where to look: there, items meant for crates must be under crates.
  CellList CellsOfArea(int area, bool underBlockers) {
    const int level = _board.LevelNumber();
    const bool isStrict = level == 2 || level == 4;
    CellList cells;
    ForEachColumn(_board.Cells(), [&](Cell& cell) {
      if (cell.AreaIndex != area || !IsFree(cell)) return;
      const bool isGround = IsGroundForItem(cell.TileType);
      const bool isBlocker = IsBlockerForItem(cell.TileType, cell.CellType);
      const bool fits = !isStrict       ? isGround || isBlocker
                        : underBlockers ? isBlocker && !IsItemNear(_board, cell)
                                        : isGround;
      if (fits) cells.push_back(&cell);
    });
    return cells;
  }

  // Makes the arrow of the first levels lead to the tool for an obstacle.
  void LeadToTool(const Cell& cell, ItemType item) {
    if (_board.LevelNumber() > MatchConsts::ARROW_LEVELS) return;
    for (const auto& [id, obstacle] : _data.ObstaclesData) {
      if (GameData::GetInventoryItemFromString(obstacle.Item) != item) continue;
      for (WayPointData& point : _data.WayPointDatas) {
        if (Contains(obstacle.Cells, point.PointPos)) point.OBItem = cell.BoardPos;
      }
    }
  }

  // ---- Other items

  void FindFreeCells() {
    ForEachColumn(_board.Cells(), [this](Cell& cell) {
      if (!IsFree(cell)) return;
      if (cell.TileAttributes.Has(CellAttribute::CA_TC_Start)) _chests.push_back(&cell);
      const bool isGround = IsGroundForItem(cell.TileType);
      if (isGround) {
        _ground.push_back(&cell);
      } else if (IsBlockerForItem(cell.TileType, cell.CellType) && !IsItemNear(_board, cell)) {
        _blockers.push_back(&cell);
      }
    });
    _outlined = _ground;
    _outlined.insert(_outlined.end(), _blockers.begin(), _blockers.end());
  }

  void ChooseItems() {
    Random& chance = _board.Chance();
    const UserData& player = _board.Player();
    Items needed;
    for (const auto& [item, count] : _needed) {
      if (!IsSeasonal(item))
        needed.insert(needed.end(), static_cast<std::size_t>(std::max(count, 0)), item);
    }
    _plan = PlanItems(_board.LevelNumber(), static_cast<int>(_ground.size()),
                      static_cast<int>(_blockers.size()), static_cast<int>(needed.size()),
                      IsAnyPowerupUnlocked(player));
    _wanted.assign(needed.begin(), needed.begin() + _plan.needed);
    for (int i = 0; i < _plan.pots; ++i) _wanted.push_back(GetRandomResourcePot(chance));
    _wanted.insert(_wanted.end(), static_cast<std::size_t>(_plan.universalCharges),
                   ItemType::Insta_universal);

    _groundItems = Catalogue().XMLItemsData.ItemsInGroundTiles;
    std::erase_if(_groundItems, IsSeasonal);
    chance.Shuffle(_groundItems);
    const int known = static_cast<int>(player.InventoryItems.size());
    const int others = std::min({_plan.others, static_cast<int>(_groundItems.size()),
                                 std::max(kMostItemsInBag - known, 0)});
    if (known <= kMostItemsInBag - 2) {
      _wanted.insert(_wanted.end(), _groundItems.begin(), _groundItems.begin() + others);
    }
  }

  CellList ChooseCells() {
    Random& chance = _board.Chance();
    CellList chosen;
    chance.Shuffle(_ground);
    for (int i = 0; i < _plan.groundCells && !_ground.empty(); ++i) {
      Cell* cell = _ground.front();
      RemoveNeighbours(_ground, *cell);
      chosen.push_back(cell);
    }
    chance.Shuffle(_blockers);
    _blockers.resize(static_cast<std::size_t>(_plan.blockerCells));
    chosen.insert(chosen.end(), _blockers.begin(), _blockers.end());
    chance.Shuffle(chosen);
    return chosen;
  }

  void HideSeasonalItems(CellList& cells) {
    constexpr int kFew = 2;
    const bool isPumpkin = _needed.Contains(ItemType::special_item_pumpkin);
    const ItemType item =
        isPumpkin ? ItemType::special_item_pumpkin : ItemType::special_item_candy_cane;
    int count = _needed.Get(item);
    if (count > kFew) count = _board.Chance().Range(kFew, kFew + 2);
    for (; count > 0 && !cells.empty(); --count) {
      Hide(*cells.front(), item);
      cells.erase(cells.begin());
    }
  }

  // Chests don't contain items that play itself depends on.
  void FillChests(const Items& source) {
    _board.Chance().Shuffle(_wanted);
    Items items = _wanted;
    items.insert(items.end(), source.begin(), source.end());
    std::erase_if(items, [](ItemType item) {
      const ItemKind kind = KindOf(item);
      return kind == ItemKind::InstaCharge || kind == ItemKind::Map || kind == ItemKind::ChestKey;
    });
    for (std::size_t i = 0; i < std::min(items.size(), _chests.size()); ++i) {
      _chests[i]->HiddenItem = items[i];
      RemoveOne(_wanted, items[i]);
    }
  }

  // Wanted items come first, then others, as long as the player doesn't own too many.
  void FillGround(const CellList& cells) {
    int owned = 0;
    for (const auto& [item, count] : _board.Player().InventoryItems) owned += count;
    const int room = std::clamp(kMostItemsInBag - owned, 0, kMostItemsInBag);
    _groundItems.resize(std::min(_groundItems.size(), static_cast<std::size_t>(room)));
    _board.Chance().Shuffle(_groundItems);
    _board.Chance().Shuffle(_wanted);
    RemoveOne(_wanted, ItemType::map);
    Items items = _wanted;
    items.insert(items.end(), _groundItems.begin(), _groundItems.end());
    for (std::size_t i = 0; i < std::min(items.size(), cells.size()); ++i)
      Hide(*cells[i], items[i]);
  }

  // Around the item, but not quite centred on it
  void Outline(Cell& itemCell) {
    constexpr int kReach = 3;
    Random& chance = _board.Chance();
    const BoardPos shift{chance.Range(-1, 2), chance.Range(-1, 2)};
    const BoardPos corner = itemCell.BoardPos + shift - BoardPos{kReach, kReach};
    ShowHighLighteOnCell(_board, itemCell, itemCell);
    for (Cell* cell : CellsOfBlock(_board, corner, {2 * kReach + 1, 2 * kReach + 1})) {
      if (cell != &itemCell && Contains(_outlined, cell)) {
        ShowHighLighteOnCell(_board, itemCell, *cell);
      }
    }
  }

  MatchBoard& _board;
  ::MatchBoardData& _data;
  const ItemCounts& _needed;
  ItemPlan _plan;
  CellList _ground, _blockers, _chests;  // without an item
  CellList _outlined;                    // that may show an outline
  CellList _cellsWithItems;
  Items _wanted;       // and not placed yet
  Items _groundItems;  // from the catalogue, in random order
};

int MaxItems(int level) {
  if (level < 16) return 20;
  return level > 41 ? 6 : 6 + (42 - level) * 3 / 4;
}

int MissingKeys(const BadgeStatistic& goals, const std::vector<TreasureChest>& chests, int keys) {
  const auto puzzles = std::ranges::count_if(chests, [](const TreasureChest& chest) {
    return chest.Type == TreasureChestType::TCT_RevudeGame && !chest.IsOpened;
  });
  const int missing =
      goals.TrasureChestsTotal - keys - goals.TrasureChestsOpened - static_cast<int>(puzzles);
  LogInfo("Keys To Put {}", missing);
  return missing;
}

// Hides keys in free cells; returns how many found no place.
template <class T>
int LayKeys(const std::vector<T*>& cells, int count) {
  for (T* cell : cells) {
    if (count <= 0) break;
    if (cell->HiddenItem != ItemType::None) continue;
    cell->HiddenItem = ItemType::gold_treasure_chest_key;
    LogInfo("Added an additional key into cell{}", cell->BoardPos.ToString());
    --count;
  }
  return std::max(count, 0);
}

template <class T>
int CountKeys(const std::vector<T*>& cells) {
  return static_cast<int>(std::ranges::count(cells, ItemType::gold_treasure_chest_key,
                                             [](const T* cell) { return cell->HiddenItem; }));
}

}  // namespace

ItemPlan PlanItems(int level, int groundCells, int blockerCells, int needed, bool hasPowerUps) {
  ItemPlan plan;
  if (level >= kFirstLevelWithRandomItems) {
    const int total = std::min((groundCells + blockerCells) / 20, 20);
    plan.pots = total * 3 / 10;
    plan.universalCharges = hasPowerUps ? plan.pots : 0;
    const int rest = total - plan.pots - plan.universalCharges;
    plan.needed = std::min(needed, rest * 7 / 10);
    plan.others = rest - plan.needed;
  }
  if (level >= kFirstLevelWithRandomCells) {
    plan.groundCells = std::min(MaxItems(level), groundCells / 40);
    plan.blockerCells = std::min(MaxItems(level), blockerCells / 20);
  }
  return plan;
}

void HideItems(MatchBoard& board, const ItemCounts& needed) {
  Placement(board, needed).Run();
}

void CheckBoardForKeys(MatchBoard& board, bool reloaded) {
  constexpr ItemType kKey = ItemType::gold_treasure_chest_key;
  const MatchBoardData& data = board.MatchBoardData();
  SavedLevelData& saved = board.Player().SavedActiveLevelData;
  const int inBag = saved.InGameInventoryItems.Get(kKey);
  if (!reloaded) {
    CellList cells;
    ForEachColumn(board.Cells(), [&](Cell& cell) {
      if (CanHideItem(cell)) cells.push_back(&cell);
    });
    const int keys = CountKeys(cells) + inBag;
    LayKeys(cells, MissingKeys(data.BadgeStatistic, data.TreasureChestsData, keys));
    return;
  }
  std::vector<CellSaveData*> cells;
  for (auto& [id, cell] : saved.Cells) {
    if (CanHideItem(cell)) cells.push_back(&cell);
  }
  const int missing = MissingKeys(saved.BoardData.BadgeStatistic, data.TreasureChestsData,
                                  CountKeys(cells) + inBag);
  if (LayKeys(cells, missing) == 0) return;
  saved.InGameInventoryItems[kKey] += missing;
  LogInfo("adding needed gold_treasure_chest_key to inventory {}", missing);
}

void ShowHighLighteOnCell(MatchBoard& board, Cell& itemCell, Cell& cell) {
  cell.GlowEffect = true;
  itemCell.HighlightedCells.push_back(cell.BoardPos);
  if (++cell.HighLightsCount == 1) board.View().OutlineChanged(cell);
}

void HideHighLights(MatchBoard& board, Cell& itemCell) {
  for (const BoardPos at : itemCell.HighlightedCells) {
    Cell* cell = board.GetCell(at);
    if (!cell || --cell->HighLightsCount > 0) continue;
    cell->GlowEffect = false;
    board.View().OutlineChanged(*cell);
  }
  itemCell.HighlightedCells.clear();
}
