#pragma once

#include <memory>
#include <vector>

#include "engine/object.h"

namespace engine {

/// Holds destroyed objects until the frame ends, since callers may still be inside them. Main thread only.
class Graveyard {
 public:
  /// Returns the object, which may still have something to end.
  template <class T>
  static T* Bury(std::unique_ptr<T> object) {
    T* const buried = object.get();
    graves_.push_back(std::move(object));
    return buried;
  }
  /// Called by the frame loop.
  static void Clear() {
    while (!graves_.empty()) std::exchange(graves_, {}).clear();
  }

 private:
  // Outlives the program: what is buried last would miss what other files have destroyed already.
  static inline auto& graves_ = *new std::vector<std::unique_ptr<Object>>;
};

}  // namespace engine
