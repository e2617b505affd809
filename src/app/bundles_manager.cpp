#include "app/bundles_manager.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <memory>
#include <string>

#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"

namespace {

std::map<std::string, std::unique_ptr<Object>>& Loaded() {
  static std::map<std::string, std::unique_ptr<Object>> bundles;
  return bundles;
}

}  // namespace

const Object* BundlesManager::LoadAsset(std::string_view name) {
  std::string key(name);
  std::ranges::transform(key, key.begin(),
                         [](unsigned char letter) { return std::tolower(letter); });
  std::unique_ptr<Object>& bundle = Loaded()[key];
  const std::string path = "Prefabs/Bundles/" + key;
  if (!bundle && Resources().Exists(path)) bundle = Resources().TakeTemplate(path);
  if (!bundle) LogError("Failed to load AssetBundle! Name={}", name);
  return bundle.get();
}

bool BundlesManager::GetBundle(std::string_view name) {
  const Object* original = LoadAsset(name);
  if (original) Resources().LoadAhead(*original);
  return original != nullptr;
}

void BundlesManager::UnloadBundle(std::string_view name) {
  Loaded().erase(std::string(name));
}

void BundlesManager::Dispose() {
  Loaded().clear();
}
