#pragma once

#include <atomic>
#include <cstdint>
#include <mutex>
#include <optional>
#include <shared_mutex>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/files/file_view.h"
#include "engine/files/free_space.h"
#include "engine/files/store_index.h"

namespace engine {

/// Byte strings by number, in three files: one for their bytes, two for the table of them. What was flushed survives
/// the end of the process or of the battery at any instant. Each entry carries a checksum: a damaged one is never
/// handed out. Any thread may call; reads wait neither for writes nor for flushes. Of several openings of the same
/// files only the first can write.
class PackedStore {
 public:
  struct Files {
    std::string data, index, fragment;
  };

  /// Missing files are made. Throws std::system_error.
  explicit PackedStore(const Files& files);

  /// The number under which a name is stored.
  static std::int32_t Hash(std::string_view name);

  /// Adds or replaces: readers see it at once, the next start only after a flush. Throws std::runtime_error and leaves
  /// the old entry when it cannot be written.
  void Put(std::int32_t key, std::string_view bytes);
  /// Everything put before is on the disk when this returns. Throws std::system_error; may be tried again.
  void Flush();

  /// Nothing when the entry is missing, or damaged, which is logged.
  std::optional<std::string> Get(std::int32_t key) const;
  /// Where in the data file the entry lies.
  std::optional<std::uint64_t> Find(std::int32_t key) const;
  std::vector<std::int32_t> Keys() const;  // ascending

 private:
  struct Place {
    StoreEntry entry;
    mutable std::atomic<bool> loaded = false;  // has been in memory since the store was opened
  };

  std::optional<std::string> Read(const Place& place) const;
  std::vector<StoreEntry> List() const;
  void DropDamaged();
  void Tidy();

  Descriptor data_;
  const bool writable_;
  StoreIndex index_;

  std::mutex writing_;  // whoever changes something holds it; guards the next three and index_
  FreeSpace space_;
  std::vector<StoreEntry> changes_;   // since the last flush
  std::vector<StoreEntry> replaced_;  // their space is free once the changes are on the disk

  mutable std::shared_mutex reading_;  // guards both below, and the bytes of an entry while they are read
  FileView view_;
  std::unordered_map<std::int32_t, Place> entries_;
};

}  // namespace engine
