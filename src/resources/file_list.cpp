/*
 * Holds files by name and converts them from and to text: a version line, then rows separated by
 * commas. A server row has name, checksum, priority and size; a client row has name, checksum,
 * store and sometimes a version. Load reads both forms, ToText writes the client's and
 * SaveServerList the server's. Items are shared, and adding a known name changes the item in
 * place, so whoever holds it sees the new values.
 */
#include "resources/file_list.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/files/file.h"
#include "resources/file_list_reader.h"

namespace Game::Common {

std::optional<std::string> FileList::Read(const std::string& filePath) {
  // Remembered even when the file does not exist.
  filePath_ = filePath;
  std::optional<std::string> text = engine::ReadFile(filePath);
  if (!text) GameDebugLog::Log(filePath + " not exist. FileList->Load");
  return text;
}

void FileList::LoadFile(const std::string& filePath, EFileListType type, bool checkData) {
  if (const auto text = Read(filePath)) Load(*text, type, checkData);
}
void FileList::LoadFileListVersion(const std::string& filePath, EFileListType type, bool checkData) {
  if (const auto text = Read(filePath)) LoadVersion(*text, type, checkData);
}

void FileList::LoadVersion(std::string_view buffer, EFileListType type, bool) {
  type_ = type;
  // An empty buffer leaves the version alone; a text without a version line resets it to the
  // default.
  if (!buffer.empty()) version_ = FileListReader(buffer).version().value_or(Version());
}

void FileList::Load(std::string_view buffer, EFileListType type, bool checkData) {
  LoadVersion(buffer, type, checkData);
  const std::string own = buffer.empty() ? "" : version().ToString();
  // One place per line, which is enough for every row that ends in a line break.
  files_.reserve(files_.size() + static_cast<std::size_t>(std::ranges::count(buffer, '\n')));
  for (FileListReader rows(buffer); rows.Next();) {
    const std::string_view name = rows.Text(0), md5 = rows.Text(1);
    if (type == EFileListType::Server) {
      AddFileItem(name, md5, own, rows.ReadNumber<int>(2).value_or(0), rows.ReadNumber<std::uint32_t>(3).value_or(0),
                  EFileSysType::ASSETBUNDLE);
      continue;
    }
    const auto store = static_cast<EFileSysType>(rows.ReadNumber<int>(2).value_or(0));
    // A client row with three fields has the version of the list: under version 1.2.0, "a.ab,9c,1"
    // is read as 1.2.0.
    const std::string_view version = rows.fields() > 3 ? rows.Text(3) : own;
    if (checkData) {
      if (!FileSystem::IsExists(std::string(name), store)) continue;
      const Item known = GetFileItem(name);
      // Keeps the newer entry: with 1.4.0 known, a row of 1.3.0 is skipped. Comparing the texts
      // first saves parsing when they are equal.
      if (known && known->version != version && ReadVersion(version) < ReadVersion(known->version)) continue;
    }
    AddFileItem(name, md5, version, 0, 0, store)->status = LoaderStatus::Done;
  }
}

FileList::Item FileList::AddFileItem(std::string_view name, std::string_view crc, std::string_view version,
                                     int priority, std::uint32_t size, EFileSysType fileType) {
  const Item item = MakeItem(std::string(name));  // it is seldom there already, and to look first takes longer
  // emplace leaves an item that is already there, and `place` then refers to that one; the new
  // item is dropped.
  const Item& place = files_.emplace(item->name, item).first->second;
  place->Set(crc, version, priority, size, fileType);
  return place;
}

// Returns the item that was there before, now updated, or null when the given one was added or is
// null itself. Update relies on this to tell known files from new ones.
FileList::Item FileList::AddFileItem(const Item& item) {
  if (!item) return nullptr;
  const auto [place, added] = files_.emplace(item->name, item);
  if (added) return nullptr;
  if (place->second != item) place->second->Set(item->crc, item->version, item->fileType);
  return place->second;
}

void FileList::Update(std::string_view buffer) {
  FileList other;
  other.Load(buffer, EFileListType::Client, false);
  const std::string version = other.version().ToString();
  for (const auto& [name, item] : other.files_) {
    // A known file takes the version of the other list, even where its row had its own; a new file
    // keeps what Load gave it. This list's own version does not change.
    if (const Item known = AddFileItem(item)) known->version = version;
  }
}

void FileList::RemoveFileItem(std::string_view name) {
  const auto node = files_.extract(name);  // keeps the item, whose name this may be, until the end
}

FileList::Item FileList::GetFileItem(std::string_view name) const {
  const auto found = files_.find(name);
  return found == files_.end() ? nullptr : found->second;
}

void FileList::Foreach(const std::function<void(const Item&)>& foreachCallback) const {
  for (const Item& item : SortByAsce()) foreachCallback(item);  // the callback may change the list
}

std::vector<FileList::Item> FileList::SortByAsce() const {
  std::vector<Item> items;
  items.reserve(files_.size());
  for (const auto& [name, item] : files_) items.push_back(item);
  // Stable, so files of equal priority stay in the order in which files_ yields them.
  std::ranges::stable_sort(items, {}, [](const Item& item) { return item->priority; });
  return items;
}

std::string FileList::ToText(bool includePkg) const {
  const std::string own = version().ToString();
  std::string text = "version:" + own + "\n";
  for (const auto& [name, item] : files_) {
    if (name.empty() || (item->fileType == EFileSysType::ASSETBUNDLE && !includePkg)) continue;
    text.append(name).append(",").append(item->crc).append(",");
    text += std::to_string(static_cast<int>(item->fileType));
    // Left out when it equals the list's, which is what Load fills in for a row of three fields.
    if (item->version != own) text.append(",").append(item->version);
    text += '\n';
  }
  return text;
}

void FileList::Save(const std::string& filepath, bool includePkg) const {
  engine::ReplaceFile(filepath, ToText(includePkg));
}

// Store and version of the single files are not written: Load gives each server row ASSETBUNDLE
// and the version of the list.
void FileList::SaveServerList(const std::string& filepath) const {
  std::string text = "version:" + version().ToString() + "\n";
  for (const auto& [name, item] : files_) {
    if (name.empty()) continue;
    text.append(name).append(",").append(item->crc).append(",");
    text += std::to_string(item->priority) + "," + std::to_string(item->size) + "\n";
  }
  engine::ReplaceFile(filepath, text);
}

}  // namespace Game::Common
