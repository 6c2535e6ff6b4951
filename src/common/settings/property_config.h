#pragma once

#include <string>
#include <string_view>

#include "core/value.h"

namespace Game::Common {

/// Texts by name, read from lines of the form "key = value"; lines that begin with "#" are comments.
class PropertyConfig {
 public:
  PropertyConfig() = default;
  explicit PropertyConfig(std::string_view text) { AnalyzeConfig(text); }

  /// Adds the lines of a text. Throws std::invalid_argument at a key that is there already; what came before it stays.
  void AnalyzeConfig(std::string_view text);

  /// Empty when there is none.
  std::string operator[](std::string_view key) const;
  void Set(std::string_view key, std::string_view value) { propertyDic[key] = value; }
  std::string ToString() const;

 private:
  core::Map propertyDic;
};

}  // namespace Game::Common
