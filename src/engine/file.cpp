#include "engine/file.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <system_error>

namespace engine {
namespace {

[[noreturn]] void Fail(const char* doing, const std::string& path, int error = errno) {
  throw std::system_error(error, std::generic_category(), std::string(doing) + " " + path);
}

int Open(const std::string& path, int flags) {
  const int number = ::open(path.c_str(), flags | O_CLOEXEC, 0666);
  if (number < 0) Fail("opening", path);
  return number;
}

/// Puts the names in the folder of a file on the disk.
void FlushFolderOf(const std::string& path) {
  const std::string folder = std::filesystem::path(path).parent_path().string();
  const int number = Open(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY);
  const int error = ::fsync(number) == 0 ? 0 : errno;
  ::close(number);
  if (error) Fail("flushing", folder, error);
}

}  // namespace

FileWriter::FileWriter(const std::string& path, std::uint64_t keep)
    : path_(path), number_(Open(path, O_WRONLY | O_CREAT)) {
  const auto end = static_cast<off_t>(keep);
  const off_t size = ::lseek(number_, 0, SEEK_END);
  if (size >= end && ::ftruncate(number_, end) == 0 && ::lseek(number_, end, SEEK_SET) == end) return;
  const int error = size >= 0 && size < end ? EINVAL : errno;
  ::close(number_);
  Fail("cutting", path_, error);
}

FileWriter::~FileWriter() {
  ::close(number_);
}

void FileWriter::Write(std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = ::write(number_, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) Fail("writing", path_);
    bytes.remove_prefix(static_cast<std::size_t>(written));
  }
}

void FileWriter::Flush() {
  if (::fsync(number_) != 0) Fail("flushing", path_);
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
  const std::string temporary = path + ".new";
  try {
    FileWriter file(temporary);
    file.Write(bytes);
    file.Flush();
  } catch (...) {
    ::unlink(temporary.c_str());
    throw;
  }
  std::filesystem::rename(temporary, path);
  FlushFolderOf(path);
}

}  // namespace engine
