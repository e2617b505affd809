#include "app/bundles_manager.h"

#include <cctype>
#include <map>
#include <string>
#include <vector>

#include "engine/log.h"
#include "engine/resources.h"

namespace {

std::map<std::string, std::vector<TextureRef>>& Bundles() {
  static std::map<std::string, std::vector<TextureRef>> bundles;
  return bundles;
}

std::string LowerCase(std::string_view name) {
  std::string lower(name);
  for (char& letter : lower) letter = static_cast<char>(std::tolower(letter));
  return lower;
}

}  // namespace

bool BundlesManager::GetBundle(std::string_view name) {
  const std::string key = LowerCase(name);
  if (Bundles().contains(key)) return true;
  if (!Resources().Exists("Prefabs/Bundles/" + key)) {
    LogError("Failed to load AssetBundle! Name={}", name);
    return false;
  }
  std::vector<TextureRef>& pages = Bundles()[key];
  for (const SpriteRef& sprite : Resources().SpritesIn("art/bundles/" + key)) {
    pages.push_back(Resources().Page(*sprite));
  }
  return true;
}

const Object* BundlesManager::LoadAsset(std::string_view bundle, std::string_view name) {
  if (!GetBundle(bundle)) return nullptr;
  return Resources().Template("Prefabs/Bundles/" + LowerCase(bundle) + "/" + std::string(name));
}

void BundlesManager::Dispose() {
  Bundles().clear();
}
