#pragma once

#include <cstddef>
#include <cstdint>
#include <new>

namespace core {

/// Memory for thousands of objects that are made one after the other and mostly die together, such as the rows of a
/// sheet: each takes the next bytes of a slab, and a slab is given back with the last object in it. Main thread only.
class SlabMemory {
 public:
  static void* Take(std::size_t size) {
    size = (size + sizeof(Piece) + kAlignment - 1) & ~(kAlignment - 1);
    if (size > kLargest) return ::operator new(size);
    if (size > static_cast<std::size_t>(end_ - next_)) Begin();
    ++slab_->pieces;
    auto* const piece = new (next_) Piece{slab_};
    next_ += size;
    return piece + 1;
  }
  /// `size` is what was asked for.
  static void Give(void* memory, std::size_t size) noexcept {
    if (size + sizeof(Piece) > kLargest) return ::operator delete(memory);
    Release((static_cast<Piece*>(memory) - 1)->slab);
  }

 private:
  static constexpr std::size_t kSlab = 32 * 1024, kAlignment = 8;
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
  static constexpr std::size_t kLargest = 0;  // the sanitizer watches each piece
#else
  static constexpr std::size_t kLargest = kSlab / 8;
#endif

  struct Slab {
    std::size_t pieces;  // alive, and one while new pieces are taken from it
  };
  struct Piece {
    Slab* slab;
  };

  static void Release(Slab* slab) noexcept {
    if (--slab->pieces == 0) ::operator delete(slab);
  }
  static void Begin() {
    void* const memory = ::operator new(kSlab);
    if (slab_) Release(slab_);
    slab_ = new (memory) Slab{1};
    next_ = static_cast<char*>(memory) + sizeof(Slab);
    end_ = static_cast<char*>(memory) + kSlab;
  }

  static inline Slab* slab_ = nullptr;
  static inline char* next_ = nullptr;
  static inline char* end_ = nullptr;
};

/// Lets the process keep what it frees: the next scene needs as much, and fresh pages are the dearest memory there is.
/// Once, at the start.
void KeepFreedMemory();

/// For containers, and for std::allocate_shared.
template <class T>
struct SlabAllocator {
  using value_type = T;

  SlabAllocator() = default;
  template <class U>
  SlabAllocator(const SlabAllocator<U>&) noexcept {}

  static_assert(alignof(T) <= alignof(void*));

  T* allocate(std::size_t count) {
    if (count > PTRDIFF_MAX / sizeof(T)) throw std::bad_array_new_length();
    return static_cast<T*>(SlabMemory::Take(count * sizeof(T)));
  }
  void deallocate(T* memory, std::size_t count) noexcept { SlabMemory::Give(memory, count * sizeof(T)); }
  friend bool operator==(const SlabAllocator&, const SlabAllocator&) { return true; }
};

}  // namespace core
