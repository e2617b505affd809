/*
 * Pays the gift of a complete medallion set in its own window and plays the ceremony for it.
 * ActivateRewardActions grants and saves first, and only then starts the show, so the animation
 * changes no amounts. SimpleMedallionsController opens the box and sends out one FlyingRewardItem
 * after another. The window uses _giftEnd to stay open until that is over.
 */
#include "shop/medallions/medallion_gift.h"

#include <algorithm>
#include <cmath>

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "shop/medallions/medallion_book.h"
#include "shop/medallions/medallion_strip.h"
#include "shop/rewards/gift_box.h"

namespace {

constexpr float kItemSpacing = 300, kItemHeight = 300;
constexpr float kWindowSeconds = 6.2f;

}  // namespace

void FlyingRewardItem::ActivateMove(const Item& item, Vec2 from, Vec2 to) {
  Object* object = &GetObject();
  Get<Image>()->SetSprite(item.sprite);
  Find<Label>("Quantity")->SetText(fmt::format("+{}", item.quantity));
  const auto step = [object, from, to](float share) {
    const Vec2 way = (to - from) * share;
    object->SetPosition(from + way);
    // The size follows the distance covered, kept between 2 and 3: still 2 after 150 units, 2.5
    // after 250, and 3 from 300 on.
    object->SetScale(std::clamp(std::hypot(way.x, way.y) / 100, 2.0f, 3.0f));
  };
  step(0);
  FadeGroupTo(object, 1, 0.5f);
  ChangeValue(object, 0, 1, UIConsts::EFFECTS_FLY_OBSTACLE_TWEEN_TIME, step)
      .Curve(UIConsts::EFFECTS_FLY_OBSTACLE_EASE)
      .Then([object, isGem = item.isGem] {
        // The gems are in the player's record already; their counter is told only now, when the
        // picture has arrived.
        if (isGem) EventManager::OnGemsCountChangedEvent.Call();
        FadeGroupTo(object, 0, 2).Delay(2);
        // The fade starts after two seconds and takes two more, so it is over a second before the
        // object is destroyed.
        Scenes().Destroy(object, 5);
      });
}

void SimpleMedallionsController::GiveMedallionsReward(const Rewards& gift, int slotTokens) {
  std::vector<FlyingRewardItem::Item> items;
  for (const Reward& reward : gift) {
    items.push_back({reward.Picture(), reward.amount, reward.type == DailyRewardType::DRT_Gem});
  }
  if (slotTokens > 0) items.push_back({Resources().GetSprite("art/ui/icons/token"), slotTokens});
  SetActive(true);
  Run(Ceremony(std::move(items)));
}

Routine SimpleMedallionsController::Ceremony(std::vector<FlyingRewardItem::Item> items) {
  Object* stage = &GetObject();
  FadeGroupTo(stage, 1, 0.4f);
  // This fade begins at 7.1 seconds and ends at 7.5, which is kSeconds, the time the window waits
  // for.
  FadeGroupTo(stage, 0, 0.4f).Delay(kSeconds - 0.4f).Then([this] { SetActive(false); });
  const Ref<GiftBox> box = Find<GiftBox>("GiftBox");
  box->Open();
  co_await Seconds(GiftBox::kShakeTime + 1.5f);
  // Centres the row on zero: three items stand at -300, 0 and 300, while four begin at -450.
  float x = -kItemSpacing * static_cast<float>(items.size() - 1) / 2;
  for (const FlyingRewardItem::Item& item : items) {
    const Vec2 end{x, kItemHeight + static_cast<float>(GameRandom().Range(-40, 40))};
    Object* flying = Scenes().Make("Prefabs/UI/gifts/FlyingRewardItem", stage);
    flying->Get<FlyingRewardItem>()->ActivateMove(item, box->GetObject().Position(), end);
    x += kItemSpacing;
    co_await Seconds(0.5f);
  }
}

// ---- The medallions' own window

MedallionsRewardsWindowUIController* MedallionsRewardsWindowUIController::Open() {
  auto* window =
      MakeWindow<MedallionsRewardsWindowUIController>("Prefabs/UI/medallions/MedallionsWindow");
  if (window) window->Show();
  return window;
}

void MedallionsRewardsWindowUIController::Created() {
  ShopWindow::Created();
  SetText("CharacterText", Localer::GetText("UI.MR_VovodivText_default"));
  OnClose([this] {
    // The close button does nothing while the gift is shown. Without a gift _giftEnd is 0, so it
    // works at once.
    if (GameClock().Time() >= _giftEnd) Hide();
  });
}

void MedallionsRewardsWindowUIController::Reset() {
  Part<MedallionStrip>("MedallionStrip")->Show(MedallionBook(Player()));
}

void MedallionsRewardsWindowUIController::OnShowed() {
  After(kWindowSeconds, [this] {
    // The rest is worked out when the first wait ends, so a gift started meanwhile counts. One
    // begun a second after the window was shown ends at 8.5 seconds, which adds about 2.3 to the
    // 6.2.
    After(std::max(0.0f, static_cast<float>(_giftEnd - GameClock().Time())), [this] { Hide(); });
  });
}

void MedallionsRewardsWindowUIController::ActivateRewardActions() {
  const Rewards gift = MedallionBook(Player()).PayGift();
  // The tokens depend on the gift, so they too are paid once for a set.
  if (gift.empty()) return;
  const int tokens = GameRandom().Range(Consts::MEDALLIONS_SLOT_TOKENS_RANGE_1,
                                        Consts::MEDALLIONS_SLOT_TOKENS_RANGE_2);
  Player().SlotTokens += tokens;
  Settings().Save();
  SetText("CharacterText", Localer::GetText("UI.MR_VovodivText_reward"));
  Part<SimpleMedallionsController>("MedallionGift")->GiveMedallionsReward(gift, tokens);
  _giftEnd = GameClock().Time() + static_cast<double>(SimpleMedallionsController::kSeconds);
}
