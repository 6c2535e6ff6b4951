#pragma once

#include <string>

namespace engine::UI {
class Font;
}

/// Returns the longest beginning of a text with pictures, styles and links (see ExUIRichParser) that takes up at most
/// that many pixels in the font's usual size. What is open where it ends is closed.
std::string GetRichSplitAtLength(const std::string& text, engine::UI::Font* font, int length);
