#pragma once

#include <vector>

#include "engine/ui/controls.h"

// Base of everything that covers the whole game: the store's question, an advert, the account's
// question, the offer of a newer version. Meanwhile the game is paused and gets no touches, but the
// card's buttons work even if a lesson blocks clicks. The newest card is on top.
class TopCard : public Overlay {
 public:
  static bool IsAny() { return !_cards.empty(); }

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 protected:
  virtual void GoBack() = 0;  // the back key
  bool IsOnTop() const { return _cards.back() == this; }

 private:
  static inline std::vector<Ref<TopCard>> _cards;  // the newest last
};
