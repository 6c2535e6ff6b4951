#pragma once

#include <string>

#include "engine/object.h"

namespace Game::Common {

/// The link that opened the game, for scripts to interpret.
class DeepLinkManager final : public engine::Object {
 public:
  static DeepLinkManager& GetInstance();
  /// Empty without a link. It may hold an invitation or a login: the log shows its length only.
  std::string GetDeepLinkParams() const;
};

}  // namespace Game::Common
