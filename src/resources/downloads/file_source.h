#pragma once

#include <string>

namespace Game::Common {

/// A folder on the servers.
struct FileSource {
  std::string address;
  std::string alternative = {};  // has the same, for when the first does not answer; empty for none

  const std::string& Address(bool other) const { return other && !alternative.empty() ? alternative : address; }
};

}  // namespace Game::Common
