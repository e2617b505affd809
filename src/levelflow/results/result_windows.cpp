#include "levelflow/results/result_windows.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/ui/label.h"
#include "levelflow/level_figures.h"
#include "levelflow/results/badge_reward.h"
#include "ui/level_exits.h"

namespace {

constexpr float kMarkDelay = 1, kPrizeDelay = 1.5f;

void PlayMarkSound() {
  MusicManager::PlaySound("collect_item");
}

}  // namespace

void ResultWindowBase::Created() {
  BaseUIController::Created();
  _badge = Part<BadgeReward>("BadgeBack");
  On("ButtonYesOnClick", [this] {
    if (std::exchange(_canClose, false)) Leave();
  });
}

void ResultWindowBase::Leave() {
  EnterScene(UIConsts::SCENE_ID::VILLAGE);
}

void ResultWindowBase::RecordWin(bool hasBadge) {
  if (Player().RestoreLevelNumberAfterLevelList != 0) return;  // a tester's level
  const ScoresData& scores = LevelData().Scores;
  Player().OnWinLevel(std::to_string(Player().CurrentLevelNumber), scores.Stars, hasBadge,
                      scores.StarPoints);
}

void ResultWindowBase::PayBadgesAndSaveSoon() {
  _canClose = false;
  After(kPrizeDelay, [this] {
    _badge->TryGetRewardForBadges();
    Settings().Save();
    _canClose = true;
  });
}

void ResultWindowBase::FadeIn(std::string_view part, float delay) {
  Part<CanvasGroup>(part)->SetAlpha(0);
  FadeGroupTo(Part(part).Get(), 1, 0.3f).Delay(delay);
}

// ---- A cave

bool CaveStatisticWindowUIController::OpenForm(const EventData&) {
  TryRescale();
  Part<Label>("LevelText")->SetText(LevelCaption(Player().CurrentLevelNumber));
  _badge->ShowBadge(true);
  FadeIn("Check", kMarkDelay);
  After(kMarkDelay, PlayMarkSound);
  RecordWin(true);
  _badge->UpdateBadgePopoup();
  PayBadgesAndSaveSoon();
  return true;
}

// ---- A challenge

void ChallengeStatisticWindowController::Created() {
  ResultWindowBase::Created();
  On("ChallengeStatisticRestartButtonOnClick", [this] {
    After(UIConsts::HIDE_TWEEN_TIME, [] { EventManager::OnQuickRestartLevelPressed.Call(); });
    Hide();
  });
}

bool ChallengeStatisticWindowController::OpenForm(const EventData&) {
  const MatchBoardData& level = LevelData();
  const bool isLost = level.MovesUsed > level.FewestMoves;
  TryRescale();
  Part<Label>("LevelText")->SetText(LevelCaption(Player().CurrentLevelNumber));
  Part<Label>("FewestMovesText")->SetText(Localer::GetText("FewestMoves", ""));
  Part<Label>("MovesUsedText")->SetText(Localer::GetText("MovesUsed", ""));
  Part<Label>("FewestMovesCounterText")->SetText(std::to_string(level.FewestMoves));
  Part<Label>("MovesUsedCounterText")->SetText(std::to_string(level.MovesUsed));
  for (const char* mark : {"MovesCheck", "MovesCross", "TokenCheck", "TokenCross"}) {
    Part<CanvasGroup>(mark)->SetAlpha(0);
  }
  FadeIn(isLost ? "MovesCross" : "MovesCheck", kMarkDelay);
  ShowPrize(isLost);
  RecordWin(!isLost);
  _badge->UpdateBadgePopoup();

  Part("ChallengeStatisticRestartButton")->SetActive(isLost);
  _canClose = isLost;
  isLost ? Settings().Save() : PayBadgesAndSaveSoon();
  return true;
}

void ChallengeStatisticWindowController::ShowPrize(bool isLost) {
  const MapPointData* record =
      Player().MapPointsData.Find(std::to_string(Player().CurrentLevelNumber));
  const bool hadBadge = record && record->Badge;
  _badge->ShowBadge(hadBadge);
  if (hadBadge) {
    Part<CanvasGroup>("TokenCheck")->SetAlpha(0.5f);
    Part<CanvasGroup>("RewardIcon")->SetAlpha(0.5f);
  } else if (isLost) {
    FadeIn("TokenCross", kPrizeDelay);
  } else {
    FadeIn("TokenCheck", kPrizeDelay);
    FadeIn("Badge", kPrizeDelay);
    After(kMarkDelay, PlayMarkSound);
    ++Player().SlotTokens;
  }
}
