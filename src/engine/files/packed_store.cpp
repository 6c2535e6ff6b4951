#include "engine/files/packed_store.h"

#include <xxhash.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/files/file.h"
#include "engine/log.h"

namespace engine {
namespace {

constexpr std::uint32_t kLarge = 64 << 10;  // bytes: the disk gets the room of such an entry back

}  // namespace

PackedStore::Files PackedStore::Files::In(const std::string& folder) {
  return {.data = folder + "/data", .index = folder + "/index", .fragment = folder + "/fragment"};
}

PackedStore::PackedStore(const Files& files)
    : files_(files), data_(files.data, Descriptor::AllowedFlags(files.data)), writable_(data_.Claim()), view_(data_) {
  Load();
}

/// Reads the table. A writer leaves it tidy, and the data file no longer than it need be.
void PackedStore::Load() {
  entries_.clear();
  index_.emplace(files_.index, files_.fragment);
  const bool complete = index_->Read([&](const StoreEntry& entry) { entries_[entry.key].entry = entry; });
  view_.Reach(data_.Size());
  if (!complete) {
    Log::Error("a part of the table is lost: " + files_.index);
    damaged_ = true;
    DropDamaged();
  }
  const auto lost = std::erase_if(entries_, [end = data_.Size()](const auto& each) {
    return each.second.entry.position + each.second.entry.size > end;
  });
  if (lost > 0) {
    Log::Error(std::to_string(lost) + " entries are cut off: " + files_.data);
    damaged_ = true;
  }
  if (entries_.empty()) FlushFolderOf(files_.data);  // the files may be new
  std::vector<StoreEntry> entries = List();
  std::ranges::sort(entries, {}, &StoreEntry::position);
  space_ = {};
  for (const StoreEntry& entry : entries) space_.Skip(entry.position, entry.size);
  if (!writable_) return;
  if (!complete || lost > 0 || index_->untidy(entries.size())) Tidy();
  if (data_.Size() > space_.end()) data_.SetSize(space_.end());
}

/// Drops damaged entries: without the lost changes, an old one may claim the space of a newer one.
void PackedStore::DropDamaged() {
  ReadMemory memory;
  std::erase_if(entries_, [&](const auto& entry) { return !Read(entry.second, memory); });
}

std::int32_t PackedStore::Hash(std::string_view name) {
  return static_cast<std::int32_t>(XXH32(name.data(), name.size(), 0));
}

void PackedStore::Put(std::int32_t key, std::string_view bytes) {
  const std::lock_guard writing(writing_);
  Show(Write(key, bytes));
}

void PackedStore::Stage(std::int32_t key, std::string_view bytes) {
  const std::lock_guard writing(writing_);
  staged_.push_back(Write(key, bytes));
}

void PackedStore::Publish(std::size_t count) {
  {
    const std::lock_guard writing(writing_);
    if (staged_.size() == count) {
      for (const StoreEntry& entry : staged_) Show(entry);
      return staged_.clear();
    }
  }
  DropStaged();
  throw std::runtime_error("not everything is there that was to be published in " + data_.path());
}

void PackedStore::DropStaged() {
  const std::lock_guard writing(writing_);
  if (staged_.empty()) return;
  for (const StoreEntry& entry : staged_) space_.Give(entry.position, entry.size);
  staged_.clear();
  data_.SetSize(space_.end());
}

/// Writes the bytes where nobody reads. Under the lock.
StoreEntry PackedStore::Write(std::int32_t key, std::string_view bytes) {
  if (bytes.size() > std::numeric_limits<std::uint32_t>::max()) throw std::length_error("too long for a packed store");
  if (!writable_) {
    if (!data_.Claim()) throw std::runtime_error("nobody here may write to " + data_.path());
    const std::lock_guard reading(reading_);
    writable_ = true;
    Load();  // as the other one has left it
  }
  StoreEntry entry{
      .key = key, .size = static_cast<std::uint32_t>(bytes.size()), .checksum = StoreEntry::Checksum(key, bytes)};
  entry.position = space_.Take(entry.size);
  try {
    data_.WriteAt(entry.position, bytes);
    const std::lock_guard reading(reading_);
    view_.Reach(entry.position + entry.size);
  } catch (...) {
    space_.Give(entry.position, entry.size);
    data_.SetSize(space_.end());  // on a full disk, the next flush needs the room
    throw;
  }
  return entry;
}

/// Shows an entry to readers. Call it under the lock.
void PackedStore::Show(const StoreEntry& entry) {
  changes_.push_back(entry);
  const std::lock_guard reading(reading_);  // nobody reads the old entry once this is held
  Place& place = entries_[entry.key];
  replaced_.push_back(std::exchange(place.entry, entry));
  place.checked = 0;
}

void PackedStore::Flush() {
  const std::lock_guard writing(writing_);
  if (changes_.empty() && !forgotten_) return;
  if (!changes_.empty()) {
    data_.Flush();
    index_->Append(changes_);
    changes_.clear();
  }
  if (forgotten_) forgotten_ = !Tidy();
  if (forgotten_) return;  // the table on the disk still claims the space of what is damaged
  for (const StoreEntry& old : replaced_) {
    space_.Give(old.position, old.size);
    // Most room is soon filled again, which is several times faster while the disk still keeps it for us.
    if (old.size >= kLarge && space_.unused() > space_.end() / 4) data_.GiveBack(old.position, old.size);
  }
  replaced_.clear();
  if (index_->untidy(entries_.size())) Tidy();
  if (data_.Size() > space_.end()) data_.SetSize(space_.end());
}

/// When it fails, everything is safe where it is, and a later flush tries again.
bool PackedStore::Tidy() {
  return Guard("tidying a packed store", [&] { index_->Rewrite(List()); });
}

std::optional<std::string> PackedStore::Get(std::int32_t key) {
  ReadMemory memory;
  if (const auto bytes = Get(key, memory)) return std::string(*bytes);
  return std::nullopt;
}
std::optional<std::string_view> PackedStore::Get(std::int32_t key, ReadMemory& memory) {
  StoreEntry entry;
  {
    const std::shared_lock reading(reading_);
    const auto found = entries_.find(key);
    if (found == entries_.end()) return std::nullopt;
    if (const auto bytes = Read(found->second, memory)) return bytes;
    entry = found->second.entry;
  }
  Log::Error("entry " + std::to_string(key) + " is damaged: " + data_.path());
  Forget(entry);
  return std::nullopt;
}

/// The bytes, unless they are damaged. An entry that is read again and again comes from memory and has its checksum
/// compared once a second.
std::optional<std::string_view> PackedStore::Read(const Place& place, ReadMemory& memory) const {
  const StoreEntry& entry = place.entry;
  const auto bytes = view_.Read(entry.position, entry.size, memory);
  if (!bytes) return std::nullopt;
  const Clock::time_point now = Clock::now(), checked{Clock::duration(place.checked)};
  if (now - checked < std::chrono::seconds(1)) return bytes;
  if (StoreEntry::Checksum(entry.key, *bytes) != entry.checksum) return std::nullopt;
  place.checked = now.time_since_epoch().count();
  return bytes;
}

/// The entry's space is free from the next flush on, unless another opening writes: that one may long have used it.
void PackedStore::Forget(const StoreEntry& entry) {
  damaged_ = true;
  const std::lock_guard writing(writing_);
  const std::lock_guard reading(reading_);
  const auto found = entries_.find(entry.key);
  if (found == entries_.end() || found->second.entry.position != entry.position) return;  // replaced meanwhile
  entries_.erase(found);
  if (!writable_) return;
  replaced_.push_back(entry);
  std::erase_if(changes_, [&](const StoreEntry& change) { return change.key == entry.key; });
  forgotten_ = true;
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
