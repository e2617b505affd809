#include "minigames/arcade/arcade_board.h"

#include <algorithm>
#include <utility>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "minigames/arcade/arcade_game.h"
#include "minigames/arcade/slots_rewarded_ad_ui_controller.h"
#include "minigames/arcade/vezuveder_reward_script.h"
#include "minigames/mini_game_ui_controller.h"
#include "story/tips/tips.h"
#include "ui/pieces/fly_picture.h"

ArcadeBoard::ArcadeBoard(EMinigameType type) : _game(ArcadeGameOf(type)) {}

void ArcadeBoard::Created() {
  _tally = Find("Tally");
  _events.On(EventManager::OnVezuvederRewardPopupHided, [this] { Host().Hide(); });
}

bool ArcadeBoard::PaysRewards() {
  return GameManager::Flow().GetCurrentScene() != UIConsts::SCENE_ID::MINIGAMES_SCENE;
}

// ---- The start of a run

bool ArcadeBoard::ReloadFromData(int) {
  if (PaysRewards()) {
    MarkTipSeenForGood(_game.openedHold);
    ReleaseTips(_game.openedHold);
    // An extra game is used up at once, so that abandoning the run doesn't keep it.
    _isBought = std::exchange(Player().*_game.extraGame, false);
    _game.StartCooldown();
    Settings().Save();
  }
  RestartMinigame();
  return true;
}

void ArcadeBoard::RestartMinigame() {
  if (_completed) return;
  StopRoutines();
  _collected.clear();
  _unpaid.clear();
  _tally->SetActive(PaysRewards());
  ShowTally();
  StartRun();
}

// ---- The tally

Object& ArcadeBoard::TallyEntry(DailyRewardType type) const {
  return *_tally->Find(NameOf(type));
}

void ArcadeBoard::ShowTally() {
  for (const auto& entry : _tally->Child("Entries")->Children()) {
    entry->Child("Icon")->Get<Image>()->SetTint({1, 1, 1, 0.4f});
    entry->GetInChildren<Label>()->SetText("");
  }
  for (const Reward& reward : _collected) {
    const Object& entry = TallyEntry(reward.type);
    entry.Child("Icon")->Get<Image>()->SetTint({});
    if (reward.amount > 1) entry.GetInChildren<Label>()->SetText(std::to_string(reward.amount));
  }
}

void ArcadeBoard::Collect(Reward reward, const Object* from) {
  constexpr float kFlight = 0.5f;
  if (!PaysRewards() || reward.amount <= 0) return;
  _unpaid.push_back(reward);
  const auto kind = std::ranges::lower_bound(_collected, reward.type, {}, &Reward::type);
  if (kind != _collected.end() && kind->type == reward.type) {
    kind->amount += reward.amount;
  } else {
    _collected.insert(kind, reward);
  }

  Object* icon = TallyEntry(reward.type).Child("Icon");
  if (from) FlyPicture(*from, icon, {.seconds = kFlight, .smallest = 1});
  After(from ? kFlight : 0, [this, icon = Ref<Object>(icon)] {
    ShowTally();
    CancelTweens(icon.Get());
    icon->SetScale(1.5f);
    ScaleTo(icon.Get(), {1, 1}, 0.4f).Curve(Ease::OutBack);
  });
}

void ArcadeBoard::PayTally() {
  if (!_unpaid.empty()) Award(std::exchange(_unpaid, {}));
}

// A program in the background may be ended at any moment.
void ArcadeBoard::FocusChanged(bool focused) {
  if (focused) return;
  PayTally();
  TellCounters();  // a run that the player leaves shows no payout
  Settings().WaitForSaves();
}

// ---- The end of a run

void ArcadeBoard::EndRun() {
  _completed = true;
  PayTally();
}

void ArcadeBoard::FinishRun() {
  EndRun();
  Run(ShowPayout());
}

void ArcadeBoard::FinishWithNoMoves() {
  Object* banner = Find("NoMoves").Get();
  banner->SetActive(true);
  banner->SetScale(0);
  ScaleTo(banner, {1, 1}, 0.35f).Curve(Ease::OutBack);
  FinishRun();
}

Routine ArcadeBoard::ShowPayout() {
  constexpr float kLastLook = 1.2f;
  if (!Host().IsBoardFree()) co_await Until([this] { return Host().IsBoardFree(); });
  co_await Seconds(kLastLook);
  if (_collected.empty()) {
    CompleteGame();
  } else {
    VezuvederRewardScript::Open(_collected, [board = Ref<ArcadeBoard>(this)] {
      if (board) board->CompleteGame();
    });
  }
}

void ArcadeBoard::CompleteGame() {
  const bool isOffered = PaysRewards() && !_isBought;
  Host().HideThen([isOffered, type = _game.type] {
    if (isOffered) SlotsRewardedAdUIController::OfferExtraGame(type);
  });
}
