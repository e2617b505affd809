#include "levelflow/results/stars_controller.h"

#include <fmt/format.h>

#include "app/audio/music_manager.h"
#include "board/match_board_data.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"
#include "levelflow/level_figures.h"
#include "ui/components/popup_trigger.h"

namespace {

constexpr float STAR_ANIM_ALL_TIME = 0.35f, STAR_ANIM_EXTRA_DELAY = 0.3f;
constexpr float STAR_ANIM_OPACITY_PART = 0.3f;
constexpr Vec2 kComesFrom[] = {{-800, 1200}, {0, 1200}, {800, 1200}};

}  // namespace

void StarsController::Created() {
  for (std::size_t i = 0; i < std::size(kComesFrom); ++i) {
    _stars.push_back(Find(fmt::format("Star_{}", i)));
    _stars.back()->SetActive(false);
  }
}

void StarsController::PlayStars(int count) {
  const std::vector<int>& needed = LevelData().Scores.StarPointsNeeded;
  for (std::size_t i = 0; i < _stars.size(); ++i) {
    if (i < needed.size()) {
      Find<PopupTrigger>(fmt::format("GreyStar_{}", i))->SetText(PointsText(needed[i]));
    }
    Object* bubble = GetObject().Parent()->Child(fmt::format("PlayWindowBubble_{}", i + 1));
    if (bubble) bubble->SetActive(false);  // a finished level has no next star to name
    if (static_cast<int>(i) >= count) continue;
    const float delay = 0.5f + (STAR_ANIM_ALL_TIME + STAR_ANIM_EXTRA_DELAY) * static_cast<float>(i);
    After(delay, [this, i] { PlayStar(i); });
  }
}

void StarsController::PlayStar(std::size_t index) {
  Object* star = _stars[index].Get();
  const Vec2 place = star->Position();
  star->SetActive(true);
  star->Get<CanvasGroup>()->SetAlpha(0);
  star->SetScale(10);
  star->SetPosition(place + kComesFrom[index]);
  FadeGroupTo(star, 1, STAR_ANIM_ALL_TIME * STAR_ANIM_OPACITY_PART);
  MoveTo(star, place, STAR_ANIM_ALL_TIME);
  ScaleTo(star, {1, 1}, STAR_ANIM_ALL_TIME).Then([this, index] { CreateEffect(index); });
}

void StarsController::CreateEffect(std::size_t index) {
  Object* star = _stars[index].Get();
  if (Object* effect = Scenes().Make("Prefabs/UI/statistic_window/StarBurst", star)) {
    Scenes().Destroy(effect, 4);
  }
  ScaleTo(star, {1.2f, 1.2f}, 0.1f).Curve(Ease::InOutSine).PingPong(4);
  MusicManager::PlaySound(fmt::format("star{}", index + 1));
}
