#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <stop_token>
#include <string>

#include "common/events/delegates.h"
#include "resources/file_system.h"

namespace Game::Common {

/// Imports one update archive into a packed store on a thread of its own: all of it, or nothing when something fails.
/// Once a frame, on the main thread, the owner checks isError, then unzipSuccess, then unziping, and calls the matching
/// operation; the callbacks run inside, and may drop the import. One that is dropped while it runs goes on to its end.
class CustomUnZip {
 public:
  FloatDelegate progressCallback;  // share of the entries, 0 to 1
  VoidDelegate errorCallback;
  BoolDelegate finishCallback;  // whether anything but the update panel's script came

  /// Unpacks an archive whose entries are named by the hashes of their paths. File lists go to the data folder instead.
  void ExcuteUnzip(const std::string& zipPath, const std::string& destPath, EFileSysType type);

  void OnProgress() { progressCallback(progress()); }
  void OnError();
  /// Flushes the store first; calls the error callback when that fails.
  void OnFinish(EFileSysType type);
  void Dispose();

  float progress() const { return import_->mProgress; }
  bool unziping() const { return import_->mUnZiping; }
  bool unzipSuccess() const { return import_->mUnZipSuccess; }
  bool isError() const { return import_->mIsError; }

  /// Extracts everything into a folder, on the calling thread. Entries that lead out of it are left out. Throws
  /// std::exception when something cannot be read or written; no file has changed then.
  static void SynchroUnzip(const std::string& zipPath, const std::string& destPath);
  /// Makes the folder that the path lies in.
  static void GetFilePath(const std::string& path);

 private:
  /// The state that the thread reports.
  struct Import {
    std::atomic<float> mProgress = 0;
    std::atomic<bool> mUnZipSuccess = false, mUnZiping = false, mIsError = false, mExistUpdateLua = false;

    void Run(const std::string& zipPath, EFileSysType type, const std::stop_token& stop);
    /// Stages what belongs into the store, and collects the lists. Throws when the store refuses it.
    void Stage(const std::string& name, std::string bytes, EFileSysType type);

    std::size_t staged_ = 0;
    std::map<std::string, std::string> lists_;  // for the data folder, by name
  };

  std::shared_ptr<Import> import_ = std::make_shared<Import>();
};

}  // namespace Game::Common
