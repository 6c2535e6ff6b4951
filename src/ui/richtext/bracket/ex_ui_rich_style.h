#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"
#include "engine/object.h"

namespace core {
struct XmlElement;
}
namespace engine::UI {
class Font;
class Typeface;
}  // namespace engine::UI

/// How a marked text looks while nobody touches it, while a finger is over it, or while it is pressed.
struct ExUIFont {
  std::string fontName;
  engine::Ptr<engine::UI::Font> mFont;
  int mFontSize = 0;  // 0: the font's usual one
  engine::Color mFontColor{0, 0, 0, 0};
  bool mDefaultColor = true;  // the label's
  float alpha = 0;
  bool mDefaultAlpha = true;
  bool mUnderLine = false;
  bool mIsOpenGradient = false;
  engine::Color mGradientUpColor{0, 0, 0, 0}, mGradientDownColor{0, 0, 0, 0};
  bool mIsOutLineFlag = false;
  engine::Color mOutLineColor{0, 0, 0, 1};
  float mOutLineWidth = 1;
  std::string mTrueColorFontName;

  /// Returns the typeface "Fonts/" + mTrueColorFontName, or null.
  engine::UI::Typeface* TrueColorFont() const;
  /// Asks the game for the font by its name as long as there is none.
  engine::UI::Font* FindFont();
};

/// One of the pictures that a style goes through, with its three looks; each may be missing.
struct ExUIRichFontStyle {
  std::shared_ptr<ExUIFont> mFont, mHoverFont, mPressFont;
  int mFrameIndex = 0;

  ExUIFont* GetFontInfo() const { return mFont.get(); }
  ExUIFont* GetHoverFontInfo() const { return mHoverFont ? mHoverFont.get() : mFont.get(); }
  ExUIFont* GetPressFontInfo() const { return mPressFont.get(); }
  bool HasHoverFont() const { return mHoverFont != nullptr; }
  bool IsMulitiState() const { return mHoverFont || mPressFont; }
  engine::UI::Font* GetFont() const { return mFont ? mFont->FindFont() : nullptr; }
  engine::UI::Font* GetHFont() const { return mHoverFont ? mHoverFont->FindFont() : GetFont(); }
};

/// What the style document says under a name.
struct StyleInfo {
  std::string mName;
  std::vector<std::shared_ptr<ExUIRichFontStyle>> mFontStyleList;
  int mFrameInterval = 0;   // a frame lasts so many steps, and one more
  int mCyclePlayTimes = 0;  // how often the frames begin anew; -1: for ever

  int mStyleCount() const { return static_cast<int>(mFontStyleList.size()); }
  bool IsMulitiState() const;
  void AddStyle(std::shared_ptr<ExUIRichFontStyle> fontStyle);
};

/// The style of an [S=name] tag, or of a link. One that the document does not know has no frames.
class ExUIRichStyle {
 public:
  /// Where the frames of one text are.
  struct Playing {
    int intervalIndex = 0, frameIndex = 0, cycleIndex = 0;
  };

  explicit ExUIRichStyle(std::string_view styleName);

  int mTagStart = 0, mTagLength = 0;

  bool IsMulitiState() const { return info_->IsMulitiState(); }
  int GetCount() const { return info_->mStyleCount(); }
  int GetFrameInterval() const { return info_->mFrameInterval; }
  void SetFrameInterval(int nFrameInterval) { info_->mFrameInterval = nFrameInterval; }
  int GetCyclePlayTimes() const { return info_->mCyclePlayTimes; }
  void SetCyclePlayTimes(int nCyclePlayTimes) { info_->mCyclePlayTimes = nCyclePlayTimes; }
  /// Null when there is none.
  ExUIRichFontStyle* GetFontStyle(int nFrameIndex) const;
  ExUIRichFontStyle* GetHead() const { return GetFontStyle(0); }
  /// Returns the size of its letters in a font.
  int SizeIn(const engine::UI::Font& font) const;
  /// Goes on by one step.
  void ControlPlay(Playing& playing) const;

  /// Returns the first frame of a known style, or null.
  static ExUIRichFontStyle* GetFontStyle(const std::string& name);
  /// Replaces all known styles by those of a document. One that cannot be read is logged, and they stay.
  static void ParserAllFontInfo(std::string_view xml);
  static void GetFontInfoAtXml(const core::XmlElement& fontNode, ExUIFont& font);
  /// Reads "#FF8000", perhaps with two more digits for alpha; what is missing counts as FF.
  static engine::Color GetColorByFFFormat(std::string_view colorFormat, engine::Color defalutColor);

 private:
  static inline std::map<std::string, std::shared_ptr<StyleInfo>, std::less<>> styleInfos_;

  std::shared_ptr<StyleInfo> info_;  // shared by all of that name
};
