#include "board/strategies/background_strategy.h"

#include <algorithm>

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/match_prefabs_cache.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "board/view/match_anim_fabrik.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/drawing/drawable.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

namespace {

constexpr float kFadeTime = 0.5f;

float ShareOf(float place, float last) {
  return last == 0 ? 0.5f : std::clamp(place / last, 0.0f, 1.0f);
}

// Follows the camera also behind the last windows, when the board no longer works.
class Landscape : public Component {
 public:
  void LateStep(float /*seconds*/) override {
    if (MatchBoard* board = LevelBoard()) Follow(*board);
  }

  void Follow(MatchBoard& board) {
    constexpr float kLargerThanView = 1.35f;
    constexpr float kWay = 0.05f;  // to each side, as a fraction of the picture's size
    const BoardCamera& view = board.Camera();
    const Vec2 seen = view.ScreenToWorld(view.ScreenSize()) - view.ScreenToWorld({});
    const Vec2 picture = Get<SpriteRenderer>()->Area().Size();
    const float scale = std::max(seen.y * kLargerThanView / picture.y,
                                 seen.x / (1 - 2 * kWay) / picture.x);  // for the widest screens
    GetObject().SetScale(scale);

    const Vec2 camera = view.Position();
    const Vec2 last = WorldPosOf({board.Cells().Width() - 1, board.Cells().Height() - 1});
    const Vec2 share{ShareOf(camera.x, last.x), ShareOf(camera.y, last.y)};
    GetObject().SetPosition(picture * scale * kWay * Vec2{1 - 2 * share.x, 2 * share.y - 1});
  }
};

}  // namespace

std::string BackgroundStrategy::NameOfBackground(UserData& player) {
  return Catalogue().XMLmapData.BackgroundOf(player.GetNeededRandomLevelIndex());
}

void BackgroundStrategy::LoadAhead(UserData& player) {
  const Object* original = MatchPrefabsCache::GetPrefab(NameOfBackground(player));
  if (original) Resources().LoadAhead(*original);
}

void BackgroundStrategy::OnInit(MatchBoard& board) {
  constexpr float kStartDelay = 1;
  _backgroundObject =
      MatchAnimFabrik::InstantiateObjectWithName(NameOfBackground(board.Player()), _parent.Get());
  if (!_backgroundObject) return;
  _fieldFader = Scenes().Copy(*_backgroundObject, _backgroundObject.Get());
  _fieldFader->Get<SpriteRenderer>()->SetSortingLayer(Consts::SORTING_LAYER_UNDERUIEFFECTS);
  _backgroundObject->AddComponent<Landscape>()->Follow(board);

  board.PauseType = BoardPauseType::BPT_Input;
  HideFader(kStartDelay);
  board.AddParalelAction(std::make_shared<ExecuteAction>(
      [&board] { board.PauseType = BoardPauseType::BPT_None; }, kStartDelay + kFadeTime));
  _events.On(EventManager::OnEyeBallClickEvent,
             [this](const EventData& data) { data.Has("clicked") ? ShowFader() : HideFader(); });
}

void BackgroundStrategy::OnUnInit() {
  if (_fieldFader) CancelTweens(_fieldFader.Get());
  Scenes().Destroy(_backgroundObject.Get());
  _events.Clear();
}

void BackgroundStrategy::ShowFader() {
  if (!_fieldFader) return;
  _fieldFader->SetActive(true);
  CancelTweens(_fieldFader.Get());
  FadeTo(_fieldFader.Get(), 1, kFadeTime);
}

void BackgroundStrategy::HideFader(float delay) {
  if (!_fieldFader) return;
  CancelTweens(_fieldFader.Get());
  FadeTo(_fieldFader.Get(), 0, kFadeTime).Delay(delay).Then([this] {
    _fieldFader->SetActive(false);
  });
}
