#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/files/resources.h"
#include "engine/scene/component.h"

class SoundClip {
 public:
  SoundClip(std::string path, float length) : _path(std::move(path)), _length(length) {}
  virtual ~SoundClip() = default;
  const std::string& Path() const { return _path; }  // "Sounds/Board/bomb"
  std::string Name() const { return _path.substr(_path.find_last_of('/') + 1); }
  float Length() const { return _length; }  // seconds

 private:
  std::string _path;
  float _length;
};

// Plays sounds from a scene object. Its state follows the game's clock, so that a game without a
// loudspeaker behaves the same.
class AudioSource : public Component {
 public:
  void Enabled() override;
  void Step(float seconds) override;
  void Disabled() override;
  void Fields(FieldVisitor& field) override;

  const SoundRef& Clip() const { return _clip; }
  void SetClip(SoundRef clip);  // stops all sounds of this source
  void Play();                  // the clip, from its start
  void Pause();
  void Resume();
  void Stop();  // including those of `PlayOnce`
  bool IsPlaying() const;
  float PlayTime() const;  // seconds into the clip
  void SetLoop(bool loop) { _loop = loop; }
  float Volume() const { return _volume; }
  void SetVolume(float volume) { _volume = std::clamp(volume, 0.0f, 1.0f); }
  void SetPan(float pan) { _pan = pan; }  // -1 left to 1 right; for sounds started from now on

  // Plays a sound in addition to the clip. The same one may overlap itself.
  void PlayOnce(const SoundRef& clip, float volume = 1);

  void Renew();  // continues on a new loudspeaker

 private:
  // A sound on a channel of the mixer. It has no channel once it has ended.
  struct Voice {
    float volume = 1;
    bool loops = false;
    int channel = -1;
    unsigned start = 0;  // tells the channel's sound from later ones
  };
  Voice StartVoice(const SoundRef& clip, float volume, bool loops, float from = 0) const;
  void Drive(Voice& voice, bool paused) const;
  static void End(Voice& voice);

  SoundRef _clip;
  float _volume = 1, _pan = 0;
  bool _loop = false, _playOnStart = false;
  double _started = -1, _paused = -1;  // sound clock times of starting and pausing, or -1
  Voice _voice;
  std::vector<Voice> _others;
};

// The loudspeaker. Before it is opened, and on a machine that has none, sources only keep time.
bool OpenSound();
void CloseSound();
void PauseAllSound(bool paused);
// Call when the loudspeaker is lost, for example because the sound server restarts. Waits for a new
// one and continues there.
void RenewSound();

// Loads a clip for the resource store: an Ogg Vorbis file, decoded while it plays. Logs an error
// and returns null if the file is missing or broken.
SoundRef LoadSound(const std::string& file, std::string path);
// A clip of the streaming folder ("Dialogs/hello.ogg"), such as a spoken line. Null if there is
// none.
SoundRef LoadStreamedSound(std::string_view path);
