#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/record_value.h"

namespace core {

class BadXml : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// An element of an XML document with all below it. Scripts see it as it is.
struct XmlElement {
  static constexpr bool kWhole = true;

  std::string tag;
  Map attributes;    // texts by name
  std::string text;  // its own, without that of the elements below
  std::vector<XmlElement> children;

  /// The first child of that name, or null.
  const XmlElement* Child(std::string_view name) const;
  /// Null when there is none.
  const Value* Attribute(std::string_view name) const { return attributes.Find(name); }

  static void Fields(auto& self, auto&& field) {
    field("tag", self.tag);
    field("attributes", self.attributes);
    field("text", self.text);
    field("children", self.children);
  }
};

/// Reads a document and gives its root. Knows no document types: one is skipped. Throws BadXml, which names the line.
XmlElement ParseXml(std::string_view text);

/// Reads a text as XML Schema writes values: numbers in decimal, "true", "false", "1" and "0". Throws BadXml.
void ReadXmlValue(std::string_view text, std::string& value);
void ReadXmlValue(std::string_view text, int& value);
void ReadXmlValue(std::string_view text, float& value);
void ReadXmlValue(std::string_view text, bool& value);

/// A text as it stands between elements or in an attribute.
std::string EscapeXml(std::string_view text);

/// Fills the fields of a record from the attributes of the same names; those without one stay as they are.
template <Record T>
void ReadAttributes(const XmlElement& element, T& record) {
  EachField(record, [&](std::string_view name, auto& field) {
    if (const Value* const found = element.Attribute(name)) ReadXmlValue(found->text(), field);
  });
}
/// The same from the texts of the child elements.
template <Record T>
void ReadChildren(const XmlElement& element, T& record) {
  EachField(record, [&](std::string_view name, auto& field) {
    if (const XmlElement* const found = element.Child(name)) ReadXmlValue(found->text, field);
  });
}

}  // namespace core
