#include "features/treasure_chest_strategy.h"

#include <algorithm>
#include <utility>

#include "app/events/event_manager.h"
#include "app/services.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "features/blocks.h"
#include "features/map_tiles.h"

namespace {

constexpr float kRewardDelay = 1.5f;

TreasureChest* Find(MatchBoard& board, int id) {
  auto& chests = board.MatchBoardData().TreasureChestsData;
  const auto found = std::ranges::find(chests, id, &TreasureChest::Id);
  return found == chests.end() ? nullptr : &*found;
}

TreasureChest* FindAt(MatchBoard& board, BoardPos at) {
  for (TreasureChest& chest : board.MatchBoardData().TreasureChestsData) {
    if (Contains(chest.Cells, at)) return &chest;
  }
  return nullptr;
}

// A chest belongs to the area around it, and is hidden while that is closed.
void PlaceInArea(TreasureChest& chest, int areaOfMiddle) {
  int area = areaOfMiddle == MatchConsts::HIDDEN_AREA_INDEX ? 0 : areaOfMiddle;
  for (const Cell* cell : chest.Cells) {
    if (cell->AreaIndex >= 0) area = cell->AreaIndex;
  }
  chest.AreaIndex = area;
  for (Cell* cell : chest.Cells) {
    cell->Visible = IsOpenFromStart(area) || area == -1;
    if (!cell->Parts.Has(CellPart::Chest)) continue;
    cell->HiddenParts.Set(CellPart::Chest, !cell->Visible);
    cell->AreaIndex = area;
  }
}

TreasureChest MakeChest(MatchBoard& board, const Layer& layer, BoardPos at, std::string_view type) {
  TreasureChest chest;
  chest.Type = type == "item" ? TreasureChestType::TCT_ItemKey : TreasureChestType::TCT_RevudeGame;
  chest.Pos = at;
  chest.Flipped = layer.At(at.x, at.y).flippedHorizontally;
  chest.Cells =
      CellsOfBlock(board, at - MatchConsts::TreasureChestSize / 2, MatchConsts::TreasureChestSize);
  PlaceInArea(chest, board.GetCell(at)->AreaIndex);
  return chest;
}

bool IsOnClosedChest(MatchBoard& board, BoardPos at) {
  const Cell* cell = board.GetCell(at);
  return cell && board.IsCellInActiveRect(*cell) && cell->CellType == CellType::CT_TreasureChest &&
         cell->ShowsPart(CellPart::Chest) && !cell->IsChip() &&
         !cell->TileAttributes.Has(CellAttribute::CA_OB_Accessible);
}

}  // namespace

void TreasureChestStrategy::OnInit(MatchBoard& board) {
  MatchBoardData& data = board.MatchBoardData();
  std::vector<TreasureChest>& chests = data.TreasureChestsData;
  chests.clear();
  for (const Layer& layer : board.MapData().Layers) {
    if (!layer.NameWithoutIndex.starts_with("TreasureChests")) continue;
    ForEachMapTile(layer, "ChestType", [&](const Layer&, BoardPos at, const std::string& type) {
      chests.push_back(MakeChest(board, layer, at, type));
      chests.back().Id = static_cast<int>(chests.size()) - 1;
      ++data.AreaData[chests.back().AreaIndex].BadgeStatistic.TrasureChestsTotal;
    });
  }
  data.GoldTreasureChestKeysAvailable = data.SilverTreasureChestKeysAvailable = 0;
  data.BadgeStatistic.TrasureChestsTotal = static_cast<int>(chests.size());

  const UserData& player = board.Player();
  if (player.IsCurrentLevelSaved()) {
    for (const int id : player.SavedActiveLevelData.BoardData.OpenedTreasureChests) {
      TreasureChest* chest = Find(board, id);
      if (!chest) continue;
      chest->IsOpened = true;
      ShowOpened(board, chest->Cells, false);
    }
  }

  _events.On(EventManager::OnChestKeyUsedEvent,
             [this, &board](const EventData& e) { OnChestKeyUsedEvent(board, e); });
  _events.On(EventManager::OnHideTreasureChestPopupEvent, [this] {
    _popupVisible = false;
    _pressed = nullptr;
  });
}

void TreasureChestStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int id, float value,
                                       BoardPos at) {
  switch (type) {
    case BoardValueType::BVT_OnMouseDownOnCell:
      return Press(board, at);
    case BoardValueType::BVT_MouseLeaveOnUI:
      if (_popupVisible) ClosePopup();
      _pressed = nullptr;
      return;
    case BoardValueType::BVT_HiddenItemFound:
      return HearOfItem(board, value < 0, at);
    case BoardValueType::BVT_UnlockTreasureChest:
      if (TreasureChest* chest = Find(board, id)) Unlock(board, *chest);
      return;
    case BoardValueType::BVT_UnlockTreasureChestByCheat:
      if (TreasureChest* chest = FindAt(board, at); chest && !chest->IsOpened) {
        chest->IsOpened = true;
        FinishUnlockingAnimation(board, *chest);
        AfterOrAtSave(kRewardDelay, [this, &board, chest] { GiveReward(board, *chest); });
      }
      return;
    default:
      return;
  }
}

// ---- The pop-up

void TreasureChestStrategy::Press(MatchBoard& board, BoardPos at) {
  if (!IsOnClosedChest(board, at)) return ClosePopup();
  const TreasureChest* chest = FindAt(board, at);
  if (_popupVisible && chest != _pressed) ClosePopup();
  if (!chest || chest->IsOpened) return;
  _pressed = chest;
  _overTimer = 0;
}

void TreasureChestStrategy::Update(MatchBoard& board, float seconds) {
  constexpr float kDwell = 0.2f;
  FeatureStrategy::Update(board, seconds);
  if (!_pressed || _popupVisible) return;
  _overTimer += seconds;
  if (_overTimer < kDwell) return;
  _overTimer = 0;
  ShowPopup(board, *_pressed);
}

void TreasureChestStrategy::ShowPopup(MatchBoard& board, const TreasureChest& chest) {
  if (board.MatchBoardData().IsChestWorks) return;
  const Vec2 beside{chest.Flipped ? -0.51f : 0.51f, -0.21f};
  const BoardPos pressed = board.CellOnMouse ? board.CellOnMouse->BoardPos : chest.Pos;
  const Vec2 from = board.Camera().WorldToCanvas(WorldPosOf(pressed));
  const Vec2 to = board.Camera().WorldToCanvas(WorldPosOf(chest.Pos) + beside);
  _popupVisible = true;
  EventManager::OnShowTreasureChestPopupEvent.Call({{"board", &board},
                                                    {"x", from.x},
                                                    {"y", from.y},
                                                    {"finalX", to.x},
                                                    {"finalY", to.y},
                                                    {"chestId", chest.Id},
                                                    {"flipped", chest.Flipped},
                                                    {"chestCenterCell", chest.Pos}});
}

void TreasureChestStrategy::ClosePopup() {
  EventManager::OnHideTreasureChestPopupEvent.Call();
}

// ---- Opening

void TreasureChestStrategy::OnChestKeyUsedEvent(MatchBoard& board, const EventData& data) {
  const TreasureChest* chest = Find(board, data.Get<int>("chestId", -1));
  if (chest && chest->IsOpened) return;
  board.CountForDailyQuest(DailyQuestType::Open_X_TreasureChests);
  if (!chest) return;
  if (data.Has("revude")) {
    _pause = data.Get("covered", 0.0f);
  } else {
    RemoveOne(board.Player().ObstacleItems, data.Get<ItemType>("itemType", ItemType::None));
  }
  board.SetBoardValue(BoardValueType::BVT_UnlockTreasureChest, chest->Id);
}

void TreasureChestStrategy::Unlock(MatchBoard& board, TreasureChest& chest) {
  if (chest.IsOpened) return;
  MatchBoardData& data = board.MatchBoardData();
  data.IsChestWorks = true;
  const float pause = std::exchange(_pause, KEY_TIME);
  After(pause, [this, &board, &chest] { FinishUnlockingAnimation(board, chest); });
  AfterOrAtSave(pause + kRewardDelay, [this, &board, &chest] { GiveReward(board, chest); });

  --(chest.Type == TreasureChestType::TCT_RevudeGame ? data.SilverTreasureChestKeysAvailable
                                                     : data.GoldTreasureChestKeysAvailable);
  ++data.BadgeStatistic.TrasureChestsOpened;
  ++data.AreaData[chest.AreaIndex].BadgeStatistic.TrasureChestsOpened;
  chest.IsOpened = true;
  if (++board.Player().TreasureChestsUnlocked == 5) {
    TheServices().analytics->Report("treasure_chests_5");
  }
}

void TreasureChestStrategy::FinishUnlockingAnimation(MatchBoard& board,
                                                     const TreasureChest& chest) {
  constexpr float kLookDelay = 0.45f, kLookTime = 1;
  board.AddScorePoints(*board.GetCell(chest.Pos), SCORE_FOR_OPEN_TC);
  board.View().PlaySound("treasure_chest_unlock");
  board.View().ChestOpens(chest);
  ShowOpened(board, chest.Cells, true);
  After(kLookDelay, [&board, at = chest.Pos] { board.MoveCameraToPos(at, kLookTime); });
}

// The content is collected like any other find.
void TreasureChestStrategy::GiveReward(MatchBoard& board, const TreasureChest& chest) {
  constexpr float kRefreshDelay = 1, kRestTime = 2.2f;
  const ItemType content = board.GetCell(chest.Pos)->HiddenItem;
  board.SetBoardValue(BoardValueType::BVT_CollectItem, static_cast<int>(content), 0, chest.Pos);
  board.UpdateBoardStatistic(false);
  EventManager::OnTreasureChestGiveReward.Call();
  After(kRefreshDelay, [&board] { board.SetMustRefresh(RefreshType::RT_Normal); });
  After(kRestTime, [&board] { board.MatchBoardData().IsChestWorks = false; });
}

// ---- Keys

void TreasureChestStrategy::HearOfItem(MatchBoard& board, bool isFromRock, BoardPos at) {
  constexpr float kFlightTime = 2;
  const Cell* cell = board.GetCell(at);
  if (!cell || cell->HiddenItem == ItemType::None) return;
  board.View().PlaySound(isFromRock ? "collect_chronicle_rune" : "collect_item");
  if (cell->HiddenItem != ItemType::gold_treasure_chest_key) return;
  EventManager::OnTutorialCloseNeededEvent.Call({{"id", "Tutorial_11"}});  // says where the key is
  AfterOrAtSave(kFlightTime, [&board] { ++board.MatchBoardData().GoldTreasureChestKeysAvailable; });
}
