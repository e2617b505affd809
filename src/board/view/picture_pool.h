#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

// Makes pictures from templates, and reuses those that have left the board: a cascade drops
// dozens, and the camera's way over the map hundreds.
class PicturePool {
 public:
  explicit PicturePool(Object& root) : _root(&root) {}

  // Position is in the board's space. Logs an error and returns null without such a template.
  Object* Take(std::string_view name, Vec2 position);
  void Release(Object* picture);  // null is allowed

 private:
  Ref<Object> _root;
  std::map<std::string, std::vector<Ref<Object>>, std::less<>> _free;  // by their objects' name
};
