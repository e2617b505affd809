#include "minigames/mini_game_ui_controller.h"

#include <algorithm>
#include <utility>

#include "app/bundles_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/files/resources.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "minigames/minigame_base.h"
#include "minigames/minigames_buttons_script.h"
#include "minigames/village_minigame/minigame_reward_popup_script.h"
#include "services/vostrel_ads_manager.h"
#include "services/vostrel_analytics_wrapper.h"
#include "shop/rewards/reward.h"
#include "story/tips/tips.h"
#include "story/tips/tutorials.h"
#include "ui/pieces/price.h"

namespace {

using SCENE_ID = UIConsts::SCENE_ID;
using PanelState = OverlayPanel::State;

constexpr int kLevelsOfAKind = 9;
constexpr int kLastLevelWithSkipTip = 20;
constexpr float kVillageScale = 1.1f;
constexpr std::string_view kClockTip = TutorialConsts::TUTORIAL_27;
constexpr std::string_view kSkipTip = TutorialConsts::TUTORIAL_79;

bool IsIn(SCENE_ID scene) {
  return GameManager::Flow().GetCurrentScene() == scene;
}
bool IsInVillage() {
  return IsIn(SCENE_ID::VILLAGE);
}
bool IsInLevel() {
  return !IsInVillage() && !IsIn(SCENE_ID::MINIGAMES_SCENE);
}

}  // namespace

void MiniGameUIController::Created() {
  BaseUIController::Created();
  _buttons = Part<MinigamesButtonsScript>("Buttons");
  _frame = Part("Frame");

  On("ButtonInstructionsOnClick", [this] { ShowInstructions(); });
  On("InstructionsCatcherOnClick", [this] { HideInstructions(); });
  On("ButtonResetOnClick", [this] {
    if (IsPlaying()) _minigame->RestartMinigame();
  });
  On("ButtonCloseOnClick", [this] { Close(); });
  On("ButtonSkipOnClick", [this] { OfferSkip(); });
  On("ButtonGemsSkipOnClick", [this] { SkipForGems(); });
  On("ButtonWatchAdOnClick", [this] { SkipForAdvert(); });
  On("SkipExitOnClick", [this] { _buttons->skipWindow->Close(); });
  On("SkipCatcherOnClick", [this] { _buttons->skipWindow->Close(); });
  OnBack([this] { Back(); });
  _events.On(EventManager::OnMinigameClosingConfrimed, [this](const EventData& answer) {
    if (answer.Has("confirmed")) AnswerClose(answer.Get<bool>("confirmed"));
  });
  _events.On(EventManager::OnGemsCountChangedEvent, [this] { ShowSkipPrice(); });
}

// ---- Opening

bool MiniGameUIController::OpenForm(const EventData& request) {
  const std::string name = request.Get<std::string>("type");
  const MinigameKind* kind = FindMinigameKind(GetMiniGame(name));
  if (!kind) LogError("there is no minigame \"{}\"", name);
  if (!kind || _state != State::Closed || !LoadBoard(*kind)) return false;

  _name = name;
  _id = request.Get("obstacleId", request.Get("chestId", -1));
  _level = request.Get("level", -1);
  Arrange(*kind);
  SetActive(true);  // the board may start routines as it loads its level
  CurrentMinigameType = _type;
  _state = State::Playing;  // first, as a random layout may already be solved
  if (!_minigame->Begin(LevelToPlay())) {
    _state = State::Closed;
    CurrentMinigameType = EMinigameType::None;
    SetActive(false);
    return false;
  }
  PointAtClock();
  return true;
}

bool MiniGameUIController::LoadBoard(const MinigameKind& kind) {
  if (_minigame && _type == kind.type) return true;
  if (_minigame) Scenes().DestroyNow(&_minigame->GetObject());
  _type = kind.type;
  if (!BundlesManager::GetBundle(kind.Bundle())) return false;
  Object* board = Scenes().Copy(*BundlesManager::LoadAsset(kind.Bundle()), &GetObject());
  board->SetSiblingIndex(_frame->SiblingIndex() + 1);
  _minigame = board->Get<minigames::MinigameBase>();
  if (_minigame) return true;
  LogError("the bundle {} holds no board", kind.Bundle());
  Scenes().DestroyNow(board);
  return false;
}

int MiniGameUIController::LevelToPlay() const {
  if (_level != -1) return _level;
  const int won = Player().MinigamesProgress.Get(_type);
  return won < kLevelsOfAKind ? won : GameRandom().Range(1, kLevelsOfAKind);
}

void MiniGameUIController::Arrange(const MinigameKind& kind) {
  _frame->Rect()->SetSize(kind.frame.size);
  _frame->SetScale(kind.frame.scale);
  _frame->SetActive(kind.frame.isShown);
  _buttons->Arrange(kind, _name, kind.CanBeWon() && IsInLevel());
  if (IsInVillage()) BaseScale = kVillageScale;
  TryRescale();
}

void MiniGameUIController::PointAtClock() {
  if (!Player().TimedMode || !IsInLevel() || Player().IsTutorialShowed(kClockTip)) return;
  _clockTip = After(2, [this] {
    // The instructions and earlier tips come first.
    if (!IsBoardFree() || IsAnyTipShowing()) return PointAtClock();
    Object* timer = GetObject().Parent()->Child("match_3_main_menu/Timer(Clone)");
    if (!timer) return;
    const auto light = [sheet = Ref(timer->Get<Canvas>())](bool isLit) {
      if (sheet) sheet->SetOwnSorting(isLit);  // above the tip's darkness
    };
    light(ShowTip(kClockTip, {.at = timer->Child("Clock"),
                              .parent = &GetObject(),
                              .onClose = [light] { light(false); }}));
  });
}

void MiniGameUIController::Show() {
  SetSliding(true);  // even while the board's pictures load
  Resources().LoadAhead(GetObject());
  Run(ShowWhenLoaded());
}

Routine MiniGameUIController::ShowWhenLoaded() {
  co_await Until([] { return !Resources().IsLoading(); });
  SetSliding(false);
  BaseUIController::Show();
}

void MiniGameUIController::OnShowed() {
  if (!IsInLevel() || Player().MinigamesProgress.Get(_type) > 0) return;
  Tutorials* tutorials = Tutorials::Instance();
  if (!tutorials) return;
  std::vector<EMinigameType>& explained = tutorials->minigameInstructions;
  if (std::ranges::find(explained, _type) != explained.end()) return;
  explained.push_back(_type);
  ShowInstructions();
}

// ---- While it is open

bool MiniGameUIController::IsPlaying() const {
  return _state == State::Playing && !_minigame->IsCompleted();
}

bool MiniGameUIController::IsBoardFree() const {
  return _state == State::Playing && !IsSliding() &&
         _buttons->instructionsWindow->GetState() == PanelState::Hidden &&
         _buttons->skipWindow->GetState() == PanelState::Hidden;
}

void MiniGameUIController::ShowInstructions() {
  if (!IsPlaying() || !IsBoardFree()) return;
  _buttons->instructionsWindow->Open(_buttons->buttonInstructions->Position());
}

void MiniGameUIController::HideInstructions() {
  _buttons->instructionsWindow->Close([this] {
    const bool isTipDue = !_skipTipShown && Player().CurrentLevelNumber <= kLastLevelWithSkipTip &&
                          _type != EMinigameType::LockPicking && IsInLevel();
    if (!isTipDue || !IsPlaying()) return;
    _skipTipShown = true;
    ShowTip(kSkipTip, {.at = _buttons->buttonSkip.Get()});
  });
}

void MiniGameUIController::CompletedNotification() {
  _buttons->ShowBanner("WinMinigame", 1, "art/ui/panels/ribbon_green");
  _buttons->ThrowConfetti();
}

void MiniGameUIController::OutOfMoves() {
  _buttons->ShowBanner("LoseMinigame", 1.5f, "art/ui/panels/ribbon_blue");
}

// ---- Closing

void MiniGameUIController::Back() {
  if (IsBoardFree()) return Close();
  HideInstructions();
  _buttons->skipWindow->Close();
}

void MiniGameUIController::Close() {
  if (!IsPlaying()) return;
  if (!IsInVillage()) return Hide();
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "village_minigame_close"}, {"parameter", ""}});
  if (!GameManager::Flow().IsWindowOpened(FORM_ID::CONFIRM_WINDOW)) return;  // it is still closing
  _state = State::AskingToClose;
  _minigame->OnPause(true);
}

void MiniGameUIController::AnswerClose(bool confirmed) {
  if (_state != State::AskingToClose) return;
  if (confirmed && !_minigame->IsCompleted()) return Hide();  // a completed run must still pay
  _state = State::Playing;
  _minigame->OnPause(false);
}

void MiniGameUIController::Hide() {
  if (IsSliding() || _state == State::Closed) return;
  _state = State::Closed;
  _clockTip.Stop();
  CloseTip(kClockTip);
  CurrentMinigameType = EMinigameType::None;
  BaseUIController::Hide();
}

void MiniGameUIController::HideThen(std::function<void()> next) {
  if (!IsActive()) return next();
  _next = std::move(next);
  Hide();
}

void MiniGameUIController::HideSoon() {
  After(UIConsts::HIDE_TWEEN_TIME, [this] { Hide(); });
}

void MiniGameUIController::OnHided() {
  BaseUIController::OnHided();
  if (Player().CurrentLevelNumber <= kLastLevelWithSkipTip) CloseTip(kSkipTip);
  if (_next) std::exchange(_next, {})();
}

// ---- Skipping

void MiniGameUIController::ReportFirstWatermill(const std::string& event) const {
  if (Player().CurrentLevelNumber == 6 && _type == EMinigameType::MoveWater) {
    Player().AddAnalyticsEvent(event);
  }
}

void MiniGameUIController::OfferSkip() {
  if (!IsPlaying()) return;
  if (!IsInLevel()) return Close();  // there is nothing to unlock
  ReportFirstWatermill("zz_006_017_tap_skip");
  _skipTipShown = true;
  _tryIndex = 0;
  ShowSkipPrice();
  _buttons->skipWindow->Open(_buttons->buttonSkip->Position());
}

void MiniGameUIController::ShowSkipPrice() {
  ShowPrice(*Part<Label>("Price"), SKIP_PRICE, Player().Gem);
}

void MiniGameUIController::SkipForGems() {
  if (!IsPlaying()) return;
  if (Player().Gem < SKIP_PRICE) return OpenWindow(FORM_ID::SHOP);  // which reopens this board
  _buttons->skipWindow->Close();
  Player().RemoveGems(SKIP_PRICE);
  if (_type == EMinigameType::LockPicking) {
    Player().AddAnalyticsEvent("gems_skip_minigame_lockpick");
  } else {
    VostrelAnalyticsWrapper::SimpleProgression("gems_skip_minigame");
  }
  OnWinMinigame();
}

void MiniGameUIController::SkipForAdvert() {
  if (!IsPlaying()) return;
  ReportFirstWatermill("zz_006_018_watch_ad_to_skip");
  const auto answer = [host = Ref<MiniGameUIController>(this)](bool granted) {
    if (!granted || !host) return;
    if (host->_type == EMinigameType::LockPicking) {
      Player().AddAnalyticsEvent("rewarded_ad_mini_game_lockpick");
    }
    host->OnWinMinigame();
  };
  VostrelAdsManager::Instance()->ShowRewardedAd(answer, AdOrigin::Minigame, _tryIndex++);
}

// ---- Winning

void MiniGameUIController::OnWinMinigame(float showing) {
  if (_state == State::Closed || _state == State::Won) return;
  _state = State::Won;
  if (IsInLevel()) OpenWhatWasLocked(showing + UIConsts::HIDE_TWEEN_TIME);
  if (IsInVillage()) PayVillageWin();
  After(showing, [this] { LeaveWon(); });
}

// Opens after `covered` seconds, when this window has closed, or earlier if the game is saved.
void MiniGameUIController::OpenWhatWasLocked(float covered) {
  Player().MakeTheMinigameCompleted(_type, 1);
  if (_type == EMinigameType::LockPicking) {
    return EventManager::OnChestKeyUsedEvent.Call(
        {{"chestId", _id}, {"revude", true}, {"covered", covered}});
  }
  EventManager::OnPlayObstacleUnlockAnimEvent.Call(
      {{"obstacleId", _id}, {"obstacleName", _name}, {"noAnim", true}, {"covered", covered}});
}

void MiniGameUIController::PayVillageWin() {
  Player().VillageMinigameCompleted = true;
  Award({{DailyRewardType::DRT_Gem, VillageMinigameReward()}});
}

void MiniGameUIController::LeaveWon() {
  const std::string dialogue = IsInVillage() ? GetNeededDialogueName() : "";
  if (IsInLevel()) {
    Hide();
  } else if (dialogue.empty()) {
    if (IsInVillage()) MinigameRewardPopupScript::Open();
    HideSoon();
  } else {
    // The village shows the reward after the dialogue.
    HideThen([dialogue] {
      EventManager::OnMinigameDialogueNeeded.Call({{"dialogueName", dialogue}});
    });
  }
  EventManager::OnMinigameCompleted.Call();
}

std::string MiniGameUIController::GetNeededDialogueName() const {
  const VillageMinigame* game = FindVillageMinigame(_type);
  if (!game || Player().IsDialogShowed(game->firstWinDialogue)) return {};
  return std::string(game->firstWinDialogue);
}
