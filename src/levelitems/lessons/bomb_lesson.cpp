#include "levelitems/lessons/bomb_lesson.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/level_time.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "levelitems/powerups/power_up_charges.h"
#include "levelitems/powerups/power_ups_dock.h"
#include "story/attention.h"
#include "story/tips/arrow_script.h"
#include "story/tips/edge_arrows.h"
#include "story/tips/spotlight.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tips.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/fly_picture.h"

namespace {

using Tips = TutorialConsts;
using FORM_ID = UIConsts::FORM_ID;

constexpr PowerUpType kBomb = PowerUpType::Bomb;

bool IsSomeWindow() {
  return GameManager::Flow().IsSomeWindow();
}

bool IsBoardCovered() {
  return WhatIsOnScreen() > Attention::Lesson;
}

bool IsPlaying() {
  return LevelBoard() && LevelBoard()->BoardState == GameBoardState::GBS_Normal;
}

// ---- What is on the screen

// Keeps the screen free for the lesson. Requests for other tips are dropped, not queued.
class TipsPause {
 public:
  TipsPause() {
    PauseTips(true);
    _lesson.Take();
  }
  ~TipsPause() { PauseTips(false); }

 private:
  TimeStopHold _lesson{TimeStopHold::Of::Clocks};
};

class Picture {
 public:
  explicit Picture(std::string_view name, Object* parent = nullptr)
      : _object(Scenes().Make(fmt::format("Prefabs/UI/lessons/{}", name), parent)) {}
  ~Picture() { Scenes().Destroy(_object.Get()); }
  Object* Get() const { return _object.Get(); }
  Object* operator->() const { return Get(); }

 private:
  Ref<Object> _object;
};

class Arrow {
 public:
  Arrow(const Object* target, Vec2 offset, Side side)
      : _arrow(ArrowScript::Make("FreePowerupArrowNew")) {
    _arrow->AttachToObject(target, offset, side);
    _arrow->ShowArrow();
  }
  ~Arrow() {
    if (_arrow) _arrow->HideArrow(true);
  }

 private:
  Ref<ArrowScript> _arrow;
};

class Card {
 public:
  Card(PowerUpsDock& bar, std::string_view text)
      : _card("BombUsageTutorialWindow", bar.GetObject().Parent()) {
    _card->Find(text)->SetActive(true);
    FadeGroupTo(_card.Get(), 1, 0.1f);
  }

 private:
  const Picture _card;
};

Arrow PointAt(PowerUpsDock& bar, std::string_view button) {
  return {bar.Find(button).Get(), {0, 55}, kAbove};
}

// ---- The bomb and the rune

bool IsBombInHand() {
  return LevelBoard() && LevelBoard()->ActivePowerUp == kBomb;
}

bool IsInReach(const Cell* rune) {
  return rune->ShowsPart(CellPart::ItemInRock) &&
         IsInSight(WorldPosOf(rune->BoardPos), {200, 50, 200, 200});
}

// Returns null if there is none in reach, or the player is busy.
const Cell* FindRune() {
  MatchBoard* board = LevelBoard();
  const bool isFree = board && Player().Tutorials && WhatIsOnScreen() == Attention::Free &&
                      board->Tutorials.IsPlayerFree() && board->FallCount == 0 &&
                      board->ActivePowerUp == PowerUpType::None &&
                      Player().PowerUpsState.Get(kBomb, -1) == 1;
  if (!isFree) return nullptr;
  const auto found = std::ranges::find_if(board->itemsInRock, IsInReach);
  return found == board->itemsInRock.end() ? nullptr : *found;
}

// Whether the rune is still in its rock, and nothing has come between it and the player.
bool IsStillThere(BoardPos rune) {
  return IsPlaying() && Player().Tutorials && !IsBoardCovered() &&
         !LevelBoard()->Camera().IsMoving() &&
         std::ranges::count(LevelBoard()->itemsInRock, rune, &Cell::BoardPos) > 0;
}

// Only the bomb and the rune are lit. A bomb dropped in the dark returns to the bar.
Routine AskForThrow(PowerUpsDock& bar, BoardPos rune) {
  const Picture outline("RuneOutline");
  outline->SetPosition(WorldPosOf(rune));
  Spotlight light;
  light.Take({"PowerUpBomb"}, {bar.Find("PowerUpBomb").Get(), outline.Get()});
  const Card card(bar, "Text_1");
  while (IsCharged(kBomb) && IsStillThere(rune)) {
    const bool isAiming = IsBombInHand();
    const Arrow arrow =
        isAiming ? Arrow(outline.Get(), {-40, 0}, kLeftOf) : PointAt(bar, "PowerUpBomb");
    co_await Until([=] { return IsBombInHand() != isAiming || !IsStillThere(rune); });
  }
}

// Ends when the bomb is thrown. If anything else interrupts it, it restarts at the next rune.
Routine ThrowBomb(PowerUpsDock& bar) {
  constexpr float kLookTime = 0.85f;
  do {
    const Cell* found = nullptr;
    co_await Until([&] { return (found = FindRune()) != nullptr; });
    const TipsPause pause;
    const BoardPos rune = found->BoardPos;
    if (!IsCharged(kBomb)) GiveCharge(kBomb);
    LevelBoard()->MoveCameraToPos(rune, kLookTime, {}, true);
    co_await Until([] { return !LevelBoard() || !LevelBoard()->Camera().IsMoving(); });
    co_await AskForThrow(bar, rune);
  } while (IsCharged(kBomb));
}

// The player owns the gems before they fly, and gets them only once.
Routine RewardThrow() {
  constexpr int kGems = 8;
  constexpr float kBlastTime = 3.5f;  // until a rune that it has freed is in its slot
  Player().SetTutorialShowed(Tips::TUTORIAL_42);
  Player().AddGemsWithoutMessage(kGems);
  Player().AddAnalyticsEvent("zz_005_050_use_bomb");
  co_await Seconds(kBlastTime);
  co_await Until([] { return !IsSomeWindow(); });  // the blast may have hit the first goal tile
  if (!IsPlaying()) co_return;
  const std::function<void()> flyGem = [] {
    FlyPicture(*FindDock("confirm_window_big/gemIcon/Gem"), FindDock("GemsPanel/GemIcon"),
               {.smallest = 1});
  };
  OpenWindow(FORM_ID::CONFIRM_WINDOW_BIG, {{"caption", Localer::GetText(Tips::TUTORIAL_42_1)},
                                           {"textYes", Localer::GetText("ShopItemNameWatchAd")},
                                           {"callbackYes", flyGem}});
  co_await Until([] { return !IsSomeWindow(); });
  EventManager::OnGemsCountChangedEvent.Call();
  co_await Until([] { return !IsBoardCovered(); });
}

}  // namespace

Routine TeachBomb(PowerUpsDock& bar) {
  constexpr float kFirstLook = 6;
  constexpr int kMoves = 5;
  co_await Seconds(kFirstLook);
  co_await ThrowBomb(bar);
  {
    const TipsPause pause;
    co_await RewardThrow();
    // A charged bomb has no buy button.
    const auto isOver = [moves = LevelData().MovesUsed] {
      return IsBoardCovered() || IsCharged(kBomb) || !Player().Tutorials ||
             LevelData().MovesUsed > moves;
    };
    if (IsPlaying() && !isOver()) {
      const Card card(bar, "Text_2");
      const Arrow arrow = PointAt(bar, "PowerUpBombBuy");
      co_await Until(isOver);
    }
  }
  co_await Until([] { return !IsSomeWindow(); });
  if (WasTipSeen(Tips::TUTORIAL_10) || !WasTipSeen(Tips::TUTORIAL_9)) co_return;
  ShowTip(Tips::TUTORIAL_10, {.at = bar.Find("PowerUpBomb").Get()});
  const int start = LevelData().MovesUsed;
  co_await Until([&] { return LevelData().MovesUsed >= start + kMoves; });
  ShowTip(Tips::TUTORIAL_19, {.at = FindDock("match_3_main_menu/Map/LevelNameFlag")});
}
