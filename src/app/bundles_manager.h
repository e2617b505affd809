#pragma once

#include <string_view>

class Object;

// Heavy content that only one place of the game needs, such as a minigame's board: the templates
// "Prefabs/Bundles/<name>", with the name in lower case.
struct BundlesManager {
  // Begins to read its pictures beside the running game, for who is going to need it soon. False,
  // and a log line, when there is no such bundle.
  static bool GetBundle(std::string_view name);
  static const Object* LoadAsset(std::string_view name);  // null when there is none
};
