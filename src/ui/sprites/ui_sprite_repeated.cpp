#include "ui/sprites/ui_sprite_repeated.h"

using namespace Game::UI;

using engine::Vector2;

void UISpriteRepeated::OnFill(engine::UI::Shape& shape) {
  const engine::UI::SpriteData* const sprite = GetAtlasSprite();
  const auto radius = static_cast<float>(std::min(width(), height()) / 2);
  if (!sprite || !mainTexture() || radius == 0 || sprite->width < 1 || sprite->height < 1) return;
  const engine::Vector4 uv = UvOf(*sprite, *mainTexture());
  const Vector2 corners[] = {{uv.x, uv.y}, {uv.x, uv.w}, {uv.z, uv.w}, {uv.z, uv.y}};
  const auto texture = [&](int i) { return corners[((corner_ + i) % 4 + 4) % 4]; };

  // The diagonal is as long as the radius; the two sides that meet in the middle lie on either side of it.
  auto before = static_cast<float>(sprite->height), after = static_cast<float>(sprite->width);
  if (corner_ % 2 != 0) std::swap(before, after);
  const float diagonal = std::hypot(before, after), turn = std::atan2(after, before);
  const auto point = [&](float angle, float length) {
    return Vector2{std::cos(angle), std::sin(angle)} * (length * radius / diagonal);
  };
  for (int i = 0; i < count_; ++i) {
    const float degrees = 360.0f / static_cast<float>(count_) * static_cast<float>(i) + static_cast<float>(startAngle_);
    const float angle = degrees * engine::kDegreesToRadians;
    const Corner middle{{0, 0}, texture(0)}, tip{point(angle, diagonal), texture(2)};
    const Corner left{point(angle + turn, before), texture(1)};
    const Corner right{point(angle - std::atan2(before, after), after), texture(3)};
    AddCorners(shape, {middle, left, tip, middle, middle, tip, right, middle}, DrawnColor(color()));
  }
}
