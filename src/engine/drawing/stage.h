#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"

// All enabled drawables in drawing order, and all enabled cameras. They register when enabled
// and leave when disabled.
class Stage {
 public:
  void Add(Drawable& drawable);
  void Remove(Drawable& drawable);
  void Add(Camera& camera);
  void Remove(Camera& camera);
  const std::vector<Camera*>& Cameras() const { return _cameras; }

  // Draws the world through each camera, then the overlays, in pixels from the screen's lower
  // left corner.
  void Draw(Painter& painter);
  void Clear();

 private:
  struct Entry {
    std::uint64_t place = 0;  // sorting layer, order and depth in one number
    int age = 0;
    Drawable* drawable = nullptr;  // null: removed
  };

  void Sort();
  void DrawCameras(Painter& painter);
  void DrawCamera(Painter& painter, const Camera& camera);
  const TextureRef& Picture(Painter& painter, std::size_t index);

  std::vector<Entry> _entries;
  std::vector<Camera*> _cameras;
  TextureRef _pictures[2];  // for effects, which read one while drawing the other
  int _nextAge = 0;
};

Stage& TheStage();
