#pragma once

#include <memory>
#include <vector>

#include "engine/object.h"

namespace engine {

/// Holds destroyed objects until the frame ends, since callers may still be inside them. Main thread only.
class Graveyard {
 public:
  static void Bury(std::unique_ptr<Object> object) { graves_.push_back(std::move(object)); }
  /// Called by the frame loop.
  static void Clear() {
    while (!graves_.empty()) std::exchange(graves_, {}).clear();
  }

 private:
  static inline std::vector<std::unique_ptr<Object>> graves_;
};

}  // namespace engine
