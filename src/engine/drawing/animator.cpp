/*
 * Plays clips by writing interpolated track values into an object and its children. Each Step
 * advances the time, shows the pose, sends the markers passed on the way, and then looks for a
 * transition to another clip. Messages may call back into Play, so Step compares the play count
 * before and after sending them. Clips are read from a shared animation set, which is loaded on
 * first need.
 */
#include "engine/drawing/animator.h"

#include <algorithm>

#include "engine/basics/log.h"
#include "engine/drawing/drawable.h"
#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/image.h"

using Property = AnimationClip::Property;

std::span<const EnumName> NamesOf(AnimationClip::Property) {
  static constexpr EnumName names[] = {
      {"x", int(Property::X)},           {"y", int(Property::Y)},
      {"scale", int(Property::Scale)},   {"scaleX", int(Property::ScaleX)},
      {"scaleY", int(Property::ScaleY)}, {"rotation", int(Property::Rotation)},
      {"alpha", int(Property::Alpha)},   {"active", int(Property::Active)},
      {"sprite", int(Property::Sprite)}};
  return names;
}

void AnimationClip::Key::Fields(FieldVisitor& field) {
  FIELDS(time, value);
}

void AnimationClip::Track::Fields(FieldVisitor& field) {
  FIELDS(part, property, ease, keys, frames);
}

void AnimationClip::Marker::Fields(FieldVisitor& field) {
  FIELDS(time, message);
}

void AnimationClip::Fields(FieldVisitor& field) {
  FIELDS(name, length, loop, tracks, markers);
}

void AnimationStep::Fields(FieldVisitor& field) {
  FIELDS(from, to, parameter, value, atEnd);
}

void AnimationSet::Fields(FieldVisitor& field) {
  FIELDS(clips, steps, start);
}

namespace {

float ValueAt(const AnimationClip::Track& track, float time) {
  // Needs at least one key, which Show checks. Finds the first key after `time`, so the two keys
  // used below have different times and the division is never by zero. With keys at 1 and 3, time
  // 2 gives a share of 0.5; outside the keys, the nearest one's value holds.
  const auto next = std::ranges::upper_bound(track.keys, time, {}, &AnimationClip::Key::time);
  if (next == track.keys.begin()) return next->value;
  if (next == track.keys.end()) return track.keys.back().value;
  const AnimationClip::Key& last = *(next - 1);
  return Lerp(last.value, next->value,
              Eased(track.ease, (time - last.time) / (next->time - last.time)));
}

void ShowFrame(Object& part, const AnimationClip::Track& track, float value) {
  if (track.pictures.empty()) track.pictures = Resources().SpritesIn(track.frames);
  if (track.pictures.empty()) return;
  const float last = static_cast<float>(track.pictures.size() - 1);
  // The value is clamped and its fraction dropped: with 4 pictures, 2.7 shows index 2 and 9 shows
  // index 3.
  const SpriteRef& frame = track.pictures[static_cast<std::size_t>(std::clamp(value, 0.0f, last))];
  if (auto* renderer = part.Get<SpriteRenderer>()) renderer->SetSprite(frame);
  if (auto* image = part.Get<Image>()) image->SetSprite(frame);
}

void SetPlace(Object& part, float Vec2::*axis, float value) {
  RectLayout* rect = part.Rect();
  // Reads the whole place and changes one axis, so that separate x and y tracks don't undo each
  // other.
  Vec2 place = rect ? rect->AnchoredPosition() : part.Position();
  place.*axis = value;
  rect ? rect->SetAnchoredPosition(place) : part.SetPosition(place);
}

void Set(Object& part, const AnimationClip::Track& track, float value) {
  switch (track.property) {
    case Property::X:
      return SetPlace(part, &Vec2::x, value);
    case Property::Y:
      return SetPlace(part, &Vec2::y, value);
    case Property::Scale:
      return part.SetScale(value);
    case Property::ScaleX:
      return part.SetScale({value, part.Scale().y});
    case Property::ScaleY:
      return part.SetScale({part.Scale().x, value});
    case Property::Rotation:
      return part.SetRotation(value);
    case Property::Alpha:
      return SetShownColor(part, ShownColor(part).WithAlpha(value));
    case Property::Active:
      return part.SetActive(value > 0.5f);
    case Property::Sprite:
      return ShowFrame(part, track, value);
  }
}

}  // namespace

// ---- The component

void Animator::Fields(FieldVisitor& field) {
  FIELDS(_set, _speed, _offset);
}

void Animator::Enabled() {
  if (!_animations && !_set.empty()) _animations = Resources().Data<AnimationSet>(_set);
  // Only when nothing was played before, so enabling the object again doesn't restart its clip.
  if (_current.empty() && _animations && !_animations->start.empty()) {
    Play(_animations->start, _offset);
  }
}

const AnimationClip* Animator::FindClip(std::string_view name) const {
  if (!_animations) return nullptr;
  const auto found = std::ranges::find(_animations->clips, name, &AnimationClip::name);
  return found == _animations->clips.end() ? nullptr : &*found;
}

void Animator::Play(std::string_view name, float from) {
  if (!_animations && !_set.empty()) _animations = Resources().Data<AnimationSet>(_set);
  const AnimationClip* clip = FindClip(name);
  if (!clip) {
    LogWarning("\"{}\" has no animation \"{}\"", Name(), name);
    return;
  }
  _current = clip->name;
  // A looping clip wraps the start: 5 seconds into a clip of 2 starts at 1.
  _time = clip->loop && clip->length > 0 ? std::fmod(from, clip->length) : from;
  // Just below the start, so that a marker exactly there still counts as not yet sent. Play sends
  // none itself; the next Step does.
  _told = std::nextafter(_time, -1.0f);
  _playing = true;
  ++_plays;
  Show(*clip, _time);
}

void Animator::Step(float seconds) {
  const AnimationClip* clip = _playing ? FindClip(_current) : nullptr;
  // With no clip running, the last one counts as ended, so steps at its end and steps by parameter
  // can both still lead on.
  if (!clip) return TakeSteps(true);
  const int plays = _plays;
  _time += seconds * _speed;
  const bool ended = _time >= clip->length - kTimeTolerance;
  if (ended && clip->loop && clip->length > 0) {
    // In a clip of length 2, a step of 0.3 from 1.9 continues at 0.2. Markers up to 2 go out
    // first, then those from the start up to 0.2.
    _time = std::max(0.0f, std::fmod(_time, clip->length));
    SendMarkers(*clip, clip->length);
    if (_plays != plays) return;  // a marker has started another clip
    _told = -1;
  } else if (ended) {
    // Stops exactly at the end, so that the final pose doesn't depend on the frame rate.
    _time = clip->length;
    _playing = false;
  }
  Show(*clip, _time);
  SendMarkers(*clip, _time);
  // Skipped if a marker has called Play, or a transition could replace the clip it has just
  // chosen.
  if (_plays == plays) TakeSteps(ended);
}

void Animator::Show(const AnimationClip& clip, float time) {
  for (const AnimationClip::Track& track : clip.tracks) {
    // A track whose child doesn't exist is passed over.
    Object* part = track.part.empty() ? &GetObject() : GetObject().Child(track.part);
    if (part && !track.keys.empty()) Set(*part, track, ValueAt(track, time));
  }
}

// Sends the markers that the clip has passed since the last call.
void Animator::SendMarkers(const AnimationClip& clip, float upTo) {
  const auto animations = _animations;  // a message may change what plays
  // Moved on before any message goes out: a marker that calls Play sets `_told` for the new clip,
  // and a later write here would overwrite that.
  const float from = std::exchange(_told, upTo);
  for (const AnimationClip::Marker& marker : clip.markers) {
    if (marker.time > from && marker.time <= upTo) GetObject().Send(marker.message);
  }
}

// ---- From clip to clip

void Animator::SetInt(std::string_view parameter, int value) {
  const auto found = std::ranges::find(_parameters, parameter, &Parameter::first);
  if (found != _parameters.end()) {
    found->second = value;
  } else {
    _parameters.emplace_back(parameter, value);
  }
}

int Animator::GetInt(std::string_view parameter) const {
  const auto found = std::ranges::find(_parameters, parameter, &Parameter::first);
  return found == _parameters.end() ? 0 : found->second;
}

bool Animator::Leads(const AnimationStep& step, bool ended) const {
  // A step to the current clip is never taken. Otherwise a parameter that keeps its value would
  // restart the clip on each Step.
  if (step.to == _current || (!step.from.empty() && step.from != _current)) return false;
  if (step.atEnd) return ended;
  // A parameter that was never set reads as 0, so it satisfies a step that asks for 0.
  return GetInt(step.parameter) == step.value;
}

void Animator::TakeSteps(bool ended) {
  if (!_animations) return;
  // The first step that fits wins, so their order in the data is their priority.
  for (const AnimationStep& step : _animations->steps) {
    if (Leads(step, ended)) return Play(step.to);
  }
}
