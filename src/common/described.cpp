#include "assets/class.h"
#include "common/calculate_verts_and_tris.h"
#include "common/show_fps.h"
#include "common/test_sprite_atlas.h"
#include "engine/ui/sprite.h"
#include "engine/ui/texture_widget.h"
#include "render/quality/lod.h"
#include "resources/load_image_helper.h"

namespace assets {

void DescribeCommon() {
  using namespace Game::Common;
  Classes::Add<ShowFPS, Game::Utility::CalculateVertsAndTris, TestSpriteAtlas, LoadImageHelper>();
}

}  // namespace assets
