#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "core/slab_memory.h"
#include "resources/file_item.h"
#include "resources/version.h"

namespace Game::Common {

enum class EFileListType : int {
  Client = 0,  // name, MD5, store and, where it differs from the list's, version
  Server = 1,  // name, MD5, priority, size
};

/// Files that can be downloaded, or have been, by name. Main thread only.
class FileList : public engine::Object {
 public:
  using Item = std::shared_ptr<FileItem>;
  using Items = std::unordered_map<std::string_view, Item, std::hash<std::string_view>, std::equal_to<>,
                                   core::SlabAllocator<std::pair<const std::string_view, Item>>>;  // by their own names

  static inline std::string NAME = "filelist.txt";
  static inline std::string CompatibleName = "compatiblelist.txt";
  static inline std::string CompatibleScriptListName = "compatiblescriptlist.txt";

  /// Adds the rows of a file to those that are there. With `checkData` only rows of files that their store holds, and
  /// that are not older than what the list has.
  void LoadFile(const std::string& filePath, EFileListType type, bool checkData);
  void Load(std::string_view buffer, EFileListType type, bool checkData);
  /// Reads the first line only.
  void LoadFileListVersion(const std::string& filePath, EFileListType type, bool checkData);
  void LoadVersion(std::string_view buffer, EFileListType type, bool checkData);

  /// Lists come and go with thousands of items, which share their memory.
  static Item MakeItem(std::string name) {
    return std::allocate_shared<FileItem>(core::SlabAllocator<FileItem>(), std::move(name));
  }
  Item AddFileItem(std::string_view name, std::string_view crc, std::string_view version, int priority,
                   std::uint32_t size, EFileSysType fileType);
  /// Stores the item itself; when the name is there already, changes that entry instead and returns it.
  Item AddFileItem(const Item& item);
  /// Takes over the rows of a client's list.
  void Update(std::string_view buffer);
  void RemoveFileItem(std::string_view name);

  Item GetFileItem(std::string_view name) const;
  bool Exist(std::string_view name) const { return files_.contains(name); }
  void Foreach(const std::function<void(const Item&)>& foreachCallback) const;
  /// By name, in no order, for a walk during which the list does not change.
  const Items& items() const { return files_; }
  /// Those with the smallest priority first.
  std::vector<Item> SortByAsce() const;
  int count() const { return static_cast<int>(files_.size()); }
  void Clear() { files_.clear(); }

  /// Replaces the file whole. Files of the package are in its own list. Throws std::system_error.
  void Save(const std::string& filepath, bool includePkg) const;
  void SaveServerList(const std::string& filepath) const;
  std::string ToText(bool includePkg) const;

  /// 1.0.0 until it is known.
  Version version() const { return version_.value_or(Version()); }
  void SetVersion(Version version) { version_ = version; }
  const std::string& filePath() const { return filePath_; }  // of the last file that was asked for
  EFileListType Type() const { return type_; }

 private:
  std::optional<std::string> Read(const std::string& filePath);

  Items files_;
  std::optional<Version> version_;
  std::string filePath_;
  EFileListType type_ = EFileListType::Client;
};

}  // namespace Game::Common
