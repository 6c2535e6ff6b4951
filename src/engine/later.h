#pragma once

#include <functional>
#include <utility>

#include "engine/object.h"

namespace engine {

/// A reference to an asset that is made when somebody first asks for it, and never if nobody does.
template <class T>
class Later {
 public:
  using Awaited = T;

  Later() = default;
  Later(T* made) : made_(made) {}
  explicit Later(std::function<T*()> make) : make_(std::move(make)) {}

  bool isMade() const { return !make_; }
  /// Null when there is none.
  T* get() const {
    if (make_) made_ = std::exchange(make_, nullptr)();
    return made_.get();
  }

 private:
  mutable std::function<T*()> make_;
  mutable Ptr<T> made_;
};

}  // namespace engine
