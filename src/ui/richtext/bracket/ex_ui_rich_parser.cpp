/*
 * Turns marked text into a flat list of nodes by recursive descent. ParseNext looks at one place
 * and sends it on as a line end, a plain run or a tag; the value of a tag goes through ParseValue
 * back into ParseNext, and what the tags hand down travels in an ExUIRichParam. Each of these
 * steps returns the index at which the next one begins, or kStop, which passes up through all open
 * tags and ends the parse. Indexes count from the begin of the whole text, which mRichText_ views
 * only while ParseRichText runs.
 */
#include "ui/richtext/bracket/ex_ui_rich_parser.h"

#include <algorithm>

#include "ui/richtext/bracket/ex_ui_rich_style.h"
#include "ui/richtext/utf16.h"

namespace {

constexpr std::size_t kOpener = 3, kCloser = 4;  // "[F=" and "[/F]"

ExUIRichRawInfo RawInfo(std::size_t tagStart, std::size_t tagLength, std::size_t start, std::size_t length) {
  return {static_cast<int>(tagStart), static_cast<int>(tagLength), static_cast<int>(start), static_cast<int>(length)};
}

}  // namespace

void ExUIRichParser::Free() {
  mRichTextList_.clear();
  mRawText_.clear();
}

// The old nodes are gone even when an empty text makes this return false. The view on the caller's
// text is dropped at the end, so that text need not outlive the call.
bool ExUIRichParser::ParseRichText(std::u16string_view richText) {
  Free();
  if (richText.empty()) return false;
  mRichText_ = richText;
  depth_ = 0;
  ExUIRichParam param;
  param.mRichAlign = mAlign;
  // With the flag, a text outside of all tags names the whole marked text as its tag; without it,
  // that range stays all zero.
  if (mCacheRawFlag) {
    mRawText_ = richText;
    param.mRichRawInfo = RawInfo(0, richText.size(), 0, richText.size());
  }
  for (std::size_t i = 0; i < richText.size();) i = ParseNext(i, richText.size() - i, param);
  mRichText_ = {};
  return true;
}

const ExUIRichTextNodeEx* ExUIRichParser::GetRichTextNode(int nNodeIndex) const {
  const bool inside = nNodeIndex >= 0 && nNodeIndex < GetNodeCount();
  return inside ? &mRichTextList_[static_cast<std::size_t>(nNodeIndex)] : nullptr;
}

// New lines are passed over, and the first other node is the measure for the rest. A list without
// any other node counts as single.
bool ExUIRichParser::IsSingleTextNode() const {
  const ExUIRichTextNodeEx* first = nullptr;
  return std::ranges::all_of(mRichTextList_, [&](const ExUIRichTextNodeEx& node) {
    if (node.mRichType == ExUIRichTypeNewLine) return true;
    if (!first) first = &node;
    return node.mRichType == first->mRichType && node.mFontInfo == first->mFontInfo &&
           node.mEventInfo == first->mEventInfo && node.mStyleInfo == first->mStyleInfo;
  });
}
// AddLocation turns down empty and repeated names. The count returned includes names that were in
// the list before.
int ExUIRichParser::GetLocationList(ExUIRichLocationList& retRichLocationList) const {
  for (const ExUIRichTextNodeEx& node : mRichTextList_) retRichLocationList.AddLocation(node.mLocation);
  return retRichLocationList.GetCount();
}

// Looks at no more than the opener; whether the tag is complete is left to GetTag and
// InspectLicity.
ExUIRichType ExUIRichParser::GetNextRichType(std::size_t index) const {
  const std::u16string_view rest = mRichText_.substr(std::min(index, mRichText_.size()));
  if (rest.starts_with(u'\n') || rest.starts_with(u"\\n")) return ExUIRichTypeNewLine;
  if (rest.size() < kOpener || rest[0] != u'[' || rest[2] != u'=') return ExUIRichTypeNull;
  switch (rest[1]) {
    case u'A':
      return ExUIRichTypeAlign;
    case u'E':
      return ExUIRichTypeEvent;
    case u'F':
      return ExUIRichTypeFont;
    case u'I':
      return ExUIRichTypeImage;
    case u'S':
      return ExUIRichTypeStyle;
    default:
      return ExUIRichTypeNull;
  }
}

/// False when its opener has no end.
bool ExUIRichParser::GetTag(std::size_t index, std::size_t length, Tag& tag) const {
  // In [F=255,0,0]red[/F] the bracket is at 10: the parameter is the 7 units from 3, the value is
  // the 3 units from 11, and the whole tag has 18.
  const std::size_t bracket = mRichText_.substr(index, length).find(u']');
  if (bracket == kStop) return false;
  const char16_t closer[] = {u'[', u'/', mRichText_[index + 1], u']'};
  const std::u16string_view closes(closer, kCloser), opens = mRichText_.substr(index, kOpener);
  tag.start = index;
  tag.parameter = mRichText_.substr(index + kOpener, bracket < kOpener ? 0 : bracket - kOpener);
  tag.valueStart = index + bracket + 1;

  std::size_t at = tag.valueStart;
  // Counts tags of the same letter only. In [F=1][F=2]a[/F]b[/F] the depth goes to 2 at index 5
  // and back to 1 at 11, so the value ends at the second closer, at 16.
  int depth = 1;
  for (std::size_t left = length; left > 0 && at < mRichText_.size();) {
    // Only brackets matter.
    const std::size_t skipped = std::min(mRichText_.substr(at, left).find(u'['), mRichText_.size() - at);
    if (skipped > 0) {
      at += std::min(skipped, left);
      left -= std::min(skipped, left);
      continue;
    }
    const std::u16string_view rest = mRichText_.substr(at);
    const bool ends = rest.starts_with(closes);
    if (ends && --depth == 0) break;
    depth += !ends && rest.starts_with(opens);
    at += ends ? kCloser : 1;
    left -= std::min(left, ends ? kCloser : 1);
  }
  const bool within = at + 1 < mRichText_.size();
  // A scan that reached the end of the text without its closer gives the tag the whole length it
  // was looked for in, and leaves nothing to parse behind it.
  const std::size_t end = within ? at : std::max(index + length, tag.valueStart);
  tag.valueLength = end - tag.valueStart;
  tag.next = within ? at + kCloser : mRichText_.size();
  tag.length = std::min(index + length, end + kCloser) - index;
  return true;
}

bool ExUIRichParser::InspectLicity(const Tag& tag) const {
  // The shortest tag, such as [F=][/F], has 8 units: an empty value is well-formed.
  if (tag.length < 2 * kCloser || tag.start + tag.length > mRichText_.size()) return false;
  const std::u16string_view whole = mRichText_.substr(tag.start, tag.length);
  const std::u16string_view closer = whole.substr(whole.size() - kCloser);
  const std::size_t bracket = whole.find(u']');
  return closer[0] == u'[' && closer[1] == u'/' && closer[2] == whole[1] && closer[3] == u']' &&
         tag.start + bracket < tag.valueStart + tag.valueLength && bracket < tag.length - kCloser;
}

// The param is a copy, so what a tag changes in it reaches the tag's value but not the parts that
// follow the tag.
std::size_t ExUIRichParser::ParseNext(std::size_t index, std::size_t length, ExUIRichParam param) {
  if (mRichTextList_.size() >= kMostNodes) return kStop;
  const ExUIRichType type = GetNextRichType(index);
  if (type == ExUIRichTypeNewLine) return ParseNewLine(index, param);
  // Line ends are told apart first and so count at any depth. The limit on depth_ also bounds the
  // recursion through ParseTag and ParseValue.
  if (type == ExUIRichTypeNull || depth_ >= kMostTags) return ParsePlainText(index, length, param);
  ++depth_;
  const std::size_t next = ParseTag(index, length, type, param);
  --depth_;
  return next;
}

std::size_t ExUIRichParser::ParseTag(std::size_t index, std::size_t length, ExUIRichType type, ExUIRichParam& param) {
  // Of a font and a style around a text, the inner one replaces the other.
  if (type == ExUIRichTypeFont) param.mRichStyle = nullptr;
  if (type == ExUIRichTypeStyle) param.mRichFont = nullptr;
  Tag tag;
  if (!GetTag(index, length, tag)) {
    // An opener that has no bracket becomes one last run, and the parse ends with it.
    ParsePlainText(index, length, param);
    return kStop;
  }
  if (!InspectLicity(tag)) {
    ParsePlainText(tag.start, tag.length, param);
    return tag.next;
  }

  // GetRichSplitAtLength closes the tags at its cut from these letters. A picture has no nodes in
  // it and adds none.
  if (type != ExUIRichTypeImage) param.mOpenTags += mRichText_[index + 1];
  const std::vector<std::u16string_view> fields = richtext::SplitAtCommas(tag.parameter);
  const ExUIRichRawInfo raw = RawInfo(tag.start, tag.length, tag.valueStart, tag.valueLength);
  switch (type) {
    case ExUIRichTypeFont:
      ApplyFont(tag, param);
      break;
    case ExUIRichTypeStyle:
      param.mRichStyle = std::make_shared<ExUIRichStyle>(richtext::ToUtf8(tag.parameter));
      param.mRichStyle->mTagStart = raw.mTagStart;
      param.mRichStyle->mTagLength = raw.mTagLength;
      break;
    case ExUIRichTypeEvent: {
      // A link with an empty first field ends the whole parse, not just its own tag.
      if (fields[0].empty()) return kStop;
      auto event = std::make_shared<ExUIRichEvent>();
      event->mTagStart = raw.mTagStart;
      event->mTagLength = raw.mTagLength;
      event->mEventID = richtext::ReadNumber(fields[0]).value_or(kUnknownEvent);
      for (std::size_t i = 1; i < fields.size(); ++i) {
        // Empty parameters are dropped and later ones move up: [E=101,a,,b] hands over a and b.
        if (!fields[i].empty()) event->mAcParam.push_back(richtext::ToUtf8(fields[i]));
      }
      param.mRichEvent = std::move(event);
      // Unlike [S=...], a link leaves the font around it in place, so its text carries both
      // records.
      param.mRichStyle = std::make_shared<ExUIRichStyle>("DefaultEventStyle");
      break;
    }
    case ExUIRichTypeAlign:
      // An unreadable number gives the default, not the alignment of the tag around it.
      param.mRichAlign = static_cast<ExUIAlign>(richtext::ReadNumber(fields[0]).value_or(ExUIAlign_AtDefault));
      return ParseValue(tag, param);  // what lies in it is still found by the tag around it
    default:
      AddImage(tag, param);
      return tag.next;
  }
  param.mRichRawInfo = raw;
  return ParseValue(tag, param);
}

std::size_t ExUIRichParser::ParseValue(const Tag& tag, const ExUIRichParam& param) {
  const std::size_t end = std::min(tag.valueStart + tag.valueLength, mRichText_.size());
  for (std::size_t at = tag.valueStart; at < end;) {
    at = ParseNext(at, end - at, param);
    // Without this check the loop would end as well, but tag.next would be returned and parsing
    // would go on behind the tag.
    if (at == kStop) return kStop;
  }
  return tag.next;
}

/// The colour of a tag in another one is that of both.
void ExUIRichParser::ApplyFont(const Tag& tag, ExUIRichParam& param) const {
  // A record that is already there belongs to the outer [F=...] and is changed in place, so nodes
  // that were added with it before take on the inner colour too.
  if (!param.mRichFont) param.mRichFont = std::make_shared<ExUIRichFont>();
  ExUIRichFont& font = *param.mRichFont;
  if (!font.mFont) font.mFont = mFont;
  font.mHoverFont = font.mFont;
  font.mTagStart = static_cast<int>(tag.start);
  font.mTagEnd = static_cast<int>(tag.valueStart + tag.valueLength + kCloser - tag.start);
  const std::vector<std::u16string_view> fields = richtext::SplitAtCommas(tag.parameter);
  float channels[3] = {};
  // One unreadable channel, or one of -1, turns the whole colour to opaque black. Channels that
  // are left out are 0 and no error: [F=255] is red. Larger numbers are cut, so 300 counts as 255.
  font.mColorError = false;
  for (std::size_t i = 0; i < std::min(fields.size(), std::size(channels)); ++i) {
    const std::optional<int> number = richtext::ReadNumber(fields[i]);
    font.mColorError |= !number || *number == -1;
    channels[i] = engine::Clamp01(static_cast<float>(number.value_or(0)) / 255);
  }
  font.color = font.mColorError ? engine::Color{0, 0, 0, 1} : engine::Color{channels[0], channels[1], channels[2], 1};
}

void ExUIRichParser::AddImage(const Tag& tag, const ExUIRichParam& param) {
  const std::vector<std::u16string_view> fields = richtext::SplitAtCommas(tag.parameter);
  // A field that is left out and one that can't be read differ: [I=2] has width 0, [I=2,x] has
  // width 16.
  const auto number = [&](std::size_t i, int otherwise, int unreadable) {
    return i < fields.size() && !tag.parameter.empty() ? richtext::ReadNumber(fields[i]).value_or(unreadable)
                                                       : otherwise;
  };
  ExUIRichTextNodeEx& node = AddNode(ExUIRichTypeImage, param);
  // Replaces the range of the tag around it, since GetRichSplitAtLength cuts behind the picture's
  // own tag.
  node.mRichRawInfo = RawInfo(tag.start, tag.length, tag.valueStart, tag.valueLength);
  node.mImageSmybol = mRichText_.substr(tag.valueStart, tag.valueLength);
  node.mFrameInterval = number(0, 1, 1);
  // A negative width would give room back in GetRichSplitAtLength, which subtracts it.
  node.mWidth = std::clamp(number(1, 0, 16), 0, kMostPixels);
  node.mHeight = std::clamp(number(2, 0, 16), 0, kMostPixels);
  node.mImageTypeSet = static_cast<ExUIRichImageTypeSet>(number(4, 0, 0));
  node.mCharLength = 1;
  node.SetRichEvent(param.mRichEvent);
}

/// Returns how much of a text is one run: up to the end of its line, or to the next tag. A bracket that begins no tag
/// makes all that follows it on the line text.
std::size_t ExUIRichParser::FindEndOfRun(std::size_t index, std::size_t length) const {
  constexpr std::u16string_view kEnds = u"[\n\\";
  const std::u16string_view span = mRichText_.substr(index, length);
  bool hasTags = true;
  for (std::size_t at = span.find_first_of(kEnds); at != kStop; at = span.find_first_of(kEnds, at + 1)) {
    if (span[at] == u'[') {
      // A run begins with a bracket only when ParseNext or ParseTag has turned it down as a tag.
      // Stopping at 0 would give an empty run, and the parse would never move on. In
      // a[x][F=1,2,3]b the bracket at 1 is no tag, so the one at 4 isn't looked at and all of it
      // is text.
      hasTags = hasTags && at > 0 && GetNextRichType(index + at) != ExUIRichTypeNull;
      if (hasTags) return at;
    } else if (span[at] == u'\n' || span.substr(at).starts_with(u"\\n")) {
      return at;
    }
  }
  return span.size();
}

std::size_t ExUIRichParser::ParsePlainText(std::size_t index, std::size_t length, const ExUIRichParam& param) {
  const std::size_t run = FindEndOfRun(index, length);
  ExUIRichTextNodeEx& node = AddNode(ExUIRichTypeText, param);
  node.mFontInfo = param.mRichFont;
  node.mStyleInfo = param.mRichStyle;
  // The tag range stays that of the tag around the run; only the value range is the run's own.
  node.mRichRawInfo.mValueStart = static_cast<int>(index);
  node.mRichRawInfo.mValueLength = static_cast<int>(run);
  node.SetRichEvent(param.mRichEvent);
  node.SetText(mRichText_.substr(index, run));
  return index + run;
}

std::size_t ExUIRichParser::ParseNewLine(std::size_t index, const ExUIRichParam& param) {
  // A line feed takes one unit, a written-out \n two. Both become the same text, so only the raw
  // range tells how much was read.
  const std::size_t width = mRichText_[index] == u'\n' ? 1 : 2;
  ExUIRichTextNodeEx& node = AddNode(ExUIRichTypeNewLine, param);
  node.mRichRawInfo.mValueStart = static_cast<int>(index);
  node.mRichRawInfo.mValueLength = static_cast<int>(width);
  node.SetText(u"\n");
  return index + width;
}

ExUIRichTextNodeEx& ExUIRichParser::AddNode(ExUIRichType type, const ExUIRichParam& param) {
  // The reference holds until the next node is added, which may move the list.
  ExUIRichTextNodeEx& node = mRichTextList_.emplace_back();
  node.mRichType = type;
  node.mAlgin = param.mRichAlign;
  node.mLocation = param.mLocation;
  node.mOpenTags = param.mOpenTags;
  node.mRichRawInfo = param.mRichRawInfo;
  return node;
}
