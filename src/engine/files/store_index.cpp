#include "engine/files/store_index.h"

#include <fcntl.h>
#include <xxh_x86dispatch.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <vector>

#include "engine/files/file.h"

namespace engine {
namespace {

constexpr std::uint32_t kMagic = 0x31785349;
constexpr std::uint64_t kFewChanges = 64 << 10;     // bytes
constexpr std::size_t kEntriesOfATablePiece = 128;  // what one damaged spot can cost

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
  return piece.append(raw, entries.size_bytes());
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

std::uint64_t StoreEntry::Checksum(std::int32_t key, std::string_view bytes) {
  return XXH3_64bits_withSeed(bytes.data(), bytes.size(), static_cast<std::uint32_t>(key));
}

StoreIndex::StoreIndex(const std::string& indexPath, const std::string& fragmentPath, Use use)
    : copies_{{{indexPath, {}}, {fragmentPath, {}}}} {
  for (Copy& copy : copies_) {
    copy.file.emplace(copy.path, use == Use::Read ? O_RDONLY : Descriptor::AllowedFlags(copy.path));
  }
}

bool StoreIndex::Read(const std::function<void(const StoreEntry&)>& report) {
  std::map<std::uint64_t, std::vector<StoreEntry>> pieces;
  std::array<std::vector<std::uint64_t>, 2> found;
  bool filled = true;
  for (std::size_t i = 0; i < copies_.size(); ++i) {
    const std::string bytes = ReadAll(*copies_[i].file);
    filled = filled && !bytes.empty();
    Piece piece;
    for (std::uint64_t& end = copies_[i].end; FindPiece(bytes, end, piece); end = piece.end) {
      found[i].push_back(piece.sequence);
      pieces.try_emplace(piece.sequence, std::move(piece.entries));
    }
  }
  unequal_ = found[0] != found[1];
  if (pieces.empty()) return !filled;
  sequence_ = pieces.rbegin()->first;
  const std::uint64_t rewrite = sequence_ >> 32 << 32;  // a crash may have left one file as it was before
  pieces.erase(pieces.begin(), pieces.lower_bound(rewrite));
  for (const auto& [sequence, entries] : pieces) std::ranges::for_each(entries, report);
  return pieces.size() == sequence_ - rewrite;
}

/// The second file follows when the system likes: it is only needed when the first one is damaged.
void StoreIndex::Append(std::span<const StoreEntry> changes) {
  const std::string piece = MakePiece(sequence_ + 1, changes);
  for (Copy& copy : copies_) copy.file->WriteAt(copy.end, piece);
  copies_[0].file->Flush();
  for (Copy& copy : copies_) copy.end += piece.size();
  ++sequence_;
}

bool StoreIndex::untidy(std::size_t entries) const {
  return unequal_ || copies_[0].end > std::max<std::uint64_t>(kFewChanges, 3 * entries * sizeof(StoreEntry));
}

void StoreIndex::Rewrite(std::span<const StoreEntry> entries) {
  std::uint64_t sequence = ((sequence_ >> 32) + 1) << 32;
  std::string table;
  do {
    const auto some = entries.first(std::min(entries.size(), kEntriesOfATablePiece));
    table += MakePiece(++sequence, some);
    entries = entries.subspan(some.size());
  } while (!entries.empty());
  unequal_ = true;
  for (Copy& copy : copies_) {
    ReplaceFile(copy.path, table);
    copy.file.emplace(copy.path, O_RDWR);
    copy.end = table.size();
    sequence_ = sequence;
  }
  unequal_ = false;
}

}  // namespace engine
