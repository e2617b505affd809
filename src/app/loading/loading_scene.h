#pragma once

#include <memory>

#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"

// For a scene that only waits: loads the flow's `SceneToTransit` and shows the progress.
class LoadingScene : public Component {
 public:
  void Started() override;
  void Step(float) override;
  void Fields(FieldVisitor& field) override;

  void TransitEnable();  // lets the loaded scene start

 private:
  Ref<Slider> _slider;
  Ref<Label> _text;
  std::shared_ptr<SceneLoad> _load;
};
