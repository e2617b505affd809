#pragma once

#include <string>

#include "engine/scene/component.h"
#include "ui/pieces/holds.h"

class AudioSource;

// Pictures with captions, in a scene on top of the village. Each stays as long as its clip. The
// slides are the children of "Slides"; a prefix and their number name captions and clips.
class SlideShow : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override;

 protected:
  struct Rules {
    float withoutClip;   // seconds that a slide without a clip stays
    bool coversBetween;  // the screen goes dark between slides; otherwise after the last one
  };
  explicit SlideShow(Rules rules) : _rules(rules) {}

  virtual void Begin() = 0;
  virtual void OfferButtons();
  virtual void SlideBegins(std::size_t slide) = 0;
  virtual void End(bool isSkipped) = 0;

  void Offer(std::string_view button);
  void EndSlide() { _slideEnds = 0; }
  bool Skip();  // the remaining slides; between two slides, does nothing and returns false

 private:
  enum class State { Between, Playing, Skipped };

  Routine Play();
  Routine PlaySlide(std::size_t index);
  Routine ShowCaption(std::string text);
  float PlayClip(const std::string& name);

  Rules _rules;
  std::string _namesPrefix;
  float _delay = 1;  // before the first slide
  State _state = State::Between;
  double _slideEnds = 0;
  Ref<Object> _slides, _fader;
  PopUpHold _hold;
};

class Intro : public SlideShow {
 public:
  Intro() : SlideShow({.withoutClip = 0, .coversBetween = true}) {}

 private:
  void Begin() override;
  void OfferButtons() override;
  void SlideBegins(std::size_t slide) override;
  void End(bool isSkipped) override;
};

class Outro : public SlideShow {
 public:
  Outro() : SlideShow({.withoutClip = 2, .coversBetween = false}) {}

 private:
  void Begin() override;
  void SlideBegins(std::size_t slide) override;
  void End(bool isSkipped) override;
};
