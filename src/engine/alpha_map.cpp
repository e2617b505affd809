#include "engine/alpha_map.h"

#include <SDL_image.h>

#include <memory>

#include "engine/log.h"

AlphaMap::AlphaMap(const std::string& file) {
  using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
  const Surface read(IMG_Load(file.c_str()), SDL_FreeSurface);
  const Surface picture(
      read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
      SDL_FreeSurface);
  if (!picture) {
    LogError("{}: the picture can't be read: {}", file, SDL_GetError());
    _width = _height = 1;  // said once
    _alpha = {255};
    return;
  }
  _width = picture->w;
  _height = picture->h;
  _alpha.reserve(static_cast<std::size_t>(_width) * static_cast<std::size_t>(_height));
  for (int y = 0; y < _height; ++y) {
    const std::uint8_t* row =
        static_cast<const std::uint8_t*>(picture->pixels) + y * picture->pitch;
    for (int x = 0; x < _width; ++x) _alpha.push_back(row[x * 4 + 3]);
  }
}

float AlphaMap::At(Vec2 uv) const {
  const int x = std::clamp(static_cast<int>(uv.x * static_cast<float>(_width)), 0, _width - 1);
  const int y = std::clamp(static_cast<int>(uv.y * static_cast<float>(_height)), 0, _height - 1);
  return static_cast<float>(_alpha[static_cast<std::size_t>(y * _width + x)]) / 255;
}
