#pragma once

#include <string_view>

#include "engine/scene/object.h"
#include "minigames/minigame_kinds.h"
#include "minigames/overlay_panel.h"

// The part of the host window in front of the board: buttons, panels and the banner.
class MinigamesButtonsScript : public Component {
 public:
  void Fields(FieldVisitor& field) override;

  // Prepares a new game, and clears the previous one. `name` is the one in the request.
  void Arrange(const MinigameKind& kind, std::string_view name, bool canSkip);
  void ShowBanner(std::string_view textKey, float endScale, std::string_view ribbon);
  void ThrowConfetti();

  Ref<Object> buttonInstructions, buttonReset, buttonSkip, buttonClose;
  Ref<OverlayPanel> instructionsWindow, skipWindow;

 private:
  void SetText(std::string_view part, std::string_view key);
  void PlaceButtons(const MinigameFrame& frame, bool canSkip);

  Ref<Object> _banner;
};
