#pragma once

#include <span>
#include <string>
#include <string_view>

namespace engine::UI {
class Atlas;
}

/// A picture of an atlas that stands between letters: #5# as a square, #coin,30,24# as large as it says.
class AtlasSymbol {
 public:
  static constexpr int kMostPixels = 4096;  // in either direction; what is larger stays text

  /// Whether there is one, and the atlas has its picture.
  bool hasSymbol() const { return hasSymbol_; }
  void SetHasSymbol(bool has);

  std::string spriteName;
  int length = 0;       // of its text, both # included
  int symbolSize = 40;  // of those that are written without a size

  /// Finds the picture and takes the size from the parts of its text: name, width, height.
  bool Validate(const engine::UI::Atlas* atlas, std::span<const std::u16string_view> fixString);
  void UpdateFixRect(std::span<const std::u16string_view> fixString, int padding);

  int offsetX() const { return offsetX_; }  // what is empty at the left of the picture, and above it
  int offsetY() const { return offsetY_; }
  int advance() const { return advance_; }  // of the picture as it is in the atlas
  int fixWidth() const { return fixWidth_; }
  int fixHeight() const { return fixHeight_; }
  int fixAdvance() const { return fixAdvance_; }  // the room that it takes on its line

 private:
  bool hasSymbol_ = false;
  int offsetX_ = 0, offsetY_ = 0, advance_ = 0;
  int fixWidth_ = 20, fixHeight_ = 20, fixAdvance_ = 20;
};
