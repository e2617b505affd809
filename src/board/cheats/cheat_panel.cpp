#include "board/cheats/cheat_panel.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/services.h"
#include "board/cheats/match_cheats.h"
#include "board/level/level_files.h"
#include "board/match_board_data.h"
#include "data/daily_quest_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/controls.h"

using FORM_ID = UIConsts::FORM_ID;
using SCENE_ID = UIConsts::SCENE_ID;

namespace {

constexpr std::int64_t kTicksPerDay = 864'000'000'000;

void OpenLevelList() {
  GameManager::Flow().TransitToScene(SCENE_ID::DEBUG_LEVELLIST);
}

void AddResources() {
  constexpr int kAmount = 10000;
  for (const auto kind : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
    Player().Resources[kind] += kAmount;
    Player().AddResourceEvent(kind);
    DailyQuestManager::OnCollectResource(kind, kAmount);
  }
}

void RefillPowerUps() {
  for (const auto& [type, state] : Player().PowerUpsState) {
    EventManager::OnPowerUpChangedEvent.Call();
    Player().PowerUpMeter[type] = 1;
    EventManager::OnRepaintPowerUpsMeter.Call();
  }
}

// Adds the missing amount of an item, or the whole amount of a group.
void AddNeeded(std::string_view name, int amount) {
  if (GameData::GetInventoryGroupFromString(name) != ItemGroup::None) {
    return Player().AddItemByGroup(name, amount);
  }
  const auto item = EnumFromAnyCase<ItemType>(name);
  const int missing = amount - Player().InventoryItems.Get(item);
  if (item == ItemType::None || missing <= 0) return;
  Player().AddItem(item, missing);
  LogInfo("{}  Amount Added  {}", name, missing);
}

void CollectQuestItems() {
  if (Player().CurrentQuests.empty()) {
    LogInfo("No active quest found");
  } else {
    const Quest quest = Catalogue().QuestsData.GetGuest(Player().CurrentQuests.front());
    for (const QuestRequiredItem& item : quest.RequiredItems) {
      const bool isGroup = item.ItemType == ItemType::None;
      AddNeeded(isGroup ? item.ItemName : std::string(NameOf(item.ItemType)), item.Amount);
    }
  }
  Player().CurrentDailyQuest.CurrentAmount = Player().CurrentDailyQuest.RequiredAmount;
}

void CollectTributeItems() {
  constexpr int kFirstLevel = 5;
  if (Player().CurrentLevelNumber < kFirstLevel) return;
  TributeElement tribute = Player().currentTribute;
  const auto next = static_cast<std::size_t>(Player().TributesCount);
  const auto& tributes = Catalogue().TributesData.TributeItems;
  if (tribute.UpgradeName == "empty" && next < tributes.size()) tribute = tributes[next];
  for (const TributeItem& item : tribute.RequiredItems) AddNeeded(item.Name, item.Amount);
}

void WinLevel() {
  const auto& data = Player().MatchBoardData();
  if (!data) return;
  Player().AddItem(ItemType::CronicleRune1, data->BadgeStatistic.ItemsInStonesTotal);
  EventManager::OnFinishLevelButtonPressed.Call({{"nextlvl", true}});
  EventManager::OnOpenFormNeededEvent.Call({{"form", FORM_ID::FINISHLEVEL_WINDOW}});
  EventManager::OnCalculateMap.Call();
}

void SkipDay() {
  UserData& player = Player();
  player.LastLoginDateTicksForEvents -= kTicksPerDay + 1;
  const auto days = (player.lastLoginDateTicks - player.LastLoginDateTicksForEvents) / kTicksPerDay;
  LogInfo("Days skipped: {}", days);
  if (days != 3 && days != 5 && days != 10) return;
  TheServices().analytics->Report("player_returned_day_" + std::to_string(days));
}

void LeaveOneMove() {
  const auto& data = Player().MatchBoardData();
  if (Player().TimedMode || !data) return;
  data->MoveCount = 1;
  EventManager::OnChangeMovesEvent.Call();
}

struct PanelButton {
  std::string_view message;
  void (*run)();
};
constexpr PanelButton kButtons[] = {
    {"SelectlevelOnClick",
     [] {
       Player().ClearSavedLevel();
       OpenLevelList();
     }},
    {"ResourceOnClick", AddResources},
    {"UnlockPowerupsOnClick", [] { MatchCheats::UnlockAllPowerUps(Player()); }},
    {"RefillOnClick", RefillPowerUps},
    {"AddGemsOnClick", [] { Player().AddGems(10); }},
    {"CollectTributeItemsOnClick", CollectTributeItems},
    {"WinLevelOnClick", WinLevel},
    {"AddTimeOnClick",
     [] {
       EventManager::OnModeSelect.Call({{"sec", 600}});
     }},
    {"SkipDayForEventsOnClick", SkipDay},
    {"LeaveMoveOnClick", LeaveOneMove},
};

}  // namespace

void CheatPanel::Fields(FieldVisitor& field) {
  field("OpenPos", _openPos);
  field("ClosePos", _closePos);
}

void CheatPanel::Created() {
  for (const PanelButton& button : kButtons) On(button.message, button.run);
  On("CollectQuestItemsOnClick", [this] {
    CollectQuestItems();
    if (const auto button = Find<Button>("CollectQuestItems")) button->SetInteractable(false);
    Slide(!_opened);
  });
  On("SetABButtonOnClick", [this] {
    Player().ABExperimentActive = !Player().ABExperimentActive;
    ShowExperiment();
  });
  On("ButtonSlideOnClick", [this] { Slide(!_opened); });
}

void CheatPanel::Started() {
  After(1, [this] { GetObject().MoveToFront(); });
  ShowExperiment();
  Slide(false);
}

void CheatPanel::Slide(bool open) {
  const float seconds = (open ? UIConsts::SHOW_TWEEN_TIME : UIConsts::HIDE_TWEEN_TIME) / 2;
  MoveAnchoredTo(&GetObject(), open ? _openPos : _closePos, seconds).Then([this, open] {
    _opened = open;
  });
}

void CheatPanel::ShowExperiment() {
  const bool isActive = Player().ABExperimentActive;
  if (const auto label = Find<Label>("SetABButton")) {
    label->SetText(isActive ? "AB Experiment now: Active" : "AB Experiment now: Not Active");
  }
}

void CheatsEnabledController::Started() {
  constexpr float kGrowTime = 2.5f, kLifeTime = 3;
  if (Label* label = GetObject().Get<Label>()) {
    label->SetText(MatchCheats::IsCheatEnabled ? "Cheats enabled!" : "Cheats disabled!");
  }
  ScaleTo(&GetObject(), {2, 2}, kGrowTime);
  Scenes().Destroy(&GetObject(), kLifeTime);
}

void MatchBoardGUI::Created() {
  On("ShowLevelSelectScreen", OpenLevelList);
}

void MatchBoardGUI::Started() {
  if (const auto label = Find<Label>("LevelNameText")) {
    label->SetText(LevelFiles().GetRealLevelNameByTextAssetName(Player()));
  }
}
