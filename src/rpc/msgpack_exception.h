#pragma once

#include <stdexcept>
#include <string>

#include "core/value.h"

namespace com::zemo::msgpack {

/// Base of what the MessagePack codec throws.
class MsgPackException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Malformed or incomplete input.
class InvalidDataException : public MsgPackException {
 public:
  using MsgPackException::MsgPackException;
};

/// A value that MessagePack cannot hold, or an extension that the decoder does not know.
class UnsupportedTypeException : public MsgPackException {
 public:
  using MsgPackException::MsgPackException;
  static UnsupportedTypeException Create(const core::Value& value) {
    return UnsupportedTypeException("ZEMO MsgPacker unsupported type: " + std::string(core::Value::Name(value.kind())));
  }
};

}  // namespace com::zemo::msgpack
