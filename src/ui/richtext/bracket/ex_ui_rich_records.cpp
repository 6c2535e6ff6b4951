/*
 * Finds the font that a param stands for, and keeps a list of place names without repeats in the
 * order they were added.
 */
#include "ui/richtext/bracket/ex_ui_rich_records.h"

#include <algorithm>

#include "ui/richtext/bracket/ex_ui_rich_common.h"

engine::UI::Font* ExUIRichParam::GetFont(int nFrameIndex) const {
  return ExUIRichCommon::GetFontInfo(mRichStyle.get(), mRichFont.get(), nFrameIndex);
}

bool ExUIRichLocationList::AddLocation(std::u16string_view location) {
  // Names are compared exactly, case included.
  if (location.empty() || GetLocation(location)) return false;
  mLocationList_.emplace_back(location);
  return true;
}
// The pointer leads into the list and holds only until another name is added.
const std::u16string* ExUIRichLocationList::GetLocation(std::u16string_view location) const {
  const auto found = std::ranges::find(mLocationList_, location);
  return found == mLocationList_.end() ? nullptr : &*found;
}
const std::u16string* ExUIRichLocationList::GetLocation(int nLocationIndex) const {
  const bool inside = nLocationIndex >= 0 && nLocationIndex < GetCount();
  return inside ? &mLocationList_[static_cast<std::size_t>(nLocationIndex)] : nullptr;
}
