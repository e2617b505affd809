#pragma once

#include "app/events/event.h"
#include "minigames/minigame_base.h"
#include "shop/rewards/reward.h"

struct ArcadeGame;

// Base of the boards of the arcade games that pay. It does what surrounds a run: the cooldown, the
// tally of rewards, their payout and the offer of another game. The board's template has a part
// "Tally", made of "Prefabs/Minigames/arcade/ArcadeTally".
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

  virtual void StartRun() = 0;  // whatever lay on the board before; its routines have been stopped
  // Into the tally. Its picture flies there from `from`, if that is given.
  void Collect(Reward reward, const Object* from = nullptr);
  void PayTally();  // what has not been paid yet: the rest of the run may still bring more
  void EndRun();    // nothing can take the tally away from now on
  // Shows what was won and closes the host, as soon as no question lies over it. Once in a run.
  void FinishRun();
  void FinishWithNoMoves();  // the same, under the board's banner "NoMoves"

  static bool PaysRewards();  // not in the menu of minigames, which knows no cooldown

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
