#pragma once

#include "data/game_enums.h"
#include "engine/scene/object.h"

class Label;

// The village's button for an arcade game. It counts the game's cooldown down, and shines when that
// is over. The gems panel decides when it is seen.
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
