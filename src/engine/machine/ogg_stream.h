#pragma once

#include <SDL_audio.h>

#include <memory>
#include <span>
#include <string>

struct OggVorbis_File;

// An Ogg Vorbis file that is decoded while it plays. That takes hardly any time, whereas decoded
// music would take 20 MB of memory a minute.
class OggStream {
 public:
  // Converts samples to the loudspeaker's rate, format and channels. Starts `from` seconds into the
  // file.
  OggStream(const std::string& file, bool loops, const SDL_AudioSpec& loudspeaker, float from = 0);
  ~OggStream();

  bool Ok() const { return _converted != nullptr; }
  void Fill(std::span<Uint8> samples);  // leaves samples past the end unchanged

 private:
  bool DecodeSome();

  std::unique_ptr<OggVorbis_File> _file;
  SDL_AudioStream* _converted = nullptr;
  bool _loops;
};

// Seconds; 0 if the file can't be played.
float OggLength(const std::string& file);
