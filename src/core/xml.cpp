/*
 * Reads an XML document into a tree of elements in one pass, converts its texts to plain values,
 * and escapes text for writing. The reader moves one position forward through the text: Accept
 * steps over what it expects, TakeUntil cuts out what lies before an end mark, and ReadElement
 * calls itself for each child. References are decoded as text and attribute values are taken.
 * Errors end the reading with a BadXml, which in the reader names the line.
 */
#include "core/xml.h"

#include <algorithm>
#include <charconv>

#include "core/parse.h"
#include "core/utf8.h"

namespace core {
namespace {

// Bounds the recursion of ReadElement, and with it the use of the stack. The root has depth 0, so
// 101 levels are read and the 102nd is refused.
constexpr int kDeepest = 100;  // elements within elements

class XmlReader {
 public:
  explicit XmlReader(std::string_view text) : text_(text) {
    // Skips a UTF-8 byte order mark, which would otherwise stand where the first "<" is expected.
    if (text_.starts_with("\xEF\xBB\xBF")) at_ = 3;
  }

  XmlElement ReadDocument() {
    SkipAsides();
    if (!Accept("<")) Refuse("there is no element");
    XmlElement root = ReadElement(0);
    SkipAsides();
    if (at_ < text_.size()) Refuse("something follows the document's end");
    return root;
  }

 private:
  [[noreturn]] void Refuse(const std::string& why) const {
    const auto line = std::count(text_.begin(), text_.begin() + static_cast<std::ptrdiff_t>(at_), '\n') + 1;
    throw BadXml("line " + std::to_string(line) + ": " + why);
  }

  bool Accept(std::string_view wanted) {
    if (!text_.substr(at_).starts_with(wanted)) return false;
    at_ += wanted.size();
    return true;
  }
  void Expect(std::string_view wanted) {
    if (!Accept(wanted)) Refuse("\"" + std::string(wanted) + "\" is missing");
  }
  // At the end of the text the search gives npos; the minimum turns it into the text's size, which
  // keeps substr and the line count valid.
  void SkipBlanks() { at_ = std::min(text_.find_first_not_of(" \t\r\n", at_), text_.size()); }
  /// What stands before the next such text, which is skipped.
  std::string_view TakeUntil(std::string_view end) {
    const std::size_t found = text_.find(end, at_);
    // The position has not moved yet, so the message names the line where the open part began, not
    // the last one.
    if (found == text_.npos) Refuse("\"" + std::string(end) + "\" is missing");
    const std::string_view taken = text_.substr(at_, found - at_);
    at_ = found + end.size();
    return taken;
  }

  /// Comments and instructions.
  bool SkipAside() {
    if (Accept("<!--")) {
      TakeUntil("-->");
      return true;
    }
    if (Accept("<?")) {
      TakeUntil("?>");
      return true;
    }
    return false;
  }
  void SkipAsides() {
    for (SkipBlanks(); SkipAside() || SkipDocumentType(); SkipBlanks()) continue;
  }
  bool SkipDocumentType() {
    if (!Accept("<!DOCTYPE")) return false;
    // A declaration with brackets holds ">" of its own, as in <!DOCTYPE a [<!ENTITY b "c">]>, so
    // the bracket is closed before the final ">" is sought. What it declares is not kept, and &b;
    // is refused later.
    const std::size_t end = text_.find_first_of("[>", at_);
    if (end != text_.npos && text_[end] == '[') TakeUntil("]");
    TakeUntil(">");
    return true;
  }

  std::string_view ReadName() {
    const std::size_t end = std::min(text_.find_first_of(" \t\r\n/>=<\"'", at_), text_.size());
    if (end == at_) Refuse("a name is missing");
    const std::string_view name = text_.substr(at_, end - at_);
    at_ = end;
    return name;
  }

  void ReadAttributes(XmlElement& element) {
    for (SkipBlanks(); at_ < text_.size() && text_[at_] != '/' && text_[at_] != '>'; SkipBlanks()) {
      const std::string_view name = ReadName();
      SkipBlanks();
      Expect("=");
      SkipBlanks();
      const char* const quote = Accept("\"") ? "\"" : "'";
      // Without a double quote the value must open with a single one; the same character then has
      // to close it.
      if (*quote == '\'') Expect(quote);
      const std::string_view value = TakeUntil(quote);
      // Looks at the raw value, before decoding, so that &lt; is still allowed.
      if (value.find('<') != value.npos) Refuse("a value holds a \"<\"");
      if (!element.attributes.Insert(name, Decode(value))) Refuse(std::string(name) + " is given twice");
    }
  }

  /// Reads an element from behind its "<".
  XmlElement ReadElement(int depth) {
    if (depth > kDeepest) Refuse("the elements are nested too deeply");
    XmlElement element;
    element.tag = ReadName();
    ReadAttributes(element);
    if (Accept("/>")) return element;
    Expect(">");
    // The longer openings are tried before the plain "<", or a comment would be read as an element
    // named "!--".
    while (!Accept("</")) {
      if (Accept("<![CDATA[")) {
        // Taken as it stands: an "&" in here begins no reference.
        element.text += TakeUntil("]]>");
      } else if (SkipAside()) {
        continue;
      } else if (Accept("<")) {
        element.children.push_back(ReadElement(depth + 1));
      } else {
        // The texts around children are joined, blanks included: a<b/>c inside an element gives
        // the text "ac" and one child.
        const std::size_t end = text_.find('<', at_);
        if (end == text_.npos) Refuse("the end of " + element.tag + " is missing");
        element.text += Decode(text_.substr(at_, end - at_));
        at_ = end;
      }
    }
    if (ReadName() != element.tag) Refuse(element.tag + " does not end here");
    SkipBlanks();
    Expect(">");
    return element;
  }

  std::string Decode(std::string_view raw) const {
    std::string text;
    for (std::size_t at = 0; at < raw.size();) {
      const std::size_t mark = std::min(raw.find('&', at), raw.size());
      text += raw.substr(at, mark - at);
      if (mark == raw.size()) break;
      const std::size_t end = raw.find(';', mark);
      if (end == raw.npos) Refuse("\";\" is missing");
      text += Character(raw.substr(mark + 1, end - mark - 1));
      // Goes on behind the reference, so its result is not decoded again: &amp;lt; becomes &lt;
      // and not "<".
      at = end + 1;
    }
    return text;
  }
  std::string Character(std::string_view name) const {
    static constexpr std::pair<std::string_view, char> kNamed[] = {
        {"lt", '<'}, {"gt", '>'}, {"amp", '&'}, {"quot", '"'}, {"apos", '\''}};
    for (const auto& [known, character] : kNamed) {
      if (name == known) return {character};
    }
    std::uint32_t code = 0;
    const bool isHex = name.starts_with("#x");
    // The minimum keeps substr within an empty name, as in "&;". Such a name leaves no digits,
    // which from_chars reports as an error.
    const std::string_view digits = name.substr(std::min<std::size_t>(isHex ? 2 : 1, name.size()));
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), code, isHex ? 16 : 10);
    // Refuses zero, numbers past the last code point and surrogates, which AppendUtf8 would write
    // although strict readers reject them. &#x41; gives 65, the letter A.
    const bool isCharacter = code != 0 && code < 0x110000 && (code < 0xD800 || code > 0xDFFF);
    if (!name.starts_with('#') || error != std::errc() || end != digits.end() || !isCharacter) {
      Refuse("&" + std::string(name) + "; means nothing");
    }
    std::string text;
    AppendUtf8(text, static_cast<char32_t>(code));
    return text;
  }

  // Only a view: the caller's text must live as long as the reader.
  const std::string_view text_;
  std::size_t at_ = 0;
};

}  // namespace

// Searches direct children only and returns the first with this tag. The pointer is good until the
// list of children changes.
const XmlElement* XmlElement::Child(std::string_view name) const {
  const auto found = std::ranges::find(children, name, &XmlElement::tag);
  return found == children.end() ? nullptr : &*found;
}

XmlElement ParseXml(std::string_view text) {
  return XmlReader(text).ReadDocument();
}

void ReadXmlValue(std::string_view text, std::string& value) {
  value = text;
}
void ReadXmlValue(std::string_view text, int& value) {
  try {
    value = ParseNumber<int>(text);
  } catch (const std::exception&) {
    // Turns whatever the number parser throws into BadXml, so callers have one kind of error to
    // catch.
    throw BadXml("\"" + std::string(text) + "\" is no whole number");
  }
}
void ReadXmlValue(std::string_view text, float& value) {
  const std::string_view word = Trim(text);
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
  // The whole word must be used up: for "1.5x" the parser stops at the x, and the text is refused.
  if (error != std::errc() || end != word.data() + word.size()) {
    throw BadXml("\"" + std::string(text) + "\" is no number");
  }
}
void ReadXmlValue(std::string_view text, bool& value) {
  const std::string_view word = Trim(text);
  // Assigned before the check, so a refused text leaves false behind.
  value = word == "true" || word == "1";
  if (!value && word != "false" && word != "0") throw BadXml("\"" + std::string(text) + "\" is neither true nor false");
}

// Fits element text and attributes in double quotes; single quotes and ">" pass unchanged, so the
// result does not suit an attribute in single quotes.
std::string EscapeXml(std::string_view text) {
  std::string escaped;
  for (const char character : text) {
    switch (character) {
      case '<':
        escaped += "&lt;";
        break;
      case '&':
        escaped += "&amp;";
        break;
      case '"':
        escaped += "&quot;";
        break;
      case '\n':
      case '\r':
      case '\t':  // an attribute would lose them
        // to_string sees the character as an integer, so a line break becomes &#10;, which the
        // reader above turns back.
        escaped += "&#" + std::to_string(character) + ";";
        break;
      default:
        escaped += character;
    }
  }
  return escaped;
}

}  // namespace core
