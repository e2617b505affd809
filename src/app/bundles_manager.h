#pragma once

#include <string_view>

class Object;

// Heavy content that only one place of the game needs, such as a minigame's board: the templates
// "Prefabs/Bundles/<name>", with the name in lower case.
struct BundlesManager {
  // Starts loading its pictures in the background, if it will be needed soon. Logs an error and
  // returns false if there is no such bundle.
  static bool GetBundle(std::string_view name);
  // Null if there is none. Valid until it is unloaded; copies of it live on.
  static const Object* LoadAsset(std::string_view name);

  // The pictures are released with those of the scene.
  static void UnloadBundle(std::string_view name);  // in lower case; other spellings do nothing
  static void Dispose();                            // all of them, at each change of scene
};
