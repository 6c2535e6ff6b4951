/*
 * Cuts a marked text into a list of nodes for plain text, pictures, links and coloured text.
 * ParseRichText looks at how the remaining text begins and calls the matching function, which
 * appends a node and returns what is left, until nothing is. Where a tag cannot be split into its
 * parts, AddRest takes the whole remainder as one plain node, which ends the loop.
 */
#include "ui/richtext/bracket/ui_rich_parser.h"

#include "core/parse.h"

namespace {

constexpr std::size_t kOpening = 3, kClosing = 4;  // "<I=" and "</I>"

/// "<F=1,2,3>text</F>" in its parts.
struct Tag {
  std::string_view whole, parameters, inner;
};
/// False when it has no end.
bool Find(std::string_view text, std::string_view closer, Tag& tag) {
  const std::size_t end = text.find(closer);
  // The text begins with an opening such as "<I=", so the closer cannot start before position 3
  // and the subtraction below cannot wrap.
  if (end == text.npos) return false;
  tag.whole = text.substr(0, end + kClosing);
  const std::string_view body = text.substr(kOpening, end - kOpening);
  // Without a '>' the whole body counts as parameters, and the inner text is empty.
  const std::size_t bracket = std::min(body.find('>'), body.size());
  tag.parameters = body.substr(0, bracket);
  tag.inner = body.substr(std::min(bracket + 1, body.size()));
  return true;
}
std::vector<std::string_view> Split(std::string_view text) {
  std::vector<std::string_view> parts;
  for (std::size_t comma = text.find(','); comma != text.npos; comma = text.find(',')) {
    parts.push_back(text.substr(0, comma));
    text.remove_prefix(comma + 1);
  }
  // The last part is added even when empty, so there is at least one: "1,,3" gives "1", "" and
  // "3".
  parts.push_back(text);
  return parts;
}

}  // namespace

UiRichType UiRichParser::GetNextRichType(std::string_view pcRichText) {
  if (pcRichText.empty()) return UiRichType::UiRichTypeNull;
  if (pcRichText.starts_with("<I=")) return UiRichType::UiRichTypeImage;
  if (pcRichText.starts_with("<E=")) return UiRichType::UiRichTypeEvent;
  return pcRichText.starts_with("<F=") ? UiRichType::UiRichTypeFont : UiRichType::UiRichTypeText;
}

void UiRichParser::ParseRichText(std::string_view pcRichText) {
  while (!pcRichText.empty()) {
    switch (GetNextRichType(pcRichText)) {
      case UiRichType::UiRichTypeImage:
        pcRichText = ParseRichImage(pcRichText);
        break;
      case UiRichType::UiRichTypeEvent:
        pcRichText = ParseRichEvent(pcRichText);
        break;
      case UiRichType::UiRichTypeFont:
        pcRichText = ParseRichFont(pcRichText);
        break;
      default:
        pcRichText = ParseText(pcRichText);
    }
  }
}

std::string_view UiRichParser::AddRest(std::string_view text, std::string_view shown) {
  richTextList_.push_back(std::make_unique<RichTextNode>(text, shown));
  return {};
}

/// Adds the text up to the next tag, and returns what follows. Only the first bracket can begin one.
std::string_view UiRichParser::ParseText(std::string_view text) {
  const std::size_t bracket = text.find('<');
  const bool tag = bracket != text.npos && GetNextRichType(text.substr(bracket)) != UiRichType::UiRichTypeText;
  if (!tag) return AddRest(text, text);
  // The bracket is never at 0 here, since ParseRichText sends a tag at the start elsewhere. So
  // there is text to add, and each call takes something off.
  AddRest(text.substr(0, bracket), text.substr(0, bracket));
  return text.substr(bracket);
}

std::string_view UiRichParser::ParseRichImage(std::string_view text) {
  Tag tag;
  if (!Find(text, "</I>", tag)) return AddRest(text, text);
  const std::vector<std::string_view> numbers = Split(tag.parameters);
  if (numbers.size() != 4) return AddRest(text, text);
  auto image = std::make_unique<RichNodeImage>(tag.whole);
  image->symbol = tag.inner;
  // The order is that of the parameters: "<I=2,40,30,1>5</I>" gives interval 2, width 40, height
  // 30, aligType 1 and symbol "5".
  int* const fields[] = {&image->interval, &image->width, &image->height, &image->aligType};
  for (std::size_t i = 0; i < numbers.size(); ++i) *fields[i] = core::ParseNumber<int>(numbers[i]);
  // Appended after the numbers are read, so a throw leaves no half-filled node in the list.
  richTextList_.push_back(std::move(image));
  return text.substr(tag.whole.size());
}

std::string_view UiRichParser::ParseRichEvent(std::string_view text) {
  Tag tag;
  if (!Find(text, "</E>", tag)) return AddRest(text, "");
  const std::size_t comma = tag.parameters.find(',');
  if (comma == tag.parameters.npos) throw std::invalid_argument("a link without parameters");
  auto event = std::make_unique<RichNodeEvent>(tag.whole);
  event->eventID = core::ParseNumber<int>(tag.parameters.substr(0, comma));
  // Only the first comma divides: "<E=3,7,8>Shop</E>" gives eventID 3, eventParam "7,8" and
  // labelText "<Shop>".
  event->eventParam = tag.parameters.substr(comma + 1);
  event->labelText = "<" + std::string(tag.inner) + ">";
  richTextList_.push_back(std::move(event));
  return text.substr(tag.whole.size());
}

std::string_view UiRichParser::ParseRichFont(std::string_view text) {
  Tag tag;
  if (!Find(text, "</F>", tag)) return AddRest(text, text);
  const std::vector<std::string_view> numbers = Split(tag.parameters);
  if (numbers.size() != 3) return AddRest(text, text);
  std::string color;
  for (const std::string_view number : numbers) {
    char digits[3];
    // The mask keeps each number to two digits, which with the final zero fill the buffer; 256
    // becomes "00".
    std::snprintf(digits, sizeof digits, "%02X", static_cast<unsigned>(core::ParseNumber<int>(number)) & 0xFF);
    color += digits;
  }
  // "<F=255,128,0>Hi</F>" is shown as "[FF8000]Hi[-]".
  auto font = std::make_unique<RichNodeFont>(tag.whole, "[" + color + "]" + std::string(tag.inner) + "[-]");
  font->labelText = tag.inner;
  font->labelColor = color;
  richTextList_.push_back(std::move(font));
  return text.substr(tag.whole.size());
}
