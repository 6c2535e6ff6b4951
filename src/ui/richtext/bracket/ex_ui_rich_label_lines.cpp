/*
 * Breaks parsed runs, pictures and line ends into the lines of mLineList_. Each TypeSet method
 * picks or opens a line, has MakeNode copy the style and the place in the marked text, gives the
 * node its size and adds it to the line. A run may become several nodes, a picture or line end at
 * most one. Without mMultiline_ everything goes on a single line.
 */
#include "engine/ui/font.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"

ExUIRichLineNode& ExUIRichLabel::OpenLine() {
  ExUIRichLineNode& line = mLineList_.AddLine();
  // A run or picture sets its own alignment later; SetAlign ignores values out of range, and then
  // this one stays.
  line.SetAlign(mLineValign_);
  return line;
}
ExUIRichLineNode& ExUIRichLabel::GetSingleLine() {
  ExUIRichLineNode* const last = mLineList_.GetLastLine();
  return last ? *last : OpenLine();
}
/// Returns a line on which something of that width has room; null when it is wider than the label.
ExUIRichLineNode* ExUIRichLabel::GetSpareLine(int nWidth) {
  ExUIRichLineNode* const last = mLineList_.GetLastLine();
  // In a label 100 wide with 70 taken, something 30 wide still fits, while 31 opens a new line.
  if (last && (mMaxShowWidth_ < 1 || mMaxShowWidth_ - last->GetWidth() >= nWidth)) return last;
  ExUIRichLineNode& line = OpenLine();
  return mMaxShowWidth_ < 1 || mMaxShowWidth_ >= nWidth ? &line : nullptr;
}

std::shared_ptr<ExUIRichTextNode> ExUIRichLabel::MakeNode(const ExUIRichTextNodeEx& from,
                                                          const ExUIRichRawLineList::Node& raw) const {
  auto node = std::make_shared<ExUIRichTextNode>();
  node->mRichType = from.mRichType;
  node->mFontInfo = from.mFontInfo;
  node->mStyleInfo = from.mStyleInfo;
  node->mEventInfo = from.mEventInfo;
  node->mOtherFont = mFont_;
  node->mTagSequenceID = mTagSequenceID_;
  node->SetRawRange({from.mRichRawInfo, raw});
  return node;
}

/// How much of a text has room on a line. Lines may end between any two characters.
ExUIRichLabel::Fit ExUIRichLabel::GetContainChars(std::u16string_view text, const ExUIRichLineNode& line, Font& font,
                                                  int size) const {
  int room = mMaxShowWidth_ - line.GetWidth();
  const ExUIRichLineNode* const above = mLineList_.GetPreLineNode(line);
  const auto blank = above ? above->GetFirstBlankNode(line.GetWidth()) : nullptr;
  // A picture of the line above may reach down into this one, and text stops at its left edge:
  // with 40 taken and the picture at 100, the room is 60.
  if (blank) room = blank->mOffsetX - line.GetWidth();
  RichTextRuler ruler(font, size);
  Fit fit;
  while (fit.units < text.size()) {
    const RichTextRuler::Step step = ruler.Measure(text, fit.units);
    // step.width is the width of everything up to this step, so it is compared with the whole
    // room; Take follows only when the step fits.
    if (mMaxShowWidth_ > 0 && step.width > room) break;
    ruler.Take();
    fit.units += step.units;
    fit.width = step.width;
  }
  return fit;
}

void ExUIRichLabel::TypeSetText(const ExUIRichTextNodeEx& run, const ExUIRichRawLineList::Node& raw) {
  constexpr int kHeightWithoutFont = 12;
  // Rises once for a run, so all nodes into which the run is broken share the number.
  ++mTagSequenceID_;
  Font* const own = run.GetFont();
  Font* const font = own ? own : mFont_.get();
  // Without any font, text of several lines is left out, while a single line goes on with a height
  // of 12.
  if (!font && mMultiline_) return;
  const int size = font ? run.SizeIn(*font) : kHeightWithoutFont;
  // Each turn takes at least one unit off rest or returns, so the loop comes to an end.
  for (std::u16string_view rest = run.mText; !rest.empty();) {
    ExUIRichLineNode* line = &GetSingleLine();
    Fit fit;
    if (mMultiline_ && mMaxShowWidth_ > 0) {
      fit = GetContainChars(rest, *line, *font, size);
      // A second try on a fresh line makes sense only if the first line already held something.
      if (fit.units == 0 && line->GetRichCount() > 0) fit = GetContainChars(rest, *(line = &OpenLine()), *font, size);
      if (fit.units == 0) return;  // a character is wider than the label
    } else {
      fit = {rest.size(), ExUIRichCommon::GetStringWidth(rest, static_cast<int>(rest.size()), font, size)};
    }
    line->SetAlign(run.mAlgin);
    line->SetLocation(run.mLocation);
    const std::shared_ptr<ExUIRichTextNode> node = MakeNode(run, raw);
    ExUIRichRawRange range = node->GetRawRange();
    // When 6 of 10 units went on the first line, the second node starts 6 further on in the marked
    // text and is 4 long.
    range.mValueStart += static_cast<int>(run.mText.size() - rest.size());
    range.mValueLength = static_cast<int>(fit.units);
    node->SetRawRange(std::move(range));
    node->SetText(rest.substr(0, fit.units));
    node->SetRect(fit.width, size, mLineInterval_);
    line->AddRichNode(node);
    rest.remove_prefix(fit.units);
  }
}

void ExUIRichLabel::TypeSetImage(const ExUIRichTextNodeEx& image, const ExUIRichRawLineList::Node& raw) {
  // A picture needs a pixel more than it is wide.
  ExUIRichLineNode* const line = mMultiline_ ? GetSpareLine(image.mWidth + 1) : &GetSingleLine();
  if (!line) return;
  line->SetAlign(image.mAlgin);
  line->SetLocation(image.mLocation);
  const std::shared_ptr<ExUIRichTextNode> node = MakeNode(image, raw);
  node->mImageSmybol = image.mImageSmybol;
  node->mImageTypeSet = image.mImageTypeSet;
  node->mFrameInterval = image.mFrameInterval;
  // A picture counts as one character in the lengths and indices of its line.
  node->mCharLength = 1;
  node->mRealImgWidth = image.mWidth;
  node->mRealImgHeight = image.mHeight;
  // A Backup picture takes 1 by 1 on the line but is drawn at its real size, so what follows it
  // lies over it.
  const bool takesRoom = image.mImageTypeSet != ImageTypeSet_Backup;
  node->SetRect(takesRoom ? image.mWidth : 1, takesRoom ? image.mHeight : 1, 0);
  line->AddRichNode(node);
}

/// Lies at the begin of the line that it opens; alone there, it is only as high as the space between lines.
void ExUIRichLabel::TypeSetNewLine(const ExUIRichTextNodeEx& end, const ExUIRichRawLineList::Node& raw) {
  const std::shared_ptr<ExUIRichTextNode> node = MakeNode(end, raw);
  node->SetText(u"\n");
  // Without a width it shifts nothing when it lands on a single line.
  node->SetRect(0, 0, mLineInterval_);
  (mMultiline_ ? OpenLine() : GetSingleLine()).AddRichNode(node);
}
