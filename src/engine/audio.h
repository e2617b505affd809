#pragma once

#include <memory>
#include <string>

#include "engine/component.h"
#include "engine/resources.h"

class SoundClip {
 public:
  virtual ~SoundClip() = default;
  virtual const std::string& Name() const = 0;
  virtual float Length() const = 0;  // seconds
};

// Plays sounds from a scene object. What it says of itself follows the game's clock, so that a
// game without a loudspeaker behaves the same.
class AudioSource : public Component {
 public:
  void Disabled() override;
  void Destroyed() override;
  void Fields(FieldVisitor& field) override;

  const SoundRef& Clip() const { return _clip; }
  void SetClip(SoundRef clip);  // stops what plays
  void Play();                  // the clip, from its start
  void Pause();
  void Resume();
  void Stop();
  bool IsPlaying() const;
  float PlayTime() const;  // seconds into the clip
  void SetLoop(bool loop) { _loop = loop; }
  float Volume() const { return _volume; }
  void SetVolume(float volume);
  void SetPan(float pan);  // -1 left to 1 right

  // Sounds of their own beside the clip. The same clip may overlap itself.
  void PlayOnce(const SoundRef& clip, float volume = 1);

 private:
  SoundRef _clip;
  float _volume = 1, _pan = 0;
  bool _loop = false, _playOnStart = false;
  double _started = -1, _paused = -1;  // clock times; negative: not
  int _channel = -1;
};

// The resource store's way to a clip: an Ogg Vorbis file, which is decoded when it is first played.
// Null, and a log line, when the file is missing or broken.
SoundRef LoadSound(const std::string& file, std::string name);

// The voice clips lie as Ogg files in the streaming folder; null when there is none.
SoundRef LoadStreamedSound(std::string_view path);

void PauseAllSound(bool paused);
