#include "levelflow/stuck/out_of_time_window_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "board/match_board_data.h"
#include "board/strategies/statistic_strategy.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "levelflow/level_figures.h"
#include "services/vostrel_ads_manager.h"
#include "services/vostrel_analytics_wrapper.h"
#include "ui/level_exits.h"
#include "ui/pieces/price.h"
#include "ui/ui_button.h"

using SCENE_ID = UIConsts::SCENE_ID;

void OutOfTimeWindowUIController::Created() {
  BaseUIController::Created();
  OnChoice("ButtonRessurect", [this] { Extend(PaidWith::Gems); });
  OnChoice("ButtonRefill", [this] { Extend(PaidWith::Refill); });
  OnChoice("ButtonWatchAd", [this] { WatchAd(); });
  OnChoice("ButtonFinishLvl", [] { GameManager::Flow().ShowFinishWindow(); });
  OnChoice("ButtonRetry", [this] { GiveUp(SCENE_ID::VAZUR3); });
  OnChoice("ButtonQuit", [this] { GiveUp(SCENE_ID::VILLAGE); });
  // By the window's own button, or because the last move has reached the bonus goal
  _events.On(EventManager::OnFinishLevelButtonPressed, [this] {
    constexpr float kFadeTime = 0.3f;
    if (std::exchange(_isAsking, false)) FadeGroupTo(_layout.Get(), 0, kFadeTime);
  });
  // A purchase that the player didn't wait for may be paid only now.
  _events.On(EventManager::OnEventFromResurrectWindowEvent, [this] {
    if (std::exchange(_isAsking, false)) Hide();
  });
}

// The window stays on the screen while the level is left: a second choice must not count.
void OutOfTimeWindowUIController::OnChoice(std::string_view button, std::function<void()> choose) {
  On(std::string(button) + "OnClick", [this, choose = std::move(choose)] {
    if (_isAsking) choose();
  });
}

bool OutOfTimeWindowUIController::OpenForm(const EventData& request) {
  const Object* layout = MatchPrefabsCache::GetPrefab(OutOfTimeLayout(Player()));
  if (!layout) return false;
  TryRescale();
  if (_layout) Scenes().DestroyNow(_layout.Get());
  _layout = Scenes().Copy(*layout, &GetObject());
  ShowOffers();
  if (!request.Has("fromShop") && !HasAllRunes(Player()))
    MusicManager::PlaySound("ran_out_of_moves");
  Player().OutOfTime = _isAsking = true;
  _tryindex = 0;
  return true;
}

void OutOfTimeWindowUIController::ShowOffers() {
  const UserData& player = Player();
  const auto label = [this](std::string_view path) { return _layout->Child(path)->Get<Label>(); };
  const auto offer = [&](const std::string& button, PaidWith payment, bool isAvailable) {
    label(button + "/DescriptionText")->SetText(AmountText(player, payment));
    if (!isAvailable) _layout->Child(button)->Get<UIButton>()->Disable();
  };
  const int refills = player.GetItemsCount(ItemType::refill_timer);
  const bool isAdvertReady = VostrelAdsManager::Instance()->IsRewardedReady();
  offer("ButtonRessurect", PaidWith::Gems, true);
  offer("ButtonWatchAd", PaidWith::Advert, isAdvertReady);
  offer("ButtonRefill", PaidWith::Refill, refills > 0);
  ShowPrice(*label("ButtonRessurect/Cost"), ExtensionPrice(), player.Gem);
  label("ButtonRefill/RefillCounter")->SetText(std::to_string(refills));

  Part<Label>("WindowTitle")
      ->SetText(Localer::GetText(HasAllRunes(player) ? "AllRunesFound"
                                 : player.TimedMode  ? "OutOfTime_title_timed"
                                                     : "OutOfTime_title_moves"));
  _layout->Child("ButtonRessurect/Moves")->SetActive(!player.TimedMode);
  _layout->Child("ButtonRessurect/Clock")->SetActive(player.TimedMode);
  if (_layout->Child("DescriptionText")) {
    label("DescriptionText")->SetText(StateText(player, LevelData(), isAdvertReady));
  }
}

void OutOfTimeWindowUIController::OnShowed() {
  ++LevelData().OutOfMovesCount;
}

// ---- Going on

void OutOfTimeWindowUIController::Extend(PaidWith payment) {
  _isAsking = false;
  Hide();
  if (ExtendLevel(Player(), LevelData(), payment)) return;
  OpenWindow(FORM_ID::SHOP, {{"fromScreen", "outoftime"}});  // which leads back here
}

void OutOfTimeWindowUIController::WatchAd() {
  Player().lastRessurectDateTicks = LocalTicks();
  const auto answer = [window = Ref(this)](bool granted) {
    if (granted && window && window->_isAsking) window->Extend(PaidWith::Advert);
  };
  VostrelAdsManager::Instance()->ShowRewardedAd(answer, AdOrigin::OutOfMoves, _tryindex++);
}

// ---- Leaving

// Asks first: the level's finds are lost, and with all runes it is as good as won.
void OutOfTimeWindowUIController::GiveUp(SCENE_ID scene) {
  const std::function<void()> confirmed = [window = Ref(this), scene] {
    if (window) window->ResetLevelAndTransitToScene(scene);
  };
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "confirm_give_up"}, {"callbackYes", confirmed}});
}

void OutOfTimeWindowUIController::ResetLevelAndTransitToScene(SCENE_ID scene) {
  UserData& player = Player();
  _isAsking = false;
  if (player.Resurrections == 0) VostrelAnalyticsWrapper::LevelFail(player.CurrentLevelNumber);
  GiveUpAttempt(scene, [window = Ref(this)] {
    if (window) window->_isAsking = true;
  });
  ++player.Attempts;
}
