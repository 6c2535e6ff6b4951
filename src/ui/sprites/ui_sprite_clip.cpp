#include "ui/sprites/ui_sprite_clip.h"

using namespace Game::UI;

void UISpriteClip::OnFill(engine::UI::Shape& shape) {
  const engine::UI::SpriteData* const sprite = GetAtlasSprite();
  const engine::Texture* const texture = mainTexture();
  if (!sprite || !texture || texture->width() == 0 || texture->height() == 0) return;
  const auto pictureWidth = static_cast<float>(sprite->width), pictureHeight = static_cast<float>(sprite->height);
  const engine::Vector4 uv =
      UvOf(*sprite, *texture,
           {left_ * pictureWidth, (1 - bottom_) * pictureHeight, right_ * pictureWidth, top_ * pictureHeight});
  const auto x = static_cast<float>(width() / 2), y = static_cast<float>(height() / 2);
  const auto tinted = [&](engine::Color tint) {
    const engine::Color own = color();
    return DrawnColor({own.r * tint.r, own.g * tint.g, own.b * tint.b, own.a * tint.a});
  };
  const engine::Color32 above = tinted(topColor_), below = tinted(bottomColor_);
  const Corner lowerLeft{{-x, -y}, {uv.x, uv.y}}, upperLeft{{-x, y}, {uv.x, uv.w}};
  const Corner upperRight{{x, y}, {uv.z, uv.w}}, lowerRight{{x, -y}, {uv.z, uv.y}};
  AddCorners(shape, {lowerLeft, upperLeft, lowerRight, lowerLeft, upperLeft, upperRight, lowerRight, upperLeft}, below);
  const std::size_t first = shape.colors.size() - 8;
  for (const std::size_t upper : {1, 4, 5, 7}) shape.colors[first + upper] = above;
}
