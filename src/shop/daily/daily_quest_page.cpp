#include "shop/daily/daily_quest_page.h"

#include <algorithm>
#include <utility>

#include "app/localization/localer.h"
#include "data/daily_quest_manager.h"
#include "data/player_settings.h"
#include "data/waits.h"
#include "engine/basics/log.h"
#include "engine/drawing/particles.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/ui/controls.h"
#include "services/vostrel_analytics_wrapper.h"
#include "shop/rewards/gift_box.h"
#include "shop/rewards/reward_list.h"
#include "ui/pieces/countdown_text.h"
#include "ui/pieces/pulse.h"

namespace {

constexpr int kLastLevelOfFirstQuest = 4;  // this quest has no deadline

void SendDailyQuestsAnalyticsEvents(DailyQuest& quest) {
  if (std::exchange(quest.EventsSended, true)) return;
  VostrelAnalyticsWrapper::SimpleProgression("daily_quest_all");
  if (quest.IsSeasonal) VostrelAnalyticsWrapper::SimpleProgression("daily_quest_season");
  Player().AddAnalyticsEvent("daily_quest_01");
}

std::string TimerText(DailyQuest& quest) {
  const bool isFirst = Player().CurrentLevelNumber <= kLastLevelOfFirstQuest &&
                       quest.QuestType == DailyQuestType::Win_X_levels;
  const std::int64_t left = TicksLeft(quest.ValidToTicks, kTicksPerDay);
  if (isFirst || left < 0) return "";
  const std::string time = CountdownText(left, CountdownStyle::TwoDigitHours);
  return quest.IsCompleted
             ? Localer::GetText("AvailableIn") + " " + time
             : Localer::GetText("NameAndValue", Localer::GetText("TimeRemaining"), time);
}

}  // namespace

std::string DailyQuestPage::TaskText(const DailyQuest& quest) {
  return Localer::GetText(fmt::format("UI.DR_{}", NameOf(quest.QuestType)), quest.RequiredAmount);
}

void DailyQuestPage::UpdateDailyTaskInfo() {
  DailyQuestManager::TryGenerateNewQuest();
  const DailyQuest& quest = Player().CurrentDailyQuest;
  Find("Task")->SetActive(quest.QuestType != DailyQuestType::None);
  if (quest.QuestType == DailyQuestType::None) {
    return LogInfo("Current daily quest is null or empty");
  }
  const float done = static_cast<float>(quest.CurrentAmount) /
                     static_cast<float>(std::max(quest.RequiredAmount, 1));
  Find<Label>("TaskDescription")->SetText(TaskText(quest));
  Find<Label>("TaskProgress")
      ->SetText(fmt::format("{}/{}", quest.CurrentAmount, quest.RequiredAmount));
  Find<Image>("TaskFill")->SetFillShare(std::clamp(done, 0.0f, 1.0f));
  Find<RewardList>("TaskReward")->Show(RewardsOf(quest.Reward));
  Find<Image>("TaskCheckmark")->SetFillShare(quest.IsCompleted ? 1 : 0);
  Find<CanvasGroup>("CompletePopUp")->SetAlpha(quest.IsCompleted ? 1 : 0);
  Find<GiftBox>("QuestGift")->SetOpen(quest.IsCompleted);
}

void DailyQuestPage::Step(float) {
  DailyQuest& quest = Player().CurrentDailyQuest;
  const std::int64_t validTo = quest.ValidToTicks;
  if (!quest.IsCompleted) DailyQuestManager::TryGenerateNewQuest();
  if (quest.ValidToTicks != validTo) UpdateDailyTaskInfo();
  const std::string timer = TimerText(quest);
  Find("Timer")->SetActive(!timer.empty());
  Find<Label>("Timer")->SetText(timer);
}

void DailyQuestPage::OfferCollect() {
  SendDailyQuestsAnalyticsEvents(Player().CurrentDailyQuest);
  Find("ButtonQuestReward")->SetActive(true);
  StartPulse(Find("ButtonQuestReward").Get(), 1.15f);
}

void DailyQuestPage::ShowCollect() {
  Find("ButtonQuestReward")->SetActive(false);
  Find<GiftBox>("QuestGift")->Open();
  Run(ShowPopupAnimation());
}

// The check mark is drawn, and the word rises and is stamped on the bar.
Routine DailyQuestPage::ShowPopupAnimation() {
  const Ref<Object> mark = Find("CompletePopUp");
  const Ref<Image> check = Find<Image>("TaskCheckmark");
  const float rest = mark->Position().y;
  co_await Seconds(GiftBox::kShakeTime);
  ChangeValue(&check->GetObject(), 0, 1, 0.3f,
              [check](float share) { check->SetFillShare(share); });
  Find<ParticleSystem>("QuestParticles")->Emit(100);
  co_await Seconds(0.2f);
  mark->SetScale(1.25f);
  FadeGroupTo(mark.Get(), 1, 0.2f);
  MoveYTo(mark.Get(), rest + 30, 1).Curve(Ease::InOutSine).Delay(0.15f);
  co_await Seconds(1.3f);
  MoveYTo(mark.Get(), rest, 0.2f).Curve(Ease::InExpo);
  ScaleTo(mark.Get(), {1, 1}, 0.2f);
}
