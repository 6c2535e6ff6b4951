/*
 * Loads the table of a packed store once, then answers Get with a read from the data file and a
 * comparison of checksums.
 */
#include "engine/files/packed_reader.h"

#include <fcntl.h>

#include <algorithm>

#include "engine/files/packed_store.h"

namespace engine {

PackedReader::PackedReader(const std::string& folder) : data_(PackedStore::Files::In(folder).data, O_RDONLY) {
  const PackedStore::Files files = PackedStore::Files::In(folder);
  StoreIndex(files.index, files.fragment, StoreIndex::Use::Read).Read([this](const StoreEntry& entry) {
    entries_[entry.key] = entry;
  });
}

std::optional<std::string> PackedReader::Get(const std::string& name) const {
  const auto found = entries_.find(PackedStore::Hash(name));
  if (found == entries_.end()) return std::nullopt;
  const StoreEntry& entry = found->second;
  // The file's size caps the room, so a damaged size in the table cannot ask for more than the
  // file holds. Bytes that are cut off then fail the checksum.
  std::string bytes(std::min<std::uint64_t>(entry.size, data_.Size()), '\0');
  bytes.resize(data_.ReadAt(entry.position, bytes.data(), bytes.size()));
  if (StoreEntry::Checksum(entry.key, bytes) != entry.checksum) return std::nullopt;
  return bytes;
}

}  // namespace engine
