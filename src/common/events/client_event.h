#pragma once

#include <optional>
#include <type_traits>

#include "common/pools/class_obj_pool.h"
#include "core/record_value.h"
#include "engine/object.h"

namespace Game::Common {

/// An event under way. It goes back to its pool when the last handler returns: handlers copy what they keep.
class ClientEvent final : public PooledClassObject {
 public:
  int eventId() const { return eventId_; }
  const core::List& eventParams() const { return eventParams_; }

  void SetEvent(int eventId, core::List&& args) {
    eventId_ = eventId;
    eventParams_ = std::move(args);
  }
  void Reset() {
    eventParams_.clear();
    eventId_ = -1;
  }
  void OnRelease() override { Reset(); }

  /// Returns nil when there is no such argument.
  const core::Value& GetParam(int index) const;

  /// Returns the argument as a T: bool, a number of exactly this kind (from a script: of any kind that holds it), an
  /// enumeration, a pointer to an object, or what core::FromValue reads: texts, lists, records. T's default when it is
  /// absent; the default and a logged error when it is of another type.
  template <class T>
  T GetParameter(int index) const {
    const core::Value& value = GetParam(index);
    if (value.isNil()) return T{};
    if (std::optional<T> found = As<T>(value)) return std::move(*found);
    LogTypeError();
    return T{};
  }
  /// Reads it without logging: false, and T's default, when it is absent or of another type.
  template <class T>
  bool GetParameter(int index, T& value) const {
    std::optional<T> found = As<T>(GetParam(index));
    value = found ? std::move(*found) : T{};
    return found.has_value();
  }

 private:
  template <class T>
  static std::optional<T> As(const core::Value& value) {
    if constexpr (std::is_pointer_v<T>) {
      T object = value.object<std::remove_pointer_t<T>>();
      return object ? std::optional<T>(object) : std::nullopt;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      if (!value.isLooseNumber()) return value.Exact<T>();
      T found{};
      return core::FromValue(value, found) ? std::optional<T>(found) : std::nullopt;
    } else {
      T found{};
      return core::FromValue(value, found) ? std::optional<T>(std::move(found)) : std::nullopt;
    }
  }
  static void LogTypeError();

  core::List eventParams_;
  int eventId_ = -1;
};

}  // namespace Game::Common
