#include "app/loading/loader_splash.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/services.h"
#include "engine/clock.h"
#include "engine/object.h"
#include "engine/rect_layout.h"
#include "engine/tween.h"
#include "engine/ui/controls.h"

using SCENE_ID = UIConsts::SCENE_ID;

namespace {

constexpr float kReadingTime = 3;
constexpr float kWidestPicture = 510;

}  // namespace

void LoaderSplash::Fields(FieldVisitor& field) {
  field("Cards", _cards);
  field("Screen", _screen);
  field("ContentImage", _contentImage);
  field("ContentText", _contentText);
  field("SkipButton", _skipButton);
  field("Logo", _logo);
  field("HalloweenLogo", _halloweenLogo);
}

void LoaderSplash::Created() {
  _events.On(EventManager::OnSceneLoadEvent, [this](const EventData& data) {
    OnSceneLoad(data.Get<std::shared_ptr<SceneLoad>>("loadAsync"));
  });
  _events.On(EventManager::OnHideLoaderEvent, [this] { _inTransition = false; });
  _events.On(EventManager::OnShowLoaderEvent, [this] {
    Show();
    Run(StayWhileLoading(nullptr));
  });
  _events.On(EventManager::OnFastShowLoadingScreenContent,
             [this](const EventData& data) { ShowPreview(data.Get<int>("ID")); });
  _skipButton->Get<Button>()->OnClick([this] { _screen->SetActive(false); });
  _screen->SetActive(false);
  Resources().LoadAhead(GetObject());
}

void LoaderSplash::OnSceneLoad(std::shared_ptr<SceneLoad> load) {
  const GameFlow& flow = GameManager::Flow();
  const SCENE_ID origin = flow.PreviousScene();
  const PlayerStore& player = *TheServices().player;
  // The start scene has a loading screen of its own; only new players get a card.
  if (origin == SCENE_ID::STARTSCENE && player.CurrentLevelNumber() > 1) return;

  const bool isHop = flow.GetCurrentScene() == SCENE_ID::EMPTY_SCENE;
  _inTransition = flow.GetCurrentScene() == SCENE_ID::VAZUR3 || isHop;
  // A stay in the empty scene is no scene to the player: the same card goes on.
  const bool goesOn = origin == SCENE_ID::EMPTY_SCENE && _screen->IsActive();
  Show();
  if (!goesOn) {
    _shownFor = 0;
    const SCENE_ID destination = isHop ? flow.SceneToTransit : flow.GetCurrentScene();
    const auto cards = Resources().Data<LoadingFonData>(_cards);
    if (cards) {
      ShowCard(ChooseLoadingCard(
          *cards, {origin, destination, player.CurrentLevelNumber(), player.IsLevelFinished()},
          GameRandom()));
    }
  }
  if (!isHop) Run(StayWhileLoading(std::move(load)));
}

void LoaderSplash::Show() {
  StopRoutines();
  CancelTweens(_screen.Get());
  if (!_screen->IsActive()) _screen->Get<CanvasGroup>()->SetAlpha(0);
  FadeGroupTo(_screen.Get(), 1, 0.25f);
  _skipButton->SetActive(false);
  if (GameManager::Instance()->HalloweenQuestIsAvailable) _logo->SetSprite(_halloweenLogo);
  _screen->SetActive(true);
}

Routine LoaderSplash::StayWhileLoading(std::shared_ptr<SceneLoad> load) {
  while (_inTransition || (load && !load->done)) {
    if (load) load->allowEntry = _shownFor > kReadingTime;
    co_await NextFrame();
    _shownFor += GameClock().Delta();
  }
  FadeGroupTo(_screen.Get(), 0, 1).Unscaled().Then([this] { _screen->SetActive(false); });
}

void LoaderSplash::ShowCard(const LoadingFonStruct& card) {
  _contentImage->SetActive(card.sprite != nullptr);
  if (card.sprite) {
    const float width = std::min({card.sprite->size.x, card.maxWidth, kWidestPicture});
    _contentImage->SetSprite(card.sprite);
    _contentImage->GetObject().Rect()->SetSize(card.sprite->size * (width / card.sprite->size.x));
    _contentImage->GetObject().SetScale({card.needFlip ? -1.0f : 1.0f, 1});
  }
  _contentText->SetText(card.TextID.empty() ? "" : Localer::GetText(card.TextID));
}

void LoaderSplash::ShowPreview(int card) {
  const auto cards = Resources().Data<LoadingFonData>(_cards);
  if (!cards || card < 0 || card >= static_cast<int>(cards->elements.size())) return;
  Show();
  ShowCard(cards->elements[static_cast<std::size_t>(card)]);
  _skipButton->SetActive(true);
}
