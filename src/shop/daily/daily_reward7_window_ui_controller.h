#pragma once

#include <vector>

#include "data/level_time.h"
#include "shop/rewards/reward.h"
#include "shop/shop_window.h"

class DailyQuestPage;
class DailyRewardsSlot;
struct ClaimedDay;

// The week of daily rewards on one tab, the daily quest on the other, the medallions above them.
// The player can't leave while something is left to collect; then the window closes itself.
class DailyReward7WindowUIController : public ShopWindow {
 public:
  static constexpr int SLOTS_COUNT = 7;
  static constexpr int kQuestTab = 0, kLoginTab = 1;

  static DailyReward7WindowUIController* Make();  // not shown yet

  void Created() override;
  void Show() override;
  void ShowTab(int tab);  // shows the window too
  void OnClickTabLogin();
  void OnClickQuests();

 private:
  enum class State { Unshown, Idle, LoginChain, QuestChain };

  void OnShowed() override;
  void OnHided() override;
  void UpdateContent();
  void ShowPage(int tab);
  bool CanLeave() const;
  void OnBackKey();

  void ClaimLoginDay(std::size_t index);
  Routine LoginChain(ClaimedDay claimed);
  void OfferQuestCollect();
  void CollectQuest();
  Routine QuestChain();
  Routine OfferDouble(Rewards rewards, bool forDailyQuest);

  State _state = State::Unshown;
  std::vector<Ref<DailyRewardsSlot>> _slots;
  Ref<DailyQuestPage> _questPage;
  TimeStopHold _timeStop;
};

// Shows this window on a tab or, to a player who still has a table of 30 days, the older one.
void OpenDailyRewards(int tab = DailyReward7WindowUIController::kLoginTab);
