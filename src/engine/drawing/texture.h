#pragma once

#include <memory>
#include <string>

#include "engine/basics/math.h"

// A picture on the graphics card. Made by the painter or the resource store.
class Texture {
 public:
  virtual ~Texture() = default;
  virtual int Width() const = 0;
  virtual int Height() const = 0;
};
using TextureRef = std::shared_ptr<Texture>;

// A picture on an atlas page, with the data to draw it in place. Sizes are in design pixels, 100
// per world unit.
struct Sprite {
  struct Edges {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool Any() const { return left > 0 || bottom > 0 || right > 0 || top > 0; }
  };

  std::string path;        // "art/board/chips/chip_1_1"
  int page = 0;            // of the resource store
  Rect uv;                 // the drawn part on the page, 0 to 1; v grows downward, h is its height
  Vec2 size;               // of the whole picture, with its transparent margins
  Rect drawn;              // the drawn part in the picture, from its lower left corner
  Vec2 pivot{0.5f, 0.5f};  // fraction of the size, y up
  Edges border;            // nine-slice edges

  std::string Name() const { return path.substr(path.find_last_of('/') + 1); }
};
using SpriteRef = std::shared_ptr<const Sprite>;
