#include "ui/sprites/ui_sprite_radar.h"

using namespace Game::UI;

using engine::Vector2;

bool UISpriteRadar::SetEdge(int index, float length) {
  if (index < 0 || static_cast<std::size_t>(index) >= lengths_.size()) return false;
  lengths_[static_cast<std::size_t>(index)] = length;
  MarkAsChanged();
  return true;
}

Vector2 UISpriteRadar::Direction(std::size_t corner) const {
  const float step = 360.0f / static_cast<float>(lengths_.size());
  const float angle = (angle_ - step * static_cast<float>(corner)) * engine::kDegreesToRadians;
  return {std::sin(angle), std::cos(angle)};
}
engine::Color32 UISpriteRadar::Tinted(engine::Color tint) const {
  const engine::Color own = color();
  return DrawnColor({own.r * tint.r, own.g * tint.g, own.b * tint.b, own.a * tint.a});
}

void UISpriteRadar::OnFill(engine::UI::Shape& shape) {
  const std::size_t count = lengths_.size();
  if (count < 3 || colors_.size() != count) return;
  corners_.clear();
  for (std::size_t i = 0; i < count; ++i) {
    const Vector2 at = Direction(i) * lengths_[i];
    corners_.push_back({at.x, at.y, 0});
  }
  const auto corner = [&](std::size_t i) {
    return Corner{{corners_[i].x, corners_[i].y}, i < uvs_.size() ? uvs_[i] : centerUV_};
  };
  const auto beyond = [&](std::size_t i) { return Corner{Direction(i) * (lengths_[i] + outline_), centerUV_}; };
  for (std::size_t i = 0; i < count; ++i) {
    const std::size_t next = (i + 1) % count;
    const engine::Color32 here = Tinted(colors_[next]), there = Tinted(colors_[(next + 1) % count]);
    AddCorners(shape, {corner(i)}, here);
    AddCorners(shape, {corner(next)}, there);
    AddCorners(shape, {{{0, 0}, centerUV_}}, Tinted(centerColor_));
    AddCorners(shape, {corner(i)}, here);
    if (!hasOutline_ || outline_ <= 0) continue;
    const Corner from{corner(i).at, centerUV_}, to{corner(next).at, centerUV_};
    AddCorners(shape, {from, to, beyond(next), from, from, beyond(next), beyond(i), from}, Tinted(outlineColor_));
  }
  onDrawComplete(corners_);
}
