#include "app/audio/music_player.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/time/tween.h"

float MusicPlayer::Glide::Advance(float step) {
  time = std::min(time + step, seconds);
  return IsOver() ? to : Lerp(from, to, Eased(Ease::InOutCubic, time / seconds));
}

void MusicPlayer::PlayMusic(SoundRef clip, float fadeOut, float fadeIn) {
  _fadeIn = fadeIn;
  if (_source->IsPlaying()) {
    _nextClip = std::move(clip);
    Fade(Status::FadingOut, fadeOut);
  } else {
    Start(std::move(clip));
  }
}

void MusicPlayer::StopMusic(float fadeOut) {
  _nextClip = nullptr;
  Fade(Status::FadingOut, fadeOut);
}

bool MusicPlayer::Plays(const SoundRef& clip) const {
  return _status != Status::FadingOut && _source->IsPlaying() && _source->Clip() == clip;
}

void MusicPlayer::SetVolume(float volume, float seconds) {
  const float before = std::exchange(_volume, std::clamp(volume, 0.0f, 1.0f));
  if (_status == Status::FadingOut) {
    _glide.from = before > 0 ? _glide.from * _volume / before : 0;
  } else if (_status == Status::FadingIn) {
    _glide.to = _volume;
  } else if (_status == Status::Playing) {
    _glide = {_source->Volume(), _volume, seconds, 0};
    if (seconds <= 0) _source->SetVolume(_volume);
  }
}

void MusicPlayer::Start(SoundRef clip) {
  _source->SetVolume(0);
  _source->SetClip(std::move(clip));
  _source->Play();
  Fade(Status::FadingIn, _fadeIn);
}

void MusicPlayer::Fade(Status status, float seconds) {
  _status = status;
  _glide = {_source->Volume(), status == Status::FadingIn ? _volume : 0, seconds, 0};
}

void MusicPlayer::Step(float seconds) {
  if (_status == Status::Playing && _glide.IsOver()) return;
  _source->SetVolume(_glide.Advance(seconds));
  if (!_glide.IsOver()) return;
  const bool isSilent = std::exchange(_status, Status::Playing) == Status::FadingOut;
  if (!isSilent) return;
  _source->Stop();
  if (_nextClip) Start(std::exchange(_nextClip, nullptr));
}
