#pragma once

#include <cstddef>
#include <string_view>

#include "core/value.h"
#include "rpc/msgpack_exception.h"

namespace com::zemo::msgpack {

/// Reads MessagePack into values that keep the width and sign of each number's wire form; a text that is not UTF-8
/// becomes bytes. Any thread.
class MsgUnpacker {
 public:
  /// Containers may lie this deep in each other.
  static constexpr int kMaxDepth = 128;

  /// The one map that fills `length` bytes from `offset` on, or all that follow when length is 0. Throws
  /// InvalidDataException and UnsupportedTypeException; std::invalid_argument for a map with a nil or repeated key.
  static core::Map Unpack(std::string_view binary, std::size_t offset = 0, std::size_t length = 0);
  /// Reads one value of any kind at `offset`; *endOffset becomes the position after it.
  static core::Value Unpack(std::string_view binary, std::size_t offset, std::size_t* endOffset);
};

}  // namespace com::zemo::msgpack
