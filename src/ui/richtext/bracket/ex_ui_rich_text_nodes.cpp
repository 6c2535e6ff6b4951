/*
 * Measures, selects and copies the pieces of a marked text, counted in caret positions rather than
 * in units of text. Widths come from the piece's font, or from the stored width for pictures and
 * links. The pieces of a line are chained by plain pointers that own nothing, while the raw text
 * they came from is counted by references.
 */
#include "ui/richtext/bracket/ex_ui_rich_text_nodes.h"

#include <algorithm>

#include "engine/ui/font.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/bracket/ex_ui_rich_raw_text.h"

using engine::UI::Font;

void ExUIRichPiece::SetText(std::u16string_view text) {
  mText = text;
  // A link of four letters thus counts as 1, while an ordinary text counts its units.
  mCharLength = mEventInfo || mRichType == ExUIRichTypeNewLine ? 1 : GetTextLen();
}
char16_t ExUIRichPiece::GetChar(int nCharIndex) const {
  return nCharIndex >= 0 && nCharIndex < GetTextLen() ? mText[static_cast<std::size_t>(nCharIndex)] : u'\0';
}

Font* ExUIRichPiece::GetFont() const {
  // The font of the style or font tag comes before the fallback.
  Font* const own = ExUIRichCommon::GetFontInfo(mStyleInfo.get(), mFontInfo.get(), 0);
  return own ? own : mOtherFont.get();
}
int ExUIRichPiece::SizeIn(const Font& font) const {
  return mStyleInfo ? mStyleInfo->SizeIn(font) : font.defaultSize;
}

int ExUIRichPiece::GetCharWidth(int nStartCharIndex, int nCharCount) const {
  if (nCharCount < 1 || mRichType == ExUIRichTypeNewLine) return 0;
  if (mEventInfo || mRichType == ExUIRichTypeImage) {
    // A picture or link is measured whole or not at all: its width counts only if the range covers
    // position 0. Start 0 with count 1 gives mWidth, start 1 gives 0.
    return nStartCharIndex < 1 && nStartCharIndex + nCharCount > 0 ? mWidth : 0;
  }
  Font* const font = GetFont();
  // substr throws for a start beyond the end, so the start is kept inside the text.
  const int start = std::clamp(nStartCharIndex, 0, GetTextLen());
  if (!font) return 0;
  return ExUIRichCommon::GetStringWidth(std::u16string_view(mText).substr(static_cast<std::size_t>(start)), nCharCount,
                                        font, SizeIn(*font));
}

int ExUIRichPiece::SetSelect(int nSelCharStart, int nSelLength) {
  ClearSelect();
  if (nSelCharStart < 0 || nSelLength < 1 || nSelCharStart >= mCharLength) return 0;
  selection_.start = nSelCharStart;
  // Of a piece of 5, start 3 and length 10 select 2.
  selection_.count = std::min(mCharLength - nSelCharStart, nSelLength);
  selection_.offsetX = GetCharWidth(0, nSelCharStart);
  selection_.width = GetCharWidth(nSelCharStart, selection_.count);
  return selection_.count;
}

int ExUIRichPiece::Copy(int nStartCharIndex, int nCharLength, std::u16string& strRetCopyTo, int nMaxCopyLen) const {
  if (nCharLength < 1 || nStartCharIndex < 0 || nStartCharIndex >= mCharLength || nMaxCopyLen < 1) return 0;
  if (mRichType == ExUIRichTypeImage) {
    strRetCopyTo += u' ';
    return 1;
  }
  // A link is one position but is copied as its whole text, so asking for 1 of a link "shop"
  // appends and returns 4, unless nMaxCopyLen is smaller.
  const int start = mEventInfo ? 0 : std::min(nStartCharIndex, GetTextLen());
  const int most = mEventInfo ? GetTextLen() : std::min(mCharLength - nStartCharIndex, nCharLength);
  const int count = std::min({GetTextLen() - start, most, nMaxCopyLen});
  strRetCopyTo.append(mText, static_cast<std::size_t>(start), static_cast<std::size_t>(count));
  return count;
}

void ExUIRichTextNodeEx::SetRichEvent(std::shared_ptr<ExUIRichEvent> richEvent) {
  mEventInfo = std::move(richEvent);
  if (mEventInfo) mCharLength = 1;
}
int ExUIRichTextNodeEx::GetWidth() {
  Font* const font = mWidth < 1 && mRichType == ExUIRichTypeText ? GetFont() : nullptr;
  // Measured once and then kept; only a width below 1 is measured again.
  if (font) mWidth = ExUIRichCommon::GetStringWidth(mText, GetTextLen(), font, SizeIn(*font));
  return mWidth;
}
int ExUIRichTextNodeEx::GetHeight() const {
  const Font* const font = mHeight < 1 && mRichType == ExUIRichTypeText ? GetFont() : nullptr;
  return font ? SizeIn(*font) : mHeight;
}

ExUIRichTextNode::~ExUIRichTextNode() {
  // Gives the raw text's reference back. The neighbours then forget this node but are not joined
  // to each other, so the line ends here.
  ClearRawRange();
  if (mLinePrev_) mLinePrev_->mLineNext_ = nullptr;
  if (mLineNext_) mLineNext_->mLinePrev_ = nullptr;
}
void ExUIRichTextNode::LinkNextNode(ExUIRichTextNode& nextNode) {
  mLineNext_ = &nextNode;
  nextNode.mLinePrev_ = this;
}
void ExUIRichTextNode::Activate() {
  if (mStyleInfo) mStyleInfo->ControlPlay(playing_);
}
void ExUIRichTextNode::SetRect(int nNodeWidth, int nNodeHeight, int nLineInterval) {
  mLineInterval = std::max(nLineInterval, 0);
  mWidth = nNodeWidth;
  // A height of 20 with an interval of 4 is stored as 24; a negative interval counts as 0.
  mHeight = nNodeHeight + mLineInterval;
}
void ExUIRichTextNode::SetRawRange(ExUIRichRawRange rawRange) {
  // The new reference is taken before the old one is given back, so setting the same raw text
  // again cannot drop its last reference in between.
  if (rawRange.mRawNode) rawRange.mRawNode->AddRef();
  if (mRawRange_.mRawNode) mRawRange_.mRawNode->ReleaseRef();
  mRawRange_ = std::move(rawRange);
}
