#include "minigames/puzzles/wire/wire_revude_board.h"

#include "app/audio/music_manager.h"
#include "engine/time/tween.h"
#include "minigames/mini_games_levels_container.h"

namespace minigames {

bool WireRevudeBoard::LoadLevel(int level) {
  _level = MiniGamesLevelsContainer::Load<WireRevudeLevelData>(EMinigameType::WireRevude, level);
  return _level != nullptr;
}

void WireRevudeBoard::Build() {
  _rules = WireRules(*_level);
  _drag.reset();
  for (const char* pool : {"Aims", "Lines", "Posts", "Floats"}) FreeAll(pool);
  _aims.clear();
  _joints.clear();
  _lines.clear();
  for (const Vec2 aim : _level->Aims) _aims.emplace_back(Take("Aims", aim));
  for (const auto& point : _level->Points) {
    _joints.emplace_back(Take(point.Movable ? "Floats" : "Posts", point.Start));
  }
  while (_lines.size() < _level->Lines.size()) _lines.emplace_back(Take("Lines"));
  ShowWires();
}

void WireRevudeBoard::Press(Vec2 at) {
  constexpr float kTouchRadius = 44;
  constexpr Vec2 kOutOfReach{1e6f, 0};
  _drag = Nearest(at, _joints.size(), kTouchRadius, [&](std::size_t joint) {
    return _level->Points[joint].Movable ? _rules.Joint(joint) : kOutOfReach;
  });
  if (!_drag) return Ripple(at);
  MusicManager::PlaySound("WP_mouse_down");
  _grip = _rules.Joint(*_drag) - at;
  _joints[*_drag]->MoveToFront();
  ScaleTo(_joints[*_drag].Get(), {1.25f, 1.25f}, 0.1f);
}

void WireRevudeBoard::Move(Vec2 at) {
  if (!_drag) return;
  _rules.Move(*_drag, at + _grip);
  _joints[*_drag]->SetPosition(_rules.Joint(*_drag));
  ShowWires();
}

void WireRevudeBoard::Release(Vec2 /*at*/) {
  if (!_drag) return;
  MusicManager::PlaySound("WP_mouse_up");
  ScaleTo(_joints[*std::exchange(_drag, std::nullopt)].Get(), {1, 1}, 0.1f);
}

void WireRevudeBoard::ShowWires() {
  for (std::size_t i = 0; i < _lines.size(); ++i) {
    const WireRevudeLevelData::Line& line = _level->Lines[i];
    LayBetween(*_lines[i], _rules.Joint(line.From), _rules.Joint(line.To));
  }
  for (std::size_t aim = 0; aim < _aims.size(); ++aim) ShowAim(aim);
  if (!_rules.IsSolved()) return;
  for (const Vec2 aim : _level->Aims) Sparkle(aim);
  OnWinMinigame();
}

void WireRevudeBoard::ShowAim(std::size_t aim) {
  Object* bloom = _aims[aim]->Child("Lit");
  if (bloom->IsActive() == _rules.IsLit(aim)) return;
  bloom->SetActive(_rules.IsLit(aim));
  CancelTweens(bloom);
  bloom->SetScale(0.4f);
  ScaleTo(bloom, {1, 1}, 0.2f).Curve(Ease::OutBack);
}

}  // namespace minigames
