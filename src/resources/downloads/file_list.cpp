/*
 * Keeps files by name and converts them from and to text. Rows of a client's list stay views into
 * the loaded text, which texts_ holds, until somebody asks for an item; rows of a server's list
 * become items at once. Load reads the version before the rows, because a row without its own
 * takes the list's. Loading adds to the entries that are there, and Clear is what empties the
 * list.
 */
#include "resources/downloads/file_list.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/files/file.h"
#include "resources/downloads/file_list_reader.h"

namespace Game::Common {

std::optional<std::string> FileList::Read(const std::string& filePath) {
  filePath_ = filePath;
  std::optional<std::string> text = engine::ReadFile(filePath);
  if (!text) GameDebugLog::Log(filePath + " not exist. FileList->Load");
  return text;
}

void FileList::LoadFile(const std::string& filePath, EFileListType type, bool checkData) {
  if (auto text = Read(filePath)) Load(std::move(*text), type, checkData);
}
void FileList::LoadFileListVersion(const std::string& filePath, EFileListType type, bool checkData) {
  if (const auto text = Read(filePath)) LoadVersion(*text, type, checkData);
}

void FileList::LoadVersion(std::string_view buffer, EFileListType type, bool) {
  type_ = type;
  // Text without a version line sets 1.0.0, while empty text leaves the version as it was.
  if (!buffer.empty()) version_ = FileListReader(buffer).version().value_or(Version());
}

void FileList::Load(std::string buffer, EFileListType type, bool checkData) {
  LoadVersion(buffer, type, checkData);
  // A deque does not move its elements when it grows at the end, so views into earlier texts stay
  // valid, even those of short strings.
  const std::string_view own = texts_.emplace_back(buffer.empty() ? "" : version().ToString());
  const std::string_view text = texts_.emplace_back(std::move(buffer));
  files_.reserve(files_.size() + static_cast<std::size_t>(std::ranges::count(text, '\n')));
  for (FileListReader rows(text); rows.Next();) {
    const std::string_view name = rows.Text(0), md5 = rows.Text(1);
    if (type == EFileListType::Server) {
      AddFileItem(name, md5, own, rows.ReadNumber<int>(2).value_or(0), rows.ReadNumber<std::uint32_t>(3).value_or(0),
                  EFileSysType::ASSETBUNDLE);
      continue;
    }
    const auto store = static_cast<EFileSysType>(rows.ReadNumber<int>(2).value_or(0));
    const ListedFile row(md5, rows.fields() > 3 ? rows.Text(3) : own, store);
    if (checkData) {
      if (!FileSystem::IsExists(std::string(name), store)) continue;
      const ListedFile* const known = Find(name);
      // Only an older row is passed over: with 1.2.0 known, 1.1.0 is skipped, while 1.2.0 and
      // 1.3.0 are taken. Comparing the text first spares parsing equal versions.
      if (known && known->version() != row.version() && ReadVersion(row.version()) < ReadVersion(known->version())) {
        continue;
      }
    }
    const auto [place, added] = files_.try_emplace(name, row);
    if (!added) place->second.Update(row);
  }
}

FileList::Item FileList::AddFileItem(std::string_view name, std::string_view crc, std::string_view version,
                                     int priority, std::uint32_t size, EFileSysType fileType) {
  Item item = GetFileItem(name);
  if (!item) {
    item = ListedFile::MakeItem(name);
    // The key must view the item's own name, as the caller's text may not last.
    files_.emplace(item->name, item);
  }
  item->Set(crc, version, priority, size, fileType);
  return item;
}

FileList::Item FileList::AddFileItem(const Item& item) {
  if (!item) return nullptr;
  const auto [place, added] = files_.try_emplace(item->name, item);
  if (added) return nullptr;
  const Item& known = place->second.GetItem(item->name);
  // The known entry keeps its priority and size. Passing the stored item itself changes nothing.
  if (known != item) known->Set(item->crc, item->version, item->fileType);
  return known;
}

void FileList::Update(std::string buffer) {
  FileList other;
  other.Load(std::move(buffer), EFileListType::Client, false);
  const std::string version = other.version().ToString();
  for (auto& [name, file] : other.files_) {
    // The texts of the other list end with this method, so each row first becomes an item that
    // owns its name, and a new key views that. An entry that was there gets the version of the
    // incoming list; a new one keeps its row's.
    if (const Item known = AddFileItem(file.GetItem(name))) known->version = version;
  }
}

void FileList::RemoveFileItem(std::string_view name) {
  const auto node = files_.extract(name);  // keeps the item, whose name this may be, until the end
}

void FileList::Clear() {
  // Keys and rows may view the texts, so they go first.
  files_.clear();
  texts_.clear();
}

ListedFile* FileList::Find(std::string_view name) const {
  const auto found = files_.find(name);
  return found == files_.end() ? nullptr : &found->second;
}

FileList::Item FileList::GetFileItem(std::string_view name) const {
  ListedFile* const file = Find(name);
  return file ? file->GetItem(name) : nullptr;
}

void FileList::Foreach(const std::function<void(const Item&)>& foreachCallback) const {
  for (const Item& item : SortByAsce()) foreachCallback(item);  // the callback may change the list
}

// Makes an item for each entry that has none yet. Equal priorities stay in the map's order, which
// is unspecified.
std::vector<FileList::Item> FileList::SortByAsce() const {
  std::vector<Item> items;
  items.reserve(files_.size());
  for (auto& [name, file] : files_) items.push_back(file.GetItem(name));
  std::ranges::stable_sort(items, {}, [](const Item& item) { return item->priority; });
  return items;
}

std::string FileList::ToText(bool includePkg) const {
  const std::string own = version().ToString();
  std::string text = "version:" + own + "\n";
  for (const auto& [name, file] : files_) {
    if (name.empty() || (file.fileType() == EFileSysType::ASSETBUNDLE && !includePkg)) continue;
    text.append(name).append(",").append(file.crc()).append(",");
    text += std::to_string(static_cast<int>(file.fileType()));
    // Load gives a row without a fourth field the list's version. In a list of 1.2.0, a file of
    // 1.1.0 therefore needs the field and one of 1.2.0 does not.
    if (file.version() != own) text.append(",").append(file.version());
    text += '\n';
  }
  return text;
}

void FileList::Save(const std::string& filepath, bool includePkg) const {
  engine::ReplaceFile(filepath, ToText(includePkg));
}

// A server's row has no place for a file's own version, so reading it back gives each file the
// list's.
void FileList::SaveServerList(const std::string& filepath) const {
  std::string text = "version:" + version().ToString() + "\n";
  for (const auto& [name, file] : files_) {
    if (name.empty()) continue;
    text.append(name).append(",").append(file.crc()).append(",");
    text += std::to_string(file.priority()) + "," + std::to_string(file.size()) + "\n";
  }
  engine::ReplaceFile(filepath, text);
}

}  // namespace Game::Common
