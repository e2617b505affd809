/*
 * Puts the text of a key on the label when the component is enabled, when the key changes, and
 * after each reload of the language tables.
 */
#include "app/localization/localized_text.h"

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "engine/basics/log.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"

void LocalizedText::Enabled() {
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] { RefreshText(); });
  // Reloads went unheard while the component was disabled.
  RefreshText();
}

void LocalizedText::SetTextID(std::string_view key) {
  _textId = key;
  RefreshText();
}

void LocalizedText::RefreshText() {
  if (Label* label = Get<Label>()) {
    label->SetText(Localer::GetText(_textId));
  } else {
    LogError("{} has a localized text but no label", Name());
  }
}
