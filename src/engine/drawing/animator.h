#pragma once

#include <string>
#include <vector>

#include "engine/files/resources.h"
#include "engine/scene/component.h"
#include "engine/time/tween.h"

// A named movement of an object's parts, read from a data file. Each track sets one property of
// one part ("Wheel") over time; a marker sends a message to the object.
struct AnimationClip {
  enum class Property { X, Y, Scale, ScaleX, ScaleY, Rotation, Alpha, Active, Sprite };
  struct Key {
    float time = 0, value = 0;
    void Fields(FieldVisitor& field);
  };
  struct Track {
    std::string part;  // path of a child; "" is the object itself
    Property property = Property::X;
    Ease ease = Ease::InOutSine;  // between two keys
    std::vector<Key> keys;        // by time
    // For the property Sprite: a folder of pictures. The value is an index into it.
    std::string frames;
    mutable std::vector<SpriteRef> pictures;  // in that folder, found on first use
    void Fields(FieldVisitor& field);
  };
  struct Marker {
    float time = 0;
    std::string message;
    void Fields(FieldVisitor& field);
  };
  std::string name;
  float length = 1;
  bool loop = false;
  std::vector<Track> tracks;
  std::vector<Marker> markers;
  void Fields(FieldVisitor& field);
};
std::span<const EnumName> NamesOf(AnimationClip::Property);

// A transition between clips: at a parameter's value, or at the clip's end.
struct AnimationStep {
  std::string from, to;  // an empty `from`: from any clip
  std::string parameter;
  int value = 0;
  bool atEnd = false;  // at the clip's end, whatever the parameter
  void Fields(FieldVisitor& field);
};

struct AnimationSet {
  std::vector<AnimationClip> clips;
  std::vector<AnimationStep> steps;
  std::string start;
  void Fields(FieldVisitor& field);
};

// Plays the clips of an animation set on its object.
class Animator : public Component {
 public:
  void Enabled() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

  void Play(std::string_view clip, float from = 0);  // seconds into the clip
  void SetInt(std::string_view parameter, int value);
  int GetInt(std::string_view parameter) const;
  void SetSpeed(float speed) { _speed = speed; }
  const std::string& Current() const { return _current; }
  bool IsPlaying(std::string_view clip) const { return _playing && _current == clip; }

 private:
  const AnimationClip* FindClip(std::string_view name) const;
  void Show(const AnimationClip& clip, float time);
  void SendMarkers(const AnimationClip& clip, float upTo);
  void TakeSteps(bool ended);
  bool Leads(const AnimationStep& step, bool ended) const;

  std::string _set;  // path of the data asset
  std::shared_ptr<const AnimationSet> _animations;
  using Parameter = std::pair<std::string, int>;
  std::vector<Parameter> _parameters;
  std::string _current;
  float _time = 0, _speed = 1;
  float _offset = 0;  // seconds into the first clip at which it starts, so that neighbours differ
  float _told = 0;    // markers up to here have been sent
  int _plays = 0;     // counts up with each `Play`
  bool _playing = false;
};
