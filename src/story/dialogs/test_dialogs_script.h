#pragma once

#include <string>

#include "story/dialogs/dialogs_viewer.h"

// For trying out a dialogue: add this to a scene, and it plays the one named by `DialogsName`.
class TestDialogsScript : public Component {
 public:
  void Fields(FieldVisitor& field) override {
    field("Viewer", _viewer);
    field("DialogsName", _dialogsName);
  }
  void Started() override {
    _viewer->InitDialogsViewer();
    After(0.5f, [this] { _viewer->TryShowDialogue(_dialogsName); });
  }

 private:
  Ref<DialogsViewer> _viewer;
  std::string _dialogsName = "dialog_1";
};
