/*
 * Holds the nodes of each line and the list of lines, and finds nodes by x, by height, by
 * character or by index in the marked text. A line keeps its width, height and character count up
 * to date as nodes are added; the list has no such sums and walks from its first line, taking the
 * length of what it passes off the index it looks for. Selecting works the same way, from list to
 * line to node, with each level returning how many characters it took.
 */
#include "ui/richtext/bracket/ex_ui_rich_lines.h"

#include <algorithm>

using Node = ExUIRichLineNode::Node;

void ExUIRichLineNode::AddRichNode(Node richNode) {
  if (!richNode) return;
  // Read before the width grows: nodes 30 and 20 wide lie at 0 and 30. A width changed after this
  // would leave the offsets behind it wrong.
  richNode->mOffsetX = mWidth_;
  mHeight_ = std::max(mHeight_, richNode->mHeight);
  mWidth_ += richNode->mWidth;
  mCharLength_ += richNode->mCharLength;
  mHasBlankNode_ |= richNode->mRichType == ExUIRichTypeImage && richNode->mImageTypeSet == ImageTypeSet_Multiline;
  // SetSelect follows these links from node to node.
  if (!mRichList_.empty()) mRichList_.back()->LinkNextNode(*richNode);
  mRichList_.push_back(std::move(richNode));
}
Node ExUIRichLineNode::GetRichNode(int nNodeIndex) const {
  const bool inside = nNodeIndex >= 0 && nNodeIndex < GetRichCount();
  return inside ? mRichList_[static_cast<std::size_t>(nNodeIndex)] : nullptr;
}
int ExUIRichLineNode::GetNodeIndex(const ExUIRichTextNode& richNode) const {
  const auto found = std::ranges::find(mRichList_, &richNode, &Node::get);
  return found == mRichList_.end() ? -1 : static_cast<int>(found - mRichList_.begin());
}
bool ExUIRichLineNode::hasNewLineNode() const {
  return std::ranges::any_of(mRichList_, [](const Node& node) { return node->mRichType == ExUIRichTypeNewLine; });
}

void ExUIRichLineNode::SetAlign(ExUIAlign align) {
  struct Both {
    ExUIAlign vertical, horizontal;
  };
  // The alignment is the index into this table, so its rows must stand in the order of the enum's
  // values. A value out of range leaves the line as it was.
  static constexpr Both kBoth[] = {
      {ExUIAlign_AtCenter, ExUIAlign_AtLeft},   {ExUIAlign_AtCenter, ExUIAlign_AtCenter},
      {ExUIAlign_AtCenter, ExUIAlign_AtRight},  {ExUIAlign_AtTop, ExUIAlign_AtCenter},
      {ExUIAlign_AtBottom, ExUIAlign_AtCenter}, {ExUIAlign_AtBottom, ExUIAlign_AtLeft},
      {ExUIAlign_AtBottom, ExUIAlign_AtRight},  {ExUIAlign_AtTop, ExUIAlign_AtLeft},
      {ExUIAlign_AtTop, ExUIAlign_AtRight},
  };
  if (align < 0 || align >= static_cast<int>(std::size(kBoth))) return;
  mVAlign_ = kBoth[align].vertical;
  mAlign_ = kBoth[align].horizontal;
}

int ExUIRichLineNode::GetLength() const {
  int length = 0;
  for (const Node& node : mRichList_) length += node->GetTextLen();
  return length;
}
// Goes through the nodes from the begin of the line: for 4 characters in nodes of 3 and 5, the
// first counts whole and the second with one character.
int ExUIRichLineNode::GetCharWidth(int nStartCharIndex, int nCharCount) const {
  if (nStartCharIndex < 0) return 0;
  int width = 0;
  for (const Node& node : mRichList_) {
    if (nCharCount < 1) break;
    width += node->GetCharWidth(0, std::min(nCharCount, node->mCharLength));
    nCharCount -= node->mCharLength;
  }
  return width;
}

int ExUIRichLineNode::GetOffsetX(int viewWidth) const {
  if (mAlign_ == ExUIAlign_AtCenter) return (viewWidth - mWidth_) / 2;
  return mAlign_ == ExUIAlign_AtRight ? viewWidth - mWidth_ : 0;
}
Node ExUIRichLineNode::GetRichNodeByX(int nLeftX, int viewWidth) const {
  const int x = nLeftX - GetOffsetX(viewWidth);
  // The space before a centred or right-aligned line counts as its first node.
  if (nLeftX >= 0 && x <= 0) return GetHeadRichNode();
  const auto found = std::ranges::find_if(
      mRichList_, [x](const Node& node) { return node->mOffsetX <= x && x < node->mOffsetX + node->mWidth; });
  return found == mRichList_.end() ? GetLastRichNode() : *found;
}
// Finds the gap between characters that is nearest to posX. With characters 10 wide, 14 is 4 into
// the second one, not more than half, and gives 1; 16 gives 2. Behind the text it is the full
// length.
int ExUIRichLineNode::GetCharIndexByX(int posX) const {
  int before = 0;
  for (int k = 1; k <= mCharLength_; ++k) {
    const int width = GetCharWidth(0, k);
    if (width >= posX) return posX - before > (width - before) >> 1 ? k : k - 1;
    before = width;
  }
  return mCharLength_;
}
// Also tells the place within the node, or -1 if there is none: for nodes of 3 and 5 characters,
// index 4 gives the second node and 1.
Node ExUIRichLineNode::GetRichNode(int nCharIndex, int& nRetNodeCharIndex) const {
  nRetNodeCharIndex = -1;
  if (nCharIndex < 0) return nullptr;
  for (const Node& node : mRichList_) {
    if (nCharIndex < node->mCharLength) {
      nRetNodeCharIndex = nCharIndex;
      return node;
    }
    nCharIndex -= node->mCharLength;
  }
  return nullptr;
}
// Counts by GetTextLen, where the overload above counts by mCharLength; the two kinds of index
// must not be mixed.
Node ExUIRichLineNode::GetRichNodeByPos(int nPosIndex) const {
  for (const Node& node : mRichList_) {
    if (nPosIndex >= 0 && nPosIndex < node->GetTextLen()) return node;
    nPosIndex -= node->GetTextLen();
  }
  return nullptr;
}
// Looks for a Multiline picture at offsetX or right of it that is higher than its line and so
// reaches into the next. GetContainChars ends its text there.
Node ExUIRichLineNode::GetFirstBlankNode(int offsetX) const {
  if (!mHasBlankNode_) return nullptr;
  const auto found = std::ranges::find_if(mRichList_, [&](const Node& node) {
    return node->mOffsetX >= offsetX && node->mRichType == ExUIRichTypeImage &&
           node->mImageTypeSet == ImageTypeSet_Multiline && node->mRealImgHeight > mHeight_;
  });
  return found == mRichList_.end() ? nullptr : *found;
}

int ExUIRichLineNode::SetSelect(int nStartCharIndex, int nCharLength) {
  int taken = 0, within = 0;
  const Node first = GetRichNode(nStartCharIndex, within);
  for (ExUIRichTextNode* node = first.get(); node && taken < nCharLength; node = node->next()) {
    taken += node->SetSelect(within, nCharLength - taken);
    // Only the first node is entered in its middle; those after it are taken from their begin.
    within = 0;
  }
  return taken;
}
void ExUIRichLineNode::ClearSelect() {
  for (const Node& node : mRichList_) node->ClearSelect();
}

ExUIRichLineNode& ExUIRichLineList::AddLine() {
  // A limit of 0 means none. At the limit the first line is destroyed, so pointers to it end here
  // and the other lines move up by one index.
  if (mMaxLineCount_ > 0 && GetLineCount() >= mMaxLineCount_) DeleteHead();
  // Lines are held by pointer, so references to them stay valid when the vector grows.
  ExUIRichLineNode& line = *mLineList_.emplace_back(std::make_unique<ExUIRichLineNode>());
  line.mLineIndex_ = GetLineCount() - 1;
  return line;
}
void ExUIRichLineList::DeleteHead() {
  if (!mLineList_.empty()) mLineList_.erase(mLineList_.begin());
  Refresh();
}
// mLineIndex_ repeats the place in the vector and is wrong for the lines behind a removed one
// until this has run.
void ExUIRichLineList::Refresh() {
  for (int i = 0; i < GetLineCount(); ++i) mLineList_[static_cast<std::size_t>(i)]->mLineIndex_ = i;
}
void ExUIRichLineList::SetMaxLineCount(int nMaxLineCount) {
  if (nMaxLineCount < 0) return;
  mMaxLineCount_ = nMaxLineCount;
  // A smaller limit takes effect at once and cuts lines off the end.
  if (nMaxLineCount > 0 && GetLineCount() > nMaxLineCount) mLineList_.resize(static_cast<std::size_t>(nMaxLineCount));
}

// Null outside the list; the loops below that ask for one line after another use this as their
// end.
ExUIRichLineNode* ExUIRichLineList::GetLineNode(int nLineIndex) const {
  const bool inside = nLineIndex >= 0 && nLineIndex < GetLineCount();
  return inside ? mLineList_[static_cast<std::size_t>(nLineIndex)].get() : nullptr;
}
int ExUIRichLineList::GetLineIndex(const ExUIRichTextNode& richNode) const {
  const auto found =
      std::ranges::find_if(mLineList_, [&](const auto& line) { return line->GetNodeIndex(richNode) >= 0; });
  return found == mLineList_.end() ? -1 : static_cast<int>(found - mLineList_.begin());
}
int ExUIRichLineList::GetLineIndex(int nShowCharIndex) const {
  const Node node = GetShowNode(nShowCharIndex);
  return node ? GetLineIndex(*node) : -1;
}
ExUIRichLineNode* ExUIRichLineList::GetFirstLineNode(std::u16string_view locationName) const {
  return GetLineNode(GetFirstLineIndex(locationName));
}
int ExUIRichLineList::GetFirstLineIndex(std::u16string_view locationName) const {
  const auto found =
      std::ranges::find_if(mLineList_, [&](const auto& line) { return line->location() == locationName; });
  // An empty name would match lines without a location, so it gives -1, and GetFirstLineNode then
  // returns null.
  return locationName.empty() || found == mLineList_.end() ? -1 : static_cast<int>(found - mLineList_.begin());
}
ExUIRichLineNode* ExUIRichLineList::GetLineNodeByPos(int nY) const {
  int below = 0;
  for (const auto& line : mLineList_) {
    below += line->GetHeight();
    if (below >= nY) return line.get();
  }
  return GetLastLine();
}

// Both ends count. An end behind the last line is cut there, while a start outside the list gives
// 0.
int ExUIRichLineList::GetHeight(int nStartLineIndex, int nEndIndex) const {
  int height = 0;
  for (int i = nStartLineIndex; i <= nEndIndex && GetLineNode(i); ++i) height += GetLineNode(i)->GetHeight();
  return height;
}
int ExUIRichLineList::GetCharLength(int nStartLineIndex, int nEndLineIndex) const {
  int length = 0;
  for (int i = nStartLineIndex; i <= nEndLineIndex && GetLineNode(i); ++i) length += GetLineNode(i)->GetCharLength();
  return length;
}
int ExUIRichLineList::GetLength() const {
  int length = 0;
  for (const auto& line : mLineList_) length += line->GetLength();
  return length;
}

ExUIRichLineList::Place ExUIRichLineList::GetShowLine(int nShowCharIndex) const {
  for (int i = 0; i < GetLineCount(); ++i) {
    ExUIRichLineNode& line = *GetLineNode(i);
    const ExUIRichLineNode* const next = GetLineNode(i + 1);
    // The edge between two lines belongs to the next one if the text was merely wrapped. Index 5
    // behind a line of 5 characters is then place 0 on the next line; if that line opens with a
    // line end, or there is none, it stays place 5 on this one.
    const bool ends = nShowCharIndex == line.GetCharLength() && (!next || next->hasNewLineNode());
    if (nShowCharIndex < line.GetCharLength() || ends) return {&line, i, nShowCharIndex};
    nShowCharIndex -= line.GetCharLength();
  }
  return {};
}
Node ExUIRichLineList::GetRichNodeAtCharIndex(int nCharIndex) const {
  int within = 0;
  for (const auto& line : mLineList_) {
    if (const Node node = line->GetRichNode(nCharIndex, within)) return node;
    nCharIndex -= line->GetCharLength();
  }
  return nullptr;
}
Node ExUIRichLineList::GetShowNode(int nShowCharIndex) const {
  for (const auto& line : mLineList_) {
    if (nShowCharIndex < line->GetCharLength()) return line->GetRichNodeByPos(nShowCharIndex);
    nShowCharIndex -= line->GetCharLength();
  }
  return nullptr;
}

int ExUIRichLineList::GetCharIndexAtRawIndex(int nRawIndex) const {
  int before = 0;
  for (const auto& line : mLineList_) {
    for (const Node& node : line->nodes()) {
      const ExUIRichRawRange& raw = node->GetRawRange();
      // For a node that starts at 3 in the marked text and is 5 long, 5 gives character 2. An
      // index in the marks before the node, such as 1, gives the node's begin.
      if (nRawIndex <= raw.mValueStart + raw.mValueLength) return before + std::max(nRawIndex - raw.mValueStart, 0);
      before += node->mCharLength;
    }
  }
  return nRawIndex < 0 ? 0 : before;
}
int ExUIRichLineList::GetRawIndexAtCharIndex(int nCharIndex) const {
  if (nCharIndex < 0) return -1;
  for (const auto& line : mLineList_) {
    for (const Node& node : line->nodes()) {
      const ExUIRichRawRange& raw = node->GetRawRange();
      // Counts back from the end of the node's range. A node of 5 characters that starts at 3 and
      // is 5 long turns 2 into 5; a picture of one character over 4 units from 10 on turns 1 into
      // 14, behind its whole mark. An index between two nodes belongs to the earlier one.
      if (nCharIndex <= node->mCharLength) return nCharIndex + raw.mValueStart + raw.mValueLength - node->mCharLength;
      nCharIndex -= node->mCharLength;
    }
  }
  return 0;
}

int ExUIRichLineList::SetSelect(int nStartCharIndex, int nCharLength) {
  const Place from = GetShowLine(nStartCharIndex);
  int taken = 0, within = from.charIndex;
  // Without a line at the start nothing is selected and 0 is returned. Lines after the first are
  // taken from their begin until enough characters are found.
  for (int i = from.lineIndex; from.line && GetLineNode(i) && taken < nCharLength; ++i) {
    taken += GetLineNode(i)->SetSelect(within, nCharLength - taken);
    within = 0;
  }
  return taken;
}
void ExUIRichLineList::ClearSelect() {
  for (const auto& line : mLineList_) line->ClearSelect();
}
