#pragma once

#include "data/game_enums.h"
#include "engine/scene/object.h"

class Label;

// The village's button for an arcade game. It shows the rest of the game's cooldown, and shines
// once that is over. The gems panel decides when the button is visible.
class ArcadeEntryButton : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void Created() override;
  void Enabled() override { Run(CountDown()); }

 private:
  Routine CountDown();
  void MinigameButtonOnClick();

  EMinigameType _game = EMinigameType::Vezuveder;
  Ref<Label> _counterText;
  Ref<Object> _sunburst, _introWindow;
};
