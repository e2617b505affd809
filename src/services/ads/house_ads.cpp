#include "services/ads/house_ads.h"

#include <cmath>
#include <utility>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

void HouseAds::Load(AdKind, const std::string&, std::function<void(bool)> done) {
  InALaterFrame([done] { done(true); });
}

// No adverts in the village for players who are still learning what it is for.
bool HouseAds::IsReady(AdKind kind, const std::string&) const {
  constexpr int kFirstLevelWithVillageAds = 5;
  const bool isNewcomer = Player().CurrentLevelNumber < kFirstLevelWithVillageAds &&
                          GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VILLAGE;
  return Offers(kind) && !isNewcomer;
}

void HouseAds::Show(AdKind kind, const std::string&, std::function<void(AdEnd)> ended) {
  Object* card = Scenes().Make("Prefabs/Services/HouseAdCard");
  if (!card) return InALaterFrame([ended] { ended(AdEnd::NotDisplayed); });
  Scenes().KeepAcrossScenes(card);
  card->Get<HouseAdCard>()->Show(kind, std::move(ended));
}

void HouseAdCard::Show(AdKind kind, std::function<void(AdEnd)> ended) {
  _kind = kind;
  _ended = std::move(ended);
  const std::string& card = _cards[GameClock().Frame() % _cards.size()];
  Find<Image>("Picture")->SetSprite(Resources().GetSprite("art/scenes/loading/" + card));
  Find<Label>("Advice")->SetText(Localer::GetText("LD_" + card));
  FadeGroupTo(&GetObject(), 1, 0.2f).Unscaled();

  On("ButtonCloseAdOnClick", [this] { Close(AdEnd::Closed); });
}

void HouseAdCard::Step(float) {
  if (!IsOnTop()) return;  // another card covers it
  const bool pays = _kind == AdKind::Rewarded;
  _secondsLeft -= GameClock().UnscaledDelta();
  if (_secondsLeft <= 0) return Close(pays ? AdEnd::Rewarded : AdEnd::Closed);
  Find<Image>("Progress")->SetFillShare(1 - _secondsLeft / kSeconds);
  Find<Label>("Countdown")
      ->SetText(Localer::GetText(pays ? "HouseAd.RewardIn" : "HouseAd.ClosesIn",
                                 std::ceil(_secondsLeft)));
}

void HouseAdCard::Close(AdEnd end) {
  if (!_ended) return;
  Scenes().Destroy(&GetObject());
  std::exchange(_ended, nullptr)(end);
}
