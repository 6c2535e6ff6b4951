#pragma once

#include <condition_variable>
#include <cstddef>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "resources/file_system.h"

namespace Game::Common {

/// Puts downloaded files into their stores, and saves the lists that name them, on a thread of its own. A list reaches
/// the disk after the files that it names. The main thread calls; only Pause is for any thread.
class FileWriter {
 public:
  /// The text of a file list, and the store that holds what it names.
  struct SavedList {
    std::string path, text;
    EFileSysType store;
  };

  FileWriter() = default;
  FileWriter(const FileWriter&) = delete;
  ~FileWriter() { Close(); }

  void Add(std::string name, std::string bytes, EFileSysType store);
  /// Tells of the files in the order of Add whether they are in their store; nothing while the next one is not decided.
  std::optional<bool> PopResult();
  /// Returns how many files wait to be written.
  int count() const;
  /// Whether a write has failed. Later ones are not tried.
  bool isError() const;

  /// Saves lists before any further file. Those that wait to be saved are forgotten.
  void Save(std::vector<SavedList> lists);
  /// Blocks until there are no lists to be saved.
  void FinishSaving();
  /// Ends the thread after what it is doing; saves the lists, but drops files.
  void Close();

  /// Keeps all stores untouched while the lock is held.
  static std::unique_lock<std::mutex> Pause();

 private:
  struct File {
    std::string name, bytes;
    EFileSysType store;
  };

  void Begin();
  void Run();
  static void SaveLists(const std::vector<SavedList>& lists);

  mutable std::mutex mutex_;  // guards everything down to the thread
  std::condition_variable changed_;
  std::deque<File> files_;
  std::deque<bool> results_;
  std::vector<SavedList> lists_;
  bool saving_ = false, isError_ = false, closing_ = false;

  std::thread thread_;  // runs from the first file or list on
};

}  // namespace Game::Common
