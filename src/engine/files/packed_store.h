#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/files/file_view.h"
#include "engine/files/free_space.h"
#include "engine/files/store_index.h"
#include "engine/shared_mutex.h"

namespace engine {

/// Byte strings by number, in three files: one for their bytes, two for the table of them. What was flushed survives
/// the end of the process or of the battery at any instant. Each entry carries a checksum: a damaged one is missing.
/// Any thread may call; reads wait neither for writes nor for flushes. Of several openings of the same files only one
/// can write, until it ends; none where the disk does not allow it.
class PackedStore {
 public:
  struct Files {
    std::string data, index, fragment;

    /// Returns them by their usual names.
    static Files In(const std::string& folder);
  };

  /// Creates missing files. Throws std::system_error.
  explicit PackedStore(const Files& files);

  /// Returns the number under which a name is stored.
  static std::int32_t Hash(std::string_view name);

  /// Adds or replaces: readers see it at once, the next start only after a flush. Throws std::runtime_error and leaves
  /// the old entry when it cannot be written.
  void Put(std::int32_t key, std::string_view bytes);
  /// Blocks until everything put before is on the disk. Throws std::system_error; can be called again then.
  void Flush();

  /// Stores like Put, but nobody sees the entry, not even after a flush, until all staged ones are published together.
  void Stage(std::int32_t key, std::string_view bytes);
  /// Throws std::runtime_error, and drops what is staged, when that are not `count` entries: the store has been opened
  /// anew, or two writers stage at once.
  void Publish(std::size_t count);
  void DropStaged();

  /// Empty when the entry is missing or proves damaged, which is logged; from then on it is missing.
  std::optional<std::string> Get(std::int32_t key);
  /// The same, faster, for bytes that are needed only until `memory` ends or is read into again.
  std::optional<std::string_view> Get(std::int32_t key, ReadMemory& memory);
  /// The entry's position in the data file.
  std::optional<std::uint64_t> Find(std::int32_t key) const;
  std::vector<std::int32_t> Keys() const;  // ascending
  /// Whether something that had been flushed was found lost since the store was opened.
  bool damaged() const { return damaged_; }

 private:
  using Clock = std::chrono::steady_clock;
  struct Place {
    StoreEntry entry;
    mutable std::atomic<Clock::rep> checked = 0;  // when the bytes last had their checksum
  };

  void Load();
  std::optional<std::string_view> Read(const Place& place, ReadMemory& memory) const;
  void Forget(const StoreEntry& entry);
  StoreEntry Write(std::int32_t key, std::string_view bytes);
  void Show(const StoreEntry& entry);
  std::vector<StoreEntry> List() const;
  void DropDamaged();
  bool Tidy();

  const Files files_;
  Descriptor data_;
  std::atomic<bool> damaged_ = false;

  std::mutex writing_;  // held by whoever changes something; guards the members down to staged_
  bool writable_;
  std::optional<StoreIndex> index_;
  FreeSpace space_;
  std::vector<StoreEntry> changes_;   // since the last flush
  std::vector<StoreEntry> replaced_;  // their space is free once the changes are on the disk
  bool forgotten_ = false;            // the table on the disk still has damaged entries
  std::vector<StoreEntry> staged_;

  mutable SharedMutex reading_;  // guards view_ and entries_, and the bytes of an entry while they are read
  FileView view_;
  std::unordered_map<std::int32_t, Place> entries_;
};

}  // namespace engine
