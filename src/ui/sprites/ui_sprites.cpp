#include "ui/sprites/ui_sprites.h"

using namespace Game::UI;

void UISprites::OnFill(engine::UI::Shape& shape) {
  if (!mainTexture()) return;
  const bool across = type_ == DirectType::Horizontal;
  std::vector<const engine::UI::SpriteData*> sprites;
  int length = 0, breadth = 0;
  for (const std::string& name : names_) {
    const engine::UI::SpriteData* const sprite = atlas_->Find(name);
    if (!sprite) continue;
    sprites.push_back(sprite);
    length += across ? sprite->width : sprite->height;
    breadth = std::max(breadth, across ? sprite->height : sprite->width);
  }
  SetSizeSilently(across ? length : breadth, across ? breadth : length);

  const engine::Vector4 at = drawnSides();
  const engine::Vector2 pivot = pivotOffset();
  float x = at.x, top = at.w;
  for (const engine::UI::SpriteData* sprite : sprites) {
    const auto width = static_cast<float>(sprite->width), height = static_cast<float>(sprite->height);
    const float left = across ? x : -width * pivot.x, bottom = across ? -height * pivot.y : top - height;
    shape.AddQuad({left, bottom, left + width, bottom + height}, UvOf(*sprite, *mainTexture()), DrawnColor());
    x += width;
    top -= height;
  }
}
