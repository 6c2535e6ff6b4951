#pragma once

#include "engine/ui/sprite.h"

/// Fills a given size with a number of tiles: the sprite becomes so many pictures long and is scaled to fit.
class UITiledSpriteAdapter final : public engine::Component {
 public:
  engine::Vector2 size;  // in units
  engine::Ptr<engine::UI::Sprite> sprite;

  void AdaptWidth(int multiple) {
    const engine::UI::SpriteData* const picture = sprite ? sprite->data() : nullptr;
    if (!picture) return;
    sprite->SetWidth(multiple * picture->width);
    transform().localScale.x = size.x / static_cast<float>(sprite->width());
  }
  void AdaptHeight(int multiple) {
    const engine::UI::SpriteData* const picture = sprite ? sprite->data() : nullptr;
    if (!picture) return;
    sprite->SetHeight(multiple * picture->height);
    transform().localScale.y = size.y / static_cast<float>(sprite->height());
  }

  static void Fields(auto& self, auto&& field) {
    field("size", self.size);
    field("sprite", self.sprite);
  }
};
