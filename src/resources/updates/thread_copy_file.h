#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>

namespace Game::Common {

/// Copies a file, or a file out of a zip archive, piece by piece on a thread of its own. One copy at a time. A source
/// that is missing is told at once, on the calling thread; whatever else fails is told like the end.
class ThreadCopyFile {
 public:
  using OnProgress = std::function<void(float)>;  // share of the source's length
  using OnEnd = std::function<void()>;
  using OnError = std::function<void(const std::string&)>;

  /// Copies on a thread, on which the callbacks run. An entry that is not in the archive ends the copy without a file,
  /// and the share is of the archive's length: a compressed entry may pass 1.
  void CopyFile(const std::string& srcPath, const std::string& destPath, OnProgress copyProgress, OnEnd copyEnd,
                OnError copyError);
  void AsyncCopyFileFromZip(const std::string& zipFilePath, const std::string& fileName, const std::string& destPath,
                            OnProgress copyProgress, OnEnd copyEnd, OnError copyError);
  /// Copies with callbacks on the main thread; Progress stays as it is.
  void CopyFileOnStandalone(const std::string& srcPath, const std::string& destPath, OnProgress copyProgress,
                            OnEnd copyEnd, OnError copyError);

  /// Copies on the calling thread. What fails is logged.
  void SyncCopyFileFromZip(const std::string& srcPath, const std::string& fileName, const std::string& destPath);

  /// Returns -1 while nothing is copied. Any thread.
  float Progress() const { return *progress_; }

 private:
  std::shared_ptr<std::atomic<float>> progress_ = std::make_shared<std::atomic<float>>(-1.0f);
};

}  // namespace Game::Common
