#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"

// All that is enabled and can be seen, in the order in which it is drawn. Drawables and cameras
// come when they are enabled and leave before they go.
class Stage {
 public:
  void Add(Drawable& drawable);
  void Remove(Drawable& drawable);
  void Add(Camera& camera);
  void Remove(Camera& camera);
  const std::vector<Camera*>& Cameras() const { return _cameras; }

  // The world through each camera, then the overlays. These see the screen in pixels from its lower
  // left corner.
  void Draw(Painter& painter);
  void Clear();

 private:
  struct Entry {
    std::uint64_t place = 0;  // sorting layer, order and depth in one number
    int age = 0;
    Drawable* drawable = nullptr;  // null: has left
  };

  void Sort();
  void DrawCameras(Painter& painter);
  void DrawCamera(Painter& painter, const Camera& camera);
  const TextureRef& Picture(Painter& painter, std::size_t index);

  std::vector<Entry> _entries;
  std::vector<Camera*> _cameras;
  TextureRef _pictures[2];  // what effects work on: one is read while the other is drawn
  int _nextAge = 0;
};

Stage& TheStage();
