/*
 * Lets the player swap hexagonal tiles until their pipes are solved. A tile is carried either by
 * dragging it or by one tap to lift it and another to put it down; both ways pass through PickUp,
 * AimAt and PutDown. An index stands for a place on the field, so a swap exchanges the entries in
 * the rules and in the list of objects together. After the swap that solves the level, the water
 * and the wheel are animated.
 */
#include "minigames/puzzles/move_water/move_water_controller.h"

#include <bit>

#include "app/audio/music_manager.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {
namespace {

constexpr Vec2 kPitch{150, 130};
constexpr Vec2 kRoom{1000, 720};
constexpr float kHexRadius = 87;
// Added while following the pointer and when aiming during a drag.
constexpr Vec2 kFingerOffset{0, 55};  // the finger must not hide what it carries
constexpr Vec2 kCarryLimit{640, 330};
constexpr float kCarriedScale = 1.12f;
constexpr float kFlyTime = 0.2f, kPressInterval = 0.2f;

constexpr const char* kColorNames[] = {"blue", "green", "purple", "red"};
// By the number of sides from where a pipe enters to where it leaves.
constexpr const char* kShapeNames[] = {"end", "sharp", "wide", "straight"};

double Now() {
  return GameClock().Time();
}

}  // namespace

bool MoveWaterController::LoadLevel(int level) {
  _level = MiniGamesLevelsContainer::Load<MoveWaterLevel>(EMinigameType::MoveWater, level);
  return _level != nullptr;
}

void MoveWaterController::Build() {
  _rules = MoveWaterRules(*_level, GameRandom());
  // Both are indices into the former level's tiles and would be stale after a rebuild.
  _carried = _target = std::nullopt;
  _flightEnd = 0;
  Find("FinishWater")->SetActive(false);
  // The wheel may still be turning from the last win.
  CancelTweens(Find("Wheel").Get());
  Clear(Field());
  FitField(BoardPos{_level->Columns, _level->Rows}.ToVec2() * kPitch + Vec2{0, 44}, kRoom, 1.35f);
  _hexes.clear();
  for (std::size_t i = 0; i < _rules.Hexes().size(); ++i) {
    // Beds belong to the places: they stay behind when tiles are carried or swapped.
    MakePiece("HexBed", Field(), PlaceOf(i))->MoveToBack();
    _hexes.emplace_back(MakeHex(i));
  }
}

// Centres the grid on the field and shifts odd rows half a cell to the right. In a level of 3 by
// 3, the middle is (1, 1): place {0, 0} lies at (-150, 130), and {0, 1} at x = -75.
Vec2 MoveWaterController::PlaceOf(std::size_t hex) const {
  const BoardPos at = _rules.Hexes()[hex].place;
  const Vec2 middle = BoardPos{_level->Columns - 1, _level->Rows - 1}.ToVec2() / 2;
  const Vec2 cell = at.ToVec2() + Vec2{at.y % 2 ? 0.5f : 0, 0} - middle;
  return {cell.x * kPitch.x, -cell.y * kPitch.y};
}

Object* MoveWaterController::MakeHex(std::size_t index) {
  const MoveWaterRules::Hex& hex = _rules.Hexes()[index];
  Object* object = MakePiece(hex.locked ? "LockedHex" : "Hex", Field(), PlaceOf(index));
  for (std::size_t color = 0; color < hex.pipes.size(); ++color) {
    if (hex.pipes[color] != 0) AddPipe(*object, color, hex.pipes[color]);
  }
  return object;
}

// In the pictures, a pipe enters from the right and bends counter-clockwise.
void MoveWaterController::AddPipe(Object& hex, std::size_t color, unsigned sides) {
  const int first = std::countr_zero(sides), last = static_cast<int>(std::bit_width(sides)) - 1;
  const bool isBackwards = last - first > kHexSides / 2;
  const char* shape = kShapeNames[isBackwards ? kHexSides - (last - first) : last - first];
  Object* pipe = MakePiece("HexPipe", *hex.Child("Pipes"));
  pipe->SetRotation(60.0f * static_cast<float>(isBackwards ? last : first));
  pipe->Get<Image>()->SetSprite(Picture(fmt::format("{}_{}", kColorNames[color], shape)));
  pipe->Child("Water")->Get<Image>()->SetSprite(Picture(fmt::format("water_{}", shape)));
}

// ---- Carrying

std::optional<std::size_t> MoveWaterController::HexAt(Vec2 at) const {
  // Measures from the places, not from where the objects are, so a carried tile still counts at
  // its home.
  return Nearest(at, _hexes.size(), kHexRadius, [this](std::size_t hex) { return PlaceOf(hex); });
}

void MoveWaterController::Press(Vec2 at) {
  // A press too soon after the last accepted one, or while tiles are flying, is dropped without a
  // ripple.
  if (Now() - _pressTime < kPressInterval || Now() < _flightEnd) return;
  _pressTime = Now();
  if (_carried) {
    // The second tap aims at the pressed point itself, without the finger offset that a drag adds.
    AimAt(at);
    return PutDown();
  }
  const std::optional<std::size_t> hex = HexAt(at);
  if (!hex) return Ripple(at);
  MusicManager::PlaySound("move_water_pickup");
  if (!_rules.Hexes()[*hex].locked) return PickUp(*hex);
  RotateTo(_hexes[*hex].Get(), 3, 0.045f).PingPong(4);  // it won't come loose
}

void MoveWaterController::PickUp(std::size_t hex) {
  _carried = hex;
  CancelTweens(_hexes[hex].Get(), Tween::Ending::Complete);
  _hexes[hex]->MoveToFront();
  ScaleTo(_hexes[hex].Get(), {kCarriedScale, kCarriedScale}, 0.1f);
}

// A tapped hex keeps following the mouse.
void MoveWaterController::Step(float seconds) {
  PuzzleBoard::Step(seconds);
  if (!_carried || !CanPlay()) return;
  const Vec2 at = PointerPlace() + kFingerOffset;
  // The limit is converted to the field's own units: at a scale of 1.25, 640 by 330 becomes 512 by
  // 264.
  const Vec2 limit = kCarryLimit / Field().Scale().x;
  _hexes[*_carried]->SetPosition(
      {std::clamp(at.x, -limit.x, limit.x), std::clamp(at.y, -limit.y, limit.y)});
}

void MoveWaterController::Move(Vec2 at) {
  if (_carried && IsDragging()) AimAt(at + kFingerOffset);
}

void MoveWaterController::Release(Vec2 /*at*/) {
  // A release that ends no drag leaves the tile in hand, to be put down by the next press.
  if (_carried && IsDragging()) PutDown();
}

void MoveWaterController::AimAt(Vec2 at) {
  if (_target) _hexes[*_target]->Child("Highlight")->SetActive(false);
  _target = HexAt(at);
  // Neither the carried tile's own place nor a locked tile can be a target; dropping there sends
  // the tile home.
  if (_target && (_target == _carried || _rules.Hexes()[*_target].locked)) _target.reset();
  if (_target) _hexes[*_target]->Child("Highlight")->SetActive(true);
}

void MoveWaterController::PutDown() {
  MusicManager::PlaySound("move_water_putdown");
  _flightEnd = Now() + kFlyTime;
  // Needs a carried tile. Clearing it here also stops Step from setting the position, which would
  // fight the flight home.
  const std::size_t from = *std::exchange(_carried, std::nullopt);
  if (!_target) return FlyHome(from);

  const std::size_t to = *std::exchange(_target, std::nullopt);
  _hexes[to]->Child("Highlight")->SetActive(false);
  _rules.Swap(from, to);
  // Keeps the objects in step with the rules; each then flies to the place of its new index.
  std::swap(_hexes[from], _hexes[to]);
  FlyHome(from);
  FlyHome(to);
  if (_rules.IsSolved()) Run(LevelPassed());
}

// Also brings back the normal size after carrying. Earlier tweens are cancelled so that they don't
// compete for position or scale.
void MoveWaterController::FlyHome(std::size_t hex) {
  Object* object = _hexes[hex].Get();
  CancelTweens(object);
  object->MoveToFront();
  MoveTo(object, PlaceOf(hex), kFlyTime).Curve(Ease::OutQuad);
  ScaleTo(object, {1, 1}, kFlyTime);
}

Routine MoveWaterController::LevelPassed() {
  // Slightly longer than the flight, 0.25 against 0.2 seconds, so the water appears only after
  // both tiles have landed.
  constexpr float kLastMove = kFlyTime + 0.05f;
  OnWinMinigame(kLastMove);
  co_await Seconds(kLastMove);
  for (const Ref<Object>& hex : _hexes) {
    for (const auto& pipe : hex->Child("Pipes")->Children()) FadeTo(pipe->Child("Water"), 1, 0.3f);
  }
  Find("FinishWater")->SetActive(true);
  const Ref<Object> wheel = Find("Wheel");
  // One full turn from wherever the wheel stands, as a rebuild may have stopped it midway.
  RotateTo(wheel.Get(), wheel->Rotation() + 360, 3).Curve(Ease::InSine);
  MusicManager::PlaySound("move_water_complete");
}

}  // namespace minigames
