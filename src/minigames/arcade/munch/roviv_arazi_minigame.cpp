/*
 * Shows the food table of `MunchRules` and lets the player serve pairs by two taps or by a drag,
 * both ending in `TryToServe`. `Boom` applies a pair to the rules first and then brings foods,
 * rows, napkins, chain, score and order slip into step with them. `_foods` mirrors the rules' grid
 * with pictures and is shifted the same way. `_isServing` blocks new touches for a short pause,
 * and after the last pair until `StartRun`.
 */
#include "minigames/arcade/munch/roviv_arazi_minigame.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "engine/files/resources.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/pieces/rising_note.h"

namespace minigames {
namespace {

using Link = RovivAraziSlot::Link;

constexpr float kPitch = 94;
constexpr Vec2 kFirstPlate{-2 * kPitch, 2.5f * kPitch};
constexpr float kChainSpeed = 0.4f;  // seconds: the pause after a pair, and the fading of a chain
constexpr int kChainSounds = 8;
constexpr float kHandTime = 0.24f, kHandLift = 130;

Object* Make(std::string_view piece, Object* parent, Vec2 position) {
  Object* made = Scenes().Make("Prefabs/Minigames/munch/" + std::string(piece), parent);
  made->SetPosition(position);
  return made;
}

SpriteRef FoodPicture(int kind) {
  return Resources().GetSprite("art/munch/food_" + std::to_string(kind));
}

void Fall(Object* food, BoardPos to) {
  CancelTweens(food);
  food->SetScale(1);
  MoveTo(food, RovivAraziMinigame::PlaceOf(to), 0.5f).Curve(Ease::OutBounce);
}

}  // namespace

Vec2 RovivAraziMinigame::PlaceOf(BoardPos plate) {
  // Rows count downwards while y points up, hence the minus: row 0 lies at 235, row 5 at -235.
  return kFirstPlate + plate.ToVec2() * Vec2{kPitch, -kPitch};
}

void RovivAraziMinigame::Created() {
  ArcadeBoard::Created();
  Resources().LoadAhead("art/munch");
  _field = Find("Field");
  for (const BoardPos at : _plates.Places()) {
    _plates[at] = Make("Plate", _field->Child("Plates"), PlaceOf(at))->Get<RovivAraziSlot>();
  }
}

void RovivAraziMinigame::StartRun() {
  _rules = MunchRules(GameRandom());
  _score = MunchScore(GameRandom());
  _chain = {};
  _isServing = _isDragging = false;
  // Comes before the foods are destroyed, because it resets the scale of the selected one.
  Select(std::nullopt);
  for (const BoardPos at : _plates.Places()) {
    if (_foods[at]) Scenes().DestroyNow(_foods[at].Get());
    AddFood(at, 0);
    _plates[at]->ShowLink(Link::None);
  }
  ShowNapkins();
  ShowScore();
  Find("NextReward")->SetActive(PaysRewards());
  Find("Practice")->SetActive(!PaysRewards());
  Find("NoMoves")->SetActive(false);
  Find("Order")->SetPosition({0, kHandLift});  // hides the previous run's order
  _changingOrder = Run(ChangeOrder());
}

// ---- The finger

BoardPos RovivAraziMinigame::PlateAt(Vec2 screen) const {
  return Rounded((ScreenToObject(screen, *_field) - kFirstPlate) * Vec2{1, -1} / kPitch);
}

void RovivAraziMinigame::PointerDown(const PointerEvent& event) {
  const BoardPos plate = PlateAt(event.position);
  if (_isServing || !CanPlay() || TryToServe(plate)) return;
  // Pressing the selected plate again, an empty one or a place off the table clears the selection.
  _isDragging = _rules.HasFood(plate) && plate != _selected;
  Select(_isDragging ? std::optional(plate) : std::nullopt);
}

void RovivAraziMinigame::Step(float) {
  // A drag serves as soon as it reaches a fitting neighbour. If it reaches none, the selection
  // outlives it, so a second tap can still finish the pair.
  if (_isDragging && CanPlay()) TryToServe(PlateAt(GameInput().Position()));
}

void RovivAraziMinigame::PointerUp(const PointerEvent&) {
  Step(0);  // a quick finger may come and lift in one frame
  _isDragging = false;
}

void RovivAraziMinigame::Select(std::optional<BoardPos> plate) {
  if (_selected && _foods[*_selected]) _foods[*_selected]->SetScale(1);
  _selected = plate;
  Object* frame = _field->Child("Selected");
  frame->SetActive(plate.has_value());
  if (!plate) return;
  frame->SetPosition(PlaceOf(*plate));
  // Needs a food on the plate; `PointerDown` selects no other.
  _foods[*plate]->SetScale(1.2f);
}

bool RovivAraziMinigame::TryToServe(BoardPos second) {
  if (!_selected || !_rules.CanServe(*_selected, second)) return false;
  const BoardPos first = *_selected;
  Select(std::nullopt);
  _isDragging = false;
  Run(Boom(first, second));
  return true;
}

// ---- A move

Routine RovivAraziMinigame::Boom(BoardPos a, BoardPos b) {
  _isServing = true;
  const MunchRules::Serving serving = _rules.Serve(a, b, GameRandom());
  MusicManager::PlaySound("m_correctSound");
  if (serving.napkinsCleared > 0) MusicManager::PlaySound("m_plate_cleared");
  // Both are eaten before `DropRows`, because `a` and `b` are positions from before the rows move.
  Eat(a);
  Eat(b);
  DropRows(serving.removedRows);
  ShowNapkins();
  AddToChain(a, b);
  AddPoints(MunchRules::kPairPoints, (PlaceOf(a) + PlaceOf(b)) / 2);
  if (serving.napkinsRefreshed) AddPoints(MunchRules::kNapkinPoints, {});
  // A change takes three waits of 0.24 s, longer than the 0.4 s pause between pairs, so the
  // previous one may still be running and would move the same hand.
  _changingOrder.Stop();
  _changingOrder = Run(ChangeOrder());

  const bool isLast = !_rules.FindPair();
  if (isLast) EndRun();
  co_await Seconds(kChainSpeed);
  _isServing = isLast;
  if (isLast) co_await Loose();
}

Routine RovivAraziMinigame::Loose() {
  // Leaves an empty chain behind, so the `ShowChain` at the end of `BreakChain` marks nothing.
  co_await BreakChain(std::exchange(_chain, MunchChain()));
  FinishWithNoMoves();
}

void RovivAraziMinigame::Eat(BoardPos at) {
  constexpr float kTime = 0.15f;
  // Empties the slot at once, so the shrinking picture is no longer shifted or dropped with the
  // rows.
  Object* food = std::exchange(_foods[at], nullptr).Get();
  ScaleTo(food, {0, 0}, kTime);
  Scenes().Destroy(food, kTime);
  Make("Crumbs", _field.Get(), PlaceOf(at));
}

void RovivAraziMinigame::DropRows(const std::vector<int>& removedRows) {
  if (removedRows.empty()) return;
  MusicManager::PlaySound("m_swipe");
  // The same shift as in `MunchRules::Serve`, which keeps pictures and foods at the same positions
  // and leaves the empty slots on top.
  for (const int row : removedRows) MunchRules::ShiftRow(_foods, row);
  const int newRows = static_cast<int>(removedRows.size());
  for (const BoardPos at : _foods.Places()) {
    // New foods start as one block above the table: with two new rows, both begin 188 higher and
    // keep their spacing.
    if (at.y < newRows) AddFood(at, kPitch * static_cast<float>(newRows));
    if (_foods[at]) Fall(_foods[at].Get(), at);
  }
}

void RovivAraziMinigame::AddFood(BoardPos at, float heightAbove) {
  _foods[at] = Make("Food", _field->Child("Foods"), PlaceOf(at) + Vec2{0, heightAbove});
  _foods[at]->Get<Image>()->SetSprite(FoodPicture(_rules.Foods()[at]));
}

void RovivAraziMinigame::ShowNapkins() {
  for (const BoardPos at : _plates.Places()) _plates[at]->ShowNapkin(_rules.Napkins()[at]);
}

// ---- The chain

void RovivAraziMinigame::AddToChain(BoardPos a, BoardPos b) {
  // `Add` clears a chain that breaks, but its plates are still needed for the fading.
  const MunchChain before = _chain;
  if (!_chain.Add(a, b)) {
    Run(BreakChain(before));
    return;
  }
  MusicManager::PlaySound("match_create_" + std::to_string(std::min(_chain.Pairs(), kChainSounds)));
  ShowChain();
}

// Takes the chain by value, as the routine runs on after its caller's copy is gone. Links go out
// newest first and share 0.4 s: with six plates, about 0.067 s each. The final `ShowChain` marks
// again those plates that the current chain shares with the broken one.
Routine RovivAraziMinigame::BreakChain(MunchChain broken) {
  MusicManager::PlaySound("match_create_1");
  if (broken.Pairs() > 1) MusicManager::PlaySound("m_resource_vein_match");
  const std::vector<BoardPos>& plates = broken.Plates();
  for (auto plate = plates.rbegin(); plate != plates.rend(); ++plate) {
    _plates[*plate]->ShowLink(Link::None);
    co_await Seconds(kChainSpeed / static_cast<float>(plates.size()));
  }
  ShowChain();
}

void RovivAraziMinigame::ShowChain() {
  const std::vector<BoardPos>& plates = _chain.Plates();
  for (std::size_t i = 0; i < plates.size(); ++i) {
    // The last two plates are the newest pair: of six, those at 4 and 5. A plate listed twice ends
    // with its later link, since the loop goes from old to new.
    const auto link = i + 2 >= plates.size() ? Link::Newest : Link::Earlier;
    // A row that has come down may have filled the plate again.
    _plates[plates[i]]->ShowLink(_rules.HasFood(plates[i]) ? Link::None : link);
  }
}

// ---- The order and the score

// The hand comes down, takes the slip up behind the awning, and brings it back with the new order.
Routine RovivAraziMinigame::ChangeOrder() {
  const auto move = [this](float hand, float slip) {
    for (const auto& [name, y] : {std::pair{"Arm", hand}, {"Thumb", hand}, {"Order", slip}}) {
      CancelTweens(Find(name).Get());
      MoveYTo(Find(name).Get(), y, kHandTime);
    }
  };
  // Starts from where the slip is now, which may be halfway if a change was stopped.
  const float slip = Find("Order")->Position().y;
  move(slip, slip);
  co_await Seconds(kHandTime);
  move(kHandLift, kHandLift);
  co_await Seconds(kHandTime);
  Find<Image>("FoodL")->SetSprite(FoodPicture(_rules.CurrentOrder()[0]));
  Find<Image>("FoodR")->SetSprite(FoodPicture(_rules.CurrentOrder()[1]));
  move(0, 0);
  co_await Seconds(kHandTime);
  move(kHandLift, 0);
}

void RovivAraziMinigame::AddPoints(int points, Vec2 from) {
  RisingNote::Show("RisingNote", _field.Get(), from, "+" + std::to_string(points));
  if (const std::optional<Reward> won = _score.Add(points, GameRandom())) {
    Object* picture = Find("RewardPicture").Get();
    // The picture still shows the won reward here. `ShowScore` puts in the next one while the
    // picture is scaled to 0, and it then grows back.
    Collect(*won, picture);
    CancelTweens(picture);
    picture->SetScale(0);
    ScaleTo(picture, {1, 1}, 0.35f).Delay(0.3f).Curve(Ease::OutBack);
  }
  ShowScore();
}

void RovivAraziMinigame::ShowScore() {
  const Reward& next = _score.NextReward();
  Find<Label>("Score")->SetText(Localer::GetText("RovivAraziScore", _score.Score()));
  Find<Label>("TargetScore")->SetText(std::to_string(_score.Target()));
  Find<Image>("Progress")->SetFillShare(_score.Progress());
  Find<Image>("RewardPicture")->SetSprite(next.Picture());
  Find<Label>("RewardCount")->SetText(next.amount > 1 ? std::to_string(next.amount) : "");
}

}  // namespace minigames
