/*
 * Builds an index from the sprite names of all atlases in one archive, so that GetSprite only
 * searches a map. Calling InitSprites again starts afresh; if the archive cannot be loaded, the
 * index stays empty.
 */
#include "ui/widgets/ui_sprite_atlas.h"

#include "assets/archive.h"
#include "resources/assets/asset_bundle_manager.h"

void UISpriteAtlas::InitSprites() {
  sprites_.clear();
  assets::Archive* const archive = Game::Common::AssetBundleManager::GetInstance().LoadBundle(atlasPath);
  if (!archive) return;
  for (const std::string& name : archive->names()) {
    auto* const atlas = archive->Load<engine::UI::Atlas>(name);
    // Entries that do not load as an atlas are passed over.
    if (!atlas) continue;
    for (const engine::UI::SpriteData& sprite : atlas->sprites) {
      sprites_.try_emplace(sprite.name, Picture{atlas, sprite.name});
    }
  }
  archive->Unload(false);
}
UISpriteAtlas::Picture UISpriteAtlas::GetSprite(const std::string& name) const {
  const auto found = sprites_.find(name);
  return found == sprites_.end() ? Picture() : found->second;
}
