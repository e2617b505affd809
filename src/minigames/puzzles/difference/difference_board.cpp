#include "minigames/puzzles/difference/difference_board.h"

#include "app/audio/music_manager.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {

Vec2 DifferenceBoard::PlaceOfCopy(int copy) {
  constexpr float kFromMiddle = 250;
  return {copy == 0 ? -kFromMiddle : kFromMiddle, 0};
}

bool DifferenceBoard::LoadLevel(int level) {
  _level = MiniGamesLevelsContainer::Load<DifferenceLevel>(EMinigameType::Difference, level);
  if (_level) _rules = DifferenceRules(*_level, GameRandom());
  return _level != nullptr;
}

void DifferenceBoard::Build() {
  _rules.Restart();
  Clear(Field());
  for (const int copy : {0, 1}) {
    Object* scene = MakePiece("DifferencePicture", Field(), PlaceOfCopy(copy));
    scene->Get<Image>()->SetSprite(Resources().GetSprite(_level->Picture));
    for (const DifferenceLevel::Thing& thing : _level->Scenery) AddThing(thing, copy);
  }
  _spots.clear();
  for (std::size_t spot = 0; spot < _level->Spots.size(); ++spot) {
    _spots.emplace_back(AddThing(_level->Spots[spot], _rules.CopyOf(spot)));
  }
  UpdateCountText();
}

Object* DifferenceBoard::AddThing(const DifferenceLevel::Thing& thing, int copy) {
  Object* object = MakePiece("DifferenceThing", Field(), PlaceOfCopy(copy) + thing.Position);
  object->Rect()->SetSize({thing.Size, thing.Size});
  object->Get<Image>()->SetSprite(Resources().GetSprite(thing.Picture));
  return object;
}

void DifferenceBoard::Press(Vec2 at) {
  const std::optional<std::size_t> spot = _rules.Tap(at - PlaceOfCopy(at.x < 0 ? 0 : 1));
  if (!spot) return Ripple(at);
  MusicManager::PlaySound("difference_collect");
  FadeTo(_spots[*spot].Get(), 0, 0.25f);
  for (const int copy : {0, 1}) {
    const Vec2 place = PlaceOfCopy(copy) + _level->Spots[*spot].Position;
    ScaleTo(MakePiece("DifferenceFound", Field(), place), {1, 1}, 0.3f).Curve(Ease::OutBack);
    Sparkle(place);
  }
  UpdateCountText();
  if (_rules.IsSolved()) OnWinMinigame();
}

void DifferenceBoard::UpdateCountText() {
  Find<Label>("ItemsFounded")->SetText(fmt::format("{} / {}", _rules.Found(), _spots.size()));
}

}  // namespace minigames
