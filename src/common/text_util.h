#pragma once

#include <string>

namespace Game::Common {

/// How text labels show numbers.
class TextUtil {
 public:
  static inline int FormatMinNum = 1000;  // smaller ones stay as they are

  /// Writes a number from FormatMinNum on as the script function Util.FormatNumber does for this type of label. Other
  /// texts, and all of a normal label, stay as they are. Main thread only.
  static std::string FormatNum(const std::string& text, int type);
  static bool CheckNormal(int type) { return type == 1; }
};

}  // namespace Game::Common
