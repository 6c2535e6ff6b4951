/*
 * Unpacks zip archives in two ways. ExcuteUnzip imports entries into a file store on a background
 * task, which reports through the fields of the shared import; OnFinish then flushes the store and
 * passes on the outcome. SynchroUnzip writes the entries as ordinary files below a folder before
 * it returns. OnFinish and OnError clear the callbacks before calling one.
 */
#include "resources/custom_un_zip.h"

#include <filesystem>

#include "common/game_debug_log.h"
#include "core/parse.h"
#include "engine/background.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/files/zip_reader.h"

namespace Game::Common {
namespace {

/// The hash of a path, which names an entry; nothing for a file list. Other names throw.
std::optional<int> HashIn(const std::string& name) {
  if (name == "filelist.txt" || name == "compatiblelist.txt" || name == "compatiblescriptlist.txt") return std::nullopt;
  return core::ParseNumber<int>(name);
}

}  // namespace

void CustomUnZip::ExcuteUnzip(const std::string& zipPath, const std::string&, EFileSysType type) {
  // The task captures import_ and not this object, and an exception becomes its error flag instead
  // of leaving the task.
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
  for (int i = 0; i < archive.count(); ++i) {  // a damaged archive changes nothing
    if (stop.stop_requested()) return;
    if (const auto entry = archive.At(i); !entry.isFolder) HashIn(entry.name);
    // This pass reads every entry and drops the bytes, so a bad name or an unreadable entry throws
    // before the second pass stores anything.
    archive.Read(i, [](std::string_view) {});
  }
  bool complete = true;
  for (int i = 0; i < archive.count(); ++i) {
    if (stop.stop_requested()) return;
    const engine::ZipReader::Entry entry = archive.At(i);
    // Take stands before complete in the condition, so the remaining entries are still stored
    // after one has failed.
    if (!entry.isFolder) complete = Take(entry.name, archive.Read(i), type) && complete;
    // Folders count too: after the first of four entries progress is 0.25, after the last it is 1.
    mProgress = static_cast<float>(i + 1) / static_cast<float>(archive.count());
  }
  if (!complete) throw std::runtime_error("a part of " + zipPath + " was not stored");
  mUnZipSuccess = true;
  mUnZiping = false;
}

bool CustomUnZip::Import::Take(const std::string& name, const std::string& bytes, EFileSysType type) {
  const std::optional<int> hash = HashIn(name);
  if (!hash) {
    if (name == "filelist.txt") return true;  // the client keeps its own
    engine::ReplaceFile(engine::Application::dataPath() + "/" + name, bytes);
    return true;
  }
  const bool stored = FileSystem::PutData(*hash, bytes, type) == 0;
  if (!stored) {
    GameDebugLog::LogError("Orm UnZip Old Res  0000000000000000000000000000000  PugData failed." + name);
  }
  if (hash != FileSystem::GetHashCode("Update/UpdatePanel")) mExistUpdateLua = true;
  return stored;
}

void CustomUnZip::OnError() {
  // The callback is copied first because Dispose clears the member. Calling it last also keeps new
  // callbacks that it may set.
  const VoidDelegate callback = errorCallback;
  Dispose();
  callback();
}

void CustomUnZip::OnFinish(EFileSysType type) {
  // Success is reported only after the store has been flushed; a failed flush takes the error path
  // instead.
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
  for (int i = 0; i < archive.count(); ++i) {
    const engine::ZipReader::Entry entry = archive.At(i);
    const auto path = engine::PathInFolder(destPath, entry.name);
    // An entry that gets no path inside the destination is skipped, and the others go on.
    if (!path) continue;
    // Parent folders are made for files as well, since an archive need not list its folders.
    GetFilePath(*path);
    if (entry.isFolder) continue;
    engine::ReplaceFile(
        *path, [&](engine::FileWriter& file) { archive.Read(i, [&](std::string_view piece) { file.Write(piece); }); });
  }
}

void CustomUnZip::GetFilePath(const std::string& path) {
  // Keeps everything up to the last slash: "out/a/b.txt" creates "out/a/". Folders that exist
  // already are no error.
  std::filesystem::create_directories(path.substr(0, path.rfind('/') + 1));
}

}  // namespace Game::Common
