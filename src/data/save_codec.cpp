#include "data/save_codec.h"

#include <zlib.h>

#include <algorithm>
#include <cstdint>

#include "engine/files/base64.h"

namespace {

constexpr std::size_t kLengthBytes = 4;
constexpr std::size_t kFirstGuess = 64;  // times the gzip's length; most saves need half of it
constexpr int kGzip = 16 + MAX_WBITS;    // makes zlib use the gzip format

void AppendNumber(std::string& bytes, std::uint32_t number) {
  for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(number >> shift & 0xff);
}

std::uint32_t NumberAt(std::string_view bytes, std::size_t at) {
  std::uint32_t number = 0;
  for (std::size_t i = 0; i < 4; ++i) {
    number |= static_cast<std::uint32_t>(static_cast<unsigned char>(bytes[at + i])) << (8 * i);
  }
  return number;
}

Bytef* Bytes(const char* data) {  // zlib's pointers are not const
  return reinterpret_cast<Bytef*>(const_cast<char*>(data));
}

std::string Gzip(std::string_view text) {
  z_stream stream{};
  deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzip, 8, Z_DEFAULT_STRATEGY);
  std::string bytes(deflateBound(&stream, text.size()), '\0');
  stream.next_in = Bytes(text.data());
  stream.avail_in = static_cast<uInt>(text.size());
  stream.next_out = Bytes(bytes.data());
  stream.avail_out = static_cast<uInt>(bytes.size());
  deflate(&stream, Z_FINISH);
  bytes.resize(stream.total_out);
  deflateEnd(&stream);
  return bytes;
}

// The buffer grows with the actual data, as the stored length may be wrong.
std::optional<std::string> Gunzip(std::string_view bytes, std::size_t length) {
  z_stream stream{};
  if (inflateInit2(&stream, kGzip) != Z_OK) return {};
  stream.next_in = Bytes(bytes.data());
  stream.avail_in = static_cast<uInt>(bytes.size());

  const std::size_t firstRoom = bytes.size() * kFirstGuess;
  std::string text;
  int state = Z_OK;
  while (state == Z_OK && stream.total_out <= length) {
    const std::size_t room = std::min(length + 1, std::max(firstRoom, text.size() * 4));
    if (room > text.size()) {
      text.reserve(room + 64);  // for the JSON reader's padding, which would cost a copy
      text.resize(room);
    }
    stream.next_out = Bytes(text.data() + stream.total_out);
    stream.avail_out = static_cast<uInt>(text.size() - stream.total_out);
    state = inflate(&stream, Z_NO_FLUSH);
  }
  const bool isWhole = state == Z_STREAM_END && stream.total_out == length;
  inflateEnd(&stream);
  if (!isWhole) return {};
  text.resize(length);
  return text;
}

}  // namespace

std::string GZipHelper::Compress(std::string_view text) {
  std::string bytes;
  AppendNumber(bytes, static_cast<std::uint32_t>(text.size()));
  bytes += Gzip(text);
  return ToBase64(bytes);
}

std::optional<std::string> GZipHelper::Decompress(std::string_view text, std::size_t longest) {
  const auto bytes = FromBase64(text);
  if (!bytes || bytes->size() < kLengthBytes) return {};
  const std::uint32_t length = NumberAt(*bytes, 0);
  if (length > longest) return {};
  return Gunzip(std::string_view(*bytes).substr(kLengthBytes), length);
}
