/*
 * Draws the flower bed and turns touches into plantings, while `BloomsdayRules` decides what
 * happens on it. A tap passes through `Press` and `Release` to `Plant`, which shows what the rules
 * return and hands over to `GrowAfter` for the next growth. `_state` is Growing from the start of
 * a planting until that growth is shown, and touches are refused meanwhile. `_shown` keeps what
 * the pictures show, so `ShowPlot` animates only plots that differ from it.
 */
#include "minigames/arcade/bloomsday/bloomsday_minigame.h"

#include <fmt/format.h>

#include <utility>

#include "app/audio/music_manager.h"
#include "engine/time/routine.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "minigames/mini_game_ui_controller.h"

namespace minigames {
namespace {

using Content = BloomsdayPlot::Content;

constexpr float kPitch = 93;
constexpr Vec2 kFirstPlot{-2.5f * kPitch, -2.5f * kPitch};
constexpr float kTapTime = 0.3f, kTapSlack = kPitch / 10;
constexpr float kQuick = 0.3f, kSlow = 0.6f;
constexpr float kSeedlingAlpha = 0.5f, kSeedlingScale = 0.6f;

// Inverse of `PlaceOf`: x = -140 gives (-140 + 232.5) / 93 = 0.99, so column 1. Places beyond the
// bed give positions outside the grid, which is why `Press` and `Move` test `Contains`.
BoardPos PlotAt(Vec2 place) {
  return Rounded((place - kFirstPlot) / kPitch);
}

void Become(Object* picture, float alpha, float scale, float seconds) {
  CancelTweens(picture);
  FadeTo(picture, alpha, seconds);
  ScaleTo(picture, {scale, scale}, seconds).Curve(Ease::OutBack);
}

}  // namespace

Vec2 BloomsdayMinigame::PlaceOf(BoardPos plot) {
  return kFirstPlot + plot.ToVec2() * kPitch;
}

void BloomsdayMinigame::Created() {
  PuzzleBoard::Created();
  _marker = Find("Marker");
  _nextFlower = Find("NextFlower");
  FadeTo(_marker.Get(), 1, kQuick).PingPong(-1);
}

void BloomsdayMinigame::Build() {
  _rules = BloomsdayRules(GameRandom());
  // Must be reset together with the pictures: `ShowPlot` skips unchanged plots, so a value left
  // from the last game would leave a new picture undrawn.
  _shown = Grid<BloomsdayPlot>(BloomsdayRules::kSide, BloomsdayRules::kSide);
  Object& bed = *Field().Child("Plots");
  Clear(bed);
  for (const BoardPos at : _plots.Places()) _plots[at] = MakePiece("Plot", bed, PlaceOf(at));
  ShowBed();
  _marker->SetActive(false);
  CancelTweens(_nextFlower.Get());
  _nextFlower->SetScale(0);
  _state = State::Growing;
  Run(GrowAfter(0.1f, false));
}

// ---- The finger

void BloomsdayMinigame::Press(Vec2 at) {
  if (_state == State::Growing || !_plots.Contains(PlotAt(at))) return;
  _state = State::Aiming;
  _tapTime.Stop();
  // The callback is empty because only `IsRunning` matters, in `Release`.
  _tapTime = After(kTapTime, [] {});
  Move(at);
}

void BloomsdayMinigame::Move(Vec2 at) {
  const BoardPos plot = PlotAt(at);
  if (_state != State::Aiming || !_plots.Contains(plot)) return;
  _marker->SetActive(_rules.CanPlant(plot));
  _marker->SetPosition(PlaceOf(plot));
}

void BloomsdayMinigame::Release(Vec2 at) {
  if (_state != State::Aiming) return;
  _state = State::Ready;
  const BoardPos plot = PlotAt(_pressedAt);
  // The slack is 9.3 units. The plot is compared as well, since near a border even such a small
  // move can end on the neighbour.
  const bool isTap =
      _tapTime.IsRunning() && Distance(at, _pressedAt) <= kTapSlack && PlotAt(at) == plot;
  if (!isTap || !CanPlay()) return;
  if (!_rules.CanPlant(plot)) return Ripple(at);
  Run(Plant(plot));
}

// ---- A turn

Routine BloomsdayMinigame::Plant(BoardPos at) {
  _state = State::Growing;
  _marker->SetActive(false);
  CancelTweens(_nextFlower.Get());
  ScaleTo(_nextFlower.Get(), {0, 0}, kQuick);

  // Shown at once, even if a match removes it again.
  Object* plant = _plots[at]->Child("Plant");
  // Reads the next kind before `GrowAfter` draws another. It also updates `_shown`, so a later
  // `ShowBed` leaves the flower alone unless a match has removed it.
  ShowPlot(at, {Content::Flower, _rules.NextKind(), _shown[at].hasDirt});
  SetShownColor(*plant, {});
  plant->SetScale(1.4f);
  // Replaces the tweens that `ShowPlot` has just begun, so the flower shrinks from 1.4 into place.
  Become(plant, 1, 1, kQuick);
  PlayAt("Planted", at);

  const BloomsdayRules::Planting planting = _rules.Plant(at);
  const bool isMatch = !planting.matched.empty();
  MusicManager::PlaySound(isMatch ? "m_match_create" : "m_place_flower");
  if (isMatch) ShowMatch(planting);
  // After a match the wait equals the 0.6 s fade of the removed flowers, so that nothing new grows
  // on a plot that is still fading.
  co_await GrowAfter(isMatch ? kSlow : kQuick, true);
}

void BloomsdayMinigame::ShowMatch(const BloomsdayRules::Planting& planting) {
  for (const BoardPos at : planting.matched) PlayAt("Petals", at);
  for (const BoardPos at : planting.brokenCrates) PlayAt("BrokenCrate", at);
  ShowBed();
  if (!planting.brokenCrates.empty()) MusicManager::PlaySound("m_crateDestroy");
  if (planting.clearedDirt) MusicManager::PlaySound("m_clear_dirt");
  if (planting.replacedSeedling) MusicManager::PlaySound("m_cancel_match");
}

Routine BloomsdayMinigame::GrowAfter(float seconds, bool withSound) {
  co_await Seconds(seconds);
  _rules.Grow(GameRandom());
  ShowBed();
  for (Object* next : {_marker.Get(), _nextFlower.Get()}) {
    next->Get<Image>()->SetSprite(Flower(_rules.NextKind()));
  }
  Become(_nextFlower.Get(), 1, 1, kQuick);
  if (withSound) MusicManager::PlaySound("m_new_flower");

  co_await Seconds(kQuick);
  // Seedlings count as free, so the game ends only when flowers and crates fill the bed. The state
  // then stays Growing, which keeps touches out until the window hides.
  if (_rules.TestNextMovePosibility()) {
    _state = State::Ready;
    co_return;
  }
  co_await Until([this] { return CanPlay(); });
  Host().Hide();
}

// ---- Pictures

void BloomsdayMinigame::ShowBed() {
  for (const BoardPos at : _plots.Places()) ShowPlot(at, _rules.Bed()[at]);
}

void BloomsdayMinigame::ShowPlot(BoardPos at, const BloomsdayPlot& plot) {
  const BloomsdayPlot before = std::exchange(_shown[at], plot);
  if (before == plot) return;
  Become(_plots[at]->Child("Dirt"), plot.hasDirt ? 1 : 0, 1, kQuick);

  Object* plant = _plots[at]->Child("Plant");
  if (plot.content == Content::Empty) {
    return Become(plant, 0, 1.3f, before.content == Content::Crate ? kQuick : kSlow);
  }
  plant->Get<Image>()->SetSprite(plot.content == Content::Crate ? Picture("crate")
                                                                : Flower(plot.kind));
  const bool isNew = before.content == Content::Empty;
  // A new plant grows from nothing; a seedling that becomes a flower goes on from its present
  // size.
  if (isNew) plant->SetScale(0);
  if (plot.content == Content::Seedling) {
    return Become(plant, kSeedlingAlpha, kSeedlingScale, kQuick);
  }
  Become(plant, 1, 1, isNew ? kSlow : kQuick);
}

SpriteRef BloomsdayMinigame::Flower(int kind) const {
  return Picture(fmt::format("flower_{}", kind));
}

// The effects destroy themselves.
void BloomsdayMinigame::PlayAt(std::string_view effect, BoardPos at) {
  MakePiece(effect, *Field().Child("Plots"), PlaceOf(at));
}

}  // namespace minigames
