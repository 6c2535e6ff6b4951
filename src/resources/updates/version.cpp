/*
 * Parses, compares and prints version numbers of three parts.
 */
#include "resources/updates/version.h"

#include <algorithm>
#include <array>

#include "core/parse.h"

namespace Game::Common {

Version Version::Parse(std::string_view text) {
  Version version;
  version.Set(text);
  return version;
}

void Version::Set(std::string_view text) {
  text = text.empty() ? "1.0.0" : core::Trim(text);
  if (std::ranges::count(text, '.') > 2) return;
  // Works on a copy, so a part that throws leaves the version as it was. Parts that the text lacks
  // keep their value: "2.5" set on 1.0.7 gives 2.5.7.
  std::array parts{major, minor, build};
  for (int& part : parts) {
    const std::size_t dot = text.find('.');
    part = core::ParseNumber<int>(text.substr(0, dot));
    if (dot == text.npos) break;
    text.remove_prefix(dot + 1);
  }
  major = parts[0];
  minor = parts[1];
  build = parts[2];
}

// The first part that differs decides. Widening before the subtraction keeps the difference from
// overflowing int.
std::int64_t Version::CompareTo(const Version& other) const {
  if (major != other.major) return std::int64_t{major} - other.major;
  if (minor != other.minor) return std::int64_t{minor} - other.minor;
  return std::int64_t{build} - other.build;
}

std::string Version::ToString() const {
  return std::to_string(major) + "." + std::to_string(minor) + "." + std::to_string(build);
}

}  // namespace Game::Common
