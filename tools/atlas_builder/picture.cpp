#include "picture.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <memory>
#include <sstream>
#include <stdexcept>

namespace {

constexpr double kScale = 1.25;
constexpr double kWide = 1024;  // wider pictures are drawn at one pixel per design pixel
constexpr double kMaxSide = 8192;

// How the picture is used, according to its root element.
struct Usage {
  double width = 0, height = 0, scale = 0;
  int grid = 0, first = 0;
  std::array<double, 2> pivot = {0.5, 0.5};
  std::array<double, 4> border = {0, 0, 0, 0};
};

std::string RootElement(const std::string& text) {
  const size_t start = text.find("<svg");
  if (start == std::string::npos) throw std::runtime_error("no <svg> element");
  char quote = 0;
  for (size_t i = start; i < text.size(); ++i) {
    const char c = text[i];
    if (quote) {
      if (c == quote) quote = 0;
    } else if (c == '"' || c == '\'') {
      quote = c;
    } else if (c == '>') {
      return text.substr(start, i - start);
    }
  }
  throw std::runtime_error("the <svg> element has no end");
}

// Reads the numbers of an attribute into `values`, which don't change if it is missing.
template <size_t N>
void ReadNumbers(const std::string& root, const std::string& name, std::array<double, N>& values) {
  size_t at = root.find(name + "=");
  while (at != std::string::npos && !std::isspace(static_cast<unsigned char>(root[at - 1]))) {
    at = root.find(name + "=", at + 1);
  }
  if (at == std::string::npos) return;
  const char* text = root.c_str() + at + name.size() + 2;
  for (double& value : values) {
    char* end = nullptr;
    value = std::strtod(text, &end);
    if (end == text || !std::isfinite(value)) {
      throw std::runtime_error(name + " needs " + std::to_string(N) + " number(s)");
    }
    text = end;
  }
}

double ReadNumber(const std::string& root, const std::string& name, double otherwise) {
  std::array<double, 1> value = {otherwise};
  ReadNumbers(root, name, value);
  return value[0];
}

Usage ReadUsage(const std::string& text) {
  const std::string root = RootElement(text);
  Usage usage;
  usage.width = ReadNumber(root, "width", 0);
  usage.height = ReadNumber(root, "height", 0);
  usage.scale = ReadNumber(root, "data-scale", usage.width > kWide ? 1 : kScale);
  const double grid = ReadNumber(root, "data-grid", 0);
  usage.first = static_cast<int>(ReadNumber(root, "data-first", 0));
  ReadNumbers(root, "data-pivot", usage.pivot);
  ReadNumbers(root, "data-border", usage.border);

  if (usage.width <= 0 || usage.height <= 0) {
    throw std::runtime_error("width and height are needed, in pixels");
  }
  if (usage.scale <= 0) throw std::runtime_error("data-scale must be above 0");
  if (std::max(usage.width, usage.height) * usage.scale > kMaxSide) {
    throw std::runtime_error("the picture is too large");
  }
  const double side = grid > 0 ? grid : std::max(usage.width, usage.height);
  usage.scale = std::min(usage.scale, kPageSide / side);
  if (grid != 0) {
    usage.grid = static_cast<int>(grid);
    if (usage.grid < 1 || usage.grid != grid || std::fmod(usage.width, grid) != 0 ||
        std::fmod(usage.height, grid) != 0) {
      throw std::runtime_error("data-grid must be a whole number that divides width and height");
    }
    // Tiles are whole pixels wide, or neighbours would share a column.
    usage.scale = std::max(1.0, std::round(grid * usage.scale)) / grid;
  }
  return usage;
}

Image ToStraightAlpha(cairo_surface_t* surface) {
  Image image(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
  const uint8_t* data = cairo_image_surface_get_data(surface);
  const int stride = cairo_image_surface_get_stride(surface);
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      uint32_t argb;
      std::memcpy(&argb, data + size_t(y) * stride + size_t(x) * 4, 4);
      const uint32_t alpha = argb >> 24;
      if (alpha == 0) continue;
      uint8_t* out = image.At(x, y);
      for (int channel = 0; channel < 3; ++channel) {
        const uint32_t value = (argb >> (16 - 8 * channel)) & 255;
        out[channel] = static_cast<uint8_t>(std::min(255u, (value * 255 + alpha / 2) / alpha));
      }
      out[3] = static_cast<uint8_t>(alpha);
    }
  }
  return image;
}

Image Draw(const std::string& text, const Usage& usage) {
  GError* error = nullptr;
  const auto fail = [&error] {
    const std::string reason = error ? error->message : "can't be drawn";
    g_clear_error(&error);
    throw std::runtime_error(reason);
  };

  const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> svg(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error),
      g_object_unref);
  if (!svg) fail();

  const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32,
                                 static_cast<int>(std::ceil(usage.width * usage.scale - 1e-6)),
                                 static_cast<int>(std::ceil(usage.height * usage.scale - 1e-6))),
      cairo_surface_destroy);
  const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> cairo(cairo_create(surface.get()),
                                                                 cairo_destroy);
  cairo_scale(cairo.get(), usage.scale, usage.scale);
  const RsvgRectangle viewport = {0, 0, usage.width, usage.height};
  if (!rsvg_handle_render_document(svg.get(), cairo.get(), &viewport, &error)) fail();
  cairo_surface_flush(surface.get());
  return ToStraightAlpha(surface.get());
}

bool ReadCached(const std::filesystem::path& file, Image& image) {
  std::ifstream in(file, std::ios::binary);
  int32_t size[2];
  if (!in.read(reinterpret_cast<char*>(size), sizeof size)) return false;
  std::error_code error;
  const uint64_t bytes = uint64_t(size[0]) * uint64_t(size[1]) * 4;
  if (std::filesystem::file_size(file, error) != sizeof size + bytes) return false;
  image = Image(size[0], size[1]);
  return bool(in.read(reinterpret_cast<char*>(image.pixels.data()), std::streamsize(bytes)));
}

void WriteCached(const std::filesystem::path& file, const Image& image) {
  const int32_t size[2] = {image.width, image.height};
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(size), sizeof size);
  out.write(reinterpret_cast<const char*>(image.pixels.data()),
            std::streamsize(image.pixels.size()));
}

Image Cut(const Image& image, int left, int top, int width, int height) {
  Image part(width, height);
  for (int y = 0; y < height; ++y) {
    std::memcpy(part.At(0, y), image.At(left, top + y), size_t(width) * 4);
  }
  return part;
}

// Cuts away the empty margin, except one pixel that keeps edges soft when the sprite is rotated.
void Trim(Sprite& sprite) {
  const Image& image = sprite.image;
  int left = image.width, top = image.height, right = -1, bottom = -1;
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      if (image.At(x, y)[3] == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x);
      top = std::min(top, y);
      bottom = y;
    }
  }
  if (right < 0) left = top = right = bottom = 0;  // an empty picture keeps one pixel
  left = std::max(left - 1, 0);
  top = std::max(top - 1, 0);
  right = std::min(right + 1, image.width - 1);
  bottom = std::min(bottom + 1, image.height - 1);
  sprite.offsetX = left / sprite.scale;
  sprite.offsetY = top / sprite.scale;
  sprite.image = Cut(image, left, top, right - left + 1, bottom - top + 1);
}

bool IsEmpty(const Image& image) {
  for (size_t i = 3; i < image.pixels.size(); i += 4) {
    if (image.pixels[i]) return false;
  }
  return true;
}

std::vector<Sprite> CutTiles(const Sprite& sheet, int grid, int first) {
  const int side = static_cast<int>(std::lround(grid * sheet.scale));
  std::vector<Sprite> tiles;
  for (int y = 0; y + side <= sheet.image.height; y += side) {
    for (int x = 0; x + side <= sheet.image.width; x += side) {
      Sprite& tile = tiles.emplace_back();
      tile.path = sheet.path + "_" + std::to_string(first + tiles.size() - 1);
      tile.image = Cut(sheet.image, x, y, side, side);
      tile.scale = sheet.scale;
      tile.fullWidth = tile.fullHeight = grid;
      tile.pivot = sheet.pivot;
      tile.tile = !IsEmpty(tile.image);
      if (!tile.tile) tile.image = Image(1, 1);  // keeps its name, takes no room
    }
  }
  return tiles;
}

}  // namespace

uint64_t Hash(const std::string& text, uint64_t seed) {
  for (const char c : text) seed = (seed ^ static_cast<uint8_t>(c)) * 0x100000001b3ull;
  return seed;
}

std::string ReadText(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::ostringstream text;
  text << in.rdbuf();
  return text.str();
}

std::vector<Sprite> DrawSprites(const SvgFile& svg, const std::filesystem::path& cache) {
  const Usage usage = ReadUsage(svg.text);
  Sprite sprite;
  sprite.path = svg.path;
  sprite.scale = usage.scale;
  sprite.fullWidth = usage.width;
  sprite.fullHeight = usage.height;
  sprite.pivot = usage.pivot;
  sprite.border = usage.border;

  const std::filesystem::path cached =
      cache / (std::to_string(svg.hash) + "-" + std::to_string(usage.scale) + ".pixels");
  if (!ReadCached(cached, sprite.image)) {
    sprite.image = Draw(svg.text, usage);
    WriteCached(cached, sprite.image);
  }

  if (usage.grid) return CutTiles(sprite, usage.grid, usage.first);
  const bool stretched = sprite.border != std::array<double, 4>{};
  if (!stretched) Trim(sprite);
  std::vector<Sprite> sprites;
  sprites.push_back(std::move(sprite));
  return sprites;
}
