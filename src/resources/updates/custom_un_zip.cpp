#include "resources/updates/custom_un_zip.h"

#include <filesystem>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/background.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/files/zip_reader.h"
#include "resources/updates/update_trial.h"

namespace Game::Common {
namespace {

constexpr std::uint64_t kLargestScripts = 256 << 20;  // all scripts of an update together

/// The hash of a path, which names an entry; nothing for a file list. Other names throw.
std::optional<int> HashIn(const std::string& name) {
  if (name == "filelist.txt" || name == "compatiblelist.txt" || name == "compatiblescriptlist.txt") return std::nullopt;
  return core::ParseNumber<int>(name);
}

}  // namespace

void CustomUnZip::ExcuteUnzip(const std::string& zipPath, const std::string&, EFileSysType type) {
  engine::RunInBackground([import = import_, zipPath, type](const std::stop_token& stop) {
    try {
      import->Run(zipPath, type, stop);
    } catch (const std::exception& failure) {
      GameDebugLog::Log(failure.what());
      import->mIsError = true;
    }
  });
}

void CustomUnZip::Import::Run(const std::string& zipPath, EFileSysType type, const std::stop_token& stop) {
  mUnZiping = true;
  const engine::ZipReader archive(zipPath);
  const std::uint64_t size = archive.CheckSizes();
  if (type == EFileSysType::SCRIPT && size > kLargestScripts) throw std::runtime_error(zipPath + " holds too much");
  if (!engine::HasRoom(zipPath, size)) throw std::runtime_error("there is no room for what " + zipPath + " holds");
  for (int i = 0; i < archive.count(); ++i) {  // finds damage before anything is written
    if (stop.stop_requested()) return;
    if (const auto entry = archive.At(i); !entry.isFolder) HashIn(entry.name);
    archive.Read(i, [](std::string_view) {});
  }
  const std::unique_ptr<EFileSysType, void (*)(EFileSysType*)> unpublished(
      &type, [](EFileSysType* store) { FileSystem::DropStaged(*store); });
  for (int i = 0; i < archive.count(); ++i) {
    if (stop.stop_requested()) return;
    const engine::ZipReader::Entry entry = archive.At(i);
    if (!entry.isFolder) Stage(entry.name, archive.Read(i), type);
    mProgress = static_cast<float>(i + 1) / static_cast<float>(archive.count());
  }
  if (type == EFileSysType::SCRIPT) UpdateTrial::Begin(zipPath);
  for (const auto& [name, bytes] : lists_) engine::ReplaceFile(engine::Application::dataPath() + "/" + name, bytes);
  if (FileSystem::PublishStaged(staged_, type) != 0) throw std::runtime_error(zipPath + " was not stored");
  mUnZipSuccess = true;
  mUnZiping = false;
}

void CustomUnZip::Import::Stage(const std::string& name, std::string bytes, EFileSysType type) {
  const std::optional<int> hash = HashIn(name);
  if (!hash) {
    if (name != "filelist.txt") lists_[name] = std::move(bytes);  // the client keeps its own
    return;
  }
  if (FileSystem::StageData(*hash, bytes, type) != 0) {
    GameDebugLog::LogError("Orm UnZip Old Res  0000000000000000000000000000000  PugData failed." + name);
    throw std::runtime_error(name + " was not stored");
  }
  ++staged_;
  if (hash != FileSystem::GetHashCode("Update/UpdatePanel")) mExistUpdateLua = true;
}

void CustomUnZip::OnError() {
  const VoidDelegate callback = errorCallback;
  Dispose();
  callback();
}

void CustomUnZip::OnFinish(EFileSysType type) {
  if (FileSystem::Flush(type) != 0) return OnError();
  const BoolDelegate callback = finishCallback;
  const bool existUpdateLua = import_->mExistUpdateLua;
  Dispose();
  callback(existUpdateLua);
}

void CustomUnZip::Dispose() {
  progressCallback = nullptr;
  errorCallback = nullptr;
  finishCallback = nullptr;
}

void CustomUnZip::SynchroUnzip(const std::string& zipPath, const std::string& destPath) {
  const engine::ZipReader archive(zipPath);
  archive.CheckSizes();
  engine::FileGroup files(destPath);
  for (int i = 0; i < archive.count(); ++i) {
    const engine::ZipReader::Entry entry = archive.At(i);
    const auto path = engine::PathInFolder(destPath, entry.name);
    if (!path) continue;
    GetFilePath(*path);
    if (entry.isFolder) continue;
    files.Add(*path,
              [&](engine::FileWriter& file) { archive.Read(i, [&](std::string_view piece) { file.Write(piece); }); });
  }
  files.Finish();
}

void CustomUnZip::GetFilePath(const std::string& path) {
  std::filesystem::create_directories(path.substr(0, path.rfind('/') + 1));
}

}  // namespace Game::Common
