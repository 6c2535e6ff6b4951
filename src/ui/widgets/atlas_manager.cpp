/*
 * Finds or makes the render texture atlas in which the icons of a group are placed, and loads
 * their pictures. SetIcon keeps a widget's atlas while it has room and otherwise asks GetAtlas,
 * which searches the existing atlases before it builds one from the group's configuration row.
 * Each new atlas is given LoadIcon as its loader. UpdateFrame passes the frame on to the atlases.
 */
#include "ui/widgets/atlas_manager.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/utf8.h"
#include "engine/graphics/gpu.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/downloads/down_utils.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Common {

void AtlasManager::UpdateFrame(float) {
  // The test comes before the decrement, so the unsigned index does not wrap inside the body:
  // three atlases are visited as 2, 1, 0. An index also stays valid when an update appends an
  // atlas, which an iterator might not.
  for (std::size_t i = atlases_.size(); i-- > 0;) atlases_[i]->OnUpdate();
}

AtlasManager::Atlas AtlasManager::SetIcon(const Atlas& atlas, const std::string& group,
                                          const engine::UI::TextureWidget* texture) {
  if (!texture) return nullptr;
  return atlas && !atlas->IsFull() ? atlas : GetAtlas(group);
}

AtlasManager::Atlas AtlasManager::GetAtlas(const std::string& group) {
  const auto found =
      std::ranges::find_if(atlases_, [&](const Atlas& atlas) { return atlas->group() == group && !atlas->IsFull(); });
  if (found != atlases_.end()) return *found;
  const auto row = script::FindRow<Config::ConfAtlasGroup>(group);
  if (!row) return nullptr;
  // The configured size is capped by what the GPU can hold: a width of 4096 becomes 2048 where
  // that is the limit.
  const int largest = engine::Gpu::info().largestTexture;
  const RenderTextureAtlas::Settings settings{std::min(row->atlas_width(), largest),
                                              std::min(row->atlas_height(), largest), row->sprite_width(),
                                              row->sprite_height()};
  // An icon needs its padding on both sides: with a padding of 2, an icon of 100 takes 104. Sizes
  // below 1 are refused too.
  const auto fits = [&](int icon, int all) { return icon >= 1 && icon + 2 * settings.padding <= all; };
  if (!fits(settings.iconWidth, settings.width) || !fits(settings.iconHeight, settings.height)) {
    GameDebugLog::LogError("no icon fits into an atlas of ConfAtlasGroup " + group);
    return nullptr;
  }
  return atlases_.emplace_back(std::make_shared<RenderTextureAtlas>(group, settings, LoadIcon));
}

std::string AtlasManager::PathOf(const std::string& iconName, int pathType) {
  return LoaderPathManager::GetAssetPath(
      iconName, pathType == 0 ? EResourceType::UITextureIcon : EResourceType::UITextureIconChildDir);
}

void AtlasManager::LoadIcon(const std::string& iconName, int pathType, RenderTextureAtlas::LoadedCallback callback) {
  const std::string path = PathOf(iconName, pathType);
  const auto finish = [path, callback = std::move(callback)](const std::string&, engine::Object* asset) {
    // The cast gives null for a failed load and for an asset of another type. The callback still
    // runs then, with null, so the requester learns of it.
    auto* const picture = dynamic_cast<engine::Texture*>(asset);
    if (!picture) GameDebugLog::LogError("icon not exist." + path);
    callback(picture);
  };
  // The direct load is tried only for what is in a pack; when it yields nothing, the request falls
  // through to the asynchronous one.
  engine::Object* const asset =
      DownUtils::CheckIsInPack(core::LowerCase(path)) ? AssetManager::GetInstance().Load(path) : nullptr;
  if (asset) {
    finish(path, asset);
  } else {
    AssetManager::GetInstance().LoadAsync(path, finish);
  }
}

}  // namespace Game::Common
