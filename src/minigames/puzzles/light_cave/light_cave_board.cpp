/*
 * Draws the mirrors, crystals and light beams of the cave and turns mirrors on a press. The rules
 * hold the directions and trace the ray; the board rebuilds its beams from that trace after each
 * change and then checks for a win. Objects on the board, in the rules and in the level share one
 * index, so their order must stay the same.
 */
#include "minigames/puzzles/light_cave/light_cave_board.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "engine/ui/canvas.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {
namespace {

constexpr float kPitch = 50;
constexpr Vec2 kFirstCell{-520, -240};
constexpr Vec2 kWalls{680, 385};
constexpr float kTouchRadius = 64;
constexpr float kTurnTime = 0.2f, kGlowTime = 0.15f;

// Each step is a quarter turn clockwise: direction 3 gives -270 degrees. A negative direction,
// which means none is set, is drawn like 0.
float AngleOf(int direction) {
  return -90.0f * static_cast<float>(std::max(direction, 0));
}

// Keeps the coordinate across the ray and takes the other from the wall. The entry cell {10, 12}
// lies at (-20, 360), so upwards gives (-20, 385), where the first beam starts.
Vec2 WallAhead(Vec2 from, BoardPos direction) {
  const Vec2 wall = direction.ToVec2() * kWalls;
  return direction.x != 0 ? Vec2{wall.x, from.y} : Vec2{from.x, wall.y};
}

}  // namespace

Vec2 LightCaveBoard::GetPositionOfSlot(BoardPos cell) {
  return kFirstCell + cell.ToVec2() * kPitch;
}

bool LightCaveBoard::LoadLevel(int level) {
  _level = MiniGamesLevelsContainer::Load<LightCaveLevelData>(EMinigameType::LightCave, level);
  return _level != nullptr;
}

void LightCaveBoard::Build() {
  _rules = LightCaveRules(*_level);
  const Ref<CanvasGroup> light = Find<CanvasGroup>("Beams");
  // After a win the beams may still be fading out; without this and the reset of alpha, a rebuilt
  // level could have invisible light.
  CancelTweens(&light->GetObject());
  light->SetAlpha(1);
  FreeAll("Mirrors");
  FreeAll("Crystals");
  _objects.clear();
  for (const LightCaveObjectData& data : _level->CaveObjects) {
    Object* object = Take(data.IsMirror() ? "Mirrors" : "Crystals", GetPositionOfSlot(data.Cell()));
    object->SetRotation(AngleOf(data.DirectionStart));
    _objects.push_back({object});
  }
  UpdateBeams();
  CheckWinCondition();
}

void LightCaveBoard::ShowSolution() {
  _rules.TurnToSolution();
  for (std::size_t i = 0; i < _objects.size(); ++i) {
    if (_level->CaveObjects[i].IsMirror()) ShowTurn(i);
  }
  UpdateBeams();
  CheckWinCondition();
}

void LightCaveBoard::Press(Vec2 at) {
  const std::optional<std::size_t> touched = Nearest(
      at, _objects.size(), kTouchRadius, [this](auto i) { return _objects[i].object->Position(); });
  if (touched && _objects[*touched].turn.IsRunning()) return;
  // Rotate already turns the mirror in the rules; it refuses a crystal, which then gets the same
  // ripple as a miss.
  if (!touched || !_rules.Rotate(*touched)) return Ripple(at);
  MusicManager::PlaySound("LC_mirror_clicked");
  ShowTurn(*touched);
  UpdateBeams();
  CheckWinCondition();
}

void LightCaveBoard::ShowTurn(std::size_t mirror) {
  Shown& shown = _objects[mirror];
  const float angle = AngleOf(_rules.Direction(mirror));
  // Starting one step back gives a single quarter turn even when the direction wraps: from 3 to 0
  // it runs from 90 to 0, and 90 looks the same as the -270 shown before.
  shown.object->SetRotation(angle + 90);
  shown.turn = RotateTo(shown.object.Get(), angle, kTurnTime).Curve(Ease::OutQuad);
}

void LightCaveBoard::UpdateBeams() {
  const LightCaveRules::Ray ray = _rules.Trace();
  FreeAll("Beams");
  Vec2 at = WallAhead(GetPositionOfSlot(LightCaveRules::kEntry), {0, 1});
  for (const std::size_t touched : ray.touched) {
    const Vec2 next = _objects[touched].object->Position();
    AddBeam(std::exchange(at, next), next);
  }
  // A ray that ends at an object has no direction left; any other runs on to the wall, also when
  // it touched nothing.
  if (ray.leaves != BoardPos::Zero) AddBeam(at, WallAhead(at, ray.leaves));

  for (std::size_t i = 0; i < _objects.size(); ++i) {
    Object* glow = _objects[i].object->Child("Lit");
    CancelTweens(glow);
    FadeTo(glow, std::ranges::count(ray.touched, i) > 0 ? 1 : 0, kGlowTime);
  }
}

void LightCaveBoard::AddBeam(Vec2 from, Vec2 to) {
  LayBetween(*Take("Beams"), from, to);
}

void LightCaveBoard::CheckWinCondition() {
  if (!_rules.IsSolved()) return;
  MusicManager::PlaySound("LC_crystal");
  // A solved trace has touched at least one object, and its last is the crystal, so back() is
  // valid here.
  Sparkle(_objects[_rules.Trace().touched.back()].object->Position());
  FadeGroupTo(Find("Beams").Get(), 0, 1).Curve(Ease::InCubic);
  OnWinMinigame();
}

}  // namespace minigames
