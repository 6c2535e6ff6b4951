/*
 * Keeps a list of the live loaders and, on request, lets each fill the texture slots that its
 * materials still lack. A loader joins the list in OnStart and leaves it in OnDestroy.
 * RestoreTextureNormal goes through the list, and Load then fetches each picture asynchronously,
 * so the materials change later, in the callback.
 */
#include "render/lighting/texture_loader.h"

#include "common/log/game_debug_log.h"
#include "resources/assets/asset_manager.h"

using engine::Material;
using engine::Ptr;
using engine::Texture;
using Game::Common::AssetManager;

namespace {

void Load(const Ptr<Material>& material, const std::string& path, engine::ShaderName name) {
  if (material->Get<Ptr<const Texture>>(name)) return;
  // The callback holds copies of the pointer and the name, as Load has long returned by then; the
  // material is tested again because it may have gone meanwhile.
  const auto onLoaded = [=](const std::string&, engine::Object* asset) {
    if (!material) return;
    material->Set(name, dynamic_cast<const Texture*>(asset));
    material->Enable(TextureLoader::NORMAL_MAP_TOGGLE_KEY);  // the name itself stands for its keyword, too
  };
  AssetManager::GetInstance().LoadAsync(path.substr(0, path.rfind('.')), onLoaded);
}

}  // namespace

void TextureLoader::OnStart() {
  if (!AddLoader(*this)) Game::Common::GameDebugLog::LogError("TextureLoader::Start-> add Loader failed");
}

bool TextureLoader::AddLoader(TextureLoader& loader) {
  if (std::ranges::find(all_, Ptr(&loader)) != all_.end()) return false;
  all_.emplace_back(&loader);
  return true;
}
void TextureLoader::RemoveLoader(TextureLoader& loader) {
  std::erase(all_, Ptr(&loader));
}

void TextureLoader::RestoreTextureNormal() {
  // Walks a copy, so that a loader that joins or leaves meanwhile can't invalidate the loop.
  for (const Ptr<TextureLoader>& loader : std::vector(all_)) {
    if (loader) loader->RestoreNormal();
  }
}

void TextureLoader::RestoreNormal() {
  for (const TextureNormalInfo& info : normalInfoList) {
    // Paths and names belong together by index; with three paths and two names, the third path is
    // ignored.
    const std::size_t count = std::min(info.normalPathList.size(), info.nameInShaderList.size());
    for (std::size_t i = 0; info.mat && i < count; ++i) {
      Load(info.mat, info.normalPathList[i], engine::ShaderName(info.nameInShaderList[i]));
    }
  }
}
