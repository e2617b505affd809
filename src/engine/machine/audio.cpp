/*
 * Plays Ogg files on SDL_mixer's channels for `AudioSource` components. `LoadSound` makes a clip
 * that only knows its file, path and length; `Play` and `PlayOnce` go through `StartVoice` to
 * `Mixer::Play`, which opens a new stream for each start. `Step` then carries volume and pauses
 * over to the channels and drops voices that have ended. Whether and where a source plays is
 * worked out from the sound clock, not from the mixer, so it also holds when `mixer` is null and
 * nothing is heard.
 */
#include "engine/machine/audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <cmath>
#include <filesystem>
#include <span>

#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/ogg_stream.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"

namespace {

// ---- Clips

class OggClip final : public SoundClip {
 public:
  OggClip(std::string file, std::string path, float length)
      : SoundClip(std::move(path), length), _file(std::move(file)) {}
  const std::string& File() const { return _file; }

 private:
  std::string _file;
};

// ---- Mixer

// Owns SDL's audio. Quits it only if it has started, or the window's events would end as well. The
// next mixer then tries all audio drivers again.
class Mixer {
 public:
  Mixer()
      : _hasStarted(SDL_InitSubSystem(SDL_INIT_AUDIO) == 0),
        _isOpen(_hasStarted && Mix_OpenAudio(44100, AUDIO_F32SYS, 2, 1024) == 0) {
    if (_isOpen) Mix_AllocateChannels(kChannels);
  }
  Mixer(const Mixer&) = delete;
  Mixer& operator=(const Mixer&) = delete;
  ~Mixer() {
    if (_isOpen) Mix_CloseAudio();
    if (_hasStarted) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  bool Ok() const { return _isOpen; }

  // The channel that the sound got, or -1 when all are busy.
  int Play(const OggClip& clip, float volume, float pan, bool loop, float from) {
    for (int channel = 0; channel < kChannels; ++channel) {
      // A paused channel counts as playing, so a paused voice keeps its place.
      if (Mix_Playing(channel)) continue;
      Mix_Volume(channel, ToLevel(volume));
      if (!Stream(channel, clip, loop, from)) return -1;
      // Effects run in the order of their registration, so panning comes after the one that fills
      // in the sound. A pan of 0.5 gives 127 left and 255 right.
      if (pan != 0) {
        Mix_SetPanning(channel, static_cast<Uint8>(255 * std::min(1.0f, 1 - pan)),
                       static_cast<Uint8>(255 * std::min(1.0f, 1 + pan)));
      }
      _starts[channel] = ++_count;
      return channel;
    }
    return -1;
  }
  unsigned StartOf(int channel) const { return _starts[channel]; }
  // Channels are reused. If a voice has channel 3 and start 17, and another sound has since begun
  // there with 18, the voice counts as ended.
  bool Plays(int channel, unsigned start) const {
    return channel >= 0 && _starts[channel] == start && Mix_Playing(channel);
  }

  static int ToLevel(float volume) {
    return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
  }

 private:
  static constexpr int kChannels = 64;
  static constexpr int kSilence = 1024 * 24;  // bytes: whole samples even in 5.1 and 7.1

  // The channel plays silence, and an effect on it, which owns the stream, fills in the sound.
  bool Stream(int channel, const OggClip& clip, bool loop, float skipped) {
    SDL_AudioSpec loudspeaker{};
    int speakers = 0;
    // The device may have got another rate or number of speakers than was asked for, and the
    // stream must match it.
    Mix_QuerySpec(&loudspeaker.freq, &loudspeaker.format, &speakers);
    loudspeaker.channels = static_cast<Uint8>(speakers);
    auto stream = std::make_unique<OggStream>(clip.File(), loop, loudspeaker, skipped);
    if (!stream->Ok()) {
      LogError("Can't decode {}", clip.File());
      return false;
    }
    const auto fill = [](int, void* bytes, int size, void* from) {
      static_cast<OggStream*>(from)->Fill({static_cast<Uint8*>(bytes), std::size_t(size)});
    };
    const auto end = [](int, void* from) { delete static_cast<OggStream*>(from); };
    const auto bytesASecond = static_cast<float>(loudspeaker.freq * speakers) * sizeof(float);
    // The silence must outlast the sound. Three seconds in stereo at 44100 are 1058400 bytes, or
    // 43.07 blocks; 44 repeats after the first pass make 45.
    const int repeats = loop ? -1 : static_cast<int>(clip.Length() * bytesASecond / kSilence) + 1;
    // The effect is registered first, so that the very first block already holds sound. From then
    // on it frees the stream when the channel ends.
    return Mix_RegisterEffect(channel, fill, end, stream.release()) != 0 &&
           Mix_PlayChannel(channel, &_silence, repeats) >= 0;
  }

  // The order of these members matters: `_isOpen` is worked out from `_hasStarted`, and `_silence`
  // points to `_zeros`.
  const bool _hasStarted, _isOpen;
  std::array<Uint8, kSilence> _zeros{};
  Mix_Chunk _silence{0, _zeros.data(), kSilence, MIX_MAX_VOLUME};
  std::array<unsigned, kChannels> _starts{};
  static inline unsigned _count = 0;  // never restarts, so that no voice is taken for another
};

std::unique_ptr<Mixer> mixer;  // null: no sound

// Overlapping sounds may add up to more than a loudspeaker can play, and would crackle if cut off.
// Above the knee, levels rise ever more slowly and never pass full scale.
void RoundOffPeaks(void*, Uint8* bytes, int size) {
  constexpr float kKnee = 0.6f, kRoom = 1 - kKnee;
  auto* const samples = reinterpret_cast<float*>(bytes);
  for (float& sample : std::span(samples, static_cast<std::size_t>(size) / sizeof(float))) {
    const float over = std::abs(sample) - kKnee;
    // Two sounds of 0.8 add up to 1.6, which is 1.0 over the knee and becomes 0.6 + 0.4 *
    // tanh(2.5), about 0.995. At the knee the curve goes on with the same slope, so there is no
    // kink.
    if (over > 0) sample = std::copysign(kKnee + kRoom * std::tanh(over / kRoom), sample);
  }
}

// ---- The sound clock: runs on while game time is stopped, and stops while all sound is paused

double pausedAt = -1, pausedFor = 0;

// With a first pause from 10 to 14, it stands at 10 meanwhile and goes on from 14 - 4 = 10, so
// sources needn't correct their times.
double Now() {
  return (pausedAt >= 0 ? pausedAt : GameClock().UnscaledTime()) - pausedFor;
}

}  // namespace

bool OpenSound() {
  if (mixer) return true;
  mixer = std::make_unique<Mixer>();
  if (!mixer->Ok()) {
    LogWarning(
        "The game goes on without sound ({}). If this machine has a loudspeaker, install the "
        "package pulseaudio.",
        SDL_GetError());
    // Elsewhere a mixer that isn't null is taken for a working one.
    CloseSound();
    return false;
  }
  Mix_SetPostMix(RoundOffPeaks, nullptr);
  return true;
}

void CloseSound() {
  mixer.reset();
}

// Each failure doubles the wait: 1, 2, 4 seconds. The sound clock runs on meanwhile, so sources
// rejoin at the place they have reached by then.
static void TryToRenewSound(float pause) {
  GameClock().AfterUnscaled(pause, [pause] {
    if (!OpenSound()) return TryToRenewSound(2 * pause);
    for (AudioSource* source : Scenes().FindComponents<AudioSource>()) source->Renew();
  });
}

void RenewSound() {
  constexpr float kPause = 1;  // seconds: a new one takes a moment to appear
  CloseSound();
  TryToRenewSound(kPause);
}

void PauseAllSound(bool paused) {
  // Without this, a second pause would move `pausedAt`, and the clock would jump.
  if (paused == (pausedAt >= 0)) return;
  if (paused) {
    pausedAt = GameClock().UnscaledTime();
    if (mixer) Mix_Pause(-1);  // each source resumes its own channels
  } else {
    pausedFor += GameClock().UnscaledTime() - pausedAt;
    pausedAt = -1;
  }
}

SoundRef LoadSound(const std::string& file, std::string path) {
  const float length = OggLength(file);
  if (length <= 0) {
    LogError("{} isn't an Ogg Vorbis file", file);
    return nullptr;
  }
  return std::make_shared<OggClip>(file, std::move(path), length);
}

SoundRef LoadStreamedSound(std::string_view path) {
  const std::string file = Resources().StreamingPath(path);
  if (file.empty() || !std::filesystem::exists(file)) return nullptr;
  return LoadSound(file, std::string(path.substr(0, path.rfind('.'))));
}

// ---- AudioSource

void AudioSource::Fields(FieldVisitor& field) {
  FIELDS(_clip, _volume, _pan, _loop, _playOnStart);
}

void AudioSource::Enabled() {
  if (_playOnStart) Play();
}

void AudioSource::Disabled() {
  Stop();
}

void AudioSource::SetClip(SoundRef clip) {
  // While `_started` is set, `_clip` is read for its length, so playing must end before the clip
  // changes.
  Stop();
  _clip = std::move(clip);
}

void AudioSource::Play() {
  End(_voice);
  _paused = _started = -1;
  if (!_clip || !IsEnabled() || !GetObject().IsActiveInHierarchy()) return;
  // Set even if no channel is free, so that whoever waits for the end still gets it in due time.
  _started = Now();
  _voice = StartVoice(_clip, 1, _loop);
}

void AudioSource::PlayOnce(const SoundRef& clip, float volume) {
  if (!clip || !IsEnabled() || !GetObject().IsActiveInHierarchy()) return;
  // These voices may overlap, and neither `Play` nor `Pause` touches them; `Stop` ends them.
  _others.push_back(StartVoice(clip, volume, false));
}

void AudioSource::Pause() {
  if (!IsPlaying()) return;
  _paused = Now();
  Drive(_voice, true);
}

void AudioSource::Resume() {
  if (_paused < 0) return;
  // Moves the start by the length of the pause: started at 5, paused at 8 and resumed at 20 gives
  // 17, so 3 seconds count as played.
  _started += Now() - _paused;
  _paused = -1;
  Drive(_voice, false);
}

void AudioSource::Stop() {
  _started = _paused = -1;
  End(_voice);
  for (Voice& voice : _others) End(voice);
  _others.clear();
}

bool AudioSource::IsPlaying() const {
  if (_started < 0 || _paused >= 0) return false;
  return _loop || Now() - _started < static_cast<double>(_clip->Length()) - kTimeTolerance;
}

float AudioSource::PlayTime() const {
  if (_started < 0) return 0;
  const double time = (_paused >= 0 ? _paused : Now()) - _started;
  const double length = static_cast<double>(_clip->Length());
  if (time < length) return static_cast<float>(time);
  // A loop of 4 seconds that has run for 9.5 is at 1.5.
  return _loop ? static_cast<float>(std::fmod(time, length)) : 0;
}

void AudioSource::Step(float) {
  // If `_loop` is turned off during play, the channel would still repeat for ever, so the clock
  // ends it.
  if (_voice.loops && !_loop && !IsPlaying() && _paused < 0) End(_voice);
  Drive(_voice, _paused >= 0);
  for (Voice& voice : _others) Drive(voice, false);
  std::erase_if(_others, [](const Voice& voice) { return voice.channel < 0; });
}

void AudioSource::Renew() {
  if (!IsPlaying() && _paused < 0) return;
  _voice = StartVoice(_clip, 1, _loop, PlayTime());
  Drive(_voice, _paused >= 0);
}

AudioSource::Voice AudioSource::StartVoice(const SoundRef& clip, float volume, bool loops,
                                           float from) const {
  const auto* ogg = dynamic_cast<const OggClip*>(clip.get());
  if (!mixer || !ogg) return {};
  Voice voice{.volume = volume, .loops = loops};
  voice.channel = mixer->Play(*ogg, _volume * volume, _pan, loops, from);
  if (voice.channel >= 0) voice.start = mixer->StartOf(voice.channel);
  Drive(voice, false);
  return voice;
}

// Sets the channel's volume and pauses or resumes it. A voice that has ended loses its channel.
void AudioSource::Drive(Voice& voice, bool paused) const {
  if (!mixer || !mixer->Plays(voice.channel, voice.start)) {
    voice = {};
    return;
  }
  Mix_Volume(voice.channel, Mixer::ToLevel(_volume * voice.volume));
  const bool still = paused || pausedAt >= 0;
  if (still == (Mix_Paused(voice.channel) != 0)) return;
  still ? Mix_Pause(voice.channel) : Mix_Resume(voice.channel);
}

void AudioSource::End(Voice& voice) {
  // The channel may belong to another sound by now, which must go on.
  if (mixer && mixer->Plays(voice.channel, voice.start)) Mix_HaltChannel(voice.channel);
  voice = {};
}
