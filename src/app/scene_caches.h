#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/files/resources.h"
#include "engine/scene/component.h"

// A scene's own templates and pictures, by short names. `MatchPrefabsCache` is for the whole game.

class PrefabCache : public Component {
 public:
  static PrefabCache* GetCache();  // the first in the scene

  void Created() override;
  void Fields(FieldVisitor& field) override { field("PrefabsToCache", _prefabsToCache); }

  const Object* Load(std::string_view path) const;  // only its last part counts; null if not listed

 private:
  std::vector<std::string> _prefabsToCache;
};

class SpritesKeeper : public Component {
 public:
  void Fields(FieldVisitor& field) override;

  SpriteRef GetSprite(std::string_view name) const;  // null if not listed

 private:
  std::vector<std::string> _names;
  std::vector<SpriteRef> _sprites;  // in the order of their names
};
