#include "levelflow/results/badge_reward.h"

#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "levelflow/results/result_rules.h"
#include "ui/components/autosized_popup.h"
#include "ui/components/popup_trigger.h"

void BadgeReward::ShowBadge(bool isEarned) {
  Find<CanvasGroup>("Badge")->SetAlpha(isEarned ? 1 : 0);
}

void BadgeReward::UpdateBadgePopoup() {
  const BadgeStage* stage = NextBadgeStage(Player(), Catalogue().XMLbadgesData);
  Get<PopupTrigger>()->SetEnabled(stage != nullptr);
  const AutosizedPopup* popup = stage ? Get<PopupTrigger>()->GetPopupScript() : nullptr;
  if (!popup) return;
  popup->Find<Label>("CountText")->SetText(std::to_string(Player().Badges));
  popup->Find<Label>("NeededText")->SetText(Localer::GetText("BadgesNeeded", stage->needed));
  popup->Find<Label>("RewardAmount")->SetText(std::to_string(stage->reward));
}

void BadgeReward::TryGetRewardForBadges() {
  if (const std::optional<int> gems = PayBadgeStage(Player(), Catalogue().XMLbadgesData)) {
    After(0.5f, [this, count = *gems] {
      Object* note =
          Scenes().Make("Prefabs/UI/statistic_window/BadgeCompleteAnimation", &GetObject());
      if (note) note->Get<BadgeCompleteAnimation>()->PlayAnimation(count);
    });
  }
  UpdateBadgePopoup();
}

void BadgeCompleteAnimation::PlayAnimation(int count) {
  constexpr float kRiseTime = 4.5f;
  Object* container = Find("AContainer").Get();
  Find<Label>("AText")->SetText(std::to_string(count));
  MoveYTo(container, 110, kRiseTime);
  FadeGroupTo(container, 1, 0.2f);
  After(3.3f, [this] { FadeGroupTo(Find("AContainer").Get(), 0, 0.5f); });
  Scenes().Destroy(&GetObject(), kRiseTime);
}
