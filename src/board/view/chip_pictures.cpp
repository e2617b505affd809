#include "board/view/chip_pictures.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/consts.h"
#include "app/move_spline_action.h"
#include "board/view/match_anim_fabrik.h"
#include "data/game_data.h"
#include "engine/basics/random.h"
#include "engine/drawing/drawable.h"
#include "engine/time/tween.h"

namespace {

constexpr std::string_view kChipLayer = "Chips";
constexpr float kHoverHeight = 0.05f, kHoverTime = 0.12f;
constexpr float kFlightTime = 0.79f;  // of chips that fly together
constexpr float kComeTime = 0.15f;    // to fade in
constexpr float kHalfChip = MatchConsts::CELL_SIZE / 200.0f;

float Toward(float value, float target, float step) {
  return value < target ? std::min(value + step, target) : std::max(value - step, target);
}

}  // namespace

// ---- Which chips there are

void ChipPictures::Show(const Cell& cell) {
  constexpr int kLastChip =
      MatchConsts::MaxChipsCount + MatchConsts::MaxSpecialChips + MatchConsts::MaxGemsChipCount;
  Hide(cell);
  if (!cell.Visible || !cell.IsChip() || cell.ChipType > kLastChip) return;
  Put(cell, Make(cell, WorldPosOf(cell.BoardPos)));
}

void ChipPictures::Hide(const Cell& cell) {
  Chip chip = TakeAway(cell);
  Release(chip);
}

ChipPictures::Chip ChipPictures::Make(const Cell& cell, Vec2 home) {
  Chip chip;
  chip.home = home;
  chip.object = _pool.Take(MatchAnimFabrik::ChipName(cell.ChipType), home);
  if (chip.object) chip.sprite = chip.object->Get<SpriteRenderer>();
  if (chip.sprite) chip.sprite->SetSortingLayer(kChipLayer);
  Draw(chip);
  return chip;
}

ChipPictures::Chip* ChipPictures::Find(const Cell& cell) {
  const auto found = _chips.find(cell.GetUniqueId());
  return found == _chips.end() ? nullptr : &found->second;
}

ChipPictures::Chip ChipPictures::TakeAway(const Cell& cell) {
  const auto found = _chips.find(cell.GetUniqueId());
  if (found == _chips.end()) return {};
  Chip chip = std::move(found->second);
  _chips.erase(found);
  return chip;
}

void ChipPictures::Put(const Cell& cell, Chip chip) {
  Hide(cell);
  if (!chip.object) return;
  chip.home = WorldPosOf(cell.BoardPos);
  chip.liftTo = 0;  // it has left the pointer
  chip.selectedFor = cell.GetUniqueId() == _selected ? 0.0f : -1.0f;
  chip.trembles = cell.Highlighted;
  chip.isAtRest = false;
  const auto unseen = _unseen.find(cell.GetUniqueId());
  chip.unseenFor = unseen == _unseen.end() ? 0 : unseen->second;
  Draw(chip);
  _chips[cell.GetUniqueId()] = std::move(chip);
}

void ChipPictures::Release(Chip& chip) {
  _pool.Release(chip.object.Get());
  chip = {};
}

// ---- Movements

void ChipPictures::Start(const Cell& cell, ChipMotion motion) {
  Chip* chip = Find(cell);
  if (!chip) return;
  chip->motion = motion;
  chip->gate = 0;
  chip->isAtRest = false;
  const bool isAbove = motion.kind == ChipMotion::Fall;
  if (chip->sprite) {
    chip->sprite->SetSortingLayer(isAbove ? Consts::SORTING_LAYER_NEWFALLINGCHIPS : kChipLayer);
  }
  Draw(*chip);
}

void ChipPictures::Fall(const Cell& from, const Cell& to) {
  Put(to, TakeAway(from));
  Start(to, {ChipMotion::Fall, WorldPosOf(from.BoardPos) - WorldPosOf(to.BoardPos)});
}

void ChipPictures::Land(const Cell& cell) {
  Chip* chip = Find(cell);
  if (!chip) return;
  const bool isLate = chip->motion.kind == ChipMotion::DropIn;
  if (!isLate) Start(cell, {ChipMotion::Land});
  chip->landsLater = isLate;
}

void ChipPictures::DropIn(const Cell& cell, float height, bool fadesIn, float gate, float delay) {
  Start(cell, {ChipMotion::DropIn, {0, height}, fadesIn, -delay});
  Chip* chip = Find(cell);
  if (!chip) return;
  chip->alpha = chip->alphaTo = 1;
  chip->gate = gate;
  Draw(*chip);
}

void ChipPictures::Swap(const Cell& cell1, const Cell& cell2, bool andBack) {
  const Vec2 way = WorldPosOf(cell2.BoardPos) - WorldPosOf(cell1.BoardPos);
  const auto kind = andBack ? ChipMotion::SwapAndBack : ChipMotion::Swap;
  for (const Cell* cell : {&cell1, &cell2}) {
    if (Chip* chip = Find(*cell)) chip->lift = chip->liftTo = 0;
    Start(*cell, {kind, cell == &cell1 ? way : -way});
  }
}

void ChipPictures::Exchange(const Cell& cell1, const Cell& cell2) {
  Chip chip1 = TakeAway(cell1), chip2 = TakeAway(cell2);
  Put(cell1, std::move(chip2));
  Put(cell2, std::move(chip1));
  Start(cell1, {});
  Start(cell2, {});
}

void ChipPictures::Take(const Cell& cell) {
  Start(cell, {ChipMotion::Vanish});
  Chip chip = TakeAway(cell);
  if (chip.object) _leaving.push_back(std::move(chip));
}

void ChipPictures::FlyTogether(const CellList& chips, const Cell& to) {
  for (const Cell* cell : chips) {
    if (cell == &to) continue;
    Start(*cell, {});
    Chip chip = TakeAway(*cell);
    if (!chip.object) continue;
    if (chip.sprite) chip.sprite->SetSortingLayer(Consts::SORTING_LAYER_TOPEFFECTS);
    const std::string shape = fmt::format("ChipGlowingMove{}", GameRandom().Range(1, 3));
    _flights.push_back({std::move(chip), WorldPosOf(to.BoardPos),
                        Catalogue().XMLSplineData.Get(shape), kFlightTime});
  }
}

void ChipPictures::Shove(const Cell& cell, Vec2 way, float delay) {
  const Chip* chip = Find(cell);
  if (chip && chip->motion.kind == ChipMotion::Rest)
    Start(cell, {ChipMotion::Shove, way, false, -delay});
}

void ChipPictures::Beckon(const Cell& cell, Vec2 way, float seconds) {
  const Chip* chip = Find(cell);
  const bool isBusy =
      chip && chip->motion.kind != ChipMotion::Rest && chip->motion.kind != ChipMotion::Beckon;
  if (isBusy) return;
  Start(cell, seconds > 0 ? ChipMotion{ChipMotion::Beckon, way, false, 0, seconds} : ChipMotion{});
}

void ChipPictures::CarryOff(const Cell& cell, const Cell& center, float delay) {
  const Vec2 way = WorldPosOf(center.BoardPos) - WorldPosOf(cell.BoardPos);
  Start(cell, {ChipMotion::Carry, way, false, -delay});
}

// ---- What the pointer and the rules do to a chip at rest

void ChipPictures::Hover(const Cell& cell, bool isOver) {
  Chip* chip = Find(cell);
  if (!chip) return;
  chip->liftTo = isOver ? kHoverHeight : 0;
  chip->isAtRest = false;
}

void ChipPictures::Select(const Cell& cell, bool isSelected) {
  _selected = isSelected ? cell.GetUniqueId() : -1;
  Chip* chip = Find(cell);
  if (!chip) return;
  chip->selectedFor = isSelected ? 0.0f : -1.0f;
  chip->isAtRest = false;
}

void ChipPictures::Tremble(const Cell& cell) {
  Chip* chip = Find(cell);
  if (!chip) return;
  chip->trembles = cell.Highlighted;
  chip->isAtRest = false;
}

void ChipPictures::Fade(const Cell& cell, float alpha, float seconds) {
  Chip* chip = Find(cell);
  if (!chip) return;
  chip->alphaTo = alpha;
  chip->fadeSpeed = seconds > 0 ? std::abs(alpha - chip->alpha) / seconds : 0;
  if (seconds <= 0) chip->alpha = alpha;
  chip->isAtRest = false;
  Draw(*chip);
}

void ChipPictures::KeepUnseen(const Cell& cell, float seconds) {
  _unseen[cell.GetUniqueId()] = seconds;
  Put(cell, TakeAway(cell));
}

// ---- Each frame

void ChipPictures::Step(float seconds) {
  for (auto& [cell, time] : _unseen) time -= seconds;
  std::erase_if(_unseen, [](const auto& cell) { return cell.second <= 0; });
  for (auto& [id, chip] : _chips) {
    if (!chip.isAtRest) Advance(chip, seconds);
  }
  std::erase_if(_leaving, [&](Chip& chip) {
    Advance(chip, seconds);
    const bool isGone = chip.motion.kind == ChipMotion::Rest;
    if (isGone) Release(chip);
    return isGone;
  });
  std::erase_if(_flights, [&](Flight& flight) {
    const bool isThere = !Advance(flight, seconds);
    if (isThere) Release(flight.chip);
    return isThere;
  });
}

void ChipPictures::Advance(Chip& chip, float seconds) {
  // After a swap, a chip waits in its new place until it belongs there; a chip that was
  // carried off waits out of sight.
  const bool waits = chip.motion.kind == ChipMotion::Swap || chip.motion.kind == ChipMotion::Carry;
  if (!chip.motion.Advance(seconds) && !waits) {
    chip.motion = {std::exchange(chip.landsLater, false) ? ChipMotion::Land : ChipMotion::Rest};
  }
  chip.lift = Toward(chip.lift, chip.liftTo, seconds * kHoverHeight / kHoverTime);
  chip.alpha = Toward(chip.alpha, chip.alphaTo, seconds * chip.fadeSpeed);
  chip.unseenFor = std::max(0.0f, chip.unseenFor - seconds);
  if (chip.selectedFor >= 0) chip.selectedFor += seconds;
  chip.isAtRest = chip.motion.kind == ChipMotion::Rest && chip.lift == chip.liftTo &&
                  chip.alpha == chip.alphaTo && !chip.trembles && chip.unseenFor <= 0 &&
                  chip.selectedFor < 0;
  Draw(chip);
}

void ChipPictures::Draw(Chip& chip) {
  if (!chip.object) return;
  ChipPose pose = chip.motion.Pose();
  pose.place.y += chip.lift;
  if (chip.selectedFor >= 0) pose.scale = pose.scale * (1 + std::sin(chip.selectedFor * 2) / 10);
  if (chip.trembles) {
    constexpr float kMost = 0.02f;
    pose.place += {GameRandom().Range(-kMost, kMost), GameRandom().Range(-kMost, kMost)};
  }
  chip.object->SetPosition(chip.home + pose.place);
  chip.object->SetScale(pose.scale);
  chip.object->SetRotation(pose.rotation);
  if (!chip.sprite) return;
  const float unseen = std::min(1.0f, chip.unseenFor / kComeTime);
  chip.sprite->SetAlpha(pose.alpha * chip.alpha * (1 - unseen));
  chip.sprite->SetSortingOrder(pose.order);
  if (chip.motion.kind == ChipMotion::Carry && chip.motion.time >= 0) {
    chip.sprite->SetSortingLayer(Consts::SORTING_LAYER_TOPEFFECTS);
  }
  const bool isCut = chip.gate > 0 && chip.motion.kind == ChipMotion::DropIn;
  const float lowerEdge = pose.place.y - kHalfChip;
  const float shown = isCut ? std::clamp((chip.gate - lowerEdge) / (2 * kHalfChip), 0.0f, 1.0f) : 1;
  chip.sprite->SetClip({0, 0, 1, shown});
}

// Rises from the board, and shrinks into the chip that it becomes a part of.
bool ChipPictures::Advance(Flight& flight, float seconds) {
  constexpr float kRisen = 1.25f, kArrived = 0.5f;
  flight.time += seconds;
  const float share = std::min(1.0f, flight.time / flight.fullTime);
  if (!flight.chip.object) return false;
  Object& object = *flight.chip.object;
  object.SetPosition(
      PointOnWay(flight.shape, flight.chip.home, flight.to, Eased(Ease::InOutQuad, share)));
  object.SetScale(share < 0.4f
                      ? Lerp(1.0f, kRisen, Eased(Ease::OutQuad, share / 0.4f))
                      : Lerp(kRisen, kArrived, Eased(Ease::InQuad, (share - 0.4f) / 0.6f)));
  return share < 1;
}
