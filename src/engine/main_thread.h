#pragma once

namespace engine {

/// True on the thread that started the program.
bool OnMainThread() noexcept;

/// Ends the program with a message about `what`.
[[noreturn]] void OnWrongThread(const char* what) noexcept;

/// Stands in what only the main thread may use. Builds with sanitizers check it; others pay nothing.
inline void MainThreadOnly([[maybe_unused]] const char* what) noexcept {
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
  if (!OnMainThread()) OnWrongThread(what);
#endif
}

}  // namespace engine
