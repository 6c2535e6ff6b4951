/*
 * Cuts the first line of a marked text to a width and closes the tags that are open at the cut.
 * The text is parsed into nodes, whose widths use up the length one by one; end and open remember
 * the last place that fitted. Without a font the text comes back uncut.
 */
#include "ui/richtext/bracket/ex_ui_rich_split.h"

#include "engine/ui/font.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/bracket/ex_ui_rich_parser.h"
#include "ui/richtext/utf16.h"

std::string GetRichSplitAtLength(const std::string& text, engine::UI::Font* font, int length) {
  if (!font) return text;
  const std::u16string units = richtext::ToUtf16(text);
  ExUIRichParser parser;
  parser.ParseRichText(units);
  std::size_t end = 0;
  std::u16string_view open;
  for (ExUIRichTextNodeEx& node : parser.nodes()) {
    if (node.mRichType == ExUIRichTypeNewLine) break;
    const ExUIRichRawInfo& raw = node.mRichRawInfo;
    if (node.mRichType == ExUIRichTypeImage) {
      length -= node.mWidth;
      if (length < 0) break;
      end = static_cast<std::size_t>(raw.mTagStart + raw.mTagLength);
      open = node.mOpenTags;
      continue;
    }
    RichTextRuler ruler(*font, font->defaultSize);
    std::size_t fits = 0;
    while (fits < node.mText.size()) {
      const RichTextRuler::Step step = ruler.Measure(node.mText, fits);
      if (step.width > length) break;
      ruler.Take();
      fits += step.units;
    }
    length -= ruler.width();
    // A run of which nothing fits doesn't move the cut, so its tag isn't left behind empty.
    if (fits > 0) {
      end = static_cast<std::size_t>(raw.mValueStart) + fits;
      open = node.mOpenTags;
    }
    if (fits < node.mText.size()) break;
  }
  std::u16string result = units.substr(0, end);
  // The innermost tag closes first: open letters ES give [/S][/E].
  for (std::size_t i = open.size(); i-- > 0;) result += {u'[', u'/', open[i], u']'};
  return richtext::ToUtf8(result);
}
