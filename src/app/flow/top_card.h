#pragma once

#include <vector>

#include "engine/ui/controls.h"

// Base of what lies over everything: the store's question, an advert, the account's question, the
// offer of a newer version. While one is there the game behind it stands and hears no touch, and
// the card answers, whatever lesson holds the clicks behind it. The newest lies on top.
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
