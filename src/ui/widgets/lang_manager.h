#pragma once

#include <span>
#include <string>

#include "common/log/singleton.h"
#include "core/value.h"

namespace Game::Common {

/// Finds texts by their ConfText ids, in the language of the client.
class LangManager : public Singleton<LangManager> {
 public:
  /// Empty, and logged, when there is none.
  std::string GetLangValue(int key) const;
  /// Returns a text with values in place of {0}, {1} and so on; see core/format_text.h.
  std::string GetLangValue(int key, std::span<const core::Value> replaces) const;
  void Clear() {}  // scripts call it
};

}  // namespace Game::Common
