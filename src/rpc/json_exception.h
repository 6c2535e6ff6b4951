#pragma once

#include <stdexcept>
#include <string>

#include "core/value.h"

namespace com::zemo::common {

/// Base of what the JSON reader and writer throw.
class JsonException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Text that is not acceptable JSON.
class InvalidJsonException : public JsonException {
 public:
  using JsonException::JsonException;
};

/// Good JSON whose root is of the wrong kind.
class JsonTypeException : public JsonException {
 public:
  using JsonException::JsonException;
};

/// A value, or a map's key, that JSON cannot hold.
class UnsupportedTypeException : public JsonException {
 public:
  using JsonException::JsonException;
  static UnsupportedTypeException Create(const core::Value& value) {
    return UnsupportedTypeException("ZemoJson unsupported type: " + std::string(core::Value::Name(value.kind())));
  }
  static UnsupportedTypeException DictionaryKey(const core::Value& key) {
    return UnsupportedTypeException("ZemoJson unsupported object key type: " +
                                    std::string(core::Value::Name(key.kind())));
  }
};

}  // namespace com::zemo::common
