#pragma once

#include <string_view>

class Object;

// Heavy content that only one place of the game needs, such as a minigame's board: the templates
// "Prefabs/Bundles/<name>", with the name in lower case.
struct BundlesManager {
  // Begins to read its pictures beside the running game, for who is going to need it soon. False,
  // and a log line, when there is no such bundle.
  static bool GetBundle(std::string_view name);
  // Null when there is none. It stands until it is unloaded; copies of it outlive that.
  static const Object* LoadAsset(std::string_view name);

  // The pictures go with those of the scene.
  static void UnloadBundle(std::string_view name);  // in lower case; any other name keeps it
  static void Dispose();                            // all of them, at each change of scene
};
