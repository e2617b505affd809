#include "hud/finds_display.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/count_of.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "board/view/match_anim_fabrik.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "levelitems/hud_effects.h"
#include "story/tips/hint_popups.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/fly_picture.h"

namespace {

constexpr float kRise = 70, kFadeTime = 0.5f;

// Keeps a caption at its find while the camera moves, and is destroyed with it.
class FindAnchor : public Component {
 public:
  void Follow(Vec2 world) { _world = world, _start = WorldOnCanvas(world); }

  void LateStep(float /*seconds*/) override {
    if (GetObject().ChildCount() == 0) return Scenes().Destroy(&GetObject());
    GetObject().SetPosition(WorldOnCanvas(_world) - _start);
  }

 private:
  Vec2 _world, _start;
};

}  // namespace

std::string CaptionOfFind(const std::string& item, int count) {
  if (count > 1) return CountOf(count, item);
  if (item.starts_with("CronicleRune")) return Localer::GetText("CronicleRune");
  return Localer::GetText(item.starts_with("Insta") ? "InstaCharge" : item);
}

Object* ShowFloatingIcon(Object* parent, Vec2 position, const std::string& item, int count) {
  Object* floating = Scenes().Make("Prefabs/UI/docks/FloatingIcon", parent);
  floating->SetName("FloatingIcon_" + item);
  floating->SetPosition(position);
  floating->Find("_iconTreasure")->Get<Image>()->SetSprite(MatchPrefabsCache::GetItemSprite(item));
  floating->GetInChildren<Label>()->SetText(CaptionOfFind(item, count));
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
    // If the rune ends the level, a window opens in this frame and says so.
    if (!isLast) return;
    After(0.1f, [this] {
      if (!GameManager::Flow().IsSomeWindow()) ShowNotificationText("AllRunesFound");
    });
  });
  _events.On(EventManager::OnBonusGoalShowAnim, [this](const EventData& data) {
    ShowNotificationText(data.Has("hiddenAreaAnim") ? "HiddenAreaFound" : "BonusGoalCompleted");
  });
}

void FindsDisplay::OnItemCollectedShowAnimaion(const EventData& data) {
  const std::string item = GameData::GetStringFromInventoryItem(data.Get<ItemType>("item"));
  Object* anchor = GetObject().Add("FindAnchor");
  anchor->MakeRect().SetSize({});
  anchor->AddComponent<FindAnchor>()->Follow(data.Get<Vec2>("world"));
  Object* floating = ShowFloatingIcon(anchor, PlaceIn(data), item, data.Get<int>("count", 1));
  if (!data.Get<bool>("moveup")) MoveTo(floating, PlaceIn(data), kFloatingTime);
  const Ref<Object> picture = floating->Find("Picture");
  picture->SetActive(false);  // the board shows its own
  // The picture stays until its tip closes. A tip that isn't shown would never close.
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
