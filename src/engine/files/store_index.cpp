#include "engine/files/store_index.h"

#include <fcntl.h>
#include <xxhash.h>

#include <algorithm>
#include <cstring>
#include <vector>

#include "engine/files/file.h"

namespace engine {
namespace {

constexpr std::uint32_t kMagic = 0x31785349;
constexpr std::uint64_t kFewFragments = 64 << 10;  // bytes

/// A piece on disk: this, then `count` entries.
struct Header {
  std::uint32_t magic = kMagic;
  std::uint32_t count = 0;
  std::uint64_t sequence = 0;
  std::uint64_t checksum = 0;

  std::uint64_t Checksum(const char* entries) const {
    return XXH3_64bits_withSeed(entries, count * sizeof(StoreEntry), XXH3_64bits(this, offsetof(Header, checksum)));
  }
};
static_assert(sizeof(Header) == 24 && sizeof(StoreEntry) == 24, "a piece begins at a multiple of this");

std::string MakePiece(std::uint64_t sequence, std::span<const StoreEntry> entries) {
  const char* raw = reinterpret_cast<const char*>(entries.data());
  Header header{.count = static_cast<std::uint32_t>(entries.size()), .sequence = sequence};
  header.checksum = header.Checksum(raw);
  std::string piece(reinterpret_cast<const char*>(&header), sizeof header);
  piece.append(raw, entries.size_bytes());
  return piece + piece;
}

struct Piece {
  std::uint64_t sequence = 0;
  std::vector<StoreEntry> entries;
  std::size_t end = 0;  // in the file
};

/// The next whole piece at or after `at`; what is damaged is passed over.
bool FindPiece(std::string_view file, std::size_t at, Piece& piece) {
  Header header;
  for (; at + sizeof header <= file.size(); at += sizeof header) {
    std::memcpy(&header, file.data() + at, sizeof header);
    const char* raw = file.data() + at + sizeof header;
    const std::size_t left = file.size() - at - sizeof header;
    if (header.magic != kMagic || header.count > left / sizeof(StoreEntry)) continue;
    if (header.checksum != header.Checksum(raw)) continue;
    piece.sequence = header.sequence;
    piece.entries.resize(header.count);
    if (header.count) std::memcpy(piece.entries.data(), raw, header.count * sizeof(StoreEntry));
    piece.end = at + sizeof header + header.count * sizeof(StoreEntry);
    return true;
  }
  return false;
}

std::string ReadAll(const Descriptor& file) {
  std::string bytes(file.Size(), '\0');
  bytes.resize(file.ReadAt(0, bytes.data(), bytes.size()));
  return bytes;
}

}  // namespace

StoreIndex::StoreIndex(const std::string& indexPath, const std::string& fragmentPath)
    : indexPath_(indexPath), fragments_(fragmentPath, O_RDWR | O_CREAT) {}

bool StoreIndex::Read(const std::function<void(const StoreEntry&)>& tell) {
  bool complete = true;
  Piece piece;
  const auto take = [&] {
    std::ranges::for_each(piece.entries, tell);
    sequence_ = piece.sequence;
  };
  const std::string index = ReadAll(Descriptor(indexPath_, O_RDONLY | O_CREAT));
  indexSize_ = index.size();
  if (FindPiece(index, 0, piece)) {
    take();
  } else {
    complete = index.empty();
  }
  const std::string fragments = ReadAll(fragments_);
  while (FindPiece(fragments, end_, piece)) {
    end_ = piece.end;
    if (piece.sequence <= sequence_) continue;  // the second copy, or older than the index
    complete = complete && piece.sequence == sequence_ + 1;
    take();
  }
  return complete;
}

void StoreIndex::Append(std::span<const StoreEntry> changes) {
  const std::string piece = MakePiece(sequence_ + 1, changes);
  fragments_.WriteAt(end_, piece);
  fragments_.Flush();
  end_ += piece.size();
  ++sequence_;
}

bool StoreIndex::scattered() const {
  return end_ > std::max(kFewFragments, 2 * indexSize_);
}

void StoreIndex::Rewrite(std::span<const StoreEntry> entries) {
  const std::string piece = MakePiece(sequence_, entries);
  ReplaceFile(indexPath_, piece);
  indexSize_ = piece.size();
  fragments_.SetSize(0);
  end_ = 0;
}

}  // namespace engine
