#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <vector>

#include "core/debug_build.h"

namespace script {

/// Memory for one interpreter: it makes and drops millions of small pieces and knows the size of each, so they lie
/// close together in large blocks, without a header: texts among texts, tables among tables. What one gives back, the
/// next of its size takes; the blocks go when the interpreter does.
///
/// Scripts may hold as much as a phone with 3 GB can spare. Beyond that it says so with each request, but still gives:
/// it may be the host that asks, which could not go on without.
class ScriptMemory {
 public:
  /// Calls `exceeded` whenever it takes more of the system's memory than scripts may hold.
  explicit ScriptMemory(void (*exceeded)() noexcept) : exceeded_(exceeded) {}
  ScriptMemory(const ScriptMemory&) = delete;

  /// Allocates as lua_newstate wants it, with the ScriptMemory behind `self`.
  static void* Change(void* self, void* piece, std::size_t oldSize, std::size_t newSize) noexcept;
  bool isExceeded() const;

 private:
  struct Piece {
    Piece* next;
  };
  struct Pieces {                          // of one size
    Piece* free = nullptr;                 // given back
    char *next = nullptr, *end = nullptr;  // what is left of its last block
  };
  static constexpr std::size_t kStep = 8, kLargest = 256, kBlock = 32 * 1024;  // bytes; numbers must lie on a step

  /// Sanitizers watch each piece.
  static bool IsSmall(std::size_t size) { return !core::kDebugBuild && size <= kLargest; }
  void* Take(std::size_t size) noexcept;
  void Give(void* piece, std::size_t size) noexcept;
  /// The system's memory: for a large piece, new or not.
  void* Resize(void* piece, std::size_t oldSize, std::size_t newSize) noexcept;
  bool Begin(Pieces& pieces) noexcept;

  void (*const exceeded_)() noexcept;
  std::size_t used_ = 0;  // bytes in all pieces
  std::array<Pieces, kLargest / kStep> small_{};
  std::vector<std::unique_ptr<char[]>> blocks_;
};

}  // namespace script
