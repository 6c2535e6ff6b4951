#include "engine/ui/sprite.h"

#include <set>

#include "engine/log.h"

namespace engine::UI {

void Sprite::CheckMarginFIxed() {
  const bool cross = type() == Type::MirroredCrossSimple || type() == Type::MirroredCrossSliced;
  if (cross || type() == Type::MirroredSimple_LR || type() == Type::MirroredSliced_LR) marginFixRight = true;
  if (cross || type() == Type::MirroredSimple_UD || type() == Type::MirroredSliced_UD) marginFixBottom = true;
}

/// Returns the sides without the empty edges that the atlas left out.
Vector4 Sprite::drawnSides() const {
  const Vector4 at = Widget::drawnSides();
  const SpriteData* const sprite = data();
  if (!sprite || sprite->padding == Vector4() || type() == Type::Tiled) return at;
  const Vector4& pad = sprite->padding;
  const float x = (at.z - at.x) / (static_cast<float>(sprite->width) + pad.x + pad.z);
  const float y = (at.w - at.y) / (static_cast<float>(sprite->height) + pad.y + pad.w);
  return {at.x + pad.x * x, at.y + pad.y * y, at.z - pad.z * x, at.w - pad.w * y};
}

/// Scripts choose pictures, too; each that is missing is told once.
void Sprite::TellMissing() const {
  static std::set<std::string, std::less<>> told;
  if (!atlas_ || spriteName_.empty() || !told.insert(spriteName_).second) return;
  Log::Warning(object().name + ": its atlas has no picture " + spriteName_);
}

void Sprite::OnFill(Shape& shape) {
  constexpr float kTrimmed = 2;  // pixels
  const SpriteData* const sprite = data();
  const Texture* const texture = mainTexture();
  if (!sprite) TellMissing();
  if (!sprite || !texture) return;
  const auto left = static_cast<float>(sprite->x), top = static_cast<float>(sprite->y);
  const float right = left + static_cast<float>(sprite->width), bottom = top + static_cast<float>(sprite->height);
  const auto width = static_cast<float>(texture->width()), height = static_cast<float>(texture->height());
  const auto inTexture = [&](float x, float low, float z, float high) {  // from pixels that count from the top
    return Vector4{x / width, 1 - low / height, z / width, 1 - high / height};
  };
  const Vector4& edge = sprite->border;
  Fill(shape,
       inTexture(left + (marginFixLeft ? kTrimmed : 0), bottom - (marginFixBottom ? kTrimmed : 0),
                 right - (marginFixRight ? kTrimmed : 0), top + (marginFixTop ? kTrimmed : 0)),
       inTexture(left + edge.x, bottom - edge.y, right - edge.z, top + edge.w));
}

void Sprite::MakePixelPerfect() {
  const SpriteData* const sprite = data();
  if (!sprite || type() == Type::Sliced || type() == Type::Advanced || type() == Type::Tiled) return;
  const auto size = [&](int pixels, float padding) {
    const int units = static_cast<int>(std::lround((static_cast<float>(pixels) + padding) * pixelSize()));
    return units + (units & 1);  // an even size keeps both sides on whole pixels
  };
  SetWidth(size(sprite->width, sprite->padding.x + sprite->padding.z));
  SetHeight(size(sprite->height, sprite->padding.y + sprite->padding.w));
}

}  // namespace engine::UI
