/*
 * Looks up a lower-case path in the package's name map, opens the archive it names on first use,
 * and loads the asset from it. The single and the deferred load and LoadAll all pass through the
 * same lookup, so they share the open archives.
 */
#include "resources/assets/resource_load_version.h"

#include <map>

#include "assets/packaged.h"
#include "common/log/game_debug_log.h"
#include "common/log/singleton.h"
#include "core/utf8.h"
#include "resources/assets/asset_name_map.h"

namespace Game::Common {
namespace {

/// The package's archives that were used.
class PackagedAssets : public Singleton<PackagedAssets> {
 public:
  engine::Object* Load(const std::string& path) {
    const AssetNameNode* const place = names_.Find(path);
    if (!place) return nullptr;
    auto& archive = archives_[place->bundleName];
    // If opening throws, the slot stays empty and the next request tries again.
    if (!archive) archive = std::make_unique<assets::PackagedArchive>(place->bundleName);
    return archive->Load("assets/resources/" + place->name);
  }
  std::vector<std::string> PathsBelow(const std::string& path) const { return names_.PathsBelow(path); }

 private:
  const AssetNameMap names_{assets::Packaged("asset_dependency", "script")};
  std::map<std::string, std::unique_ptr<assets::PackagedArchive>> archives_;
};

}  // namespace

engine::Object* ResourceLoadVersion::Load(const std::string& assetPath) {
  // The asset starts as null, which is what the caller gets if the guarded load breaks off.
  engine::Object* asset = nullptr;
  // "UI/Panel/login_panel" is looked up as "ui/panel/login_panel".
  engine::Guard("loading what the package carries",
                [&] { asset = PackagedAssets::GetInstance().Load(core::LowerCase(assetPath)); });
  return asset;
}

std::vector<engine::Object*> ResourceLoadVersion::LoadAll(const std::string& assetPath) {
  std::vector<engine::Object*> all;
  for (const std::string& path : PackagedAssets::GetInstance().PathsBelow(core::LowerCase(assetPath))) {
    // Paths that fail to load are left out, so the result can be shorter than the list of paths
    // and holds no nulls.
    if (engine::Object* const asset = Load(path)) all.push_back(asset);
  }
  return all;
}

std::shared_ptr<assets::Pending> ResourceLoadVersion::LoadAsync(const std::string& assetPath) {
  // The path is copied into the function, because it runs after the caller's string may be gone.
  return assets::Later([assetPath] {
    engine::Object* const asset = Load(assetPath);
    if (!asset) GameDebugLog::LogError(assetPath + " not exist.ResourceLoader->LoadComplete");
    return asset;
  });
}

}  // namespace Game::Common
