#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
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

/// A class whose values travel as themselves and not as a map of their fields, since scripts know them: it says
/// `static constexpr bool kWhole = true;`, as vectors and colours do.
template <class T>
concept Whole = requires {
  requires T::kWhole;
};

/// Something of a host class inside a dynamic value.
class Boxed : public Foreign {
 public:
  Boxed(const std::type_info& type, const void* held) : type(type), held(held) {}

  const std::type_info& type;
  const void* const held;
};
template <class T>
class Box final : public Boxed {
 public:
  explicit Box(T value) : Boxed(typeid(T), &value_), value_(std::move(value)) {}

  const T& value() const { return value_; }
  Value Copy() const override;
  bool Same(const Foreign& other) const override {
    const auto* box = dynamic_cast<const Box*>(&other);
    if constexpr (std::equality_comparable<T>) return box && box->value_ == value_;
    return box == this;
  }

 private:
  T value_;
};

/// Numbers and enumerations keep their kind, vectors become lists, records maps by field name.
template <class T>
Value ToValue(const T& value);
/// A record by field name.
template <Record T>
Map ToMap(const T& record);

template <class T>
Value ToValue(const T& value) {
  if constexpr (detail::kIsVector<T>) {
    List list;
    list.reserve(value.size());
    for (const auto& item : value) list.push_back(ToValue(item));
    return Value(std::move(list));
  } else if constexpr (detail::kIsOptional<T>) {
    return value ? ToValue(*value) : Value();
  } else if constexpr (Whole<T>) {
    return Value(std::make_shared<Box<T>>(value));
  } else if constexpr (Record<T>) {
    return Value(ToMap(value));
  } else {
    return Value(value);
  }
}

template <Record T>
Map ToMap(const T& record) {
  Map map;
  EachField(record, [&](std::string_view name, const auto& member) { map.Insert(name, ToValue(member)); });
  return map;
}

template <class T>
Value Box<T>::Copy() const {
  if constexpr (Record<T>) return Value(ToMap(value_));
  return {};
}

/// Fills `out` from a value; false when it does not fit. A list or a record may then be filled in part. Names that the
/// record does not have are ignored, fields without a value stay as they are.
template <class T>
bool FromValue(const Value& value, T& out) {
  if constexpr (std::is_same_v<T, Value>) {
    out = value;
  } else if (value.kind() == Value::Kind::Foreign) {
    if constexpr (Whole<T> || Record<T>) {
      if (const auto* box = dynamic_cast<const Box<T>*>(&value.foreign())) {
        out = box->value();
        return true;
      }
    }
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
