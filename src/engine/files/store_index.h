#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>

#include "engine/files/descriptor.h"

namespace engine {

/// Where a packed store keeps one entry.
struct StoreEntry {
  std::int32_t key = 0;
  std::uint32_t size = 0;
  std::uint64_t position = 0;  // in the data file
  std::uint64_t checksum = 0;  // of key and bytes
};

/// The table of a packed store on disk. The index file holds it as it once was, the fragment file one piece for each
/// change since; pieces are numbered, checked, and written twice, so that one damaged spot costs nothing.
class StoreIndex {
 public:
  /// Missing files are made.
  StoreIndex(const std::string& indexPath, const std::string& fragmentPath);

  /// Tells every entry as of the last change that reached the disk, replaced ones before their successors. False when
  /// some changes could not be read.
  bool Read(const std::function<void(const StoreEntry&)>& tell);
  /// On the disk when this returns.
  void Append(std::span<const StoreEntry> changes);
  /// Whether the fragments have outgrown the index file.
  bool scattered() const;
  /// Begins the index file anew with all entries as of the last Append.
  void Rewrite(std::span<const StoreEntry> entries);

 private:
  std::string indexPath_;
  Descriptor fragments_;
  std::uint64_t sequence_ = 0;   // of the last piece
  std::uint64_t indexSize_ = 0;  // bytes
  std::uint64_t end_ = 0;        // of the last whole fragment
};

}  // namespace engine
