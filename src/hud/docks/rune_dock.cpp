#include "hud/docks/rune_dock.h"

#include "app/events/event_manager.h"
#include "app/match_prefabs_cache.h"
#include "data/player_settings.h"
#include "engine/drawing/particles.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "levelitems/hud_effects.h"
#include "story/tips/tips.h"
#include "ui/pieces/fly_picture.h"

namespace {

constexpr std::string_view kFree = "empty";
constexpr float kSlotWidth = 82, kMargin = 24, kFlyingSize = 124;

std::string SlotName(int slot) {
  return "RuneSlot" + std::to_string(slot + 1);
}

void Flash(Object& slot) {
  slot.GetInChildren<ParticleSystem>()->Play();
  ScaleTo(&slot, {1.3f, 1.3f}, 0.2f).Curve(Ease::InOutSine).PingPong(2);
}

void ShowFound(Image& image, SpriteRef rune) {
  image.SetSprite(rune);
  image.SetTint({});
  image.GetObject().Parent()->Child("Glow")->SetActive(true);
}

}  // namespace

int TakeRuneSlot(OrderedMap<int, std::string>& slots, const std::string& rune) {
  const auto free =
      std::ranges::find_if(slots, [](const auto& slot) { return slot.second == kFree; });
  const int slot = free == slots.end() ? 0 : free->first;
  slots[slot] = rune;
  return slot;
}

void RuneDock::Created() {
  SetActive(false);  // until the level has runes
  _events.On(EventManager::OnChronicleRuneInit, [this](const EventData& data) {
    if (data.Has("ItemsInStonesTotal")) OpenRuneSlots();
  });
  _events.On(EventManager::OnChronicleRuneCollectEvent,
             [this](const EventData& data) { OnChronicleRuneCollectEvent(data); });
}

void RuneDock::OpenRuneSlots() {
  Object& bar = GetObject();
  while (bar.ChildCount() > 0) Scenes().DestroyNow(bar.Child(0));
  const auto& runes = Player().SavedActiveLevelData.RunesInUI;
  const float width = static_cast<float>(runes.size()) * kSlotWidth;
  SetActive(!runes.empty());
  bar.Rect()->SetSize({width + 2 * kMargin, bar.Rect()->Size().y});
  for (const auto& [index, rune] : runes) {
    Object* slot = Scenes().Make("Prefabs/UI/match_3_main_menu/RuneSlot", &bar);
    slot->SetName(SlotName(index));
    slot->SetPosition({(static_cast<float>(index) + 0.5f) * kSlotWidth - width / 2, 2});
    if (rune == kFree) continue;
    ShowFound(*GetRuneImage(index), MatchPrefabsCache::GetItemSprite(rune));
  }
}

void RuneDock::PresentSlots() {
  constexpr float kBetween = 0.15f;
  for (std::size_t i = 0; i < GetObject().ChildCount(); ++i) {
    After(kBetween * static_cast<float>(i), [slot = Ref(GetObject().Child(i))] {
      if (slot) Flash(*slot);
    });
  }
}

Image* RuneDock::GetRuneImage(int slot) const {
  const Object* image = GetObject().Child(SlotName(slot) + "/Image");
  return image ? image->Get<Image>() : nullptr;
}

void RuneDock::OnChronicleRuneCollectEvent(const EventData& data) {
  UserData& player = Player();
  const std::string rune = data.Get<std::string>("itemName");
  const Ref<Image> image = GetRuneImage(TakeRuneSlot(player.SavedActiveLevelData.RunesInUI, rune));
  if (!image || data.Has("NoAnim")) return OpenRuneSlots();

  const SpriteRef sprite = MatchPrefabsCache::GetItemSprite(rune);
  const auto arrived = [image, sprite] {
    if (!image) return;
    ShowFound(*image, sprite);
    Flash(*image->GetObject().Parent());
    if (Player().UpgradeCompass) EventManager::OnCompasArrowSpin.Call({{"spin", false}});
  };
  FlyPicture(sprite, {kFlyingSize, kFlyingSize}, ObjectToScreen(PlaceIn(data), *UICanvas()),
             &image->GetObject(), {.ease = Ease::InOutCubic, .smallest = 0.5f, .arrived = arrived});
  if (player.CurrentLevelNumber == 3 && player.TotalRunesOnLevel > 1) {
    ShowTip(TutorialConsts::TUTORIAL_41, {.at = &GetObject()});
  }
}
