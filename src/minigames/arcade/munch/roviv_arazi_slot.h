#pragma once

#include "engine/scene/object.h"

namespace minigames {

// A plate of munch match: its napkin, and the glow that it has as a link of a chain.
class RovivAraziSlot : public Component {
 public:
  enum class Link { None, Earlier, Newest };

  void ShowNapkin(bool lies);
  void ShowLink(Link link);

 private:
  Link _link = Link::None;
};

}  // namespace minigames
