#include "ui/sprites/ui_sprite_mirror.h"

using namespace Game::UI;

namespace {

/// Which part of an axis the picture covers: its lower or higher half, or all of it.
enum class Half { Low, High, Whole };

/// The picture along one axis, between its lower and higher end.
struct Axis {
  float low, high;                                 // of the widget
  float lowEdge, lowBorder, highBorder, highEdge;  // of the texture
  float lowSize, highSize;                         // of the borders, in units; 0 when they may be stretched
};
/// Where lines cut the widget, and which line of the texture lies there.
struct Lines {
  std::array<std::pair<float, float>, 4> lines;
  std::size_t count = 0;
  void Add(float at, float texture) { lines[count++] = {at, texture}; }
};

/// The picture itself.
Lines Cut(const Axis& axis, Half half) {
  const float middle = (axis.low + axis.high) / 2;
  Lines lines;
  if (half == Half::High) {
    lines.Add(middle, axis.lowBorder);
  } else {
    lines.Add(axis.low, axis.lowEdge);
    if (axis.lowSize > 0) lines.Add(axis.low + axis.lowSize, axis.lowBorder);
  }
  if (half == Half::Low) {
    lines.Add(middle, axis.highBorder);
  } else {
    if (axis.highSize > 0) lines.Add(axis.high - axis.highSize, axis.highBorder);
    lines.Add(axis.high, axis.highEdge);
  }
  return lines;
}
/// Its reflection in the other half.
Lines Reflect(const Axis& axis, const Lines& lines) {
  Lines reflected;
  for (std::size_t i = lines.count; i-- > 0;) {
    reflected.Add(axis.low + axis.high - lines.lines[i].first, lines.lines[i].second);
  }
  return reflected;
}

void AddCells(engine::UI::Shape& shape, const Lines& x, const Lines& y, engine::Color32 color) {
  for (std::size_t i = 1; i < x.count; ++i) {
    for (std::size_t j = 1; j < y.count; ++j) {
      const auto [left, uLeft] = x.lines[i - 1];
      const auto [right, uRight] = x.lines[i];
      const auto [bottom, vBottom] = y.lines[j - 1];
      const auto [top, vTop] = y.lines[j];
      shape.AddQuad({left, bottom, right, top}, {uLeft, vBottom, uRight, vTop}, color);
    }
  }
}

std::pair<Half, Half> HalvesOf(UISpriteMirror::eSourcePosition position) {
  constexpr std::pair<Half, Half> kHalves[] = {
      {Half::Whole, Half::High}, {Half::Whole, Half::Low}, {Half::Low, Half::Whole}, {Half::High, Half::Whole},
      {Half::Low, Half::High},   {Half::High, Half::High}, {Half::Low, Half::Low},   {Half::High, Half::Low}};
  return kHalves[static_cast<std::size_t>(position)];
}

}  // namespace

void UISpriteMirror::OnFill(engine::UI::Shape& shape) {
  const engine::UI::SpriteData* const sprite = GetAtlasSprite();
  const engine::Texture* const texture = mainTexture();
  if (!sprite || !texture) return;
  const engine::Vector4 at = drawnSides(), border = sprite->border, uv = UvOf(*sprite, *texture);
  const engine::Vector4 inner = UvOf(*sprite, *texture, border);
  const auto size = [&](float pixels) { return sliced_ ? pixels : 0; };
  const Axis across{at.x, at.z, uv.x, inner.x, inner.z, uv.z, size(border.x), size(border.z)};
  const Axis up{at.y, at.w, uv.y, inner.y, inner.w, uv.w, size(border.y), size(border.w)};
  const auto [horizontal, vertical] = HalvesOf(position_);
  const Lines x = Cut(across, horizontal), y = Cut(up, vertical);
  const engine::Color32 color = DrawnColor();
  AddCells(shape, x, y, color);
  if (horizontal != Half::Whole) AddCells(shape, Reflect(across, x), y, color);
  if (vertical != Half::Whole) AddCells(shape, x, Reflect(up, y), color);
  if (horizontal != Half::Whole && vertical != Half::Whole) {
    AddCells(shape, Reflect(across, x), Reflect(up, y), color);
  }
}

void UISpriteMirror::MakePixelPerfect() {
  const engine::UI::SpriteData* const sprite = GetAtlasSprite();
  if (sprite && !sliced_) {
    const auto size = [](int pixels, Half half, float low, float high) {
      if (half == Half::Whole) return Even(pixels);
      return Even(2 * (pixels - static_cast<int>(half == Half::Low ? high : low)));
    };
    const auto [horizontal, vertical] = HalvesOf(position_);
    SetWidth(size(sprite->width, horizontal, sprite->border.x, sprite->border.z));
    SetHeight(size(sprite->height, vertical, sprite->border.y, sprite->border.w));
  }
  AtlasWidget::MakePixelPerfect();
}
