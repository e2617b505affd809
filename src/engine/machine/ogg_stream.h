#pragma once

#include <SDL_audio.h>

#include <memory>
#include <span>
#include <string>

struct OggVorbis_File;

// An Ogg Vorbis file that is decoded while it plays. That takes next to no time, and decoded clips
// would take much memory: music 20 MB a minute.
class OggStream {
 public:
  // Samples come as the loudspeaker takes them: at its rate, in its format and for its channels.
  // `from`: seconds of the file that are left out at first.
  OggStream(const std::string& file, bool loops, const SDL_AudioSpec& loudspeaker, float from = 0);
  ~OggStream();

  bool Ok() const { return _converted != nullptr; }
  void Fill(std::span<Uint8> samples);  // past the end they stay as they are

 private:
  bool DecodeSome();

  std::unique_ptr<OggVorbis_File> _file;
  SDL_AudioStream* _converted = nullptr;
  bool _loops;
};

// Seconds; 0 when the file is none that we can play.
float OggLength(const std::string& file);
