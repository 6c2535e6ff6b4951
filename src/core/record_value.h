#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/fields.h"
#include "core/value.h"

/// Records and dynamic values: what crosses to scripts, JSON and content, by the fields that a record lists.
namespace core {

namespace detail {
template <class T>
constexpr bool kIsVector = false;
template <class T, class Allocator>
constexpr bool kIsVector<std::vector<T, Allocator>> = true;
template <class T>
constexpr bool kIsOptional = false;
template <class T>
constexpr bool kIsOptional<std::optional<T>> = true;
}  // namespace detail

/// Numbers and enumerations keep their kind, vectors become lists, records maps by field name.
template <class T>
Value ToValue(const T& value) {
  if constexpr (detail::kIsVector<T>) {
    List list;
    list.reserve(value.size());
    for (const auto& item : value) list.push_back(ToValue(item));
    return Value(std::move(list));
  } else if constexpr (detail::kIsOptional<T>) {
    return value ? ToValue(*value) : Value();
  } else if constexpr (Record<T>) {
    Map map;
    EachField(value, [&](std::string_view name, const auto& member) { map.Insert(name, ToValue(member)); });
    return Value(std::move(map));
  } else {
    return Value(value);
  }
}

/// Fills `out` from a value; false when it does not fit. A list or a record may then be filled in part. Names that the
/// record does not have are ignored, fields without a value stay as they are.
template <class T>
bool FromValue(const Value& value, T& out) {
  if constexpr (std::is_same_v<T, Value>) {
    out = value;
  } else if (value.kind() == Value::Kind::Foreign) {
    return FromValue(value.foreign().Copy(), out);
  } else if constexpr (std::is_same_v<T, bool>) {
    if (value.kind() != Value::Kind::Bool) return false;
    out = value.boolean();
  } else if constexpr (std::is_enum_v<T>) {
    std::underlying_type_t<T> number;
    if (!FromValue(value, number)) return false;
    out = static_cast<T>(number);
  } else if constexpr (std::is_arithmetic_v<T>) {
    const std::optional<T> number = value.Number<T>();
    if (!number) return false;
    out = *number;
  } else if constexpr (std::is_same_v<T, std::string>) {
    if (!value.isText()) return false;
    out = value.text();
  } else if constexpr (std::is_same_v<T, Bytes>) {
    if (value.kind() != Value::Kind::Bytes) return false;
    out.data = value.bytes();
  } else if constexpr (std::is_same_v<T, Map>) {
    if (value.kind() != Value::Kind::Map) return false;
    out = value.map();
  } else if constexpr (detail::kIsOptional<T>) {
    if (value.isNil()) {
      out.reset();
      return true;
    }
    return FromValue(value, out.emplace());
  } else if constexpr (detail::kIsVector<T>) {
    if (value.kind() != Value::Kind::List) return false;
    out.clear();
    for (const Value& item : value.list()) {
      typename T::value_type element{};
      if (!FromValue(item, element)) return false;
      out.push_back(std::move(element));
    }
  } else {
    static_assert(Record<T>, "a record must list its fields");
    if (value.kind() != Value::Kind::Map) return false;
    bool fits = true;
    EachField(out, [&](std::string_view name, auto& member) {
      if (const Value* found = value.map().Find(name)) fits = FromValue(*found, member) && fits;
    });
    return fits;
  }
  return true;
}

/// The field of that name, or nothing when the record has none.
template <Record T>
std::optional<Value> GetField(const T& record, std::string_view wanted) {
  std::optional<Value> found;
  EachField(record, [&](std::string_view name, const auto& member) {
    if (name == wanted) found = ToValue(member);
  });
  return found;
}

/// False when the record has no such field or the value does not fit it.
template <Record T>
bool SetField(T& record, std::string_view wanted, const Value& value) {
  bool done = false;
  EachField(record, [&](std::string_view name, auto& member) {
    if (name == wanted) done = FromValue(value, member);
  });
  return done;
}

}  // namespace core
