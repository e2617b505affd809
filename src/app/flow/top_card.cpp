#include "app/flow/top_card.h"

#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/clock_stop.h"

void TopCard::Created() {
  GetObject().AddComponent<ClockStop>();
  GameInput().OnBack(this, [this] {
    GoBack();
    return true;
  });
}

void TopCard::Enabled() {
  _cards.emplace_back(this);
  GameInput().SetCovered(true);
  StandIn(0);
}

// Protects whatever the card uncovers from taps meant for the card.
void TopCard::Disabled() {
  std::erase(_cards, this);
  GameInput().SetCovered(IsAny());
  for (Overlay* uncovered : Scenes().FindComponents<Overlay>()) uncovered->StandAnew();
}
