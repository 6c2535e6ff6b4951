#include "engine/file.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <system_error>

namespace engine {
namespace {

class Descriptor {
 public:
  Descriptor(const std::string& path, int flags) : path_(path), number_(::open(path.c_str(), flags | O_CLOEXEC, 0666)) {
    if (number_ < 0) Fail("opening");
  }
  ~Descriptor() { ::close(number_); }

  void Write(std::string_view bytes) {
    while (!bytes.empty()) {
      const ssize_t written = ::write(number_, bytes.data(), bytes.size());
      if (written < 0 && errno == EINTR) continue;
      if (written < 0) Fail("writing");
      bytes.remove_prefix(static_cast<std::size_t>(written));
    }
  }
  void Flush() {
    if (::fsync(number_) != 0) Fail("flushing");
  }

 private:
  [[noreturn]] void Fail(const char* doing) const {
    throw std::system_error(errno, std::generic_category(), std::string(doing) + " " + path_);
  }

  const std::string& path_;
  int number_;
};

}  // namespace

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
    Descriptor file(temporary, O_WRONLY | O_CREAT | O_TRUNC);
    file.Write(bytes);
    file.Flush();
  } catch (...) {
    ::unlink(temporary.c_str());
    throw;
  }
  std::filesystem::rename(temporary, path);
  const std::string folder = std::filesystem::path(path).parent_path().string();
  Descriptor(folder.empty() ? "." : folder, O_RDONLY).Flush();  // the name, too, is on the disk now
}

}  // namespace engine
