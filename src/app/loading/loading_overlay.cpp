/*
 * Fades a picture with a text in over the screen and out again. A derived class calls Show(),
 * ChooseCard() and later Hide(). ChooseCard() gathers the player's progress, asks the rule given
 * to the constructor for a card, and passes it to ShowCard(). A preview takes its card by position
 * instead and adds a button that closes the screen.
 */
#include "app/loading/loading_overlay.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/services.h"
#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"
#include "engine/ui/controls.h"

void LoadingOverlay::Fields(FieldVisitor& field) {
  FIELDS(_cards, _screen, _card, _contentImage, _contentText, _skipButton, _logo, _halloweenLogo);
}

void LoadingOverlay::Created() {
  _events.On(EventManager::OnFastShowLoadingScreenContent,
             [this](const EventData& data) { ShowPreview(data.Get<int>("ID")); });
  _skipButton->Get<Button>()->OnClick([this] { _screen->SetActive(false); });
  _screen->SetActive(false);
  Resources().LoadAhead(GetObject());
  // Keeps its pictures when those of the covered scene are released.
  _events.On(EventManager::OnSceneLoadEvent, [this] { Resources().LoadAhead(GetObject()); });
}

bool LoadingOverlay::IsShown() const {
  return _screen->IsActive();
}

bool LoadingOverlay::IsFading() const {
  // True while fading in as well as while fading out.
  return IsShown() && _screen->Get<CanvasGroup>()->Alpha() < 1;
}

void LoadingOverlay::Show() {
  StopRoutines();
  // An overlay that is still fading out keeps its present alpha, so that it doesn't blink.
  if (!IsShown()) _screen->Get<CanvasGroup>()->SetAlpha(0);
  for (Object* part : {_screen.Get(), _card.Get()}) {
    CancelTweens(part);
    FadeGroupTo(part, 1, 0.25f);
  }
  // ShowPreview() turns the button on again, so it has to do that after Show().
  _skipButton->SetActive(false);
  if (GameManager::Instance()->HalloweenQuestIsAvailable) _logo->SetSprite(_halloweenLogo);
  _screen->SetActive(true);
}

// The card fades first, so that its text doesn't overlap with the new scene's.
void LoadingOverlay::Hide() {
  FadeGroupTo(_card.Get(), 0, 0.1f).Unscaled();
  // The screen stays active until this longer fade ends, so IsShown() is true up to then.
  FadeGroupTo(_screen.Get(), 0, 1).Unscaled().Then([this] { _screen->SetActive(false); });
}

void LoadingOverlay::ChooseCard(UIConsts::SCENE_ID origin, UIConsts::SCENE_ID destination) {
  const PlayerStore& player = *TheServices().player;
  const LoadingMoment moment{origin, destination, player.CurrentLevelNumber(),
                             player.IsLevelFinished(), player.IsLevelWon()};
  const auto cards = Resources().Data<LoadingFonData>(_cards);
  // Without the data, the last card's picture and text stay.
  if (cards) ShowCard(_rule(*cards, moment, GameRandom()));
}

void LoadingOverlay::ShowCard(const LoadingFonStruct& card) {
  constexpr float kWidestPicture = 510;
  _contentImage->SetActive(card.sprite != nullptr);
  if (card.sprite) {
    // A picture 1020 wide and 600 high with a `maxWidth` of 510 is scaled by 0.5 to 510 by 300.
    // One that is 400 wide keeps its size, as nothing is enlarged.
    const float width = std::min({card.sprite->size.x, card.maxWidth, kWidestPicture});
    _contentImage->SetSprite(card.sprite);
    _contentImage->GetObject().Rect()->SetSize(card.sprite->size * (width / card.sprite->size.x));
    // Also set when there is no flip, because the last card may have left the image mirrored.
    _contentImage->GetObject().SetScale({card.needFlip ? -1.0f : 1.0f, 1});
    Resources().LoadAhead(_contentImage->GetObject());
  }
  // GetText() would turn an empty key into "##".
  _contentText->SetText(card.TextID.empty() ? "" : Localer::GetText(card.TextID));
}

void LoadingOverlay::ShowPreview(int card) {
  const auto cards = Resources().Data<LoadingFonData>(_cards);
  if (!cards || card < 0 || card >= static_cast<int>(cards->elements.size())) return;
  Show();
  ShowCard(cards->elements[static_cast<std::size_t>(card)]);
  _skipButton->SetActive(true);
}
