/*
 * Tests the allocator for small pieces: pieces held together must not overlap, must lie on 16-byte
 * boundaries, and may be given back on another thread than the one that took them.
 */
#include "core/small_memory.h"

#include <gtest/gtest.h>

#include <cstring>
#include <thread>
#include <vector>

#include "core/value.h"

namespace core {
namespace {

TEST(SmallMemory, PiecesOfAllSizesAreApartAndAligned) {
  struct Piece {
    char* memory;
    std::size_t size;
  };
  for (int round = 0; round < 3; ++round) {
    std::vector<Piece> pieces;
    for (std::size_t size = 1; size < 600; ++size) {
      char* const memory = static_cast<char*>(SmallMemory::Take(size));
      EXPECT_EQ(reinterpret_cast<std::uintptr_t>(memory) % 16, 0u);
      // The low byte of the size marks the piece, 44 for 300, so an overlap with a neighbouring
      // size shows in its first or last byte.
      std::memset(memory, static_cast<int>(size), size);
      pieces.push_back({memory, size});
    }
    for (const Piece& piece : pieces) {
      EXPECT_EQ(piece.memory[0], static_cast<char>(piece.size));
      EXPECT_EQ(piece.memory[piece.size - 1], static_cast<char>(piece.size));
      SmallMemory::Give(piece.memory, piece.size);
    }
  }
}

TEST(SmallMemory, ValuesMayEndOnAnotherThread) {
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) {
    Value value(List(100, "a text that is too long to lie inside"));
    threads.emplace_back([value = std::move(value)]() mutable {
      // The value was made on the main thread, but its copies begin and end here, and so does the
      // captured value itself.
      for (int round = 0; round < 100; ++round) value = Value(value);
    });
  }
  for (std::thread& thread : threads) thread.join();
}

}  // namespace
}  // namespace core
