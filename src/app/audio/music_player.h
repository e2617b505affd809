#pragma once

#include "engine/machine/audio.h"

// Fades the music that plays on the source beside it.
class MusicPlayer : public Component {
 public:
  void Created() override { _source = Get<AudioSource>(); }
  void Step(float seconds) override;

  // Fades out what plays, then fades the clip in.
  void PlayMusic(SoundRef clip, float fadeOut, float fadeIn);
  void StopMusic(float fadeOut);
  bool Plays(const SoundRef& clip) const;  // and goes on with it
  // The level that fades go to. At once with 0 seconds, except during a fade.
  void SetVolume(float volume, float seconds);

 private:
  enum class Status { Playing, FadingOut, FadingIn };
  // A change of the source's volume along an S-shaped curve.
  struct Glide {
    float from = 0, to = 0, seconds = 0, time = 0;
    float Advance(float step);
    bool IsOver() const { return time >= seconds; }
  };

  void Start(SoundRef clip);
  void Fade(Status status, float seconds);

  Ref<AudioSource> _source;
  Status _status = Status::Playing;
  SoundRef _nextClip;
  float _fadeIn = 0;
  float _volume = 1;
  Glide _glide;
};
