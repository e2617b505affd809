#pragma once

#include <map>
#include <string>

#include "engine/drawing/texture.h"

// Players' pictures from a provider, by their names there. The first picture of a name is kept.
class AvatarManager {
 public:
  static void AddAvatar(const std::string& facebookName, TextureRef picture) {
    _avatars.emplace(facebookName, std::move(picture));
  }
  static TextureRef GetAvatar(const std::string& facebookName) {
    const auto found = _avatars.find(facebookName);
    return found == _avatars.end() ? nullptr : found->second;
  }

 private:
  static inline std::map<std::string, TextureRef> _avatars;
};
