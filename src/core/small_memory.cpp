/*
 * Opens a thread's free lists when it first gives a piece back, and empties them when it ends.
 */
#include "core/small_memory.h"

#include "core/debug_build.h"

namespace core {

/// Gives the thread's pieces back when it ends.
struct SmallMemoryKeeper {
  bool ended = false;
  ~SmallMemoryKeeper() {
    ended = true;
    SmallMemory::usable_ = false;
    for (auto& [first, size] : SmallMemory::free_) {
      while (first) ::operator delete(std::exchange(first, first->next));
      size = 0;
    }
  }
};

bool SmallMemory::Begin() noexcept {
  // Made on the thread's first call; its destructor runs at thread end.
  static thread_local SmallMemoryKeeper keeper;
  return usable_ = !kDebugBuild && !keeper.ended;
}

}  // namespace core
