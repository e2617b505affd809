#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

// Makes pictures from templates, and keeps those that have left the board to use them again: a
// cascade drops dozens, and the camera's way over the map hundreds.
class PicturePool {
 public:
  explicit PicturePool(Object& root) : _root(&root) {}

  // A picture in the space of the board. Null, and a log line, without such a template.
  Object* Take(std::string_view name, Vec2 position);
  void Release(Object* picture);  // null is allowed

 private:
  Ref<Object> _root;
  std::map<std::string, std::vector<Ref<Object>>, std::less<>> _free;  // by their objects' name
};
