#include "assets/class.h"
#include "ui/sprites/corner_cut.h"
#include "ui/sprites/polygon_clip.h"
#include "ui/sprites/ui_sprite_clip.h"
#include "ui/sprites/ui_sprite_mirror.h"
#include "ui/sprites/ui_sprite_radar.h"
#include "ui/sprites/ui_sprite_repeated.h"
#include "ui/sprites/ui_sprites.h"

namespace assets {

void DescribeSprites() {
  Classes::Add<UISpriteCornerCut, UISpritePolygonClip, UITexturePolygonClip, UISpriteClip>();
  Classes::Add<UISpriteRadar, UISpriteMirror, UISpriteRepeated, UISprites>();
}

}  // namespace assets
