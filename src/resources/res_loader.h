#pragma once

#include <optional>
#include <string>

namespace Game::Common {

/// Reads what the application package itself carries, before any store or archive is open.
class ResLoader {
 public:
  /// A path, or an address inside the package that starts with "jar". Nothing, and a line in the log, when it cannot be
  /// read.
  static std::optional<std::string> SyncReadBytesByPath(const std::string& path);
};

}  // namespace Game::Common
