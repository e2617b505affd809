#pragma once

#include <vector>

#include "app/events/event.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"

namespace minigames {

// Shows the two colours that are to be matched next.
class LockpickingQueuePanel : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override { field("Pipes", _pipes); }

 private:
  void Turn(std::string_view dial, int color, float degrees);

  std::vector<SpriteRef> _pipes;  // by colour
  EventListener _events;
};

}  // namespace minigames
