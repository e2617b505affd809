#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/math.h"
#include "engine/texture.h"

enum class Blend { Normal, Add, Multiply };

struct Vertex {
  Vec2 position;
  Color color;
  Vec2 uv;
};

// Draws triangles on the screen or into a texture. Neighbours with the same texture, blending and
// clip go to the graphics card in one call.
class Painter {
 public:
  virtual ~Painter() = default;

  // Where the points of the following calls lie: the view maps them to pixels of the target, whose
  // y grows downward.
  virtual void SetView(const Matrix& view) = 0;
  virtual const Matrix& View() const = 0;

  // `indices` come in threes. No texture: plain colour.
  virtual void Triangles(const TextureRef& texture, std::span<const Vertex> vertices,
                         std::span<const int> indices, Blend blend = Blend::Normal) = 0;

  // Clips are rectangles in the target's pixels; an inner one only shows inside the outer one.
  virtual void PushClip(const Rect& pixels) = 0;
  virtual void PopClip() = 0;

  virtual TextureRef MakeTarget(int width, int height) = 0;
  virtual void PushTarget(const TextureRef& target, Color clear) = 0;  // null: the screen
  virtual void PopTarget() = 0;
  // Keeps of the current target only what the texture covers (its alpha), for masks of any shape.
  virtual void KeepInside(const TextureRef& mask) = 0;

  virtual int TargetWidth() const = 0;
  virtual int TargetHeight() const = 0;
};

// The sprite in a space of world units (100 design pixels each), its pivot at the origin of
// `toWorld`.
void DrawSprite(Painter& painter, const Sprite& sprite, const Matrix& toWorld, Color color,
                Blend blend = Blend::Normal);
// The sprite over a rectangle of any size, with its border kept where it has one.
void DrawSpriteIn(Painter& painter, const Sprite& sprite, const Rect& rect, const Matrix& toWorld,
                  Color color, float pixelsPerUnit = 1, Blend blend = Blend::Normal);
