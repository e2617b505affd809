#include "hud/finds_display.h"

#include "app/events/event_manager.h"
#include "app/localization/count_of.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "board/view/match_anim_fabrik.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "levelitems/hud_effects.h"
#include "story/tips/hint_popups.h"
#include "story/tips/tips.h"
#include "ui/pieces/fly_picture.h"

namespace {

constexpr float kRise = 70, kFadeTime = 0.5f;

}  // namespace

std::string CaptionOfFind(const std::string& item, int count, int level) {
  if (count > 1) return CountOf(count, item);
  if (item.starts_with("CronicleRune")) {
    return Localer::GetText(level < 3 ? "MysteriousArt" : "CronicleRune");
  }
  return Localer::GetText(item.starts_with("Insta") ? "InstaCharge" : item);
}

Object* ShowFloatingIcon(Object* parent, Vec2 position, const std::string& item, int count) {
  Object* floating = Scenes().Make("Prefabs/UI/docks/FloatingIcon", parent);
  floating->SetName("FloatingIcon_" + item);
  floating->SetPosition(position);
  floating->Find("_iconTreasure")->Get<Image>()->SetSprite(MatchPrefabsCache::GetItemSprite(item));
  floating->GetInChildren<Label>()->SetText(
      CaptionOfFind(item, count, Player().CurrentLevelNumber));
  FadeGroupTo(floating, 1, kFadeTime);
  ScaleTo(floating->Find("Sunburst"), {1, 1}, 1);
  MoveYTo(floating, position.y + kRise, kFloatingTime).Curve(Ease::OutQuad);
  return floating;
}

void FindsDisplay::Created() {
  _events.On(EventManager::OnItemCollectedShowAnimaion,
             [this](const EventData& data) { OnItemCollectedShowAnimaion(data); });
  _events.On(EventManager::OnNeedTutor22Event, [this] {
    if (_instaTutor22) Scenes().Destroy(_instaTutor22.Get());
  });
  _events.On(EventManager::OnMapCollectEvent, [](const EventData& data) {
    FlyPicture(MatchPrefabsCache::GetItemSprite(data.Get<std::string>("itemName")), {100, 100},
               ObjectToScreen(PlaceIn(data), *UICanvas()), FindDock("Map/SuperMap/Mask"),
               {.ease = Ease::InOutCubic, .smallest = 1, .fade = kFadeTime});
  });
  _events.On(EventManager::OnChronicleRuneCollectEvent, [this] {
    const bool isLast = std::ssize(Player().ChronicleRunesOnlvl) == Player().TotalRunesOnLevel;
    if (isLast) ShowNotificationText("AllRunesFound");
  });
  _events.On(EventManager::OnBonusGoalShowAnim, [this](const EventData& data) {
    ShowNotificationText(data.Has("hiddenAreaAnim") ? "HiddenAreaFound" : "BonusGoalCompleted");
  });
}

void FindsDisplay::OnItemCollectedShowAnimaion(const EventData& data) {
  const std::string item = GameData::GetStringFromInventoryItem(data.Get<ItemType>("item"));
  Object* floating = ShowFloatingIcon(&GetObject(), PlaceIn(data), item, data.Get<int>("count", 1));
  if (!data.Get<bool>("moveup")) MoveTo(floating, PlaceIn(data), kFloatingTime);
  const Ref<Object> picture = floating->Find("Picture");
  picture->SetActive(false);  // the board's own is there
  // It stays for as long as its tip does, and one that doesn't show will never close.
  if (!data.Has("tutor22") ||
      !ShowTip(TutorialConsts::TUTORIAL_22, {.at = floating->Find("_iconTreasure")})) {
    FadeGroupTo(floating, 0, kFadeTime).Delay(kFloatingTime - kFadeTime);
    return Scenes().Destroy(floating, kFloatingTime);
  }
  After(kFloatingTime - kFadeTime / 2, [picture] {
    if (picture) picture->SetActive(true);
  });
  if (_instaTutor22) Scenes().Destroy(_instaTutor22.Get());
  _instaTutor22 = floating;
}

void FindsDisplay::ShowNotificationText(std::string_view key) {
  Object* banner = MatchAnimFabrik::InstantiateObjectWithName("BigTextConfirm", &GetObject());
  if (!banner) return;
  banner->SetScale(0.8f);
  banner->Get<BigTextConfirm>()->ShowMessage(Localer::GetText(key));
}
