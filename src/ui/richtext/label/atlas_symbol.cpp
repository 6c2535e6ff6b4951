/*
 * Finds the picture that stands between letters in its atlas and works out the room it takes; one
 * that is not found or is too large loses hasSymbol_ until SetHasSymbol(true) is called again.
 */
#include "ui/richtext/label/atlas_symbol.h"

#include "engine/ui/atlas.h"
#include "ui/richtext/utf16.h"

void AtlasSymbol::SetHasSymbol(bool has) {
  hasSymbol_ = has;
  if (has) return;
  spriteName.clear();
  length = 0;
}

bool AtlasSymbol::Validate(const engine::UI::Atlas* atlas, std::span<const std::u16string_view> fixString) {
  if (!hasSymbol_) return false;
  const engine::UI::SpriteData* const sprite = atlas && atlas->texture ? atlas->Find(spriteName) : nullptr;
  if (!sprite) return hasSymbol_ = false;
  const engine::Vector4& empty = sprite->padding;
  const int padding = static_cast<int>(empty.x) + static_cast<int>(empty.z);
  offsetX_ = static_cast<int>(empty.x);
  offsetY_ = static_cast<int>(empty.w);
  advance_ = padding + sprite->width;
  UpdateFixRect(fixString, padding);
  return hasSymbol_ = std::max(fixWidth_, fixHeight_) <= kMostPixels;
}

void AtlasSymbol::UpdateFixRect(std::span<const std::u16string_view> fixString, int padding) {
  const bool sized = fixString.size() >= 3;
  fixWidth_ = sized ? richtext::ReadNumber(fixString[1]).value_or(0) : symbolSize;
  fixHeight_ = sized ? richtext::ReadNumber(fixString[2]).value_or(0) : symbolSize;
  // The width is capped at 4097 before the padding is added, so that a huge number cannot
  // overflow. A width of 24 with padding 3 takes 27.
  fixAdvance_ = std::min(fixWidth_, kMostPixels + 1) + padding;
}
