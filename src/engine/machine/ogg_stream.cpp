#include "engine/machine/ogg_stream.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

OggStream::OggStream(const std::string& file, bool loops, const SDL_AudioSpec& loudspeaker,
                     float from)
    : _file(std::make_unique<OggVorbis_File>()), _loops(loops) {
  if (ov_fopen(file.c_str(), _file.get()) != 0) return;
  if (from > 0) ov_time_seek(_file.get(), from);
  const vorbis_info& info = *ov_info(_file.get(), -1);
  _converted = SDL_NewAudioStream(AUDIO_S16LSB, static_cast<Uint8>(info.channels),
                                  static_cast<int>(info.rate), loudspeaker.format,
                                  loudspeaker.channels, loudspeaker.freq);
}

OggStream::~OggStream() {
  SDL_FreeAudioStream(_converted);
  ov_clear(_file.get());
}

void OggStream::Fill(std::span<Uint8> samples) {
  const int wanted = static_cast<int>(samples.size());
  while (SDL_AudioStreamAvailable(_converted) < wanted && DecodeSome()) continue;
  SDL_AudioStreamGet(_converted, samples.data(), wanted);
}

bool OggStream::DecodeSome() {
  char piece[4096];
  const auto read = [&] {  // little-endian, two bytes each, signed
    return static_cast<int>(ov_read(_file.get(), piece, sizeof piece, 0, 2, 1, nullptr));
  };
  int size = read();
  if (size == 0 && _loops && ov_pcm_seek(_file.get(), 0) == 0) size = read();
  if (size > 0) return SDL_AudioStreamPut(_converted, piece, size) == 0;
  SDL_AudioStreamFlush(_converted);
  return false;
}

float OggLength(const std::string& file) {
  OggVorbis_File vorbis;
  if (ov_fopen(file.c_str(), &vorbis) != 0) return 0;
  const double seconds = ov_time_total(&vorbis, -1);
  ov_clear(&vorbis);
  return static_cast<float>(seconds);
}
