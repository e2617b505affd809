/*
 * Two developer aids: a button that requests one loading screen card through an event, and a
 * screen that prints device data. Both find their labels by name and skip the ones that aren't
 * there.
 */
#include "ui/components/screen_tests.h"

#include <fmt/format.h>

#include "app/events/event_manager.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/ui/controls.h"

void TestLoadingScreenButton::Created() {
  if (const Ref<Label> text = Find<Label>("Text")) text->SetText(std::to_string(_id));
  if (Button* button = Get<Button>()) {
    button->OnClick([this] {
      // The event counts from 0, the field from 1: an _id of 1 sends 0.
      EventManager::OnFastShowLoadingScreenContent.Call({{"ID", _id - 1}});
    });
  }
}

void TestScriptForCheckScreen::Created() {
  On("CloseOnClick", [this] { CloseWindow(); });
}

void TestScriptForCheckScreen::Started() {
  const Device& device = TheDevice();
  const Rect& safe = device.safeArea;
  const std::pair<const char*, std::string> lines[] = {
      {"Model", device.model},
      {"Size", fmt::format("Width: {};Height: {}", device.screenWidth, device.screenHeight)},
      {"SafeArea", fmt::format("{} {} {} {}", safe.x, safe.y, safe.w, safe.h)},
  };
  for (const auto& [name, text] : lines) {
    // Appends to the label's present text, which serves as the caption, so a second run would add
    // the value twice.
    if (const Ref<Label> label = Find<Label>(name)) label->SetText(label->Text() + text);
  }
}
