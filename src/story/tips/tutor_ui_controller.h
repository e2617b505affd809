#pragma once

#include <string>
#include <vector>

#include "engine/drawing/texture.h"
#include "ui/base_ui_controller.h"

class Tutor;

// Shows illustrated pages, one after the other in the order of the requests.
class TutorUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;

 private:
  void ShowTutorial(const std::string& id, bool force);
  bool ShowNext(bool force);
  void ButtonOkOnClick();

  std::vector<std::string> _queue;
  std::string _id;  // the page on show
  Ref<Tutor> _tutor;
  Ref<Object> _greenButton;
  EventListener _events;
};

// The text of a page, with "{ct}" replaced by the word for a tap.
class TutorTextChanger : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override { field("TextId", _textId); }

 private:
  std::string _textId;
};

// A page's picture, which is a different one outside levels.
class Map_tutor_2 : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override;

 private:
  SpriteRef _imgForMainMenu;
};
