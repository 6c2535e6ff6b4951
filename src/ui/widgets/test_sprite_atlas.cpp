/*
 * Each time it is enabled, looks up one fixed sprite in the UISpriteAtlas on its own object and
 * shows it on `image`.
 */
#include "ui/widgets/test_sprite_atlas.h"

#include "engine/log.h"
#include "engine/ui/sprite.h"
#include "resources/assets/sprite_atlas_manager.h"
#include "ui/widgets/ui_sprite_atlas.h"

namespace Game::Common {

void TestSpriteAtlas::OnCreate() {
  engine::Log::Info("TestSpriteAtlas is created");
  SpriteAtlasManager::CreateInstance();  // tells which atlases are missing
}

void TestSpriteAtlas::OnEnable() {
  engine::Log::Info("TestSpriteAtlas is enabled");
  const auto* const atlas = object().Get<UISpriteAtlas>();
  // Without an atlas or an image there is only the log line, and `image` keeps what it had.
  if (!atlas || !image) return;
  const UISpriteAtlas::Picture picture = atlas->GetSprite("pattern_3");
  image->SetAtlas(picture.atlas);
  image->SetSpriteName(picture.name);
}

}  // namespace Game::Common
