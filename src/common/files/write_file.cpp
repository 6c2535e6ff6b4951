/*
 * Appends text lines to files, opening and closing the file on each call. WriteFileGS settles the
 * path and the folder, then leaves the writing to WriteFileText, which expects the folder to
 * exist.
 */
#include "common/files/write_file.h"

#include <filesystem>
#include <fstream>

#include "common/log/game_debug_log.h"
#include "engine/device/application.h"
#include "engine/files/file.h"

namespace Game::Common {

void WriteFile::WriteFileGS(const std::string& fileName, const std::string& info) {
  const std::string folder = engine::Application::dataPath() + "/GMTestLog";
  const auto path = engine::PathInFolder(folder, fileName);
  if (!path) return GameDebugLog::LogError("no file name: " + fileName);
  std::filesystem::create_directories(folder);
  WriteFileText(*path, info);
}

void WriteFile::WriteFileText(const std::string& fileName, const std::string& info) {
  std::ofstream file(fileName, std::ios::app | std::ios::binary);
  // Flushing inside the test makes a failed write show here; a failed open ends in the same error.
  if (!(file << info << '\n' << std::flush)) GameDebugLog::LogError("cannot write " + fileName);
}

}  // namespace Game::Common
