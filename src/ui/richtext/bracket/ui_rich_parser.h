#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

enum class UiRichType { UiRichTypeNull, UiRichTypeText, UiRichTypeImage, UiRichTypeEvent, UiRichTypeFont };

/// What a text with tags in angle brackets is made of.
struct RichTextNode {
  std::string richText;  // as it was written
  std::string text;      // as it is to be shown

  explicit RichTextNode(std::string_view written, std::string_view shown = "") : richText(written), text(shown) {}
  virtual ~RichTextNode() = default;
  virtual UiRichType type() const { return UiRichType::UiRichTypeText; }
};
struct RichNodeImage final : RichTextNode {
  using RichTextNode::RichTextNode;
  std::string symbol;
  int interval = 0, width = 0, height = 0, aligType = 0;
  UiRichType type() const override { return UiRichType::UiRichTypeImage; }
};
struct RichNodeEvent final : RichTextNode {
  using RichTextNode::RichTextNode;
  std::string labelText;
  int eventID = 0;
  std::string eventParam;
  UiRichType type() const override { return UiRichType::UiRichTypeEvent; }
};
struct RichNodeFont final : RichTextNode {
  using RichTextNode::RichTextNode;
  std::string labelText;
  std::string labelColor;  // such as "FF8000"
  UiRichType type() const override { return UiRichType::UiRichTypeFont; }
};

/// Cuts texts into plain ones, <I=interval,width,height,align>picture</I>, <E=id,param>link</E> and <F=255,128,0>colour
/// </F>; the last becomes a text with a label's own tags. Tags do not lie in each other.
class UiRichParser {
 public:
  using List = std::vector<std::unique_ptr<RichTextNode>>;

  const List& richedList() const { return richTextList_; }
  void Free() { richTextList_.clear(); }
  static UiRichType GetNextRichType(std::string_view pcRichText);
  /// Appends to the list. Throws std::exception for what should be a number and is none; what came before it stays.
  void ParseRichText(std::string_view pcRichText);

 private:
  /// Each reads one piece, appends it, and returns what follows.
  std::string_view ParseText(std::string_view text);
  std::string_view ParseRichImage(std::string_view text);
  std::string_view ParseRichEvent(std::string_view text);
  std::string_view ParseRichFont(std::string_view text);
  std::string_view AddRest(std::string_view text, std::string_view shown);

  List richTextList_;
};
