#pragma once

#include <string>

#include "engine/scene/component.h"

// Shows a text on its object's label, followed by dots whose number grows every second.
class LoadingText : public Component {
 public:
  void Enabled() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

 private:
  std::string _textId = "LoadingText";
  int _fewest = 1, _most = 3;
  int _shown = -1;
  float _time = 0;
};
