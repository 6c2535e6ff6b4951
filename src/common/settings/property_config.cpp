/*
 * Splits a text into lines and each line at its first "=", and keeps the trimmed pairs in a map
 * for lookup and printing. Lines without "=" or without a key are skipped.
 */
#include "common/settings/property_config.h"

#include <algorithm>
#include <stdexcept>

#include "core/parse.h"

namespace Game::Common {

void PropertyConfig::AnalyzeConfig(std::string_view text) {
  while (!text.empty()) {
    // Either character ends a line, so "\r\n" yields an extra empty line, which is skipped below.
    // On the last line npos is cut to the text's size.
    const std::size_t end = std::min(text.find_first_of("\r\n"), text.size());
    const std::string_view line = core::Trim(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
    const std::size_t equals = line.find('=');
    if (line.starts_with('#') || equals == line.npos) continue;
    const std::string_view key = core::Trim(line.substr(0, equals));
    if (key.empty()) continue;
    // Later equals signs belong to the value: "a = b=c" gives "b=c" for "a".
    const std::string_view value = core::Trim(line.substr(equals + 1));
    if (!propertyDic.Insert(key, value)) throw std::invalid_argument("Same key was found");
  }
}

std::string PropertyConfig::operator[](std::string_view key) const {
  const core::Value* const value = propertyDic.Find(key);
  return value ? value->ToString() : "";
}

std::string PropertyConfig::ToString() const {
  std::string text;
  for (const auto& [key, value] : propertyDic) text += key.ToString() + " = " + value.ToString() + "\n";
  return text;
}

}  // namespace Game::Common
