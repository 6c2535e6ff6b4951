#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Game::Common {

/// Reads what the application package itself carries, before any store or archive is open.
class ResLoader {
 public:
  /// Reads a path, or an address inside the package that starts with "jar". Nothing, and a line in the log, when it
  /// cannot be read.
  static std::optional<std::string> SyncReadBytesByPath(const std::string& path);

  using TakeBytes = std::function<void(std::optional<std::string>)>;
  /// Reads it in a later frame. An empty path is logged and never calls back.
  static void ASyncReadBytesByPath(const std::string& path, TakeBytes callback);
};

}  // namespace Game::Common
