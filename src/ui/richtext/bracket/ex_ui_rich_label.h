#pragma once

#include <optional>

#include "engine/ui/label.h"
#include "ui/richtext/bracket/ex_ui_rich_lines.h"
#include "ui/richtext/bracket/ex_ui_rich_raw_text.h"
#include "ui/richtext/bracket/ex_ui_widget.h"
#include "ui/richtext/bracket/rich_label_node_pool.h"
#include "ui/richtext/label/rich_text.h"

class ExUIDraggablePanel;

/// Shows a marked text; ExUIRichParser says how it is written. Each run and picture is an object of its own below
/// "Nodes", so that a text can grow at its end: AddText lays out what is new. Lines begin at the label's object and go
/// down; with a size, they scroll in a window that clips them. A single line lies as its pivot says.
class ExUIRichLabel final : public ExUIWidget {
 public:
  using Font = engine::UI::Font;
  using Pivot = engine::UI::Pivot;
  using Effect = engine::UI::Label::Effect;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

  /// Returns the text with brackets in place of "<" and ">".
  const std::string& text() const { return mText_; }
  void SetText(std::string text);
  /// Goes on behind what is there.
  void AddText(std::string text);
  void Clear();
  /// Counts 16-bit units of the marked text.
  void DeleteChars(int nStart, int nLength);
  /// False for an empty text. The label's own text stays, and comes back with the next change.
  bool ParseRichTextEx(std::string_view richText);
  std::optional<std::string> key, Value;  // these and the next are free for whoever wants to know
  bool passworld = false, encoding = true, isRichLabel = true;
  RichText::SymbolStyle symbols = RichText::SymbolStyle::None;

  Font* font() const { return mFont_.get(); }
  void SetFont(engine::Ptr<Font> font) { mFont_ = std::move(font); }  // counts for the next text
  bool UiFont() const { return false; }  // whether its letters are pictures of an atlas: those of all fonts are drawn
  bool multiLine() const { return mMultiline_; }
  void SetMultiLine(bool multiLine);
  int maxWidth() const { return mMaxShowWidth_; }  // 0: any
  void SetMaxWidth(int width);
  int maxHeight() const { return mMaxShowHeight_; }  // 0: all of it is seen
  void SetMaxHeight(int height);
  int lineInterval() const { return mLineInterval_; }
  void SetLineInterval(int interval);  // counts for the next text
  ExUIAlign align() const { return mLineValign_; }
  void SetAlign(ExUIAlign align) { Change(mLineValign_, align); }
  Pivot pivot() const { return mPivot_; }
  void SetPivot(Pivot pivot);

  engine::Color color() const { return mColor_; }
  void SetColor(engine::Color color);
  /// Fades all pieces together.
  float alpha() const { return mAlpha_; }
  void SetAlpha(float alpha);
  Effect effectStyle() const { return mEffectStyle_; }
  void SetEffectStyle(Effect style) { Change(mEffectStyle_, style); }
  engine::Color effectColor() const { return mEffectColor_; }
  void SetEffectColor(engine::Color color);
  /// Changes the effect until the next text.
  void forceEffectStyle(Effect effect);
  int depth() const { return mDepth_; }
  void SetDepth(int depth);
  /// Returns whether it is grey.
  bool Disable() const { return mOriColor_.has_value(); }
  void SetDisable(bool disable);
  static engine::Color GetRgbGrey(engine::Color color);
  /// Pictures are discs from now on.
  void SetImageClipCircle() { clipsCircle_ = true; }
  void ImageClipCircle();

  bool hasCollider() const { return mHasCollider_; }  // whether links can be touched
  void SetHasCollider(bool has) { mHasCollider_ = has; }
  bool IsDraggable() const { return mIsDraggable_; }
  void SetIsDraggable(bool draggable);
  bool allowTurn() const { return mAllowTurn_; }  // whether its lines scroll
  void SetAllowTurn(bool allow) { mAllowTurn_ = allow; }
  ExUIDraggablePanel* draggablePanel() const;
  void MoveToTop();
  void MoveToBottom();
  void Move2End() { MoveToBottom(); }
  /// Scrolls a label whose lines scroll one by one: up for a number above 0, else down.
  void ListenOnScroll(engine::SceneObject*, float nScroll) {
    if (mAllowTurn_) MoveAtLineIndex(mCurrentLineIndex_ + (nScroll > 0 ? -1 : 1));
  }
  void upturnLine() { MoveAtLineIndex(mCurrentLineIndex_ - 1); }
  void downturnLine() { MoveAtLineIndex(mCurrentLineIndex_ + 1); }
  void MoveAtLineIndex(int index) { mCurrentLineIndex_ = std::clamp(index, -1, mLineList_.GetLineCount()); }
  int GetOffsetY();

  int GetShowHeight() const;
  int GetShowWidth() const;
  const ExUIRichLineList& GetRichLineList() const { return mLineList_; }
  const std::vector<engine::Ptr<ExUIRSBase>>& pieces() const { return mRSList_; }
  std::vector<ExUIRSBase*> GetRSListAtEvent(const ExUIRichEvent* richEvent) const;
  engine::Event<bool> mOnPressHandler;  // whether its window is pressed

  static void Fields(auto& self, auto&& field) {
    field("mFont", self.mFont_);
    field("mKey", self.key);
    field("mValue", self.Value);
    field("mPassworld", self.passworld);
    field("mEncoding", self.encoding);
    field("mIsRichLabel", self.isRichLabel);
    field("mSymbols", self.symbols);
    field("mMultiline", self.mMultiline_);
    field("mText", self.mText_);
    field("mLineInterval", self.mLineInterval_);
    field("mLineValign", self.mLineValign_);
    field("mPivot", self.mPivot_);
    field("mEffectStyle", self.mEffectStyle_);
    field("mEffectColor", self.mEffectColor_);
    field("mColor", self.mColor_);
    field("mAlpha", self.mAlpha_);
    field("mMaxShowWidth", self.mMaxShowWidth_);
    field("mMaxShowHeight", self.mMaxShowHeight_);
    field("mIsDraggable", self.mIsDraggable_);
    field("mAllowTurn", self.mAllowTurn_);
    field("mDepth", self.mDepth_);
    field("mHasCollider", self.mHasCollider_);
  }

 private:
  template <class T>
  void Change(T& field, std::type_identity_t<T> value) {
    if (field == value) return;
    field = std::move(value);
    LayOut();
  }
  /// Brings numbers that scripts and texts have set into their ranges.
  void KeepNumbersWithin();
  /// Builds the lines anew from the label's text.
  void LayOut() { ParseRichTextEx(mText_); }
  bool Append(std::u16string_view text);
  bool isSingleLine() const { return !mMultiline_ && mMaxShowWidth_ < 1; }

  // Breaking into lines.
  void TypeSetText(const ExUIRichTextNodeEx& run, const ExUIRichRawLineList::Node& raw);
  void TypeSetImage(const ExUIRichTextNodeEx& image, const ExUIRichRawLineList::Node& raw);
  void TypeSetNewLine(const ExUIRichTextNodeEx& end, const ExUIRichRawLineList::Node& raw);
  struct Fit {
    std::size_t units = 0;
    int width = 0;
  };
  Fit GetContainChars(std::u16string_view text, const ExUIRichLineNode& line, Font& font, int size) const;
  ExUIRichLineNode& OpenLine();
  ExUIRichLineNode& GetSingleLine();
  ExUIRichLineNode* GetSpareLine(int nWidth);
  std::shared_ptr<ExUIRichTextNode> MakeNode(const ExUIRichTextNodeEx& from,
                                             const ExUIRichRawLineList::Node& raw) const;

  // Showing them.
  engine::SceneObject& Container();
  void FreeTypeSet();
  void CreateWidgetNode();
  void PlaceLine(const ExUIRichLineNode& line, int top, std::size_t& piece);
  ExUIRSBase& MakePiece(bool isText);
  void UpdateNodesPos();
  template <class Call>
  void EachPiece(Call&& call) const {
    for (const engine::Ptr<ExUIRSBase>& piece : mRSList_) {
      if (piece) call(*piece);
    }
  }

  engine::Ptr<Font> mFont_;
  bool mMultiline_ = false;
  std::string mText_;
  int mLineInterval_ = 2;
  ExUIAlign mLineValign_ = ExUIAlign_AtBottomLeft;
  Pivot mPivot_ = Pivot::TopLeft;
  Effect mEffectStyle_ = Effect::Outline;
  engine::Color mEffectColor_{0, 0, 0, 1}, mColor_{1, 1, 1, 1};
  float mAlpha_ = 1;
  int mMaxShowWidth_ = 0, mMaxShowHeight_ = 0;
  bool mIsDraggable_ = false, mAllowTurn_ = false, mHasCollider_ = true;
  int mDepth_ = 0;
  int layout_ = 0;  // rises when its lines change: scripts may hear of its pieces, and change the text

  ExUIRichLineList mLineList_;
  ExUIRichRawLineList mRawList_;
  int mTagSequenceID_ = 0, mCurrentLineIndex_ = 0;
  std::optional<engine::Color> mOriColor_;  // while it is disabled
  bool clipsCircle_ = false, created_ = false;

  engine::Ptr<engine::SceneObject> container_;
  std::vector<engine::Ptr<ExUIRSBase>> mRSList_;  // in the order of the text
  RichLabelNodePool spare_;
  int lastLine_ = 0, lastTop_ = 0;  // the last line that is shown, which may grow
  std::size_t lastPiece_ = 0;       // the first one on it
};
