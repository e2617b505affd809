#include "village/village_root_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "story/tips/hint_popups.h"
#include "ui/pieces/holds.h"
#include "village/panels.h"
#include "village/scene/village_upgrades.h"
#include "village/upgrades/new_upgrade_confirm_ui_controller.h"
#include "village/village_tips.h"

void VillageRootUIController::Created() {
  // Unlike OnUpgradeUnlockedEvent, this is sent only after a successful purchase.
  _events.On(EventManager::OnSpawnUpgradeUnlockParticlesEvent, [this](const EventData& data) {
    Run(ShowNewUpgradePopUp(data.Get("upgrade", UpgradeName::None)));
  });
  _events.On(EventManager::OnBigTextConfirmEvent, [this](const EventData& data) {
    if (!data.Has("message")) return;
    _queueList.push_back(data.Get<std::string>("message"));
    if (_queueList.size() == 1) Run(ShowNotices());
  });
  _events.On(EventManager::OnSetPauseAmbientSoundsEvent, [this](const EventData& data) {
    if (data.Has("AD")) OnAdShowing(data.Get<bool>("state"));
  });
}

Routine VillageRootUIController::ShowNewUpgradePopUp(UpgradeName building) {
  constexpr float kDelay = UIConsts::VILLAGE_FLYPARTICLE_TIME + 0.2f, kLookAtLast = 4;
  // The new building is shown alone for a moment, which is shorter before the outro.
  const bool isLast = IsOutroDue();
  const float pause = isLast ? 0.8f : 1.5f;
  PopUpHold hold;
  hold.Take("NewUpgrade");
  ShowHud(false);
  co_await Seconds(kDelay);
  const Ref<NewUpgradeConfirmUIController> news =
      Scenes()
          .Make("Prefabs/Village/upgrades/NewUpgradeConfirm", &GetObject())
          ->Get<NewUpgradeConfirmUIController>();
  news->ShowPopUp(building, pause);
  co_await Seconds(pause);
  if (!isLast) ShowHud(true);
  co_await Seconds(isLast ? kLookAtLast : kDelay - pause);
  if (!isLast) co_return;
  if (news) news->Hide();  // after the outro it would be old news
  TryShowOutro();
  co_await Until([] { return !IsOutroDue(); });
  ShowHud(true);  // also the last quest's card, whose thanks come after the outro
}

void VillageRootUIController::TryShowOutro() {
  if (_hasLoadedOutro || !IsOutroDue()) return;
  _hasLoadedOutro = true;
  GameManager::Flow().LoadSceneAdditive(UIConsts::SCENE_ID::OUTRO_SCENE);
  // While the outro covers it.
  After(2 * UIConsts::SHOW_TWEEN_TIME,
        [] { Scenes().FindComponent<VillageUpgrades>()->BringBackChronicle(); });
}

Routine VillageRootUIController::ShowNotices() {
  PopUpHold hold;
  hold.Take("Notice");
  for (; !_queueList.empty(); _queueList.pop_front()) {
    Scenes()
        .Make("Prefabs/UI/tips/BigTextConfirm", &GetObject())
        ->Get<BigTextConfirm>()
        ->ShowMessage(Localer::GetText(_queueList.front()));
    co_await Seconds(3 * UIConsts::HIDE_TWEEN_TIME);
  }
}

void VillageRootUIController::ShowSlotMachineIntroductionWindow() {
  if (_slotMachineWindow || !IsSlotMachineIntroductionDue()) return;
  _slotMachineWindow =
      Scenes().Make("Prefabs/UI/slot_machine/SlotMachineIntroduceWindow", &GetObject());
  _slotMachineWindow->Send("Show");
}

void VillageRootUIController::OnAdShowing(bool isShowing) {
  if (_loadingImage) Scenes().Destroy(_loadingImage.Get());
  if (!isShowing) return;
  _loadingImage = Scenes().Make("Prefabs/Village/screen/AdLoadingImage", &GetObject());
  RotateTo(_loadingImage.Get(), -360, 10);
}

// ---- GatesPopUpBack

void GatesPopUpBack::Fields(FieldVisitor& field) {
  field("Transf", _transf);
}

void GatesPopUpBack::Forward(std::string_view message) {
  if (_transf) _transf->SendUp(message, 1);
}
