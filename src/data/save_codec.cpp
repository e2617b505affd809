#include "data/save_codec.h"

#include <zlib.h>

#include <algorithm>
#include <cstdint>
#include <future>
#include <thread>
#include <vector>

#include "engine/base64.h"

namespace {

constexpr std::size_t kLengthBytes = 4;
constexpr std::size_t kLongestText = 64 << 20;  // strings come from outside too
constexpr std::string_view kGzipHeader("\x1f\x8b\x08\0\0\0\0\0\0\xff", 10);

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

struct Part {
  std::string deflated;
  std::uint32_t checksum = 0;
};

// Compresses text[from, to) so that it can follow what was made of the text before it.
Part DeflatePart(std::string_view text, std::size_t from, std::size_t to) {
  const std::string_view part = text.substr(from, to - from);
  z_stream stream{};
  deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
  const std::size_t seen = std::min<std::size_t>(from, 1 << MAX_WBITS);
  if (seen > 0) {
    deflateSetDictionary(&stream, Bytes(text.data() + from - seen), static_cast<uInt>(seen));
  }

  Part result;
  result.checksum =
      static_cast<std::uint32_t>(crc32(0, Bytes(part.data()), static_cast<uInt>(part.size())));
  // The end mark of a part that is followed by another takes a few bytes more than the bound.
  result.deflated.resize(deflateBound(&stream, part.size()) + 16);
  stream.next_in = Bytes(part.data());
  stream.avail_in = static_cast<uInt>(part.size());
  stream.next_out = Bytes(result.deflated.data());
  stream.avail_out = static_cast<uInt>(result.deflated.size());
  deflate(&stream, to == text.size() ? Z_FINISH : Z_SYNC_FLUSH);
  result.deflated.resize(stream.total_out);
  deflateEnd(&stream);
  return result;
}

// One gzip member. A long text is compressed in parts side by side, so that saving a large board
// stays shorter than a frame.
std::string Gzip(std::string_view text) {
  constexpr std::size_t kShortestPart = 128 << 10;
  const std::size_t workers = std::clamp(std::thread::hardware_concurrency(), 1u, 8u);
  const std::size_t count = std::clamp<std::size_t>(text.size() / kShortestPart, 1, workers);

  std::vector<std::future<Part>> others;
  const auto start = [&](std::size_t part) { return text.size() * part / count; };
  for (std::size_t i = 1; i < count; ++i) {
    others.push_back(std::async(DeflatePart, text, start(i), start(i + 1)));
  }
  const Part first = DeflatePart(text, 0, start(1));

  std::string bytes(kGzipHeader);
  bytes += first.deflated;
  unsigned long checksum = first.checksum;
  for (std::size_t i = 1; i < count; ++i) {
    const Part part = others[i - 1].get();
    bytes += part.deflated;
    checksum = crc32_combine(checksum, part.checksum, static_cast<long>(start(i + 1) - start(i)));
  }
  AppendNumber(bytes, static_cast<std::uint32_t>(checksum));
  AppendNumber(bytes, static_cast<std::uint32_t>(text.size()));
  return bytes;
}

// The room for the text grows with what really comes: the stored length may be a lie.
std::optional<std::string> Gunzip(std::string_view bytes, std::size_t length) {
  if (length > kLongestText) return {};
  z_stream stream{};
  if (inflateInit2(&stream, 16 + MAX_WBITS) != Z_OK) return {};
  stream.next_in = Bytes(bytes.data());
  stream.avail_in = static_cast<uInt>(bytes.size());

  std::string text;
  int state = Z_OK;
  while (state == Z_OK && stream.total_out <= length) {
    const std::size_t room = std::min(length + 1, std::max<std::size_t>(64 << 10, text.size() * 4));
    if (room > text.size()) {
      text.reserve(room + 16);  // who reads the text can put a few zeros behind it without a copy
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

std::optional<std::string> GZipHelper::Decompress(std::string_view text) {
  const auto bytes = FromBase64(text);
  if (!bytes || bytes->size() < kLengthBytes) return {};
  return Gunzip(std::string_view(*bytes).substr(kLengthBytes), NumberAt(*bytes, 0));
}
