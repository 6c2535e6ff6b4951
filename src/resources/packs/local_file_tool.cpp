#include "resources/packs/local_file_tool.h"

#include <fcntl.h>

#include <algorithm>
#include <filesystem>

#include "common/files/file_utility.h"
#include "core/utf8.h"
#include "engine/device/application.h"
#include "engine/files/descriptor.h"
#include "engine/log.h"
#include "rpc/json.h"

namespace TAsset {
namespace {

namespace fs = std::filesystem;

constexpr std::uint8_t kScrambleKey = 0x5B;

void MakeFolderOf(const std::string& path) {
  if (const fs::path folder = fs::path(path).parent_path(); !folder.empty()) fs::create_directories(folder);
}

/// Whether `path` is `folder` or lies below it, by whole names and whatever their case.
bool LiesIn(const fs::path& path, const fs::path& folder) {
  const fs::path inner = core::LowerCase(fs::weakly_canonical(fs::absolute(path)).string());
  const fs::path outer = core::LowerCase(fs::weakly_canonical(fs::absolute(folder)).string());
  return std::mismatch(outer.begin(), outer.end(), inner.begin(), inner.end()).first == outer.end();
}

}  // namespace

const std::string& LocalFileTool::sLocalPath() {
  return engine::Application::dataPath();
}

bool LocalFileTool::WriteJson(const std::string& path, const core::Value& json, const std::string& failure) {
  try {
    WriteText(path, com::zemo::common::Json::ToString(json));
    return true;
  } catch (const std::exception& error) {
    engine::Log::Error(failure + error.what());
    return false;
  }
}
void LocalFileTool::WriteJsonAutoDirectory(const std::string& path, const core::Value& jsonData) {
  MakeFolderOf(path);
  WriteJson(path, jsonData);
}
core::Value LocalFileTool::ReadJson(const std::string& strPath) {
  return com::zemo::common::Json::Parse(ReadBytes(strPath));
}

std::vector<std::string> LocalFileTool::GetFiles(const std::string& path) {
  return Game::Common::FileUtility::GetAllFiles(path, "*");
}

std::string LocalFileTool::ReadBytes(const std::string& Path) {
  const engine::Descriptor file(Path, O_RDONLY);
  std::string bytes(file.Size(), '\0');
  bytes.resize(file.ReadAt(0, bytes.data(), bytes.size()));
  return bytes;
}
std::optional<std::string> LocalFileTool::ReadText(const std::string& Path) {
  std::string text = ReadBytes(Path);
  return text.empty() ? std::nullopt : std::optional(std::move(text));
}

void LocalFileTool::CreateFile(const std::string& filePath, std::string_view data, std::size_t offset,
                               std::size_t length) {
  WriteText(filePath, length == 0 ? data : data.substr(offset, length));
}
void LocalFileTool::WriteText(const std::string& path, std::string_view text) {
  engine::Descriptor(path, O_WRONLY | O_CREAT | O_TRUNC).WriteAt(0, text);
}
void LocalFileTool::WriteTextAutoDirectory(const std::string& path, std::string_view text) {
  MakeFolderOf(path);
  WriteText(path, text);
}
void LocalFileTool::WriteBin(const std::string& path, std::string_view content, std::size_t offset,
                             std::size_t length) {
  engine::Descriptor(path, O_WRONLY | O_CREAT).WriteAt(offset, content.substr(0, length));
}

std::string LocalFileTool::Scramble(std::string content) {
  auto key = static_cast<std::uint8_t>(content.size() + kScrambleKey);
  for (std::size_t i = 0; i < content.size(); ++i) {
    content[i] = static_cast<char>(content[i] ^ key);
    key = static_cast<std::uint8_t>(key + i);
  }
  return content;
}

void LocalFileTool::ConvertTxtToBytes(const std::string& txtFilePath, const std::string& outBytesFilePath,
                                      bool encrypt) {
  WriteBinAutoDirectory(outBytesFilePath, ConvertBytesToTxt(ReadBytes(txtFilePath), encrypt));
}

void LocalFileTool::ConvertTxtToOctBytes(const std::string& txtFilePath, const std::string& outBytesFilePath,
                                         bool encrypt) {
  std::string digits;
  for (const char c : ConvertBytesToTxt(ReadBytes(txtFilePath), encrypt)) {
    for (const int shift : {6, 3, 0}) digits += static_cast<char>('0' + (static_cast<unsigned char>(c) >> shift & 7));
  }
  WriteText(outBytesFilePath, digits);
}

std::string LocalFileTool::ConvertOctBytesToTxtBytes(std::string_view content, bool encrypt) {
  if (content.size() % 3 != 0 || content.find_first_not_of("01234567") != content.npos) {
    throw std::invalid_argument("these are no groups of three octal digits");
  }
  std::string bytes;
  for (std::size_t i = 0; i < content.size(); i += 3) {
    bytes += static_cast<char>((content[i] - '0') * 64 + (content[i + 1] - '0') * 8 + content[i + 2] - '0');
  }
  return ConvertBytesToTxt(std::move(bytes), encrypt);
}

std::ifstream LocalFileTool::CreateFileOfPath(const std::string& fileName) {
  MakeFolderOf(fileName);
  return std::ifstream(fileName, std::ios::binary);
}

void LocalFileTool::DeleteFileOrFolderWithMeta(bool isFile, const std::string& path) {
  fs::remove(path + ".meta");
  isFile ? fs::remove(path) : fs::remove_all(path) > 0;
}

void FolderTools::CopyDirectory(const std::string& srcDir, const std::string& destDir, bool ClearDestDir,
                                bool noManifest, bool addExt, const std::string& extStr) {
  if (fs::exists(srcDir) && (LiesIn(destDir, srcDir) || (ClearDestDir && LiesIn(srcDir, destDir)))) {
    throw std::invalid_argument("father folder cannot copy to child folder!");
  }
  if (ClearDestDir) fs::remove_all(destDir);
  fs::create_directories(destDir);
  if (!fs::exists(srcDir)) return engine::Log::Info("folder is empty!");
  for (const auto& entry : fs::directory_iterator(srcDir)) {
    fs::path target = destDir / entry.path().filename();
    if (entry.is_directory() && !entry.is_symlink()) {
      CopyDirectory(entry.path().string(), target.string(), ClearDestDir, noManifest, addExt, extStr);
    } else if (entry.is_regular_file() && !(noManifest && target.extension() == ".manifest")) {
      if (addExt && !target.has_extension()) target += extStr;
      fs::copy_file(entry.path(), target, fs::copy_options::overwrite_existing);
    }
  }
}

void FolderTools::DeleteFilesInFolder(const std::string& folder, const std::string& extpartten) {
  for (const std::string& file : Game::Common::FileUtility::GetAllFiles(folder, extpartten)) fs::remove(file);
}

}  // namespace TAsset
