#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "core/slab_memory.h"
#include "resources/downloads/listed_file.h"
#include "resources/updates/version.h"

namespace Game::Common {

enum class EFileListType : int {
  Client = 0,  // name, MD5, store and, where it differs from the list's, version
  Server = 1,  // name, MD5, priority, size
};

/// Files that can be downloaded, or have been, by name. Main thread only.
class FileList : public engine::Object {
 public:
  using Item = ListedFile::Item;
  using Files = std::unordered_map<std::string_view, ListedFile, std::hash<std::string_view>, std::equal_to<>,
                                   core::SlabAllocator<std::pair<const std::string_view, ListedFile>>>;  // by name

  static inline std::string NAME = "filelist.txt";
  static inline std::string CompatibleName = "compatiblelist.txt";
  static inline std::string CompatibleScriptListName = "compatiblescriptlist.txt";

  /// Adds the rows of a file to those that are there. With `checkData` only rows of files that their store holds, and
  /// that are not older than what the list has.
  void LoadFile(const std::string& filePath, EFileListType type, bool checkData);
  void Load(std::string buffer, EFileListType type, bool checkData);
  /// Reads the first line only.
  void LoadFileListVersion(const std::string& filePath, EFileListType type, bool checkData);
  void LoadVersion(std::string_view buffer, EFileListType type, bool checkData);

  Item AddFileItem(std::string_view name, std::string_view crc, std::string_view version, int priority,
                   std::uint32_t size, EFileSysType fileType);
  /// Stores the item itself; when the name is there already, changes that entry instead and returns it.
  Item AddFileItem(const Item& item);
  /// Takes over the rows of a client's list.
  void Update(std::string buffer);
  void RemoveFileItem(std::string_view name);

  Item GetFileItem(std::string_view name) const;
  /// Finds a file for a look that needs no item; null when there is none.
  ListedFile* Find(std::string_view name) const;
  bool Exist(std::string_view name) const { return files_.contains(name); }
  void Foreach(const std::function<void(const Item&)>& foreachCallback) const;
  /// Returns the files by name, in no order, for a walk during which the list does not change.
  const Files& files() const { return files_; }
  /// Those with the smallest priority first.
  std::vector<Item> SortByAsce() const;
  int count() const { return static_cast<int>(files_.size()); }
  void Clear();

  /// Replaces the file whole. Files of the package are in its own list. Throws std::system_error.
  void Save(const std::string& filepath, bool includePkg) const;
  void SaveServerList(const std::string& filepath) const;
  std::string ToText(bool includePkg) const;

  /// Returns 1.0.0 until it is known.
  Version version() const { return version_.value_or(Version()); }
  void SetVersion(Version version) { version_ = version; }
  const std::string& filePath() const { return filePath_; }  // of the last file that was asked for
  EFileListType Type() const { return type_; }

 private:
  std::optional<std::string> Read(const std::string& filePath);

  mutable Files files_;            // an item is made when somebody asks for it
  std::deque<std::string> texts_;  // what the rows without items refer to
  std::optional<Version> version_;
  std::string filePath_;
  EFileListType type_ = EFileListType::Client;
};

}  // namespace Game::Common
