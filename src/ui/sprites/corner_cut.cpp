#include "ui/sprites/corner_cut.h"

using namespace Game::UI;

using engine::Vector2;
using engine::Vector4;

void UIWidgetCornerCut::setCuts(int topLeft, int leftTop, int topRight, int rightTop, int bottomLeft, int leftBottom,
                                int bottomRight, int rightBottom) {
  topLeft_ = topLeft, leftTop_ = leftTop, topRight_ = topRight, rightTop_ = rightTop;
  bottomLeft_ = bottomLeft, leftBottom_ = leftBottom, bottomRight_ = bottomRight, rightBottom_ = rightBottom;
  MarkAsChanged();
}

void UIWidgetCornerCut::MarkAsChanged() {
  for (int* cut : {&topLeft_, &topRight_, &bottomLeft_, &bottomRight_}) *cut = std::clamp(*cut, 0, width());
  for (int* cut : {&leftTop_, &rightTop_, &leftBottom_, &rightBottom_}) *cut = std::clamp(*cut, 0, height());
  Widget::MarkAsChanged();
}

void UIWidgetCornerCut::Draw(engine::UI::Shape& shape, Vector4 uv, engine::Color32 color) const {
  const Vector4 at = drawnSides();
  if (at.z <= at.x || at.w <= at.y) return;
  const float u = (uv.z - uv.x) / (at.z - at.x), v = (uv.w - uv.y) / (at.w - at.y);
  std::array<Corner, 9> outline;  // clockwise from the upper left
  std::size_t count = 0;
  const auto add = [&](float x, float y) {
    outline[count++] = {{x, y}, {uv.x + (x - at.x) * u, uv.y + (y - at.y) * v}};
  };
  // From one edge to the other: the corner itself, or the two ends of its cut.
  const auto corner = [&](Vector2 point, Vector2 before, Vector2 after) {
    const bool cut = (before.x != 0 || before.y != 0) && (after.x != 0 || after.y != 0);
    if (!cut) return add(point.x, point.y);
    add(point.x + before.x, point.y + before.y);
    add(point.x + after.x, point.y + after.y);
  };
  const auto across = [](int cut) { return Vector2{static_cast<float>(cut), 0}; };
  const auto up = [](int cut) { return Vector2{0, static_cast<float>(cut)}; };
  corner({at.x, at.w}, up(-leftTop_), across(topLeft_));
  corner({at.z, at.w}, across(-topRight_), up(-rightTop_));
  corner({at.z, at.y}, up(rightBottom_), across(-bottomRight_));
  corner({at.x, at.y}, across(bottomLeft_), up(leftBottom_));
  if (count % 2 == 1) outline[count++] = outline[0];
  for (std::size_t i = 2; i < count; i += 2) {
    AddCorners(shape, {outline[0], outline[i - 1], outline[i], outline[i + 1]}, color);
  }
}

void UISpriteCornerCut::OnFill(engine::UI::Shape& shape) {
  const engine::UI::SpriteData* const sprite = GetAtlasSprite();
  if (sprite && mainTexture()) Draw(shape, UvOf(*sprite, *mainTexture()), DrawnColor());
}
