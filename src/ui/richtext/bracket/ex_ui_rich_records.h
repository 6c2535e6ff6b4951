#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"
#include "engine/object.h"

namespace engine::UI {
class Font;
}
class ExUIRichRawTextNode;
class ExUIRichStyle;

/// What travels with marked texts, [F=255,0,0]red[/F], from the parser to the label. All that lies in a tag shares the
/// tag's records. Positions and lengths count 16-bit units of the marked text.

enum ExUIRichType : int {
  ExUIRichTypeNull,
  ExUIRichTypeText,
  ExUIRichTypeImage,
  ExUIRichTypeNewLine,
  ExUIRichTypeFont,
  ExUIRichTypeEvent,
  ExUIRichTypeStyle,
  ExUIRichTypeAlign,
  ExUIRichTypeLocation,
};

enum ExUIAlign : int {
  ExUIAlign_AtDefault = -1,
  ExUIAlign_AtLeft,
  ExUIAlign_AtCenter,
  ExUIAlign_AtRight,
  ExUIAlign_AtTop,
  ExUIAlign_AtBottom,
  ExUIAlign_AtBottomLeft,
  ExUIAlign_AtBottomRight,
  ExUIAlign_AtTopLeft,
  ExUIAlign_AtTopRight,
};

enum ExUIRichImageTypeSet : int {
  ImageTypeSet_Default,
  ImageTypeSet_Backup,  // takes no room, and is seen as large as it is
  ImageTypeSet_Multiline,
};

/// A link: the number of what happens, and what it is told.
struct ExUIRichEvent {
  int mEventID = 0;
  std::vector<std::string> mAcParam;
  int mTagStart = 0, mTagLength = 0;
};

/// The colour of an [F=...] tag.
struct ExUIRichFont {
  engine::Ptr<engine::UI::Font> mFont, mHoverFont;
  engine::Color color{1, 1, 1, 1};
  bool mColorError = false;  // the tag named none
  int mTagStart = 0;
  int mTagEnd = 0;  // how long the tag is, its end included
};

/// Where something stood: its tag, and itself.
struct ExUIRichRawInfo {
  int mTagStart = 0, mTagLength = 0, mValueStart = 0, mValueLength = 0;
};
/// The same for a part that was laid out, with the text that it came from.
struct ExUIRichRawRange : ExUIRichRawInfo {
  std::shared_ptr<ExUIRichRawTextNode> mRawNode;
};

/// What a tag hands down to all that lies in it.
struct ExUIRichParam {
  std::shared_ptr<ExUIRichFont> mRichFont;
  std::shared_ptr<ExUIRichStyle> mRichStyle;
  std::shared_ptr<ExUIRichEvent> mRichEvent;
  ExUIRichRawInfo mRichRawInfo;
  std::u16string mLocation;
  ExUIAlign mRichAlign = ExUIAlign_AtDefault;
  std::u16string mOpenTags;  // the letters of all around it, the outermost first

  bool IsUseDefaultFont() const { return !mRichStyle && !mRichFont; }
  /// Null when neither style nor font names one.
  engine::UI::Font* GetFont(int nFrameIndex) const;
};

/// Named places of a text, each once.
class ExUIRichLocationList {
 public:
  /// False for an empty name, and for one that is there.
  bool AddLocation(std::u16string_view location);
  /// Null when there is none.
  const std::u16string* GetLocation(std::u16string_view location) const;
  const std::u16string* GetLocation(int nLocationIndex) const;
  const std::u16string* GetHead() const { return GetLocation(0); }
  const std::u16string* GetTail() const { return GetLocation(GetCount() - 1); }
  int GetCount() const { return static_cast<int>(mLocationList_.size()); }

 private:
  std::vector<std::u16string> mLocationList_;
};
