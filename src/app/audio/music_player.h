#pragma once

#include "engine/machine/audio.h"

// Fades the music of the audio source on its object.
class MusicPlayer : public Component {
 public:
  void Created() override { _source = Get<AudioSource>(); }
  void Step(float seconds) override;

  // Fades out the current clip, then fades in the new one.
  void PlayMusic(SoundRef clip, float fadeOut, float fadeIn);
  void StopMusic(float fadeOut);
  bool Plays(const SoundRef& clip) const;  // and isn't fading it out
  // The volume outside fades. Changes over `seconds`, except that a running fade keeps its pace.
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
