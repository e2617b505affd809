#include "hud/docks/heart_dock.h"

#include "app/audio/music_manager.h"
#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/lives.h"
#include "data/player_settings.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"
#include "hud/docks/gain_note.h"
#include "hud/docks/lives_popup.h"
#include "ui/components/autosized_popup.h"
#include "ui/pieces/countdown_text.h"

namespace {

bool AreLivesShort() {
  return Player().Lives < Consts::MAX_LIVES_COUNT;
}

}  // namespace

void HeartDock::Fields(FieldVisitor& field) {
  field("PopupFeather", _popupFeather);
  field("PopupAskLives", _popupAskLives);
}

void HeartDock::Created() {
  _countText = Find<Label>("CountText");
  _descriptionText = Find<Label>("DescriptionText");
  _plusButton = Find("PlusButton");
  On("PlusButtonOnClick", [this] {
    for (LivesPopup* popup : {_popupAskLives.Get(), _popupFeather.Get()}) {
      if (popup) popup->IsShowing() ? popup->HidePopup() : popup->ShowPopup();
    }
  });
  _events.On(EventManager::OnLivesCountChangedEvent,
             [this](const EventData& data) { OnLivesCountChanged(data); });
}

void HeartDock::Started() {
  GrantDueLives(Player());
}

void HeartDock::Step(float) {
  if (const int gain = GrantDueLives(Player())) {
    EventManager::OnLivesCountChangedEvent.Call({{"EffectText", gain}});
  }
  _countText->SetText(std::to_string(Player().Lives));
  _plusButton->SetActive(AreLivesShort() && Player().Feathers > 0);
  _descriptionText->SetText(
      AreLivesShort() ? CountdownText(TicksToNextLife(Player()), CountdownStyle::TwoDigitMinutes)
                      : Localer::GetText("Full"));
}

void HeartDock::OnLivesCountChanged(const EventData& data) {
  if (const int gain = data.Get<int>("EffectText")) {
    MusicManager::PlaySound("rewarding_chime_2");
    ShowGain(GetObject(), gain);
  }
}

void PopupTriggerHeartDock::Fields(FieldVisitor& field) {
  PopupTrigger::Fields(field);
  field("TextIdVertical", _textIdVertical);
}

void PopupTriggerHeartDock::ShowPopup() {
  if (AutosizedPopup* tip = GetPopupScript())
    tip->SetText(AreLivesShort() ? _textIdVertical : _textId);
  PopupTrigger::ShowPopup();
}
