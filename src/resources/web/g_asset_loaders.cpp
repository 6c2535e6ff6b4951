/*
 * Turns web content, archive assets, files and scenes into objects behind the common loader
 * callbacks. The operation loaders hand a list of pending results to Begin, which starts the
 * ticking; OnTick then counts the finished ones and ends the load when all are done.
 */
#include "resources/web/g_asset_loaders.h"

#include <algorithm>

#include "assets/packaged.h"
#include "engine/files/file.h"
#include "engine/scene/scene_object.h"

namespace Game::Common {

bool GTextureLoader::Take() {
  texture = engine::Texture::FromPng(Content());
  return texture != nullptr;
}

assets::Archive* GAssetBundleLoader::AssetBundle() {
  if (!archive_ && IsFinished()) archive_ = assets::Archive::Open(Content());
  return archive_.get();
}

void GOperationLoader::Begin(std::vector<std::shared_ptr<assets::Pending>> operations) {
  // Set before the load starts, because OnTick divides by their number. The base Load is named in
  // full, since a plain call would come back to the derived one.
  operations_ = std::move(operations);
  GBaseLoader::Load();
}

bool GOperationLoader::IsFinished() const {
  // all_of is true for an empty list, so a loader that has not begun must be ruled out.
  return !operations_.empty() && std::ranges::all_of(operations_, &assets::Pending::isDone);
}

void GOperationLoader::OnTick() {
  CountTime();
  const auto done = std::ranges::count_if(operations_, &assets::Pending::isDone);
  const float progress = static_cast<float>(done) / static_cast<float>(operations_.size());
  // Told only when the share changes: the first of four operations gives 0.25 once. The callback
  // may close the loader, hence the IsLoading check that follows.
  if (progress != std::exchange(progress_, progress)) OnLoadProgress(*this);
  if (IsLoading() && IsFinished()) End(OnLoadComplete);
}

void GAssetLoader::Load() {
  if (IsAsync && assetBundle && !assetName.empty()) Begin({assets::LoadLater(*assetBundle, assetName)});
}

void GAllAssetLoader::Load() {
  if (!IsAsync || !assetBundle) return;
  std::vector<std::shared_ptr<assets::Pending>> all;
  for (const std::string& name : assetBundle->names()) all.push_back(assets::LoadLater(*assetBundle, name));
  // With no operations the load would never finish. The null placeholder lets it end, and
  // GetAllAssets skips it.
  if (all.empty()) all.push_back(assets::Later([] { return nullptr; }));
  Begin(std::move(all));
}

void GAssetBundleFromFileLoader::Load() {
  if (Url.empty()) return;
  const auto open = [path = Url] {
    const std::optional<std::string> bytes = engine::ReadFile(path);
    return bytes ? assets::Archive::Open(*bytes) : nullptr;
  };
  if (IsAsync) return Begin({assets::Later(open)});
  // The result is wrapped as an operation that is already done, so the completion callback runs
  // before Load returns.
  auto opened = std::make_shared<assets::Pending>();
  opened->result = open();
  opened->isDone = true;
  Begin({std::move(opened)});
  End(OnLoadComplete);
}
assets::Archive* GAssetBundleFromFileLoader::AssetBundle() const {
  return IsFinished() ? dynamic_cast<assets::Archive*>(operations().front()->result.get()) : nullptr;
}

void GSceneLoader::Load() {
  if (SceneName.empty()) return;
  Begin({assets::Later(
      [name = SceneName, additive = Mode == LoadSceneMode::Additive] { return &assets::LoadScene(name, additive); })});
}

}  // namespace Game::Common
