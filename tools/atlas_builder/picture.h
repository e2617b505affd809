#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

constexpr int kPageSide = 2048;  // no page, and so no picture, has a longer side

// Pixels in straight (not premultiplied) RGBA, row by row from the top.
struct Image {
  int width = 0;
  int height = 0;
  std::vector<uint8_t> pixels;

  Image() = default;
  Image(int w, int h) : width(w), height(h), pixels(size_t(w) * h * 4) {}
  uint8_t* At(int x, int y) { return &pixels[(size_t(y) * width + x) * 4]; }
  const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * width + x) * 4]; }
};

// One entry of an atlas: the visible part of a picture, and its place in the full picture.
struct Sprite {
  std::string path;
  Image image;
  double scale = 1;  // pixels per design pixel
  double offsetX = 0, offsetY = 0;
  double fullWidth = 0, fullHeight = 0;
  std::array<double, 2> pivot = {0.5, 0.5};
  std::array<double, 4> border = {0, 0, 0, 0};
  bool tile = false;  // its edge pixels are repeated around it

  int page = 0, x = 0, y = 0;  // set when it is packed
};

struct SvgFile {
  std::filesystem::path file;
  std::string path;  // resource path, without the extension
  std::string text;
  uint64_t hash = 0;
};

uint64_t Hash(const std::string& text, uint64_t seed = 0xcbf29ce484222325ull);
std::string ReadText(const std::filesystem::path& file);

// Draws the file, or takes its pixels from the cache folder, and cuts it into sprites: one, or
// many for a sheet. Throws std::runtime_error with the reason if the file is broken.
std::vector<Sprite> DrawSprites(const SvgFile& svg, const std::filesystem::path& cache);
