#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "resources/downloads/file_list.h"
#include "resources/downloads/file_writer.h"

namespace Game::Common {

/// Which files there are: what the stores hold, and what the servers offer that is missing here. Files that older
/// clients share have lists of their own, which go first while VersionManager says so. Main thread only.
class DownloadLists {
 public:
  using Item = FileList::Item;
  using List = std::shared_ptr<FileList>;

  /// How much of the server's list is here.
  struct Progress {
    int loadedCount = 0, totalCount = 0;
    std::int64_t loadedSize = 0, totalSize = 0;  // bytes
  };

  // Read what is here, before any server answers.
  void Read();
  void ReadCompatible();
  void ReadCompatibleScripts();

  /// Takes the text of the server's list in place of the one before, and returns the files that are missing. Those that
  /// wait for their download already stay the same items.
  std::vector<Item> Take(std::string_view text, const std::deque<Item>& waiting);
  void TakeCompatible(std::string_view text, const std::deque<Item>& waiting);
  /// Called when all that was missing is here.
  void TakeVersion();

  /// Enters a file that is in its store.
  void Enter(const Item& item);
  /// Returns the name of another file that the store would mistake for this one; empty when there is none.
  std::string Namesake(const FileItem& item);
  /// Returns what the files on the disk should say of the stores.
  std::vector<FileWriter::SavedList> ToSave() const;

  /// Whether the file of that name is one of an older client's.
  bool IsCompatible(const std::string& name) const;
  // Entries by name; null when there is none.
  Item FindLocal(const std::string& name) const;
  Item FindOnServer(const std::string& name) const;
  /// Returns null for a file that is present, or that no list names.
  Item FindMissing(const std::string& name) const;

  List local = std::make_shared<FileList>();             // what the stores hold
  List server = std::make_shared<FileList>();            // what had to be fetched
  List compatibleLocal = std::make_shared<FileList>();   // the same of older clients' files
  List compatibleServer = std::make_shared<FileList>();  // all of them
  List compatibleScripts = std::make_shared<FileList>();
  Progress progress;

 private:
  void AddMissingCompatible(std::vector<Item>& missing);

  std::unordered_map<std::int64_t, std::string> storedNames_;  // by store and number in it
};

}  // namespace Game::Common
