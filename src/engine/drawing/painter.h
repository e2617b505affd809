#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/basics/math.h"
#include "engine/drawing/texture.h"
#include "engine/files/fields.h"

enum class Blend { Normal, Add, Multiply };
std::span<const EnumName> NamesOf(Blend);

struct Vertex {
  Vec2 position;
  Color color;
  Vec2 uv;
};

// The triangles between the points of a grid, which are listed row by row.
template <int kColumns, int kRows>
constexpr std::array<int, kColumns * kRows * 6> GridTriangles() {
  std::array<int, kColumns * kRows * 6> indices{};
  std::size_t index = 0;
  for (int row = 0; row < kRows; ++row) {
    for (int column = 0; column < kColumns; ++column) {
      const int corner = row * (kColumns + 1) + column;
      for (const int step : {0, 1, kColumns + 1, kColumns + 1, 1, kColumns + 2}) {
        indices[index++] = corner + step;
      }
    }
  }
  return indices;
}
inline constexpr auto kQuad = GridTriangles<1, 1>();

// Draws triangles on the screen or into a texture. Neighbours with the same texture, blending and
// clip go to the graphics card in one call.
class Painter {
 public:
  virtual ~Painter() = default;

  // Maps the points of the following calls to pixels of the target, whose y grows downward.
  virtual void SetView(const Matrix& view) = 0;
  virtual const Matrix& View() const = 0;

  // `indices` come in threes. No texture: plain colour.
  virtual void Triangles(const TextureRef& texture, std::span<const Vertex> vertices,
                         std::span<const int> indices, Blend blend = Blend::Normal) = 0;

  // Clips are rectangles in the target's pixels; an inner one is cut by the outer one.
  virtual void PushClip(const Rect& pixels) = 0;
  virtual void PopClip() = 0;

  // A target starts with a view of its own pixels and without a clip. `PopTarget` restores the
  // outer target's view and clip.
  virtual TextureRef MakeTarget(int width, int height) = 0;
  virtual void PushTarget(const TextureRef& target, Color clear) = 0;  // null: the screen
  virtual void PopTarget() = 0;
  // Cuts the current target, a texture, to the shape drawn in another one of its size.
  virtual void KeepInside(const TextureRef& mask) = 0;

  virtual int TargetWidth() const = 0;
  virtual int TargetHeight() const = 0;
};

// Pixels in rows from the top, as textures store them: bytes of red, green, blue and alpha.
struct Picture {
  int width = 0, height = 0;
  std::shared_ptr<std::uint32_t[]> rgba;
};
// Returns an empty picture, and logs, if the file can't be read. Any thread may read pictures.
Picture ReadPicture(const std::string& file);

// Textures only exist while an engine runs; without one these return null.
TextureRef MakeTextureFor(const Picture& picture);  // of its size, for `FillTexture`
void FillTexture(Texture& texture, const Picture& picture, int firstRow, int rows);
TextureRef MakeTexture(int width, int height);  // transparent
TextureRef MakeTarget(int width, int height);   // for `PushTarget`
// `rgba` isn't premultiplied by its alpha.
void UpdateTexture(Texture& texture, int x, int y, int width, int height,
                   const std::uint32_t* rgba);

// Draws the sprite at 100 design pixels per world unit, its pivot at the origin of `toWorld`.
void DrawSprite(Painter& painter, const Sprite& sprite, const Matrix& toWorld, Color color,
                Blend blend = Blend::Normal);
// Draws the sprite over a rectangle of any size, but shows only `part` of it (fractions, from
// the lower left corner).
void DrawSpritePart(Painter& painter, const Sprite& sprite, const Rect& rect, const Rect& part,
                    const Matrix& toWorld, Color color, Blend blend = Blend::Normal);
// Draws the sprite over a rectangle of any size, nine-sliced if it has a border.
void DrawSpriteIn(Painter& painter, const Sprite& sprite, const Rect& rect, const Matrix& toWorld,
                  Color color, float pixelsPerUnit = 1, Blend blend = Blend::Normal);
// Draws a whole texture over a rectangle, or a plain colour if it is null.
void DrawTexture(Painter& painter, const TextureRef& texture, const Rect& rect,
                 const Matrix& toWorld, Color color);
