/*
 * Shows rewards in reused child objects and later animates the same rewards from their icons. Show
 * keeps a copy in _shown whose indexes match those of the children; both animations rely on that,
 * so Show has to come first.
 */
#include "shop/rewards/reward_list.h"

#include <fmt/format.h>

#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/fly_picture.h"
#include "ui/pieces/rising_note.h"

void RewardList::Show(const Rewards& rewards, Words words) {
  _shown = rewards;
  Object& list = GetObject();
  while (list.ChildCount() < rewards.size()) Scenes().Copy(*list.Child(0), &list);
  // Spare children are switched off and kept: after five rewards, a list of two hides the last
  // three.
  for (std::size_t i = 0; i < list.ChildCount(); ++i) {
    Object& entry = *list.Child(i);
    entry.SetActive(i < rewards.size());
    if (!entry.IsActive()) continue;
    IconOf(i).Get<Image>()->SetSprite(rewards[i].Picture());
    entry.Find("Amount")->Get<Label>()->SetText(
        words == Words::Amount ? std::to_string(rewards[i].amount) : rewards[i].NamedAmount());
  }
  Get<LayoutGroup>()->Arrange();
}

Object& RewardList::IconOf(std::size_t index) const {
  return *GetObject().Child(index)->Find("Icon");
}

void RewardList::FlyToDocks(float delay) const {
  for (std::size_t i = 0; i < _shown.size(); ++i) {
    FlyPicture(IconOf(i), DockOf(_shown[i].type), {.delay = delay, .smallest = 0.5f});
  }
}

void RewardList::ShowCollected() const {
  Object* parent = GetObject().Parent();  // scaled like the list, which fades
  for (std::size_t i = 0; i < _shown.size(); ++i) {
    const Reward& reward = _shown[i];
    if (reward.type == DailyRewardType::DRT_Gem) {
      FlyPicture(IconOf(i), DockOf(reward.type));
    } else {
      // The icon's origin goes to the screen and back into the parent's space, because the note
      // becomes a child of the parent.
      const Vec2 place = ScreenToObject(ObjectToScreen({}, IconOf(i)), *parent);
      RisingNote::Show("RewardNote", parent, place, fmt::format("+{}", reward.amount),
                       reward.Picture());
    }
  }
}
