#pragma once

#include "engine/scene/component.h"

// For developers: shows one of the loading screen's cards at once.
class TestLoadingScreenButton : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override { field("ID", _id); }

 private:
  int _id = 1;  // counts from 1
};

// For developers: shows what the game knows about the screen.
class TestScriptForCheckScreen : public Component {
 public:
  void Created() override;
  void Started() override;
  void CloseWindow() { SetActive(false); }
};
