#include "app/bundles_manager.h"

#include <algorithm>
#include <cctype>
#include <string>

#include "engine/basics/log.h"
#include "engine/files/resources.h"

const Object* BundlesManager::LoadAsset(std::string_view name) {
  std::string path = "Prefabs/Bundles/" + std::string(name);
  std::ranges::transform(path.begin() + path.rfind('/'), path.end(), path.begin() + path.rfind('/'),
                         [](unsigned char letter) { return std::tolower(letter); });
  if (Resources().Exists(path)) return Resources().Template(path);
  LogError("Failed to load AssetBundle! Name={}", name);
  return nullptr;
}

bool BundlesManager::GetBundle(std::string_view name) {
  const Object* original = LoadAsset(name);
  if (original) Resources().LoadAhead(*original);
  return original != nullptr;
}
