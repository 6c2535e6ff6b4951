#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Secrets of the player by name, such as a password: encrypted and authenticated at rest, readable by this user only,
/// apart from the settings. Main thread only.
class ProtectedStorage {
 public:
  /// Nothing when there is none, or when what is stored was damaged or made with another key.
  static std::optional<std::string> Get(std::string_view name);
  /// Throws when it cannot be stored.
  static void Set(std::string_view name, std::string_view secret);
  static void Delete(std::string_view name);
};

}  // namespace engine
