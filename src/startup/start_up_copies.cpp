/*
 * Runs the copies and brings their outcome back to the manager. A copy held in copy_ reports
 * through three callbacks posted to the main thread, while the plug-in reports to the object named
 * by ReceiverName. The outcome is handled with a single pair of delegates, so a new copy should
 * begin only when the last one has ended.
 */
#include <filesystem>

#include "common/events/notices.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/main_queue.h"
#include "platform/plugin_tool.h"
#include "startup/inner_text.h"
#include "startup/login_video_panel.h"
#include "startup/start_up_manager.h"

namespace Game::Common {
namespace {

/// Calls an operation of the manager on the main thread, whatever thread asks.
template <auto method, class... Args>
std::function<void(Args...)> Later() {
  // Arguments are kept as values, so a const std::string& becomes a std::string that outlives the
  // caller's. The manager is looked up when the posted call runs, as it may be gone by then.
  return [](Args... arguments) {
    engine::MainQueue::Post([... arguments = std::decay_t<Args>(arguments)] {
      if (StartUpManager::HasInstance()) (StartUpManager::GetInstance().*method)(arguments...);
    });
  };
}
const auto onProgress = Later<&StartUpManager::OnReadFileProgress, float>();
const auto onEnd = Later<&StartUpManager::OnReadFileEnd>();
const auto onError = Later<&StartUpManager::OnReadFileError, const std::string&>();

/// Whether all that the package carries fits on the device, as far as it can be read.
bool HasRoom() {
  // Declared outside the lambda, so that what was summed before a failure still counts.
  std::uintmax_t size = 0;
  engine::Guard("measuring the package", [&] {
    for (const auto& file : std::filesystem::recursive_directory_iterator(engine::Application::packagePath)) {
      if (file.is_regular_file()) size += file.file_size();
    }
  });
  return engine::HasRoom(engine::Application::dataPath() + "/", size);  // the folder may be a disk of its own
}

}  // namespace

void StartUpManager::OnReadFileProgress(float progress) {
  onProgress_(progress);
  StartUpAdvanced.PushLater(0, progress);
}
void StartUpManager::OnCopyDataFinish() {
  // Taken out before the call, so the handler runs once and may itself begin a copy with a new
  // handler.
  std::exchange(onCopyFinish_, nullptr)();
}
/// A start that waits for the copy ends here.
void StartUpManager::OnReadFileError(const std::string& text) {
  onCopyFinish_ = nullptr;
  // The finish handler is gone, so Install would wait for its flag for ever if the routine went
  // on.
  StopRoutine(start_);
  Fail(HasRoom() ? InnerTextDefine::InstallFailed : InnerTextDefine::StorageFreeSizeNotEnough, text);
}
void StartUpManager::OnReadFileEnd() {
  // Released before the finish handler runs, since that may put a new copy here.
  copy_ = nullptr;
  OnCopyDataFinish();
}

void StartUpManager::ThreadCopyFile(const std::string& file, const std::string& destPath) {
  // The qualified name is needed, as the plain one means this method. The object stays in copy_
  // until its end is reported or another copy replaces it.
  copy_ = std::make_unique<Common::ThreadCopyFile>();
  copy_->CopyFile(file, destPath, onProgress, onEnd, onError);
}
void StartUpManager::ThreadCopyFileOnStandalone(const std::string& file, const std::string& destPath) {
  copy_ = std::make_unique<Common::ThreadCopyFile>();
  copy_->CopyFileOnStandalone(file, destPath, onProgress, onEnd, onError);
}
void StartUpManager::AsyncCopyFileFromZip(const std::string& zipFilePath, const std::string& fileName,
                                          const std::string& destPath) {
  copy_ = std::make_unique<Common::ThreadCopyFile>();
  copy_->AsyncCopyFileFromZip(zipFilePath, fileName, destPath, onProgress, onEnd, onError);
}
void StartUpManager::SyncCopyFileFromZip(const std::string& zipFilePath, const std::string& fileName,
                                         const std::string& destPath) {
  // Uses a temporary instead of copy_ and passes no callbacks, so a copy that is running keeps its
  // object and delegates.
  Common::ThreadCopyFile().SyncCopyFileFromZip(zipFilePath, fileName, destPath);
}
void StartUpManager::CopyFile(const std::string& file, const std::string& destPath) {
  // A source that does not exist is passed over without an error.
  if (std::filesystem::exists(file)) engine::CopyFile(file, destPath);
}

std::string StartUpManager::ReceiverName() const {
  // Empty without a background, so Start makes one before it lets Install copy.
  return background_ ? background_->object().name : "";
}
void StartUpManager::CopySpitFileAsync(const std::string& folder, const std::string& destPath,
                                       VoidDelegate onCopyFinish, FloatDelegate onProgress) {
  // Both delegates are in place before the plug-in starts, so that an early report finds them.
  // They replace those of a copy that has not ended.
  onCopyFinish_ = std::move(onCopyFinish);
  onProgress_ = std::move(onProgress);
  std::filesystem::create_directories(destPath);
  PluginTool::SharedInstance().ThreadCopySpitAssetFromPackageToSdcard(ReceiverName(), folder, destPath, "spit.txt",
                                                                      "data");
}
void StartUpManager::CopyFileAsync(const std::string& fileName, const std::string& destPath, VoidDelegate onCopyFinish,
                                   FloatDelegate onProgress) {
  onCopyFinish_ = std::move(onCopyFinish);
  onProgress_ = std::move(onProgress);
  std::filesystem::create_directories(destPath);
  PluginTool::SharedInstance().ThreadCopyAssetFromPackageToSdcard(ReceiverName(), fileName, destPath);
}

}  // namespace Game::Common
