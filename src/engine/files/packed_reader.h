#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>

#include "engine/files/descriptor.h"
#include "engine/files/store_index.h"

namespace engine {

/// Reads a packed store that nobody changes, such as the package's. It needs no right to write there, and neither makes
/// nor mends anything.
class PackedReader {
 public:
  /// Throws std::system_error when one of the three files is missing.
  explicit PackedReader(const std::string& folder);

  /// Empty when the entry is missing or damaged.
  std::optional<std::string> Get(const std::string& name) const;

 private:
  Descriptor data_;
  std::unordered_map<std::int32_t, StoreEntry> entries_;
};

}  // namespace engine
