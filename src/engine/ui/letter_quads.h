#pragma once

#include <span>

#include "engine/ui/font.h"
#include "engine/ui/root.h"
#include "engine/ui/shape.h"

namespace engine::UI {

/// Adds letters of one size to a shape, in whole pixels of the screen, which keep them sharp.
class LetterQuads {
 public:
  LetterQuads(Font& font, float size, Shape& shape)
      : font_(font), shape_(shape), size_(size), unit_(Root::pixelScale()), pixels_(PixelsOf(size)) {}

  /// How high the font draws letters of a size.
  static int PixelsOf(float size) { return std::max(1, static_cast<int>(std::lround(size / Root::pixelScale()))); }
  /// The nearest place on whole pixels.
  float Whole(float units) const { return std::round(units / unit_) * unit_; }
  float unit() const { return unit_; }  // a pixel

  /// Once for each way that it is moved by; its foot stands at y of the pen. colorAt(y) is the colour of a corner.
  template <class ColorAt>
  void Add(char32_t character, Vector2 pen, std::span<const Vector2> ways, bool italic, const ColorAt& colorAt) {
    const Font::Glyph& glyph = font_.Find(character, pixels_);
    if (glyph.width == 0) return;
    const auto u = static_cast<float>(glyph.x), v = static_cast<float>(glyph.y);
    const auto wide = static_cast<float>(glyph.width), high = static_cast<float>(glyph.height);
    for (const Vector2 way : ways) {
      const float left = pen.x + static_cast<float>(glyph.left) * unit_ + way.x;
      const float low = pen.y + static_cast<float>(glyph.bottom) * unit_ + way.y;
      AddQuad({left, low, left + wide * unit_, low + high * unit_}, {u, v, u + wide, v + high}, colorAt);
      for (std::size_t i = shape_.points.size() - 4; italic && i < shape_.points.size(); ++i) {
        shape_.points[i].x += (shape_.points[i].y - pen.y) * 0.2f;
      }
    }
  }
  /// A line below letters, or through them.
  template <class ColorAt>
  void AddRule(float left, float right, float low, const ColorAt& colorAt) {
    const Vector2 white = Font::kWhite;
    const float thick = std::max(Whole(size_ / 16), unit_);
    AddQuad({left, Whole(low), right, Whole(low) + thick}, {white.x, white.y, white.x, white.y}, colorAt);
  }

 private:
  template <class ColorAt>
  void AddQuad(Vector4 at, Vector4 uv, const ColorAt& colorAt) {
    const auto texels = static_cast<float>(font_.texture().width());
    shape_.AddQuad(at, {uv.x / texels, uv.y / texels, uv.z / texels, uv.w / texels}, {});
    Color32* const colors = shape_.colors.data() + shape_.colors.size() - 4;
    colors[0] = colors[3] = colorAt(at.y);
    colors[1] = colors[2] = colorAt(at.w);
  }

  Font& font_;
  Shape& shape_;
  float size_, unit_;
  int pixels_;
};

}  // namespace engine::UI
