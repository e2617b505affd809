#pragma once

#include <string_view>

class Object;

// Heavy content that only one place of the game needs, such as a minigame: its templates are the
// file "Prefabs/Bundles/<name>", its pictures the folder "art/bundles/<name>", with the name in
// lower case. It stays in memory until the next change of the scene.
struct BundlesManager {
  static bool GetBundle(std::string_view name);  // false, and a log line, when there is none
  static const Object* LoadAsset(std::string_view bundle, std::string_view name);
  static void Dispose();
};
