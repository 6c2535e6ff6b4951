#include "engine/files/file_view.h"

#include <sys/mman.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

#include "engine/files/descriptor.h"

namespace engine {

FileView::~FileView() {
  if (memory_) ::munmap(memory_, size_);
}

void FileView::Reach(std::uint64_t size) {
  if (size <= size_) return;
  constexpr std::size_t kStep = 64 << 20;  // addresses, not memory
  const std::size_t wanted = (size + size / 2) / kStep * kStep + kStep;
  void* const memory = ::mmap(nullptr, wanted, PROT_READ, MAP_SHARED, file_.number(), 0);
  if (memory == MAP_FAILED) throw std::system_error(errno, std::generic_category(), "mapping " + file_.path());
  if (memory_) ::munmap(memory_, size_);
  memory_ = static_cast<char*>(memory);
  size_ = wanted;
}

bool FileView::Load(std::uint64_t position, std::size_t size) const {
  const std::uint64_t begin = position - position % static_cast<std::uint64_t>(::sysconf(_SC_PAGESIZE));
  if (::madvise(memory_ + begin, position + size - begin, MADV_POPULATE_READ) == 0) return true;
  return errno != EFAULT && errno != EHWPOISON;  // otherwise the system does not know the request
}

}  // namespace engine
