/*
 * Connects swipes, rules and picture of the building game. PointerUp leaves a swipe in _swipe, and
 * the Play routine takes it from there and awaits a whole Turn before the next. In a turn _game
 * changes first, then _tiles replays the slides it reported, so the picture lags behind the rules
 * until the tweens end. The reward for _nextBuilding is drawn ahead, so that it can be announced
 * before it is earned.
 */
#include "minigames/arcade/vezuveder/vezuveder_manager.h"

#include <algorithm>
#include <utility>

#include "app/audio/music_manager.h"
#include "board/cheats/match_cheats.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace {

constexpr float BUILDING_PROGRESS_STEP = 160;

}  // namespace

void VezuvederManager::Fields(FieldVisitor& field) {
  field("MinSwipeLength", _minSwipeLength);
}

void VezuvederManager::Created() {
  ArcadeBoard::Created();
  _tiles.Create(*Find("Field"));
  _announcement = Find("Announcement");
  _strip = Find("Buildings");
  for (int level = 0; level < VezuvederGame::kLevels; ++level) {
    Object* step = Scenes().Make("Prefabs/Minigames/vezuveder/VezuvederStep", _strip.Get());
    // The spacing must match UpdateBuildingsProgress, which shifts the strip by the same step per
    // level.
    step->SetPosition({BUILDING_PROGRESS_STEP * static_cast<float>(level), 0});
    step->Child("Building")->Get<Image>()->SetSprite(VezuvederTiles::BuildingPicture(level));
    step->Child("Arrow")->SetActive(level + 1 < VezuvederGame::kLevels);
  }
}

// ---- Swipes

void VezuvederManager::PointerDown(const PointerEvent& event) {
  if (CanPlay()) _firstPressPos = ScreenToObject(event.position, GetObject());
}

void VezuvederManager::PointerUp(const PointerEvent& event) {
  // Taken out even if play isn't possible now, so an old press can't pair with a later release.
  const std::optional<Vec2> from = std::exchange(_firstPressPos, std::nullopt);
  if (!from || !CanPlay()) return;
  // There is room for one waiting swipe. A later gesture replaces it, and a short or slanted one
  // clears it.
  _swipe = RecogniseSwipe(ScreenToObject(event.position, GetObject()) - *from, _minSwipeLength);
}

void VezuvederManager::Step(float) {
  if (MatchCheats::IsCheatEnabled && CanPlay() && GameInput().KeyPressed("R")) RestartMinigame();
}

// ---- A run

void VezuvederManager::StartRun() {
  _game = VezuvederGame();
  // A swipe left from the run before must not move the new tiles.
  _swipe = Swipe::None;
  _tiles.Clear();
  AddTile();
  AddTile();
  UpdateBuildingsProgress(_game.HighestLevel());

  _nextBuilding = MIN_REWARD_BUILDING_NUM;
  _nextReward = DrawBuildingReward(_nextBuilding, GameRandom());
  ShowNextReward();
  Find("NextReward")->SetActive(PaysRewards());
  Find("Practice")->SetActive(!PaysRewards());
  Find("NoMoves")->SetActive(false);
  Run(Play());
}

Routine VezuvederManager::Play() {
  while (!_game.IsOver()) {
    // The swipe may have come while the tiles were still moving.
    co_await Until([this] { return _swipe != Swipe::None && CanPlay(); });
    // Cleared before the turn starts, so a swipe made during the turn is kept for the next one.
    co_await Turn(std::exchange(_swipe, Swipe::None));
  }
  MusicManager::PlaySound("endGameSound");
  FinishWithNoMoves();
}

Routine VezuvederManager::Turn(Swipe swipe) {
  // Read before the move, as Move changes the field at once and the old value would be lost.
  const int highest = _game.HighestLevel();
  const std::vector<VezuvederGame::Slide> slides = _game.Move(swipe);
  // A swipe that moves nothing costs no turn: no sound, no new tile and no wait.
  if (slides.empty()) co_return;
  MusicManager::PlaySound("moveMadeSound");
  if (std::ranges::any_of(slides, &VezuvederGame::Slide::merges)) {
    MusicManager::PlaySound("matchMadeSound");
  }
  for (const auto& slide : slides) _tiles.Slide(slide);
  // The merging tiles must arrive before they are hidden and their targets show the new level.
  co_await Seconds(VezuvederTiles::MOVE_TWEEN_DURATION);

  for (const auto& slide : slides) {
    if (slide.merges) _tiles.Merge(slide, _game.Levels()[slide.to]);
  }
  // Only a level above the earlier highest counts, so a second tile of the same level brings
  // nothing.
  if (_game.HighestLevel() > highest) GetBuildingReward(_game.HighestLevel());
  AddTile();
  co_await Seconds(VezuvederTiles::CREATE_TWEEN_DURATION);
}

void VezuvederManager::AddTile() {
  const BoardPos cell = _game.AddTile(GameRandom());
  _tiles.Add(cell, _game.Levels()[cell]);
}

// ---- Buildings and their rewards

void VezuvederManager::GetBuildingReward(int level) {
  MusicManager::PlaySound("newPieceSound");
  UpdateBuildingsProgress(level);
  // Levels count from 0 and buildings from 1. Level 1 is building 2 and falls short of the first
  // reward at 3, while level 2 earns it.
  if (level + 1 < _nextBuilding) return;
  // The next reward is drawn at once, as it may be earned before it was shown.
  if (_announcing.IsRunning()) ShowNextReward();
  // The old routine would otherwise go on moving the announcement along with the new one.
  _announcing.Stop();
  // Must come before the next draw, which overwrites the reward that was earned.
  Collect(_nextReward, _announcement->Child("Reward"));
  _nextReward = DrawBuildingReward(++_nextBuilding, GameRandom());
  _announcing = Run(ChangeAnnouncement());
}

void VezuvederManager::UpdateBuildingsProgress(int level) {
  CancelTweens(_strip.Get());
  // The strip moves left until the step of this level is at its origin: level 2 lies at 320, so
  // the strip goes to -320.
  MoveXTo(_strip.Get(), -BUILDING_PROGRESS_STEP * static_cast<float>(level), 0.5f)
      .Curve(Ease::InOutQuad);
  for (int i = 0; const auto& step : _strip->Children()) {
    step->Child("Building")->Get<Image>()->SetTint({1, 1, 1, i++ <= level ? 1 : 0.4f});
  }
}

Routine VezuvederManager::ChangeAnnouncement() {
  constexpr float kWidth = 340, kSlide = 0.4f;
  FadeTo(_announcement->Child("Checkmark"), 1, 0.4f);
  ScaleTo(_announcement->Child("Reward"), {1.2f, 1.2f}, 0.5f).PingPong(2);
  co_await Seconds(1);
  MoveXTo(_announcement.Get(), -kWidth, kSlide).Curve(Ease::InQuad);
  co_await Seconds(kSlide);
  ShowNextReward();
  // ShowNextReward has just put the announcement back in the middle, so it is moved to the right
  // afterwards, to slide in from there.
  _announcement->SetPosition({kWidth, 0});
  MoveXTo(_announcement.Get(), 0, kSlide).Curve(Ease::OutQuad);
}

// Also ends an animation of the announcement.
void VezuvederManager::ShowNextReward() {
  _announcement->Visit([](Object& part) { CancelTweens(&part); });
  _announcement->SetPosition({});
  // ChangeAnnouncement fades the checkmark in, and it must not show beside a reward that is still
  // to be earned.
  SetShownColor(*_announcement->Child("Checkmark"), {1, 1, 1, 0});

  Object& building = *_announcement->Child("Building");
  const SpriteRef picture = VezuvederTiles::BuildingPicture(_nextBuilding - 1);
  // Past the last level there is no picture: building 18 would be level 17, so its image is
  // hidden.
  building.SetActive(picture != nullptr);
  building.Get<Image>()->SetSprite(picture);
  building.GetInChildren<Label>()->SetText(std::to_string(_nextBuilding));

  Object& reward = *_announcement->Child("Reward");
  reward.SetScale(1);
  reward.Get<Image>()->SetSprite(_nextReward.Picture());
  reward.GetInChildren<Label>()->SetText(_nextReward.amount > 1 ? std::to_string(_nextReward.amount)
                                                                : "");
}
