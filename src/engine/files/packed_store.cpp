#include "engine/files/packed_store.h"

#include <fcntl.h>
#include <xxh_x86dispatch.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/files/file.h"
#include "engine/log.h"

namespace engine {
namespace {

std::uint64_t Checksum(std::int32_t key, std::string_view bytes) {
  return XXH3_64bits_withSeed(bytes.data(), bytes.size(), static_cast<std::uint32_t>(key));
}

}  // namespace

PackedStore::PackedStore(const Files& files)
    : data_(files.data, O_RDWR | O_CREAT), writable_(data_.Claim()), index_(files.index, files.fragment), view_(data_) {
  const bool complete = index_.Read([&](const StoreEntry& entry) { entries_[entry.key].entry = entry; });
  if (!complete) {
    Log::Error("a part of the table is lost: " + files.index);
    DropDamaged();
    if (writable_) Tidy();  // the next start finds a whole table
  }
  if (entries_.empty()) FlushFolderOf(files.data);  // the files may be new
  std::vector<StoreEntry> entries = List();
  std::ranges::sort(entries, {}, &StoreEntry::position);
  for (const StoreEntry& entry : entries) space_.Skip(entry.position, entry.size);
  view_.Reach(space_.end());
}

/// Without the lost changes, an old entry may claim the space of a newer one.
void PackedStore::DropDamaged() {
  view_.Reach(data_.Size());
  std::erase_if(entries_, [&](const auto& entry) { return !Read(entry.second); });
}

std::int32_t PackedStore::Hash(std::string_view name) {
  return static_cast<std::int32_t>(XXH32(name.data(), name.size(), 0));
}

void PackedStore::Put(std::int32_t key, std::string_view bytes) {
  if (bytes.size() > std::numeric_limits<std::uint32_t>::max()) throw std::length_error("too long for a packed store");
  StoreEntry entry{.key = key, .size = static_cast<std::uint32_t>(bytes.size()), .checksum = Checksum(key, bytes)};
  if (!writable_) throw std::runtime_error("somebody else writes to " + data_.path());
  const std::lock_guard writing(writing_);
  entry.position = space_.Take(entry.size);
  try {
    data_.WriteAt(entry.position, bytes);
    const std::lock_guard reading(reading_);  // nobody reads the old entry once this is held
    view_.Reach(entry.position + entry.size);
    Place& place = entries_[key];
    replaced_.push_back(std::exchange(place.entry, entry));
    place.loaded = true;
  } catch (...) {
    space_.Give(entry.position, entry.size);
    data_.SetSize(space_.end());  // on a full disk, the next flush needs the room
    throw;
  }
  changes_.push_back(entry);
}

void PackedStore::Flush() {
  const std::lock_guard writing(writing_);
  if (changes_.empty()) return;
  data_.Flush();
  index_.Append(changes_);
  changes_.clear();
  for (const StoreEntry& old : replaced_) space_.Give(old.position, old.size);
  replaced_.clear();
  if (index_.scattered()) Tidy();
}

/// When it fails, everything is safe where it is, and a later flush tries again.
void PackedStore::Tidy() {
  try {
    index_.Rewrite(List());
  } catch (const std::exception&) {
    Log::Failure("tidying a packed store");
  }
}

std::optional<std::string> PackedStore::Get(std::int32_t key) const {
  const std::shared_lock reading(reading_);
  const auto found = entries_.find(key);
  if (found == entries_.end()) return std::nullopt;
  std::optional<std::string> bytes = Read(found->second);
  if (!bytes) Log::Error("entry " + std::to_string(key) + " is damaged: " + data_.path());
  return bytes;
}

std::optional<std::string> PackedStore::Read(const Place& place) const {
  const StoreEntry& entry = place.entry;
  if (entry.size == 0) return "";
  if (!place.loaded) {
    if (entry.position + entry.size > data_.Size()) return std::nullopt;
    if (!view_.Load(entry.position, entry.size)) return std::nullopt;
    place.loaded = true;
  }
  std::string bytes(view_.Part(entry.position, entry.size));
  if (Checksum(entry.key, bytes) != entry.checksum) return std::nullopt;  // the copy is in the processor's cache
  return bytes;
}

std::vector<StoreEntry> PackedStore::List() const {
  std::vector<StoreEntry> list;
  list.reserve(entries_.size());
  for (const auto& [key, place] : entries_) list.push_back(place.entry);
  return list;
}

std::optional<std::uint64_t> PackedStore::Find(std::int32_t key) const {
  const std::shared_lock reading(reading_);
  const auto found = entries_.find(key);
  if (found == entries_.end()) return std::nullopt;
  return found->second.entry.position;
}

std::vector<std::int32_t> PackedStore::Keys() const {
  std::vector<std::int32_t> keys;
  {
    const std::shared_lock reading(reading_);
    keys.reserve(entries_.size());
    for (const auto& [key, place] : entries_) keys.push_back(key);
  }
  std::ranges::sort(keys);
  return keys;
}

}  // namespace engine
