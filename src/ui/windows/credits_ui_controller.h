#pragma once

#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/base_ui_controller.h"

// The credits' scene: it ends in the village.
class CreditsUIController : public BaseUIController {
 public:
  void Started() override;
  void LateStep(float seconds) override;
  void Show() override { ShowAtOnce(); }
  void Hide() override { HideAtOnce(); }
};

// Lets the text scroll over pictures that fade into each other.
class CreditsScript : public Component {
 public:
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;
  void InitCredits();
  void Close();

 private:
  Routine StartText();
  void ChangePicture();

  Ref<Label> _text;
  Ref<Image> _imageA, _imageB;
  std::vector<SpriteRef> _availableSprites;
  int _currentImage = 0;
  bool _isCurrentA = false;  // which one the next picture fades in on
  bool _locked = true;       // at the start, and once it has ended
};
