/*
 * Shows marked text as lines of text and image pieces inside a container that may be draggable.
 * Append does the work: it parses the new text, typesets its nodes into lines, places them and
 * then makes their widgets. Before OnCreate it stops after typesetting. Setters touch the existing
 * pieces where that is enough and lay out again where the lines depend on the value. Text is kept
 * in mText_ with square brackets.
 */
#include "ui/richtext/bracket/ex_ui_rich_label.h"

#include "engine/ui/font.h"
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"
#include "ui/richtext/bracket/ex_ui_rich_parser.h"
#include "ui/richtext/utf16.h"

using engine::Color;

namespace {

/// Of one line that lies as its label's pivot says.
constexpr ExUIAlign kLineAligns[] = {ExUIAlign_AtTopLeft,    ExUIAlign_AtTop,    ExUIAlign_AtTopRight,
                                     ExUIAlign_AtLeft,       ExUIAlign_AtCenter, ExUIAlign_AtRight,
                                     ExUIAlign_AtBottomLeft, ExUIAlign_AtBottom, ExUIAlign_AtBottomRight};

bool Differ(Color a, Color b) {
  const float r = a.r - b.r, g = a.g - b.g, blue = a.b - b.b, alpha = a.a - b.a;
  // Compares the squared distance, so colours closer than 0.00001 count as equal.
  return r * r + g * g + blue * blue + alpha * alpha >= 1e-10f;
}
std::string WithBrackets(std::string text) {
  std::ranges::replace(text, '<', '[');
  std::ranges::replace(text, '>', ']');
  return text;
}

}  // namespace

void ExUIRichLabel::KeepNumbersWithin() {
  constexpr int kMost = 1000000;
  for (int* const number : {&mLineInterval_, &mMaxShowWidth_, &mMaxShowHeight_, &mDepth_}) {
    *number = std::clamp(*number, -kMost, kMost);
  }
  // The pivot is an index into kLineAligns, so a value outside the nine would read beyond the
  // table.
  mPivot_ = std::clamp(mPivot_, Pivot::TopLeft, Pivot::BottomRight);
}

void ExUIRichLabel::OnCreate() {
  // Append makes no widgets until this is set, so it has to come before the layout.
  created_ = true;
  LayOut();
}
void ExUIRichLabel::OnEnable() {
  Container().SetActive(true);
}
void ExUIRichLabel::OnDisable() {
  // Unlike OnEnable, this looks at container_ directly, since there may be none to hide.
  if (container_) container_->SetActive(false);
}
void ExUIRichLabel::OnDestroy() {
  if (RichLabelNodePool::UseRichNodePool) FreeTypeSet();
  ExUIWidget::OnDestroy();
}

void ExUIRichLabel::SetText(std::string text) {
  // Also when it can no longer be dragged.
  if (auto* const panel = container_ ? container_->Get<ExUIDraggablePanel>() : nullptr) panel->Reset();
  // Brackets are converted before the comparison, so "<" and "[" count as the same text and cause
  // no new layout.
  text = WithBrackets(std::move(text));
  if (text == mText_) return;
  mText_ = std::move(text);
  LayOut();
}
void ExUIRichLabel::AddText(std::string text) {
  if (text.empty()) return;
  text = WithBrackets(std::move(text));
  mText_ += text;
  // Only the added part is parsed, by a parser of its own, so a tag left open in the earlier text
  // does not reach into it.
  Append(richtext::ToUtf16(text));
}
void ExUIRichLabel::Clear() {
  mText_.clear();
  LayOut();
}
void ExUIRichLabel::DeleteChars(int nStart, int nLength) {
  std::u16string text = richtext::ToUtf16(mText_);
  // Places count UTF-16 units of the marked text, so tags count too and a surrogate pair counts as
  // two. A length beyond the end removes the rest.
  if (nStart < 0 || nLength < 1 || static_cast<std::size_t>(nStart) >= text.size()) return;
  text.erase(static_cast<std::size_t>(nStart), static_cast<std::size_t>(nLength));
  SetText(richtext::ToUtf8(text));
}

bool ExUIRichLabel::ParseRichTextEx(std::string_view richText) {
  const std::u16string text = richtext::ToUtf16(richText);
  // Notes the number of this layout. If freeing the old pieces leads to another layout, the
  // numbers differ and this one gives up instead of adding its text a second time. The text is
  // converted first, so it no longer depends on the caller's string.
  const int layout = ++layout_;
  mRawList_.Free();
  mCurrentLineIndex_ = 0;
  FreeTypeSet();
  return layout == layout_ && Append(text);
}
bool ExUIRichLabel::Append(std::u16string_view text) {
  ++layout_;
  KeepNumbersWithin();
  // A single line has no alignment of its own and takes it from the pivot, which is why SetPivot
  // lays such a label out again.
  if (isSingleLine() && !text.empty()) mLineValign_ = kLineAligns[static_cast<int>(mPivot_)];
  ExUIRichParser parser;
  parser.mFont = mFont_;
  const bool parsed = parser.ParseRichText(text);
  const ExUIRichRawLineList::Node raw = mRawList_.AddRawText(text);
  for (const ExUIRichTextNodeEx& node : parser.nodes()) {
    if (node.mRichType == ExUIRichTypeText) TypeSetText(node, raw);
    if (node.mRichType == ExUIRichTypeImage) TypeSetImage(node, raw);
    if (node.mRichType == ExUIRichTypeNewLine) TypeSetNewLine(node, raw);
  }
  if (!created_) return parsed;  // its pieces come with it
  UpdateNodesPos();
  CreateWidgetNode();
  return parsed;
}

void ExUIRichLabel::SetMultiLine(bool multiLine) {
  mMultiline_ = multiLine;
  LayOut();
}
void ExUIRichLabel::SetLineInterval(int interval) {
  // The number is only stored, so lines already placed stay put until something else places them.
  mLineInterval_ = interval;
  KeepNumbersWithin();
}
void ExUIRichLabel::SetMaxWidth(int width) {
  if (std::exchange(mMaxShowWidth_, width) == width) return;
  KeepNumbersWithin();
  // Setting the same pivot again places the pieces anew, and also lays out a single line.
  SetPivot(mPivot_);
}
void ExUIRichLabel::SetMaxHeight(int height) {
  if (std::exchange(mMaxShowHeight_, height) == height) return;
  KeepNumbersWithin();
  SetPivot(mPivot_);
}
void ExUIRichLabel::SetPivot(Pivot pivot) {
  mPivot_ = pivot;
  KeepNumbersWithin();
  if (!created_) return;
  UpdateNodesPos();
  if (isSingleLine()) LayOut();
}

void ExUIRichLabel::SetColor(Color color) {
  if (Differ(color, mColor_)) Change(mColor_, color);
}
void ExUIRichLabel::SetEffectColor(Color color) {
  if (Differ(color, mEffectColor_)) Change(mEffectColor_, color);
}
void ExUIRichLabel::SetAlpha(float alpha) {
  if (std::exchange(mAlpha_, alpha) == alpha) return;
  EachPiece([alpha](ExUIRSBase& piece) { piece.SetAlpha(alpha); });
}
void ExUIRichLabel::SetDepth(int depth) {
  if (std::exchange(mDepth_, depth) == depth) return;
  KeepNumbersWithin();
  EachPiece([](ExUIRSBase& piece) { piece.UpdateDepth(); });
}
void ExUIRichLabel::forceEffectStyle(Effect effect) {
  // The effect is not remembered, so pieces made later do not have it.
  EachPiece([effect](ExUIRSBase& piece) {
    auto* const text = dynamic_cast<ExUIRSText*>(&piece);
    if (!text) return;
    text->widget().SetEffect(effect);
    text->widget().SetSpacing({2, 2});
  });
}
Color ExUIRichLabel::GetRgbGrey(Color color) {
  const float grey = (color.r * 11 + color.g * 59 + color.b * 30) / 100;
  return {grey, grey, grey, color.a};
}
void ExUIRichLabel::SetDisable(bool disable) {
  if (disable == Disable()) return;
  // The colour to return to has to be read before mOriColor_ is emptied in the next line.
  const Color next = disable ? GetRgbGrey(mColor_) : *mOriColor_;
  mOriColor_ = disable ? std::optional(mColor_) : std::nullopt;
  SetColor(next);
}
void ExUIRichLabel::ImageClipCircle() {
  if (!clipsCircle_) return;
  EachPiece([](ExUIRSBase& piece) {
    if (auto* const image = dynamic_cast<ExUIRSImage*>(&piece)) image->SetImageClipCircle();
  });
}

ExUIDraggablePanel* ExUIRichLabel::draggablePanel() const {
  // A panel that is switched off counts as none, so scrolling to the top or bottom then does
  // nothing.
  auto* const panel = container_ ? container_->Get<ExUIDraggablePanel>() : nullptr;
  return panel && panel->enabled() ? panel : nullptr;
}
void ExUIRichLabel::SetIsDraggable(bool draggable) {
  if (std::exchange(mIsDraggable_, draggable) == draggable || !created_) return;
  UpdateNodesPos();
  if (ExUIDraggablePanel* const panel = draggablePanel()) panel->SetEnabled(draggable);
}
void ExUIRichLabel::MoveToTop() {
  if (ExUIDraggablePanel* const panel = draggablePanel()) panel->MoveToTop();
}
void ExUIRichLabel::MoveToBottom() {
  if (ExUIDraggablePanel* const panel = draggablePanel()) panel->MoveToBottom();
}

int ExUIRichLabel::GetOffsetY() {
  const int lines = mLineList_.GetLineCount(), all = mLineList_.GetHeight();
  // The fit test forgives part of the line interval: half of it for aligns up to ExUIAlign_AtRight
  // in the enum's order, none at the bottom, all of it otherwise.
  const int between = mLineValign_ <= ExUIAlign_AtRight ? mLineInterval_ / 2
                      : mLineValign_ == ExUIAlign_AtBottom || mLineValign_ == ExUIAlign_AtBottomLeft ||
                              mLineValign_ == ExUIAlign_AtBottomRight
                          ? 0
                          : mLineInterval_;
  // The loop variable is a reference, so the search also moves mCurrentLineIndex_ to the line it
  // settles on.
  for (int& line = mCurrentLineIndex_; line >= 0 && line < lines && mMaxShowHeight_ < all - between; --line) {
    if (mLineList_.GetHeight(line, lines - 1) >= mMaxShowHeight_) return mLineList_.GetHeight(0, line - 1);
    if (mLineList_.GetHeight(line - 1, lines - 1) >= mMaxShowHeight_) return all - mMaxShowHeight_;
  }
  // Text that fits starts at its first line again.
  return mCurrentLineIndex_ = 0;
}
int ExUIRichLabel::GetShowHeight() const {
  const int height = mLineList_.GetHeight();
  // A limit of 0 or less means no limit.
  return mMaxShowHeight_ > 0 ? std::min(height, mMaxShowHeight_) : height;
}
int ExUIRichLabel::GetShowWidth() const {
  // The widest line counts, without regard to mMaxShowWidth_; no lines give 0.
  int width = 0;
  for (int i = 0; i < mLineList_.GetLineCount(); ++i) width = std::max(width, mLineList_.GetLineNode(i)->GetWidth());
  return width;
}
std::vector<ExUIRSBase*> ExUIRichLabel::GetRSListAtEvent(const ExUIRichEvent* richEvent) const {
  std::vector<ExUIRSBase*> found;
  EachPiece([&](ExUIRSBase& piece) {
    // Events are compared by identity, so a link split into several pieces yields them all, while
    // another link with the same parameters is left out. Null finds nothing, and the pointers
    // still belong to the label.
    if (richEvent && piece.richNode() && piece.richNode()->mEventInfo.get() == richEvent) found.push_back(&piece);
  });
  return found;
}
