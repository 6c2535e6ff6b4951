#include "core/small_memory.h"

namespace core {
namespace {

#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
constexpr bool kWatched = true;
#else
constexpr bool kWatched = false;
#endif

}  // namespace

/// Gives the thread's pieces back when it ends.
struct SmallMemoryKeeper {
  bool ended = false;
  ~SmallMemoryKeeper() {
    ended = true;
    SmallMemory::usable_ = false;
    for (auto& [first, count] : SmallMemory::free_) {
      while (first) ::operator delete(std::exchange(first, first->next));
      count = 0;
    }
  }
};

bool SmallMemory::Begin() noexcept {
  static thread_local SmallMemoryKeeper keeper;
  return usable_ = !kWatched && !keeper.ended;
}

}  // namespace core
