#include "levelitems/powerups/power_up_ui_button.h"

#include "app/audio/music_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "engine/ui/controls.h"

void PowerUpUIButton::Fields(FieldVisitor& field) {
  field("ClickSound", ClickSound);
  field("CascadeLevel", CascadeLevel);
}

void PowerUpUIButton::PointerClick(const PointerEvent&) {
  if (_active && Get<Button>()->CanBeUsed()) SendMessageToHandler("OnClick");
}

void PowerUpUIButton::SendMessageToHandler(std::string_view message) {
  if (!GameManager::Flow().IsClickAllowed(Name())) return;
  if (ClickSound) MusicManager::PlaySound("button_click");
  _active = false;
  After(UIConsts::ANTI_MULTI_CKLICK_TIMEOUT, [this] { _active = true; });
  GetObject().SendUp(Name() + std::string(message), std::max(CascadeLevel, 1), &GetObject(),
                     Object::Receiver::Wanted);
}
