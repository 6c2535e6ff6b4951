#pragma once

#include <string>

#include "core/value.h"
#include "rpc/msgpack_exception.h"

namespace com::zemo::msgpack {

/// Writes values as MessagePack, each in its smallest form. Any thread.
class MsgPacker {
 public:
  /// Appends to the stream. Throws UnsupportedTypeException for objects and functions, wherever they are nested; what
  /// was written before stays in the stream.
  static void Pack(std::string& stream, const core::Value& value);
  static void Pack(std::string& stream, const core::Map& map);
};

}  // namespace com::zemo::msgpack
