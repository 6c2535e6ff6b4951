#pragma once

#include <string>
#include <vector>

#include "engine/ui/font.h"
#include "engine/ui/label.h"
#include "ui/richtext/label/rich_text.h"

class NewUIRichLabelAssist;

/// Shows a text with codes, links and pictures; RichText says which. Its size follows the text, or the text its size.
class NewUIRichLabel final : public engine::UI::Widget {
 public:
  enum class Overflow { ShrinkContent, ClampContent, ResizeFreely, ResizeHeight, ResizeFreelySingleLine };
  enum class Crispness { Never, OnDesktop, Always };
  using Effect = engine::UI::Label::Effect;
  using Font = engine::UI::Font;
  using Typeface = engine::UI::Typeface;

  void OnEnable() override;
  void OnCreate() override;
  void OnDisable() override;
  void FollowAnchors() override;

  const std::string& text() const { return mText_; }
  void SetText(std::string text);
  std::string key, Value;  // free for whoever wants to know

  Font* bitmapFont() const { return mFont_.get(); }
  void SetBitmapFont(engine::Ptr<Font> font);
  /// Returns the first typeface of the font above, when there is one.
  Typeface* trueTypeFont() const;
  void SetTrueTypeFont(engine::Ptr<Typeface> typeface);
  int fontSize() const { return mFontSize_; }
  void SetFontSize(int size) { Change(mFontSize_, std::clamp(size, 0, 144)); }
  int defaultFontSize() const { return isValid() ? mFontSize_ : 24; }
  RichText::FontStyle fontStyle() const { return mFontStyle_; }
  void SetFontStyle(RichText::FontStyle style) { Change(mFontStyle_, style); }
  /// Returns the one of the two that it writes with; null without any.
  Font* ambigiousFont() const { return mFont_ || !mTrueTypeFont_ ? mFont_.get() : &mTrueTypeFont_->font(); }
  bool isValid() const { return mFont_ || mTrueTypeFont_; }

  Overflow overflowMethod() const { return mOverflow_; }
  void SetOverflowMethod(Overflow overflow) { Change(mOverflow_, overflow); }
  bool supportWrapLine() const { return mIsWrapLine_; }  // lines end between words
  void SetSupportWrapLine(bool support) { Change(mIsWrapLine_, support); }
  bool supportEncoding() const { return mEncoding_; }
  void SetSupportEncoding(bool support) { Change(mEncoding_, support); }
  bool multiLine() const { return mMaxLineCount_ != 1; }
  void SetMultiLine(bool multiLine);
  int maxLineCount() const { return mMaxLineCount_; }  // 0: any number
  void SetMaxLineCount(int count);
  int spacingX() const { return mSpacingX_; }
  void SetSpacingX(int spacing) { Change(mSpacingX_, spacing); }
  int spacingY() const { return mSpacingY_; }
  void SetSpacingY(int spacing) { Change(mSpacingY_, spacing); }
  Crispness keepCrispWhenShrunk = Crispness::OnDesktop;
  bool keepCrisp() const { return isValid() && keepCrispWhenShrunk == Crispness::Always; }
  bool HasUIRoot = true;  // a crisp text is laid out in pixels of the screen

  Effect effectStyle() const { return mEffectStyle_; }
  void SetEffectStyle(Effect style) { SetLook(mEffectStyle_, style); }
  engine::Color effectColor() const { return mEffectColor_; }
  void SetEffectColor(engine::Color color) { SetLook(mEffectColor_, color); }
  engine::Vector2 effectDistance() const { return mEffectDistance_; }
  void SetEffectDistance(engine::Vector2 distance) { SetLook(mEffectDistance_, distance); }
  bool applyGradient() const { return mApplyGradient_; }
  void SetApplyGradient(bool apply) { SetLook(mApplyGradient_, apply); }
  engine::Color gradientTop() const { return mGradientTop_; }
  void SetGradientTop(engine::Color color) { SetLook(mGradientTop_, color); }
  engine::Color gradientBottom() const { return mGradientBottom_; }
  void SetGradientBottom(engine::Color color) { SetLook(mGradientBottom_, color); }
  RichText::SymbolStyle symbolStyle = RichText::SymbolStyle::Uncolored;  // kept for whoever sets them
  int symbolSize = 40;

  /// Draws the pictures; made when there is none.
  NewUIRichLabelAssist& richLableAssist();
  int RichLabelAssistDepth() const { return m_RichLabelAssistDepth_; }
  void SetRichLabelAssistDepth(int depth);

  /// Returns the text as it is printed, with the ends of its lines.
  std::string processedText() const;
  engine::Vector2 printedSize() const { return Processed().calculatedSize_; }
  float showHight() const { return printedSize().y; }
  float showWidth() const { return printedSize().x; }
  int showLineCount() const { return Processed().lineCount_; }

  engine::Vector4 sides() const override { return Processed().Widget::sides(); }
  engine::Vector4 drawnSides() const override { return Processed().Widget::drawnSides(); }
  std::vector<engine::Vector3> localCorners() const;
  std::vector<engine::Vector3> GetSides(const engine::Transform* relativeTo) const;  // left, top, right, bottom
  engine::Vector2 localSize() const;
  bool isAnchoredHorizontally() const;
  bool isAnchoredVertically() const;

  /// Prints the text anew, after a change that the label cannot see.
  void ProcessAnew();
  /// Writes the label's settings into the printer.
  void UpdateRichText() const;
  void ProcessText();
  void MakePixelPerfect() override;
  void AssumeNaturalSize();

  /// Return the character that is nearest to a point of the world, or of the label. It counts 16-bit units of the text
  /// that is returned as well.
  int GetCharacterIndex(engine::Vector3 worldPos, std::string& text) const;
  int GetCharacterIndex(engine::Vector2 localPos, std::string& text) const;
  /// Returns where a caret goes with the arrow up or down, Home or End.
  int GetCharacterIndex(int currentIndex, int key) const;
  /// Return what the link there says behind its "E="; empty without one.
  std::string GetEventAtPosition(engine::Vector3 worldPos) const;
  std::string GetEventAtPosition(engine::Vector2 localPos) const;
  std::string GetEventAtCharacterIndex(int characterIndex, const std::string& tempText) const;
  /// Wraps any text as this label would; false when it does not fit.
  bool Wrap(const std::string& text, std::string& final) const;
  int CalculateOffsetToFit(const std::string& text) const;
  /// Show the state of the bar or list whose event calls them.
  void SetCurrentProgress();
  void SetCurrentPercent();
  void SetCurrentSelection();

  engine::Material* material() const override;
  void SetMaterial(engine::Ptr<engine::Material> material) { Set(mMaterial_, std::move(material)); }
  const engine::Texture* mainTexture() const override;
  void OnFill(engine::UI::Shape& shape) override;
  /// Lays out the labels with that font anew.
  static void OnRichLabelFontChanged(Font& font);

  static void Fields(auto& self, auto&& field) {
    Widget::Fields(self, field);
    field("keepCrispWhenShrunk", self.keepCrispWhenShrunk);
    field("mTrueTypeFont", self.mTrueTypeFont_);
    field("mFont", self.mFont_);
    field("mText", self.mText_);
    field("mFontSize", self.mFontSize_);
    field("mFontStyle", self.mFontStyle_);
    field("mEncoding", self.mEncoding_);
    field("mMaxLineCount", self.mMaxLineCount_);
    field("mIsWrapLine", self.mIsWrapLine_);
    field("mEffectStyle", self.mEffectStyle_);
    field("mEffectColor", self.mEffectColor_);
    field("mSymbols", self.symbolStyle);
    field("mEffectDistance", self.mEffectDistance_);
    field("mOverflow", self.mOverflow_);
    field("mMaterial", self.mMaterial_);
    field("mApplyGradient", self.mApplyGradient_);
    field("mGradientTop", self.mGradientTop_);
    field("mGradientBottom", self.mGradientBottom_);
    field("mSpacingX", self.mSpacingX_);
    field("mSpacingY", self.mSpacingY_);
    field("mMultiline", self.mMultiline_);
    field("mAssist", self.mAssist_);
    field("mSymbolSize", self.symbolSize);
    field("m_RichLabelAssistDepth", self.m_RichLabelAssistDepth_);
    field("m_ResizeSingleLineWidth", self.m_ResizeSingleLineWidth_);
  }

 private:
  template <class T>
  void Change(T& field, std::type_identity_t<T> value) {
    if (field == value) return;
    field = std::move(value);
    ProcessAnew();
  }
  /// Returns the printer of all labels: each writes its settings into it before it uses it.
  static RichText& Printer();
  NewUIRichLabelAssist* FindAssist() const;
  void PlaceAssist(NewUIRichLabelAssist& assist) const;
  const NewUIRichLabel& Processed() const;
  void TakePrintedSize(bool width);
  engine::Vector2 PrintedAt() const;
  std::vector<RichText::Cell> Cells() const;
  void AddEffects(const engine::UI::Shape& letters, engine::UI::Shape& shape) const;

  static inline std::vector<NewUIRichLabel*> all_;  // the enabled ones

  engine::Ptr<Typeface> mTrueTypeFont_;
  engine::Ptr<Font> mFont_;
  std::string mText_;
  int mFontSize_ = 24;
  RichText::FontStyle mFontStyle_ = RichText::FontStyle::Normal;
  bool mEncoding_ = true, mIsWrapLine_ = false, mMultiline_ = true;
  int mMaxLineCount_ = 0;
  Effect mEffectStyle_ = Effect::None;
  engine::Color mEffectColor_{0, 0, 0, 1};
  engine::Vector2 mEffectDistance_{1, 1};
  Overflow mOverflow_ = Overflow::ShrinkContent;
  engine::Ptr<engine::Material> mMaterial_;
  bool mApplyGradient_ = false;
  engine::Color mGradientTop_{1, 1, 1, 1}, mGradientBottom_{0.7f, 0.7f, 0.7f, 1};
  int mSpacingX_ = 0, mSpacingY_ = 0;
  engine::Ptr<NewUIRichLabelAssist> mAssist_;
  int m_RichLabelAssistDepth_ = 0;
  int m_ResizeSingleLineWidth_ = 100;  // at which ResizeFreelySingleLine wraps

  bool shouldBeProcessed_ = true;
  int lastWidth_ = 0, lastHeight_ = 0;  // for which it was done
  std::u16string processedText_;
  std::vector<float> lineHeights_;
  engine::Vector2 calculatedSize_;
  int lineCount_ = 0;
  int printedSize_ = 0;  // of the letters
  float scale_ = 1;      // of the text, when it had to shrink
};
