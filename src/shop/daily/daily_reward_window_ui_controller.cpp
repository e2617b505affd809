/*
 * Builds a fixed grid of day tiles once, in Created, and redraws it from the player's
 * DailyRewardsTable at each Reset. A tile's press comes back with its index to Claim, which checks
 * the day in the table, pays it and lets that tile play its own change. Level time is held from
 * Reset until the window is hidden.
 */
#include "shop/daily/daily_reward_window_ui_controller.h"

#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "shop/daily/daily_rewards_slot.h"
#include "shop/rewards/reward.h"

namespace {

constexpr float SLOTS_DX = 126, SLOTS_DY = 88;

}  // namespace

void DailyRewardWindowUIController::Open() {
  auto* window = MakeWindow<DailyRewardWindowUIController>("Prefabs/UI/daily/DailyRewardsWindow",
                                                           FORM_ID::DAILY_REWARD_WINDOW);
  if (window) window->Show();
}

void DailyRewardWindowUIController::Created() {
  ShopWindow::Created();
  OnClose([this] { Hide(); });
  const Ref<Object> container = Part("SlotsContainer");
  for (std::size_t i = 0; i < SLOTS_COUNT; ++i) {
    Object* tile = Scenes().Make("Prefabs/UI/daily/DailyRewardsSlot", container.Get());
    tile->SetName(fmt::format("DailyRewardsSlot_{}", i + 1));
    const std::size_t row = i / SLOTS_COLS, column = i % SLOTS_COLS;
    // Rows go down along negative y. Tile 7, for example, is in row 1 and column 1, so it stands
    // at (126, -88).
    tile->SetPosition({static_cast<float>(column) * SLOTS_DX, -static_cast<float>(row) * SLOTS_DY});
    _slots.emplace_back(tile->Get<DailyRewardsSlot>())->OnClaim = [this, i] { Claim(i); };
  }
}

void DailyRewardWindowUIController::Reset() {
  _timeStop.Take();
  ReInit();
}

void DailyRewardWindowUIController::OnHided() {
  ShopWindow::OnHided();
  _timeStop.Release();
}

void DailyRewardWindowUIController::ReInit() {
  UserData& player = Player();
  for (std::size_t i = 0; i < _slots.size(); ++i) {
    // A table shorter than the grid leaves the spare tiles hidden, and they are skipped before the
    // table is indexed.
    _slots[i]->SetActive(i < player.DailyRewardsTable.size());
    if (!_slots[i]->IsActive()) continue;
    DailyReward& day = player.DailyRewardsTable[i];
    if (day.Collected == DailyReward::Locked && day.DayNum <= player.gameDayCount) {
      day.Collected = DailyReward::Claimable;
    }
    _slots[i]->FillSlot(day);
    // Its button reaches into the next row.
    if (day.Collected == DailyReward::Claimable) _slots[i]->GetObject().MoveToFront();
  }
  // A realDayCount of 29 leaves 1 and takes the singular text; from 30 on the line is blank.
  const int left = static_cast<int>(SLOTS_COUNT) - player.realDayCount;
  const char* key = left == 1 ? "UI.DR_DaysLeft_singular" : "UI.DR_DaysLeft_plural";
  SetText("ResetInfoText", left > 0 ? Localer::GetText(key, left) : "");
}

void DailyRewardWindowUIController::Claim(std::size_t index) {
  DailyReward& day = Player().DailyRewardsTable[index];
  // The table decides, not the button, so a repeated press on a claimed day pays nothing.
  if (day.Collected != DailyReward::Claimable) return;
  day.Collected = DailyReward::Claimed;
  Award(RewardsOf(day));
  TellCounters();
  _slots[index]->ShowCollect();
}
