#pragma once

#include <map>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "rpc/message.h"

/// Reads the fields of answers: a list as a std::vector or a std::set, a map as a std::map, each element as
/// com::zemo::Convert takes it. What does not fit throws.
namespace com::zemo::mirl {

template <class T>
struct ReadAs {
  static constexpr bool kCollection = false;
  static T Read(const core::Value& value) { return Convert<T>(value); }
};

template <class T>
T ReadValue(const core::Value& value) {
  return ReadAs<T>::Read(value);
}

/// A nil list in it is left out; a nil map does not fit.
template <class T>
struct ReadAs<std::vector<T>> {
  static constexpr bool kCollection = true;
  static std::vector<T> Read(const core::Value& value) {
    std::vector<T> list;
    list.reserve(value.list().size());
    for (const core::Value& element : value.list()) {
      if (ReadAs<T>::kCollection && !requires { typename T::mapped_type; } && element.isNil()) continue;
      list.push_back(ReadValue<T>(element));
    }
    return list;
  }
};
template <class T>
struct ReadAs<std::set<T>> {
  static constexpr bool kCollection = true;
  static std::set<T> Read(const core::Value& value) {
    std::set<T> set;
    for (const core::Value& element : value.list()) set.insert(ReadValue<T>(element));
    return set;
  }
};
/// Keys that become equal do not fit.
template <class K, class V>
struct ReadAs<std::map<K, V>> {
  static constexpr bool kCollection = true;
  static std::map<K, V> Read(const core::Value& value) {
    std::map<K, V> map;
    for (const auto& [key, element] : value.map()) {
      if (!map.emplace(ReadValue<K>(key), ReadValue<V>(element)).second) {
        throw std::invalid_argument("two keys of the map are the same");
      }
    }
    return map;
  }
};

/// A field that may be absent; one that is no number may be nil, too.
struct Maybe {
  const char* key;
};

/// Reads the field of that name. Of an absent or nil one a text is none, or empty; everything else throws.
template <class T>
void ReadField(const proto::Message& answer, const char* key, T& result) {
  result = ReadValue<T>(answer.Want(key));
}
template <class T>
requires(ReadAs<T>::kCollection) void ReadField(const proto::Message& answer, const char* key,
                                                std::optional<T>& result) {
  result = ReadValue<T>(answer.Want(key));
}
/// Leaves the result as it is when the field is not there; a set is empty then.
template <class T>
void ReadField(const proto::Message& answer, Maybe field, T& result) {
  const core::Value* value = answer.payload.Find(field.key);
  if (value && (std::is_arithmetic_v<T> || !value->isNil())) return ReadField(answer, field.key, result);
  if constexpr (std::is_same_v<T, std::optional<std::set<std::int64_t>>>) result.emplace();
}

}  // namespace com::zemo::mirl
