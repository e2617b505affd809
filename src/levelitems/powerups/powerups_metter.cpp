#include "levelitems/powerups/powerups_metter.h"

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "features/item_kinds.h"

void PowerupsMetter::SetPowerUp(PowerUpType type) {
  _powerupType = type;
  const float stored = std::clamp(Player().PowerUpMeter.Get(type), 0.0f, 1.0f);
  _image->SetFillShare(IsAnyPowerupUnlocked(Player()) ? stored : 0);
  _events.On(EventManager::OnRepaintPowerUpsMeter, [this] { Repaint(); });
}

void PowerupsMetter::Repaint() {
  constexpr float kFillTime = 0.8f;
  const float stored = Player().PowerUpMeter.Get(_powerupType);
  _fill.Cancel();
  _fill = ChangeValue(&GetObject(), _image->FillShare(), std::clamp(stored, 0.0f, 1.0f), kFillTime,
                      [this](float share) { _image->SetFillShare(share); })
              .Curve(Ease::OutSine);
  if (stored != 1) return;
  Player().PowerUpCounter[_powerupType] = 1;
  EventManager::OnPowerUpChangedEvent.Call();
}
