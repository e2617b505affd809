#include "levelitems/popups/treasure_chest_pop_up_ui_controller.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/drawing/animator.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "levelitems/bag/inventory_bot_controller.h"
#include "levelitems/hud_effects.h"
#include "levelitems/level_tips.h"
#include "ui/base_ui_controller.h"

namespace {

using Tips = TutorialConsts;

constexpr ItemType kKey = ItemType::gold_treasure_chest_key;

long KeysHeld() {
  return std::ranges::count(Player().ObstacleItems, kKey);
}

void EndChestLesson() {
  if (!IsOnLevel(2) || WasTipSeen(Tips::TUTORIAL_67)) return;
  EndLesson(Tips::TUTORIAL_67);
  Player().AddAnalyticsEvent("zz_002_050_open_chest");
  MarkTipSeenForGood(Tips::TUTORIAL_63);
  CloseTip(Tips::TUTORIAL_63);
}

// The key rises from its slot, flies to the lock and turns there, even if the camera moves.
Routine CarryKey(Ref<Object> key, Vec2 lock) {
  constexpr float kRiseTime = UIConsts::EFFECTS_RELOCATION_OBSTACLE_TWEEN_TIME;
  constexpr float kFlightTime = UIConsts::EFFECTS_FLY_OBSTACLE_TWEEN_TIME;
  const Vec2 start = key->Position() + Vec2{0, 85};
  MoveTo(key.Get(), start, kRiseTime).Curve(Ease::OutSine);
  co_await Seconds(kRiseTime);
  const double began = GameClock().Time();
  for (bool turns = false;;) {
    const float share =
        std::min(static_cast<float>(GameClock().Time() - began) / kFlightTime, 1.0f);
    key->SetPosition(
        Lerp(start, WorldOnCanvas(lock), Eased(UIConsts::EFFECTS_FLY_OBSTACLE_EASE, share)));
    if (share == 1 && !std::exchange(turns, true)) key->Get<Animator>()->Play("GoldKeyRotation");
    co_await NextFrame();
  }
}

}  // namespace

void TreasureChestPopUpUIController::Created() {
  SetUp("TreasureChestPopUpFon", "TCButtonOk", EventManager::OnHideTreasureChestPopupEvent);
  On("TCButtonOkOnClick", [this] { TCButtonOkOnClick(); });
  _events.On(EventManager::OnShowTreasureChestPopupEvent,
             [this](const EventData& data) { Open(data); });
  _events.On(EventManager::OnOpenFormNeededEvent, [this] {
    if (IsActive()) EventManager::OnHideTreasureChestPopupEvent.Call();
  });
}

void TreasureChestPopUpUIController::Open(const EventData& request) {
  _chestId = request.Get<int>("chestId");
  _flipped = request.Get<bool>("flipped");
  _chestCenterCell = request.Get<BoardPos>("chestCenterCell");
  const auto& chests = Player().MatchBoardData()->TreasureChestsData;
  _needsKey = chests.at(static_cast<std::size_t>(_chestId)).Type == TreasureChestType::TCT_ItemKey;
  Show(PlaceIn(request));
  ReInit();
}

void TreasureChestPopUpUIController::ReInit() {
  const long keys = KeysHeld();
  ShowButton(_needsKey ? "UseKey" : "PopupTreasureChest", !_needsKey || keys > 0);
  Find<Image>("iconItem")
      ->SetSprite(MatchPrefabsCache::GetItemSprite(_needsKey ? "treasure_chest_key"
                                                             : "TreasureChestRevude"));
  Find<Label>("labrlItem")
      ->SetText(_needsKey
                    ? fmt::format("{} {}", Localer::GetText("popup_gold_treasure_chest_key"), keys)
                    : Localer::GetText("PopupPuzzleLock"));
}

void TreasureChestPopUpUIController::TCButtonOkOnClick() {
  EventManager::OnHideTreasureChestPopupEvent.Call();
  if (!_needsKey) {
    OpenWindow(UIConsts::FORM_ID::MINIGAME, {{"type", "treasure_chest"}, {"chestId", _chestId}});
  } else if (KeysHeld() == 0) {
    OpenWindow(UIConsts::FORM_ID::SHOP);
  } else {
    UseKey();
  }
  EndChestLesson();
}

void TreasureChestPopUpUIController::UseKey() const {
  auto* bag = Scenes().FindComponent<InventoryBotController>();
  const std::optional<Vec2> slot = bag ? bag->TakeOut(kKey) : std::nullopt;
  EventManager::OnChestKeyUsedEvent.Call({{"chestId", _chestId}, {"itemType", kKey}});
  if (!slot) return;
  EventManager::OnNeedAddItemToBagEvent.Call({{"time", 2.0f}});
  FlyKey(*slot);
}

void TreasureChestPopUpUIController::FlyKey(Vec2 from) const {
  constexpr float kLifeTime = 2.8f;  // until the lid has sprung open
  Object* key = Scenes().Make("Prefabs/UI/level_items/keyRotation", UICanvas());
  key->SetPosition(from);
  key->SetScale(Vec2{_flipped ? -1.0f : 1.0f, 1} * BoardPictureScale());
  Scenes().Destroy(key, kLifeTime);
  GameClock().Run(CarryKey(key, WorldPosOf(_chestCenterCell) + Vec2{0, -0.15f}), key);
}
