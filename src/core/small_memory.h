#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <new>
#include <utility>

namespace core {

/// Memory for the many small pieces that dynamic values are made of. What a thread gives back it uses again, so taking
/// a piece costs a few instructions. A piece may be given back by another thread than the one that took it.
class SmallMemory {
 public:
  static void* Take(std::size_t size) {
    const std::size_t index = Index(size);
    if (index < kSizes) {
      if (Piece* const piece = free_[index].first) {
        free_[index] = {piece->next, free_[index].size - SizeOf(index)};
        return piece;
      }
      size = SizeOf(index);
    }
    return ::operator new(size);
  }
  /// `size` is what was asked for.
  static void Give(void* memory, std::size_t size) noexcept {
    const std::size_t index = Index(size);
    if (index >= kSizes || free_[index].size >= kKept || (!usable_ && !Begin())) return ::operator delete(memory);
    free_[index] = {new (memory) Piece{free_[index].first}, free_[index].size + SizeOf(index)};
  }

 private:
  friend struct SmallMemoryKeeper;

  static constexpr std::size_t kStep = 16, kSizes = 32;  // pieces of 16, 32 ... 512 bytes
  static constexpr std::size_t kKept = 256 << 10;        // bytes of each size

  struct Piece {
    Piece* next;
  };
  struct Free {
    Piece* first;
    std::size_t size;  // of all together
  };

  static std::size_t Index(std::size_t size) { return (size + kStep - 1) / kStep - 1; }
  static std::size_t SizeOf(std::size_t index) { return (index + 1) * kStep; }
  /// From a thread's first piece on. False under a sanitizer, which watches each piece, and once the thread is ending.
  static bool Begin() noexcept;

  static inline constinit thread_local bool usable_ = false;
  static inline constinit thread_local std::array<Free, kSizes> free_{};
};

/// For containers of values.
template <class T>
struct SmallAllocator {
  using value_type = T;

  SmallAllocator() = default;
  template <class U>
  SmallAllocator(const SmallAllocator<U>&) noexcept {}

  T* allocate(std::size_t count) {
    if (count > PTRDIFF_MAX / sizeof(T)) throw std::bad_array_new_length();
    return static_cast<T*>(SmallMemory::Take(count * sizeof(T)));
  }
  void deallocate(T* memory, std::size_t count) noexcept { SmallMemory::Give(memory, count * sizeof(T)); }
  friend bool operator==(const SmallAllocator&, const SmallAllocator&) { return true; }
};

/// Instead of new and delete.
template <class T, class... Args>
T* MakeSmall(Args&&... args) {
  void* const memory = SmallMemory::Take(sizeof(T));
  try {
    return new (memory) T(std::forward<Args>(args)...);
  } catch (...) {
    SmallMemory::Give(memory, sizeof(T));
    throw;
  }
}
template <class T>
void DropSmall(T* object) noexcept {
  object->~T();
  SmallMemory::Give(object, sizeof(T));
}

}  // namespace core
