#include "engine/file.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <system_error>

namespace engine {

FileWriter::FileWriter(const std::string& path, std::uint64_t keep) : file_(path, O_WRONLY | O_CREAT), end_(keep) {
  if (file_.Size() < keep) throw std::system_error(EINVAL, std::generic_category(), "going on with " + path);
  file_.SetSize(keep);
}

void FileWriter::Write(std::string_view bytes) {
  file_.WriteAt(end_, bytes);
  end_ += bytes.size();
}

std::optional<std::string> ReadFile(const std::string& path) {
  std::FILE* file = std::fopen(path.c_str(), "rbe");
  if (!file) return std::nullopt;
  std::string bytes;
  char buffer[65536];
  while (const std::size_t count = std::fread(buffer, 1, sizeof buffer, file)) bytes.append(buffer, count);
  const bool failed = std::ferror(file);
  std::fclose(file);
  return failed ? std::nullopt : std::optional(std::move(bytes));
}

void ReplaceFile(const std::string& path, std::string_view bytes) {
  const std::string temporary = path + ".temp";
  try {
    FileWriter file(temporary);
    file.Write(bytes);
    file.Flush();
    std::filesystem::rename(temporary, path);
  } catch (...) {
    ::unlink(temporary.c_str());
    throw;
  }
  FlushFolderOf(path);
}

void FlushFolderOf(const std::string& path) {
  const std::string folder = std::filesystem::path(path).parent_path().string();
  Descriptor(folder.empty() ? "." : folder, O_RDONLY).Flush();
}

bool StaysInFolder(const std::string& path) {
  const std::filesystem::path normal = std::filesystem::path(path).lexically_normal();
  return normal.is_relative() && !normal.empty() && *normal.begin() != "..";
}

}  // namespace engine
