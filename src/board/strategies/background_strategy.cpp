#include "board/strategies/background_strategy.h"

#include <algorithm>

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "board/view/match_anim_fabrik.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/drawable.h"
#include "engine/scene_tree.h"
#include "engine/tween.h"

namespace {

constexpr float kFadeTime = 0.5f;

float ShareOf(float place, float last) {
  return last == 0 ? 0.5f : std::clamp(place / last, 0.0f, 1.0f);
}

}  // namespace

void BackgroundStrategy::OnInit(MatchBoard& board) {
  constexpr float kStartDelay = 1;
  constexpr float kLargerThanView = 1.35f;
  const std::string name =
      Catalogue().XMLmapData.BackgroundOf(board.Player().GetNeededRandomLevelIndex());
  _backgroundObject = MatchAnimFabrik::InstantiateObjectWithName(name, _parent.Get());
  if (!_backgroundObject) return;
  const SpriteRenderer* picture = _backgroundObject->Get<SpriteRenderer>();
  const float viewHeight = board.Camera().ScreenToWorld(board.Camera().ScreenSize()).y -
                           board.Camera().ScreenToWorld({}).y;
  const float scale = viewHeight * kLargerThanView / picture->Area().h;
  _backSize = picture->Area().Size() * scale;

  _fieldFader = Scenes().Copy(*_backgroundObject, _backgroundObject.Get());
  _fieldFader->Get<SpriteRenderer>()->SetSortingLayer(Consts::SORTING_LAYER_UNDERUIEFFECTS);
  _backgroundObject->SetScale(scale);
  FollowCamera(board);

  board.PauseType = BoardPauseType::BPT_Input;
  FadeTo(_fieldFader.Get(), 0, kFadeTime).Delay(kStartDelay).Then([this, &board] {
    _fieldFader->SetActive(false);
    board.PauseType = BoardPauseType::BPT_None;
  });
  _events.On(EventManager::OnEyeBallClickEvent,
             [this](const EventData& data) { data.Has("clicked") ? ShowFader() : HideFader(); });
}

void BackgroundStrategy::OnUnInit() {
  Scenes().Destroy(_backgroundObject.Get());
  _events.Clear();
}

void BackgroundStrategy::FollowCamera(MatchBoard& board) {
  constexpr float kWay = 0.05f;  // to each side, as a share of the picture's size
  if (!_backgroundObject) return;
  const Vec2 camera = board.Camera().Position();
  const Vec2 last = WorldPosOf({board.Cells().Width() - 1, board.Cells().Height() - 1});
  const Vec2 share{ShareOf(camera.x, last.x), ShareOf(camera.y, last.y)};
  _backgroundObject->SetPosition(
      {_backSize.x * kWay * (1 - 2 * share.x), _backSize.y * kWay * (2 * share.y - 1)});
}

void BackgroundStrategy::ShowFader() {
  if (!_fieldFader) return;
  _fieldFader->SetActive(true);
  CancelTweens(_fieldFader.Get());
  FadeTo(_fieldFader.Get(), 1, kFadeTime);
}

void BackgroundStrategy::HideFader() {
  if (!_fieldFader) return;
  CancelTweens(_fieldFader.Get());
  FadeTo(_fieldFader.Get(), 0, kFadeTime).Then([this] { _fieldFader->SetActive(false); });
}
