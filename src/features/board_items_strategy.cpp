#include "features/board_items_strategy.h"

#include <fmt/format.h>

#include <utility>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/lesson_places.h"
#include "board/match_board.h"
#include "data/analytics_holder.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "features/item_kinds.h"
#include "features/resources_strategy.h"

using FORM_ID = UIConsts::FORM_ID;

namespace {

constexpr float kFlightTime = 0.9f;  // to a panel beside the board
constexpr float kBagTime = kFlightTime + 1.5f;

void ShowFinishWindow() {
  if (GameManager::Instance()) GameManager::Flow().ShowFinishWindow();
}

bool IsSomethingOpen() {
  const GameManager* game = GameManager::Instance();
  return game && game->IsInitialized() && GameManager::Flow().CheckIfHasActivePopUp();
}

void SendRuneAnalytics(UserData& player) {
  const int level = player.CurrentLevelNumber;
  const std::size_t found = player.ChronicleRunesOnlvl.size();
  if (level == 3 || level == 4) {
    player.AddAnalyticsEvent(
        fmt::format("zz_{:03}_0{}_rune_found", level, found == 1 ? "30_first" : "40_second"));
  } else if (level >= 5 && static_cast<int>(found) == player.TotalRunesOnLevel) {
    player.AddAnalyticsEvent(
        fmt::format("zz_{:03}_{}_find_last_rune", level, AnalyticsHolder::GetLastRuneCode(level)));
  }
}

}  // namespace

void BoardItemsStrategy::OnInit(MatchBoard& board) {
  _board = &board;
  const MapPointData* level =
      board.Player().MapPointsData.Find(std::to_string(board.LevelNumber()));
  _levelAlreadyPlayed = level && level->State >= 2;
  if (!_reloaded) HideItems(board, _needed);
  CheckBoardForKeys(board, _reloaded);
  _events.On(EventManager::OnNeedTutor22Event, [this] {
    _isTipOpen = false;
    HandOverWaiting();
  });
}

void BoardItemsStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float value,
                                    BoardPos at) {
  if (type == BoardValueType::BVT_RestoreLevel) After(0, [this] { EndAfterLastRune(); });
  const bool isFromChest = type == BoardValueType::BVT_CollectItem;
  if (type != BoardValueType::BVT_TileGet && !isFromChest) return;
  Cell* cell = board.GetCell(at);
  if (!cell || cell->HiddenItem == ItemType::None) return;
  const bool isFromRock = static_cast<int>(value) == static_cast<int>(TileType::TT_ItemRock);
  board.SetBoardValue(BoardValueType::BVT_HiddenItemFound, static_cast<int>(cell->HiddenItem),
                      isFromRock ? -1 : 1, at);
  Collect(*cell, isFromChest);
}

void BoardItemsStrategy::Settle(MatchBoard& board) {
  FeatureStrategy::Settle(board);
  HandOverWaiting();
  FeatureStrategy::Settle(board);
}

// ---- The find

void BoardItemsStrategy::Collect(Cell& cell, bool isFromChest) {
  const UserData& player = _board->Player();
  const Find find = Identify(cell);
  const ItemKind kind = KindOf(find.item);
  if (!isFromChest && IsCollectibleItem(find.item)) CountItem(cell);
  if (kind == ItemKind::ChronicleRune) CollectRune(find);
  RemoveOne(_board->MatchBoardData().MandatoryItems, find.item);
  HideHighLights(*_board, cell);
  cell.HiddenItem = ItemType::None;
  cell.Parts.Remove(CellPart::ItemInRock);
  cell.Parts.Remove(CellPart::MiniMapRune);
  _board->View().ItemInRockChanged(cell);

  _board->View().ItemFound(cell, find.item, COLLECT_ANIMATION_TIME);
  const Vec2 canvas = _board->Camera().WorldToCanvas(WorldPosOf(find.at));
  EventData data{{"x", canvas.x},     {"y", canvas.y},  {"world", WorldPosOf(find.at)},
                 {"item", find.item}, {"moveup", true}, {"count", find.count}};
  const bool needsTip =
      kind == ItemKind::InstaCharge && player.Tutorials && !player.IsTutorialShowed("Tutorial_22");
  if (needsTip) data.Set("tutor22", true);
  EventManager::OnItemCollectedShowAnimaion.Call(data);
  // A tip counts as seen once it shows. If it didn't show, it will never close.
  if (needsTip) _isTipOpen = player.IsTutorialShowed("Tutorial_22");
  AfterOrAtSave(COLLECT_ANIMATION_TIME, [this, find, needsTip] {
    needsTip&& _isTipOpen ? _waiting.push_back(find) : HandOver(find);
  });
}

// Decides only now what a charge or pot contains, so that charges suit the player.
BoardItemsStrategy::Find BoardItemsStrategy::Identify(const Cell& cell) {
  Random& chance = _board->Chance();
  Find find{cell.HiddenItem, 1, cell.BoardPos};
  if (KindOf(find.item) == ItemKind::InstaCharge) {
    const std::vector<ItemType> charges = GetNeededInstaCharges(_board->Player());
    find.item = charges.empty() ? ItemType::RP_gold : chance.Pick(charges);
  }
  if (KindOf(find.item) == ItemKind::ResourcePot) find.item = GetRandomResourcePot(chance);
  if (find.item == ItemType::Gem) {
    const Vec2 amount = Catalogue().GemsInChest;
    find.count = chance.Range(static_cast<int>(amount.x), static_cast<int>(amount.y) + 1);
  }
  if (find.item == ItemType::special_item_pumpkin) {
    _board->CountForDailyQuest(DailyQuestType::Collect_X_Pumpkins);
  }
  if (find.item == ItemType::special_item_candy_cane) {
    _board->CountForDailyQuest(DailyQuestType::Collect_X_Candies);
  }
  return find;
}

void BoardItemsStrategy::CountItem(const Cell& cell) {
  MatchBoardData& data = _board->MatchBoardData();
  ++data.AreaData[cell.AreaIndex].BadgeStatistic.CollectedItems;
  if (++data.BadgeStatistic.CollectedItems >= data.BadgeStatistic.TotalItems) {
    EventManager::OnBonusGoalAchieved.Call({{"type", "itemsCollected"}});
  }
}

void BoardItemsStrategy::CollectRune(const Find& find) {
  UserData& player = _board->Player();
  player.AddItem(find.item, 1);
  player.ChronicleRunesOnlvl.push_back(1);
  SendRuneAnalytics(player);
  for (const char* rune :
       {"tutorial_lvl4_top_left_rune_found", "tutorial_lvl4_bottom_right_rune_found"}) {
    const LessonPlace& place = PlaceOf(rune);
    if (place.level == _board->LevelNumber() && place.from == find.at) {
      player.AddAnalyticsEvent(rune);
    }
  }
  EndAfterLastRune();
}

// Also called in a resumed level, which may have been left before its last window opened.
void BoardItemsStrategy::EndAfterLastRune() {
  UserData& player = _board->Player();
  const int level = _board->LevelNumber();
  const int found = static_cast<int>(player.ChronicleRunesOnlvl.size());
  if (found == 0 || found != player.TotalRunesOnLevel) return;
  const bool isAllDone = CheckFinishLevel(*_board);
  if (isAllDone && level == 1) {
    player.AddAnalyticsEvent("zz_001_070_rune_retrieved");
    After(COLLECT_ANIMATION_TIME, [this] { AskToFinish(); });
  } else if (isAllDone || level == 2 || level == 3) {
    After(COLLECT_ANIMATION_TIME, ShowFinishWindow);
  }
}

// Waits while anything is open: the window may be in use for another question.
void BoardItemsStrategy::AskToFinish() {
  constexpr float kLookAgain = 0.2f;
  if (IsSomethingOpen()) return After(kLookAgain, [this] { AskToFinish(); });
  EventManager::OnOpenFormNeededEvent.Call(
      {{"form", FORM_ID::CONFIRM_WINDOW}, {"type", "pre_finish_popup"}, {"parameter", ""}});
}

// ---- The hand-over

void BoardItemsStrategy::HandOverWaiting() {
  for (const Find& find : std::exchange(_waiting, {})) HandOver(find);
}

void BoardItemsStrategy::HandOver(const Find& find) {
  _board->UpdateBoardStatistic(false);
  // The find's current place: the camera may have moved since.
  const Vec2 canvas = _board->Camera().WorldToCanvas(WorldPosOf(find.at));
  const EventData data{{"x", canvas.x},
                       {"y", canvas.y + MIN_ITEM_POSITION_TO_FLY},
                       {"itemName", GameData::GetStringFromInventoryItem(find.item)}};
  switch (KindOf(find.item)) {
    case ItemKind::ResourcePot:
      return CollectResourcePotItem(find, data);
    case ItemKind::Gem:
      return CollectGems(find, data);
    case ItemKind::InstaCharge:
      return CollectInstaCharger(find, data);
    case ItemKind::ChronicleRune:
      return CollectChronicleRune(find, data);
    case ItemKind::Map:
      return EventManager::OnMapCollectEvent.Call(data);
    case ItemKind::Tool:
      return CollectObstacleItem(find, data);
    default:
      EventManager::OnNeedAddItemToBagEvent.Call({{"time", kBagTime}});
      return CollectObstacleItem(find, data);
  }
}

void BoardItemsStrategy::CollectResourcePotItem(const Find& find, EventData data) {
  int amount = _board->Chance().Range(50, 100);
  if (_levelAlreadyPlayed) amount /= 2;
  const ResourceType resource = find.item == ItemType::RP_stone  ? ResourceType::Stone
                                : find.item == ItemType::RP_wood ? ResourceType::Wood
                                                                 : ResourceType::Gold;
  data.Set("type", GameData::GetStringFromInventoryItem(find.item));
  data.Set("count", PayPlayer(*_board, resource, amount));
  EventManager::OnResourcePotCollectedEvent.Call(data);
}

// Puts the find into this level's bag; refills belong to the player at once.
void BoardItemsStrategy::CollectObstacleItem(const Find& find, const EventData& data) {
  UserData& player = _board->Player();
  EventManager::OnNeedAddItemToBagEvent.Call({{"time", kBagTime}});
  if (find.item == ItemType::refill_powerup || find.item == ItemType::refill_timer) {
    player.AddItem(find.item, 1);
  } else {
    player.ObstacleItems.push_back(find.item);
  }
  EventManager::OnObstacleItemCollectedEvent.Call(data);
}

void BoardItemsStrategy::CollectGems(const Find& find, const EventData& data) {
  EventManager::OnGemsCollectedEvent.Call(data);
  AfterOrAtSave(kFlightTime, [this, count = find.count] { _board->Player().AddGems(count, true); });
}

void BoardItemsStrategy::CollectInstaCharger(const Find& find, EventData data) {
  data.Set("count", find.count);
  EventManager::OnInstaChargeCollectedEvent.Call(data);
  const PowerUpType powerUp = GetPowerUpForInsta(find.item);
  AfterOrAtSave(kFlightTime * 1.2f, [this, powerUp, count = find.count] {
    UserData& player = _board->Player();
    player.PowerUpCounter[powerUp] = count;
    player.PowerUpMeter[powerUp] = 1;
    EventManager::OnPowerUpChangedEvent.Call();
    EventManager::OnRepaintPowerUpsMeter.Call();
  });
}

void BoardItemsStrategy::CollectChronicleRune(const Find& find, EventData data) {
  data.Set("board_x", find.at.x);
  data.Set("board_y", find.at.y);
  EventManager::OnChronicleRuneCollectEvent.Call(data);
  const UserData& player = _board->Player();
  if (_board->LevelNumber() == 4 && player.ChronicleRunesOnlvl.size() == 1 &&
      !player.IsTutorialShowed("Tutorial_46")) {
    EventManager::OnTutorialNeededEvent.Call({{"id", "Tutorial_46"}});
  }
}

bool CheckFinishLevel(MatchBoard& board) {
  const BadgeStatistic& goals = board.MatchBoardData().BadgeStatistic;
  const bool isOpen = goals.ItemsInStonesCollected < goals.ItemsInStonesTotal ||
                      goals.CollectedItems < goals.TotalItems ||
                      goals.ResourceVeinsDepleted < goals.ResourceVeinsTotal ||
                      goals.TrasureChestsOpened < goals.TrasureChestsTotal ||
                      goals.ClearedCrates < goals.TotalCrates ||
                      goals.GroundTilesCollected < goals.GroundTilesTotal ||
                      (!board.BonusGoalText.empty() && !goals.BonusGoal);
  if (isOpen) return false;
  if (goals.MapExplored >= 100) return true;
  EventManager::OnCalculateMap.Call();
  return board.LevelNumber() == 1 || goals.MapExplored >= 100;
}
