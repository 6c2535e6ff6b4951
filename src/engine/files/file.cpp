#include "engine/files/file.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <set>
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

void ReplaceFile(const std::string& path, const std::function<void(FileWriter&)>& write) {
  const std::string temporary = path + ".temp";
  try {
    FileWriter file(temporary);
    write(file);
    file.Flush();
    std::filesystem::rename(temporary, path);
  } catch (...) {
    ::unlink(temporary.c_str());
    throw;
  }
  FlushFolderOf(path);
}

void ReplaceFile(const std::string& path, std::string_view bytes) {
  ReplaceFile(path, [&](FileWriter& file) { file.Write(bytes); });
}

void CopyFile(const std::string& from, const std::string& to, std::size_t pieceSize,
              const std::function<void(std::size_t)>& copied) {
  const Descriptor source(from, O_RDONLY);
  ReplaceFile(to, [&](FileWriter& file) {
    std::string piece(pieceSize, '\0');
    for (std::uint64_t at = 0; const std::size_t size = source.ReadAt(at, piece.data(), piece.size()); at += size) {
      file.Write({piece.data(), size});
      if (copied) copied(size);
    }
  });
}

FileGroup::FileGroup(const std::string& folder)
    : temporary_((std::filesystem::path(folder) / "").parent_path().string() + ".unfinished") {
  std::filesystem::remove_all(temporary_);
  std::filesystem::create_directories(temporary_);
}

FileGroup::~FileGroup() {
  std::error_code ignored;
  std::filesystem::remove_all(temporary_, ignored);
}

void FileGroup::Add(const std::string& path, const std::function<void(FileWriter&)>& write) {
  FileWriter file(TemporaryPath(paths_.size()));
  write(file);
  file.StartFlush();
  paths_.push_back(path);
}

void FileGroup::Finish() {
  for (std::size_t i = 0; i < paths_.size(); ++i) Descriptor(TemporaryPath(i), O_RDONLY).Flush();
  std::set<std::filesystem::path> folders;
  for (std::size_t i = 0; i < paths_.size(); ++i) {
    std::filesystem::rename(TemporaryPath(i), paths_[i]);
    folders.insert(std::filesystem::path(paths_[i]).parent_path());
  }
  for (const std::filesystem::path& folder : folders) FlushFolderOf((folder / "file").string());
  paths_.clear();
}

void FlushFolderOf(const std::string& path) {
  const std::string folder = std::filesystem::path(path).parent_path().string();
  try {
    Descriptor(folder.empty() ? "." : folder, O_RDONLY).Flush();
  } catch (const std::system_error& failure) {
    // Some file systems flush no folders, such as one that a virtual machine shares with its host.
    if (failure.code() != std::errc::invalid_argument) throw;
  }
}

bool HasRoom(const std::string& path, std::uint64_t size) {
  constexpr std::uint64_t kKept = 16 << 20;
  std::error_code unknown;  // then writing will tell
  const std::filesystem::space_info space = std::filesystem::space(std::filesystem::path(path).parent_path(), unknown);
  return unknown || space.available >= size + kKept;
}

std::optional<std::string> PathInFolder(const std::string& folder, const std::string& path) {
  namespace fs = std::filesystem;
  std::error_code failure;  // leaves an empty path, which is in no folder
  const fs::path root = fs::absolute(folder), whole = (root / path).lexically_normal();
  const fs::path inside = fs::weakly_canonical(whole, failure).lexically_relative(fs::weakly_canonical(root, failure));
  if (inside.empty() || *inside.begin() == "..") return std::nullopt;
  return whole.string();
}

}  // namespace engine
