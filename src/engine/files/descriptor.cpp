#include "engine/files/descriptor.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

namespace engine {

Descriptor::Descriptor(std::string path, int flags)
    : path_(std::move(path)), number_(::open(path_.c_str(), flags | O_CLOEXEC, 0666)) {
  if (number_ < 0) Fail("opening");
}

int Descriptor::AllowedFlags(const std::string& path) {
  const auto may = [&](int use) { return ::faccessat(AT_FDCWD, path.c_str(), use, AT_EACCESS) == 0; };
  return may(R_OK) && !may(W_OK) ? O_RDONLY : O_RDWR | O_CREAT;
}

Descriptor::~Descriptor() {
  ::close(number_);
}

std::uint64_t Descriptor::Size() const {
  struct stat facts;
  if (::fstat(number_, &facts) != 0) Fail("measuring");
  return static_cast<std::uint64_t>(facts.st_size);
}

std::size_t Descriptor::ReadAt(std::uint64_t position, char* to, std::size_t size) const {
  std::size_t done = 0;
  while (done < size) {
    const ssize_t count = ::pread(number_, to + done, size - done, static_cast<off_t>(position + done));
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("reading");
    if (count == 0) break;
    done += static_cast<std::size_t>(count);
  }
  return done;
}

void Descriptor::WriteAt(std::uint64_t position, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t count = ::pwrite(number_, bytes.data(), bytes.size(), static_cast<off_t>(position));
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("writing");
    position += static_cast<std::uint64_t>(count);
    bytes.remove_prefix(static_cast<std::size_t>(count));
  }
}

void Descriptor::SetSize(std::uint64_t size) {
  if (::ftruncate(number_, static_cast<off_t>(size)) != 0) Fail("cutting");
}

void Descriptor::GiveBack(std::uint64_t position, std::uint64_t size) noexcept {
  ::fallocate(number_, FALLOC_FL_PUNCH_HOLE | FALLOC_FL_KEEP_SIZE, static_cast<off_t>(position),
              static_cast<off_t>(size));
}

void Descriptor::Flush() {
  if (::fdatasync(number_) != 0) Fail("flushing");
}

void Descriptor::StartFlush() noexcept {
  ::sync_file_range(number_, 0, 0, SYNC_FILE_RANGE_WRITE);  // a hint: Flush reports what fails
}

bool Descriptor::Claim() {
  if ((::fcntl(number_, F_GETFL) & O_ACCMODE) == O_RDONLY) return false;
  return ::flock(number_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;  // some file systems know no claims
}

void Descriptor::Fail(const char* doing) const {
  throw std::system_error(errno, std::generic_category(), std::string(doing) + " " + path_);
}

}  // namespace engine
