#include "assets/class.h"
#include "assets/manifest.h"
#include "assets/text_asset.h"
#include "resources/assets/editor_sprite_substitution.h"

namespace assets {

void DescribeAssets() {
  Classes::AddFile<&TextAsset::FromFile>();
  Classes::Add<Manifest, Game::Common::EditorSpriteSubstitution>();
}

}  // namespace assets
