#include <filesystem>

#include "engine/files/file.h"
#include "engine/main_queue.h"
#include "platform/plugin_tool.h"
#include "startup/start_up_manager.h"

namespace Game::Common {
namespace {

/// Calls an operation of the manager on the main thread, whatever thread asks.
template <auto method, class... Args>
std::function<void(Args...)> Later() {
  return [](Args... arguments) {
    engine::MainQueue::Post([... arguments = std::decay_t<Args>(arguments)] {
      if (StartUpManager::HasInstance()) (StartUpManager::GetInstance().*method)(arguments...);
    });
  };
}
const auto onProgress = Later<&StartUpManager::OnReadFileProgress, float>();
const auto onEnd = Later<&StartUpManager::OnReadFileEnd>();
const auto onError = Later<&StartUpManager::OnReadFileError, const std::string&>();

}  // namespace

void StartUpManager::ThreadCopyFile(const std::string& file, const std::string& destPath) {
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
  Common::ThreadCopyFile().SyncCopyFileFromZip(zipFilePath, fileName, destPath);
}
void StartUpManager::CopyFile(const std::string& file, const std::string& destPath) {
  if (std::filesystem::exists(file)) engine::CopyFile(file, destPath);
}

void StartUpManager::CopyFileAsync(const std::string& fileName, const std::string& destPath, VoidDelegate onCopyFinish,
                                   FloatDelegate onProgress) {
  onCopyFinish_ = std::move(onCopyFinish);
  onProgress_ = std::move(onProgress);
  std::filesystem::create_directories(destPath);
  PluginTool::SharedInstance().ThreadCopyAssetFromPackageToSdcard(ReceiverName(), fileName, destPath);
}

}  // namespace Game::Common
