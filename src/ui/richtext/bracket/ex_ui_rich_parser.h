#pragma once

#include "ui/richtext/bracket/ex_ui_rich_text_nodes.h"

/// Cuts a marked text into runs, pictures and line ends:
///
///   [F=255,0,0]red[/F]         a colour
///   [S=Title]large[/S]         a style of the style document
///   [E=101,a,b]here[/E]        a link, which tells of event 101 with a and b
///   [A=1]in the middle[/A]     an ExUIAlign
///   [I=2,24,24]coin[/I]        a picture: frame interval, width, height, an unused number, ExUIRichImageTypeSet
///   \n or a line feed          a new line
///
/// What is not well-formed stays as it is written, up to the end of its line; what follows it in its tag is left out.
class ExUIRichParser {
 public:
  static constexpr int kMostTags = 64;              // that lie in each other; those deeper down are text
  static constexpr std::size_t kMostNodes = 20000;  // what comes after them is left out
  static constexpr int kMostPixels = 4096;          // of a picture, in either direction
  static constexpr int kUnknownEvent = 16777215;    // of a link whose number is none

  bool mCacheRawFlag = true;            // whether nodes know how long the whole text is
  engine::Ptr<engine::UI::Font> mFont;  // of the texts in [F=...]
  ExUIAlign mAlign = ExUIAlign_AtDefault;

  /// Replaces the nodes. False for an empty text.
  bool ParseRichText(std::u16string_view richText);
  void Free();
  int GetNodeCount() const { return static_cast<int>(mRichTextList_.size()); }
  /// Null outside of the list.
  const ExUIRichTextNodeEx* GetRichTextNode(int nNodeIndex) const;
  std::vector<ExUIRichTextNodeEx>& nodes() { return mRichTextList_; }
  /// Whether all of it looks and acts the same.
  bool IsSingleTextNode() const;
  int GetLocationList(ExUIRichLocationList& retRichLocationList) const;
  const std::u16string& GetRawText() const { return mRawText_; }
  int GetRawTextLen() const { return static_cast<int>(mRawText_.size()); }

 private:
  static constexpr std::size_t kStop = std::u16string_view::npos;  // nothing more is parsed

  /// A tag as it was scanned: where it begins, and what it holds.
  struct Tag {
    std::size_t start = 0, length = 0, valueStart = 0, valueLength = 0;
    std::size_t next = 0;  // where parsing goes on behind it
    std::u16string_view parameter;
  };
  ExUIRichType GetNextRichType(std::size_t index) const;
  bool GetTag(std::size_t index, std::size_t length, Tag& tag) const;
  bool InspectLicity(const Tag& tag) const;
  /// Parses what stands at `index`; returns where the next part begins, or kStop.
  std::size_t ParseNext(std::size_t index, std::size_t length, ExUIRichParam param);
  std::size_t ParseTag(std::size_t index, std::size_t length, ExUIRichType type, ExUIRichParam& param);
  std::size_t ParseValue(const Tag& tag, const ExUIRichParam& param);
  std::size_t ParsePlainText(std::size_t index, std::size_t length, const ExUIRichParam& param);
  std::size_t ParseNewLine(std::size_t index, const ExUIRichParam& param);
  void ApplyFont(const Tag& tag, ExUIRichParam& param) const;
  void AddImage(const Tag& tag, const ExUIRichParam& param);
  ExUIRichTextNodeEx& AddNode(ExUIRichType type, const ExUIRichParam& param);
  std::size_t FindEndOfRun(std::size_t index, std::size_t length) const;

  std::u16string_view mRichText_;
  std::u16string mRawText_;
  std::vector<ExUIRichTextNodeEx> mRichTextList_;
  int depth_ = 0;
};
