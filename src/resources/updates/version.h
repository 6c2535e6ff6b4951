#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace Game::Common {

/// Three numbers that are compared from left to right.
class Version {
 public:
  Version() = default;
  Version(int major, int minor, int build) : major(major), minor(minor), build(build) {}

  /// Returns 1.0.0 with what the text says, see Set.
  static Version Parse(std::string_view text);
  /// Takes one to three numbers with dots between them and leaves the others; a text with more changes nothing, an
  /// empty one counts as "1.0.0". Throws std::invalid_argument or std::overflow_error, and changes nothing, when a part
  /// is no number.
  void Set(std::string_view text);

  /// Returns a negative number when this one is older, 0 when they are equal.
  std::int64_t CompareTo(const Version& other) const;
  std::string ToString() const;

  friend auto operator<=>(const Version&, const Version&) = default;

  int major = 1, minor = 0, build = 0;
};

}  // namespace Game::Common
