/*
 * Serves an interpreter's requests from two sources: outside debug builds, pieces of up to 256
 * bytes are cut from blocks of 32 KB, and the rest comes from realloc. Change sorts a request into
 * taking, giving back, moving or resizing. Take prefers a piece given back earlier to cutting a
 * new one.
 */
#include "script/host/script_memory.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <new>
#include <utility>

namespace script {
namespace {

constexpr std::size_t kMost = 256 << 20;       // bytes
constexpr std::size_t kMostAtOnce = 64 << 20;  // which is refused: one call of a script could ask for all there is

}  // namespace

bool ScriptMemory::isExceeded() const {
  return used_ > kMost;
}

void* ScriptMemory::Change(void* self, void* piece, std::size_t oldSize, std::size_t newSize) noexcept {
  auto& memory = *static_cast<ScriptMemory*>(self);
  if (!piece) return newSize == 0 ? nullptr : memory.Take(newSize);  // the old size is a kind of value then
  if (newSize == 0) {
    memory.Give(piece, oldSize);
    return nullptr;
  }
  // realloc cannot handle what was cut from a block, so as soon as one of the two sizes is small,
  // the content is copied.
  if (!IsSmall(oldSize) && !IsSmall(newSize)) return memory.Resize(piece, oldSize, newSize);
  void* const moved = memory.Take(newSize);
  if (!moved) return nullptr;
  std::memcpy(moved, piece, std::min(oldSize, newSize));
  memory.Give(piece, oldSize);
  return moved;
}

void* ScriptMemory::Take(std::size_t size) noexcept {
  if (!IsSmall(size)) return Resize(nullptr, 0, size);
  used_ += size;
  // 20 bytes, for example, belong to index 19 / 8 = 2, whose pieces are 24 bytes long.
  Pieces& pieces = small_[(size - 1) / kStep];
  if (pieces.free) return std::exchange(pieces.free, pieces.free->next);
  size = (size + kStep - 1) / kStep * kStep;
  if (size > static_cast<std::size_t>(pieces.end - pieces.next) && !Begin(pieces)) return nullptr;
  return std::exchange(pieces.next, pieces.next + size);
}

void ScriptMemory::Give(void* piece, std::size_t size) noexcept {
  used_ -= size;
  if (!IsSmall(size)) return std::free(piece);
  // The list of free pieces lies in the pieces themselves.
  Piece*& first = small_[(size - 1) / kStep].free;
  first = new (piece) Piece{first};
}

void* ScriptMemory::Resize(void* piece, std::size_t oldSize, std::size_t newSize) noexcept {
  void* const changed = newSize > kMostAtOnce ? nullptr : std::realloc(piece, newSize);
  if (!changed) return nullptr;
  // When a piece shrinks, the unsigned difference wraps around, and the sum still comes out right.
  used_ += newSize - oldSize;
  if (isExceeded() && newSize > oldSize) exceeded_();
  return changed;
}

/// The rest of the last block is lost: less than a piece.
bool ScriptMemory::Begin(Pieces& pieces) noexcept {
  try {
    blocks_.push_back(std::make_unique_for_overwrite<char[]>(kBlock));
  } catch (const std::bad_alloc&) {
    return false;
  }
  pieces.next = blocks_.back().get();
  pieces.end = pieces.next + kBlock;
  // For small pieces the limit is checked only here, once for each block.
  if (isExceeded()) exceeded_();
  return true;
}

}  // namespace script
