#pragma once

#include "app/events/event.h"
#include "minigames/minigame_base.h"
#include "shop/rewards/reward.h"

struct ArcadeGame;

// Base of the boards of paying arcade games. It handles everything around a run: the cooldown,
// the tally of rewards, their payout and the offer of another game. The board's template has a
// part "Tally", made from "Prefabs/Minigames/arcade/ArcadeTally".
class ArcadeBoard : public minigames::MinigameBase {
 public:
  void Created() override;
  void RestartMinigame() final;
  void Disabled() override { _unpaid.clear(); }  // the run was left
  void FocusChanged(bool focused) override;
  void Quitting() override { FocusChanged(false); }

  const Rewards& Collected() const { return _collected; }  // in this run, one entry for each kind

 protected:
  explicit ArcadeBoard(EMinigameType type);

  virtual void StartRun() = 0;  // the previous run may still be shown; its routines have stopped
  // Adds to the tally. The reward's picture flies there from `from`, if given.
  void Collect(Reward reward, const Object* from = nullptr);
  void PayTally();  // whatever is still unpaid; the run may go on and bring more
  void EndRun();    // pays the tally, and prevents a restart
  // Shows the rewards and closes the host, once no question covers it. Call once per run.
  void FinishRun();
  void FinishWithNoMoves();  // the same, under the board's banner "NoMoves"

  static bool PaysRewards();  // not in the minigames menu, which has no cooldown

 private:
  bool ReloadFromData(int level) final;
  Object& TallyEntry(DailyRewardType type) const;
  void ShowTally();
  Routine ShowPayout();
  void CompleteGame();

  const ArcadeGame& _game;
  Rewards _collected, _unpaid;
  bool _isBought = false;
  Ref<Object> _tally;
  EventListener _events;
};
