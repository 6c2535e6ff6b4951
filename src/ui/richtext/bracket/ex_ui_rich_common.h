#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/delegate.h"

namespace engine::UI {
class Font;
class Widget;
struct Shape;
}  // namespace engine::UI
class ExUIRichStyle;
struct ExUIRichFont;

/// What marked texts need of the game, and what all that show them share.
class ExUIRichCommon {
 public:
  static constexpr int InvalidGameEventID = -1;

  /// Hear of clicks on links: [E=101,a,b]...[/E] in a text of ExUIRichLabel, and [E=3,7]...[/E] in one of
  /// NewUIRichLabel.
  static inline engine::Event<int, const std::vector<std::string>&> RichEventClickHandler;
  static inline engine::Event<int, int> LinkClickHandler;
  /// Finds the fonts that styles name; null for an unknown one. A hook, since marked texts know of no packages.
  static inline std::function<engine::UI::Font*(const std::string& name)> GetFont;

  /// Returns the font of the style's frame, else that of the font's tag; null without both.
  static engine::UI::Font* GetFontInfo(const ExUIRichStyle* richStyle, const ExUIRichFont* fontInfo, int nFrameIndex);
  /// Returns how many pixels the first characters take up in the font's usual size, or in another one.
  static int GetStringWidth(std::u16string_view text, int nTextLen, engine::UI::Font* font, int size = 0);

  /// Null for an empty text.
  static std::vector<std::string> GetGameEventParamList(std::string_view paramConf);
  /// Sends "id,a,b" as if somebody had clicked on such a link. False when nobody hears of it.
  static bool SendGameEvent(std::string_view strEventConf);
  static bool SendGameEvent(int eventId, const std::vector<std::string>& param);

  /// Makes the quad of a simple sprite a disc.
  static void ChangeSimpleSpriteToCircle(const engine::UI::Widget& widget, engine::UI::Shape& shape);
};

/// How far each character of a text moves the pen, in whole pixels together. A tab, which may be written as \t, is
/// twice as wide as the letters are high.
class RichTextRuler {
 public:
  RichTextRuler(engine::UI::Font& font, int size) : font_(font), size_(static_cast<float>(size)) {}
  /// What stands at a place: how many units, and how wide they all are up to its end.
  struct Step {
    std::size_t units = 1;
    int width = 0;
  };
  Step Measure(std::u16string_view text, std::size_t at);
  /// Takes the measured step.
  void Take() { before_ = next_, width_ = nextWidth_; }
  int width() const;

 private:
  engine::UI::Font& font_;
  float size_, width_ = 0, nextWidth_ = 0;
  char32_t before_ = 0, next_ = 0;
};
