#include "minigames/arcade/slots/slot_machine_button_ui_controller.h"

#include <optional>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/time/tween.h"
#include "engine/ui/label.h"
#include "minigames/arcade/arcade_game.h"
#include "minigames/arcade/slots/slot_rules.h"

namespace {

// Fades a group in or out when its visibility changes.
class Shown {
 public:
  explicit Shown(Ref<Object> group) : _group(group) {}

  void Set(bool isShown) {
    if (_isShown == isShown) return;
    _isShown = isShown;
    _fade.Cancel();
    _fade = FadeGroupTo(_group.Get(), isShown ? 1 : 0, UIConsts::SHOW_TWEEN_TIME).Unscaled();
  }

 private:
  Ref<Object> _group;
  std::optional<bool> _isShown;
  Tween _fade;
};

}  // namespace

Routine SlotMachineButtonUIController::CountDown() {
  const Ref<Label> text = Find<Label>("Caption");
  Shown caption(Find("Caption")), sunburst(Find("Sunburst"));
  for (;;) {
    const std::int64_t left = TicksToFreeSpin(Player());
    text->SetText(left <= 0 ? Localer::GetText("SM_FreeSpin") : WaitText(left));
    caption.Set(!GameManager::Flow().IsWindowOpened(UIConsts::FORM_ID::SLOT_MACHINE));
    sunburst.Set(NextSpinPayment(Player()) != SpinPayment::None);
    co_await Seconds(0.1f);
  }
}
