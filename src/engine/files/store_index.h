#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/files/descriptor.h"

namespace engine {

/// Where a packed store keeps one entry.
struct StoreEntry {
  std::int32_t key = 0;
  std::uint32_t size = 0;
  std::uint64_t position = 0;  // in the data file
  std::uint64_t checksum = 0;  // of key and bytes

  static std::uint64_t Checksum(std::int32_t key, std::string_view bytes);
};

/// The table of a packed store on disk: numbered pieces with checksums, first the whole table, then one piece for each
/// flush since. Two files hold the same pieces, so that either of them is enough, lost or damaged as the other may be.
class StoreIndex {
 public:
  enum class Use { Write, Read };

  /// Creates missing files, unless it is for reading only. Throws std::system_error.
  StoreIndex(const std::string& indexPath, const std::string& fragmentPath, Use use = Use::Write);

  /// Calls `report` for every entry as of the last flush, replaced ones before their successors. Returns false when a
  /// piece is lost in both files.
  bool Read(const std::function<void(const StoreEntry&)>& report);
  /// The changes are on the disk when this returns.
  void Append(std::span<const StoreEntry> changes);
  /// Whether to call Rewrite, for a table of that many entries: a file is damaged or the changes outgrow the table.
  bool untidy(std::size_t entries) const;
  /// Begins both files anew with all entries as of the last Append.
  void Rewrite(std::span<const StoreEntry> entries);

 private:
  struct Copy {
    std::string path;
    std::optional<Descriptor> file;
    std::uint64_t end = 0;  // of the last whole piece
  };

  std::array<Copy, 2> copies_;
  std::uint64_t sequence_ = 0;  // of the last piece: the number of rewrites, then 32 bits that count from 1
  bool unequal_ = false;        // one of the files lacks a piece
};

}  // namespace engine
