#include "levelitems/lessons/bomb_hands.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/lesson_places.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "levelitems/level_tips.h"
#include "levelitems/powerups/power_up_ui_button.h"
#include "levelitems/powerups/power_ups_dock.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr float kFadeTime = 0.5f;
constexpr auto kLesson = TutorialConsts::TUTORIAL_68;

Object* BombButton() {
  return Scenes().Find("/UICanvas/match_3_main_menu/PowerUpsDock/PowerUpBomb");
}

}  // namespace

// ---- BombHand

Routine BombHand::Carry(Vec2 from, float seconds) {
  const Ref<Object> both = Find("HandWithBomb"), hand = Find("Hand");
  CancelTweens(both.Get());
  CancelTweens(hand.Get());
  both->SetPosition(from);
  hand->SetPosition({});
  Find("Bomb")->SetActive(true);
  Find("Explosion")->SetActive(false);
  FadeTo(hand.Get(), 1, kFadeTime);
  co_await Seconds(kFadeTime);
  MoveTo(both.Get(), Find("Explosion")->Position(), seconds).Curve(Ease::OutSine);
  co_await Seconds(seconds);
}

Routine BombHand::Drop() {
  const Ref<Object> hand = Find("Hand");
  MoveXTo(hand.Get(), 200, kFadeTime);
  FadeTo(hand.Get(), 0, kFadeTime).Delay(kFadeTime);
  co_await Seconds(0.4f);
  Find("Explosion")->SetActive(true);
  co_await Seconds(0.1f);
  Find("Bomb")->SetActive(false);
}

// ---- BombHandArrowTutorialController

void BombHandArrowTutorialController::Started() {
  MatchBoard& board = *LevelBoard();
  const CellList crates = CellsOf(board, kLesson);
  const auto left = std::ranges::find_if(crates, &Cell::IsBlocker);
  _goal = (left == crates.end() ? crates.front() : *left)->BoardPos;
  board.View().ShowFader(kLesson, crates);
  EventManager::OnTutorialNeededEvent.Call({{"id", TutorialConsts::TUTORIAL_61},
                                            {"cell", _goal},
                                            {"part", CellPart::Blocker},
                                            {"offset", Vec2{50, 30}}});
  _events.On(EventManager::OnCheckHandTutorialState, [this] { InitAnimationActions(); });
  _events.On(EventManager::OnPowerUpUsedEvent, [this] {
    constexpr float kPause = 0.5f;
    EndLesson();
    GameClock().After(
        kPause, [] { ShowTip(TutorialConsts::TUTORIAL_62); }, UICanvas());
  });
  InitAnimationActions();
}

// Without its fader the lesson has been interrupted.
void BombHandArrowTutorialController::Step(float /*seconds*/) {
  if (!HasTutorialFader()) EndLesson();
}

void BombHandArrowTutorialController::InitAnimationActions() {
  StopRoutines();
  Run(Play());
}

Routine BombHandArrowTutorialController::Play() {
  for (; _counter < _showingAmount; ++_counter) {
    co_await Until([] { return !GameManager::Flow().IsSomeWindow(); });
    const Vec2 from = BombButton() ? PlaceOnCanvas(*BombButton()) : Vec2{0, -HalfCanvas().y};
    Find("Explosion")->SetPosition(WorldOnCanvas(WorldPosOf(_goal)));
    if (auto* bar = Scenes().FindComponent<PowerUpsDock>()) bar->SetBombBuyButtonInvisible();
    Run(RunArrows(from));
    co_await Carry(from, 2);
    co_await Drop();
    co_await Seconds(1.5f);
  }
  Player().SetTutorialShowed(TutorialConsts::TUTORIAL_62);
  EndLesson();
}

// Three arrows light up one after the other, four times, each time further along the hand's way.
Routine BombHandArrowTutorialController::RunArrows(Vec2 from) {
  constexpr int kSweeps = 4, kArrows = 3, kFrames = 5;
  const Ref<Object> arrows = Find("Arrows");
  const Vec2 way = Find("Explosion")->Position() - from;
  const auto light = [&](int first, int last) {
    for (int i = 0; i < kArrows; ++i) {
      arrows->Child(static_cast<std::size_t>(i))->SetActive(i >= first && i <= last);
    }
  };
  light(0, -1);
  arrows->SetRotation(std::atan2(way.y, way.x) * 180 / kPi);
  co_await Seconds(kFadeTime);
  for (int sweep = 1; sweep <= kSweeps; ++sweep) {
    arrows->SetPosition(from + way * (static_cast<float>(sweep) / (kSweeps + 1)));
    for (int frame = 0; frame < kFrames; ++frame) {
      light(frame - kArrows + 1, frame);
      co_await Seconds(sweep < kSweeps ? 0.035f : 0.1f);
    }
    light(0, -1);
    co_await Seconds(0.1f);
  }
}

void BombHandArrowTutorialController::EndLesson() {
  CloseTip(TutorialConsts::TUTORIAL_61);
  ::EndLesson(kLesson);
  if (auto* bar = Scenes().FindComponent<PowerUpsDock>()) bar->SetBombBuyButtonVisible();
  Scenes().Destroy(&GetObject());
}

// ---- BombHandTutorialController

Routine BombHandTutorialController::Play() {
  const Vec2 from = Find("HandWithBomb")->Position();
  const Ref<Object> chips = Find("Chips"), highlighters = Find("Highlighters");
  for (; _counter < _showingAmount; ++_counter) {
    chips->SetActive(true);
    co_await Carry(from, 1.5f);
    FadeGroupTo(highlighters.Get(), 1, 0.3f);
    co_await Drop();
    chips->SetActive(false);
    FadeGroupTo(highlighters.Get(), 0, 0.1f);
    co_await Seconds(2);
  }
  Scenes().Destroy(&GetObject());
}

// ---- BombPowerupTutorialBtn

void BombPowerupTutorialBtn::Started() {
  _powerUpBtn = BombButton() ? BombButton()->Get<PowerUpUIButton>() : nullptr;
}

void BombPowerupTutorialBtn::LateStep(float /*seconds*/) {
  if (!_powerUpBtn || !_powerUpBtn->IsActive()) return SetActive(false);
  MoveOnCanvas(GetObject(), PlaceOnCanvas(_powerUpBtn->GetObject()));
}

void BombPowerupTutorialBtn::PointerClick(const PointerEvent& event) {
  if (_powerUpBtn) _powerUpBtn->PointerClick(event);
}

void BombPowerupTutorialBtn::BeginDrag(const PointerEvent& event) {
  if (_powerUpBtn) _powerUpBtn->BeginDrag(event);
}
