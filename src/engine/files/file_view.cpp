#include "engine/files/file_view.h"

#include <setjmp.h>
#include <signal.h>
#include <sys/mman.h>

#include <cerrno>
#include <cstring>
#include <system_error>

#include "engine/files/descriptor.h"

namespace engine {
namespace {

/// Where this thread goes on when the memory that it reads has no file behind it.
thread_local sigjmp_buf* volatile reading = nullptr;
struct sigaction before;

void OnBusError(int signal, siginfo_t*, void* context) {
  if (reading) {
    // The jump would leave all signals blocked that are blocked in here, and the next bus error would end the process.
    ::pthread_sigmask(SIG_SETMASK, &static_cast<ucontext_t*>(context)->uc_sigmask, nullptr);
    siglongjmp(*reading, 1);
  }
  ::sigaction(signal, &before, nullptr);  // no read of ours: the same instruction fails again, as it would without us
}

bool CatchBusErrors() {
  struct sigaction action {};
  action.sa_sigaction = &OnBusError;
  action.sa_flags = SA_SIGINFO | SA_ONSTACK;
  return ::sigaction(SIGBUS, &action, &before) == 0;
}

}  // namespace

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

std::optional<std::string_view> FileView::Read(std::uint64_t position, std::size_t size, ReadMemory& to) const {
  static const bool ready = CatchBusErrors();
  if (!ready || position > size_ || size > size_ - position) return std::nullopt;
  if (size == 0) return "";  // there may be no memory yet
  char* const bytes = to.Take(position, size);
  sigjmp_buf escape;
  if (sigsetjmp(escape, 0) != 0) {
    reading = nullptr;
    return std::nullopt;
  }
  reading = &escape;
  std::memcpy(bytes, memory_ + position, size);
  reading = nullptr;
  return std::string_view(bytes, size);
}

}  // namespace engine
