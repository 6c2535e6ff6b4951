#pragma once

#include <string>
#include <string_view>

namespace engine::UI {

/// For languages such as Arabic and Hebrew, in texts that are drawn from left to right.
class RightToLeft {
 public:
  static inline bool isOn = false;
  /// Puts each line into the order in which it is drawn. Latin words and numbers inside it stay readable.
  static std::string Reorder(std::string_view text);
};

}  // namespace engine::UI
