#pragma once

#include <charconv>
#include <string>
#include <type_traits>
#include <vector>

#include "core/xml.h"

/// Records as XML documents. A record says once where its members stand; base classes come first:
///
///   struct Map {
///     static void Xml(auto& self, auto&& xml) {
///       xml.Attribute("id", self.id);
///       xml.Element("place", self.place);                  // a text, a number or a record
///       xml.List("creatures", "creature", self.creatures);  // <creatures><creature/>...</creatures>
///       xml.Repeated("exit", self.exits);                   // <exit/>...
///     }
///   };
namespace core {

namespace detail {

template <class T>
std::string XmlText(const T& value) {
  if constexpr (std::is_same_v<T, bool>) {
    return value ? "true" : "false";
  } else if constexpr (std::is_arithmetic_v<T>) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
  } else {
    return EscapeXml(value);
  }
}
template <class T>
concept XmlPlain = std::is_arithmetic_v<T> || std::is_same_v<T, std::string>;

}  // namespace detail

class XmlRecordWriter {
 public:
  /// `more` stands behind the record's own attributes.
  template <class T>
  static std::string Write(const std::string& tag, const T& record, std::string more = {}) {
    XmlRecordWriter writer;
    if constexpr (detail::XmlPlain<T>) {
      writer.inside_ = detail::XmlText(record);
    } else {
      T::Xml(record, writer);
    }
    const std::string begin = "<" + tag + writer.attributes_ + more;
    return writer.inside_.empty() ? begin + "/>" : begin + ">" + writer.inside_ + "</" + tag + ">";
  }

  template <class T>
  void Attribute(const char* name, const T& value) {
    attributes_ += " " + std::string(name) + "=\"" + detail::XmlText(value) + "\"";
  }
  template <class T>
  void Element(const char* name, const T& value) {
    inside_ += Write(name, value);
  }
  template <class T>
  void Repeated(const char* item, const std::vector<T>& list) {
    for (const T& each : list) Element(item, each);
  }
  template <class T>
  void List(const char* name, const char* item, const std::vector<T>& list) {
    XmlRecordWriter items;
    items.Repeated(item, list);
    inside_ += "<" + std::string(name) + ">" + items.inside_ + "</" + name + ">";
  }

 private:
  std::string attributes_, inside_;
};

/// What a document does not say keeps its default. Throws BadXml for a value of the wrong kind.
class XmlRecordReader {
 public:
  explicit XmlRecordReader(const XmlElement& element) : element_(element) {}

  template <class T>
  static void Read(const XmlElement& element, T& record) {
    if constexpr (detail::XmlPlain<T>) {
      ReadXmlValue(element.text, record);
    } else {
      T::Xml(record, XmlRecordReader(element));
    }
  }

  const XmlElement& element() const { return element_; }

  template <class T>
  void Attribute(const char* name, T& value) const {
    if (const Value* const found = element_.Attribute(name)) ReadXmlValue(found->text(), value);
  }
  template <class T>
  void Element(const char* name, T& value) const {
    if (const XmlElement* const found = element_.Child(name)) Read(*found, value);
  }
  template <class T>
  void Repeated(const char* item, std::vector<T>& list) const {
    list.clear();
    for (const XmlElement& each : element_.children) {
      if (each.tag == item) Read(each, list.emplace_back());
    }
  }
  template <class T>
  void List(const char* name, const char* item, std::vector<T>& list) const {
    if (const XmlElement* const found = element_.Child(name)) XmlRecordReader(*found).Repeated(item, list);
  }

 private:
  const XmlElement& element_;
};

/// A whole document with the record at its root.
template <class T>
std::string WriteXml(const std::string& root, const T& record) {
  return "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n" +
         XmlRecordWriter::Write(root, record, " xmlns:xsi=\"http://www.w3.org/2001/XMLSchema-instance\"") + "\n";
}
template <class T>
T ReadXml(std::string_view document) {
  T record;
  XmlRecordReader::Read(ParseXml(document), record);
  return record;
}

}  // namespace core
