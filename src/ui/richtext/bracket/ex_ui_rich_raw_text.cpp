/*
 * Edits a text as it was written, and keeps such texts in the order a label needs. Calls that
 * can't be carried out change nothing and return false or null.
 */
#include "ui/richtext/bracket/ex_ui_rich_raw_text.h"

#include <algorithm>

bool ExUIRichRawTextNode::Insert(int nInsetIndex, std::u16string_view textInsert) {
  // The place right behind the last unit is allowed, but an empty text takes nothing in.
  if (nInsetIndex < 0 || nInsetIndex > GetLength() || mRawText_.empty() || textInsert.empty()) return false;
  mRawText_.insert(static_cast<std::size_t>(nInsetIndex), textInsert);
  return true;
}
bool ExUIRichRawTextNode::DeleteText(int nStartIndex, int nDelTextLen) {
  if (nStartIndex < 0 || nStartIndex >= GetLength() || nDelTextLen < 1) return false;
  // A length that reaches past the end deletes up to the end.
  mRawText_.erase(static_cast<std::size_t>(nStartIndex), static_cast<std::size_t>(nDelTextLen));
  return true;
}
// This count is apart from that of the shared pointers: at zero the text is emptied, while the
// node lives on for whoever still holds it.
void ExUIRichRawTextNode::ReleaseRef() {
  if (--mRefCount_ > 0) return;
  mRefCount_ = 0;
  mRawText_.clear();
}

ExUIRichRawLineList::Node ExUIRichRawLineList::AddRawText(Node richRawLine) {
  return richRawLine ? mRawLineList_.emplace_back(std::move(richRawLine)) : nullptr;
}
ExUIRichRawLineList::Node ExUIRichRawLineList::InsertHead(Node richRawLine) {
  return richRawLine ? *mRawLineList_.insert(mRawLineList_.begin(), std::move(richRawLine)) : nullptr;
}
ExUIRichRawLineList::Node ExUIRichRawLineList::Insert(const Node& beside, Node added, std::ptrdiff_t behind) {
  if (!added) return nullptr;
  const auto found = std::ranges::find(mRawLineList_, beside);
  if (beside ? found == mRawLineList_.end() : !mRawLineList_.empty()) return nullptr;
  // A behind of 0 puts it before the other one, 1 after it.
  mRawLineList_.insert(beside ? found + behind : found, added);
  return added;
}
ExUIRichRawLineList::Node ExUIRichRawLineList::GetRawTextNode(int nRawIndex) const {
  const bool inside = nRawIndex >= 0 && nRawIndex < GetCount();
  return inside ? mRawLineList_[static_cast<std::size_t>(nRawIndex)] : nullptr;
}
